// 20,000 sprites of one sheet, each moving and turning by its own action.
#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include <cmath>

#include "benchmarks/bars.h"
#include "engine/draw/sprite.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"

using namespace engine;

namespace {

// Measures the engine against two rivals that move as many quads. `bareLoop` only computes the
// vertices and is the measure for `ownWork`, an engine frame with no device in use.
// `handWrittenFrame` also draws them and is the measure for `wholeFrame`. The engine's two
// benchmarks share one scene. The engine and `HandWritten` share the GL state, so the latter has
// to take it over before it draws.
constexpr int kSprites = 20000;
constexpr float kFrame = 1.f / 30;

const Bar kCalls{"draw calls for 20,000 sprites", "Sprites/wholeFrame", "", 2};
const Bar kWholeFrame{"a whole frame against hand-written GL", "Sprites/wholeFrame", "Sprites/handWrittenFrame", 1.3};
const Bar kOwnWork{"a frame's own work against a bare loop", "Sprites/ownWork", "Sprites/bareLoop", 7};

Image whiteSheet() { return {64, 64, std::vector<uint8_t>(64 * 64 * 4, 255)}; }

// 480 and 317 have no common factor, so all 20,000 places differ. Sprite 500 is at (20, 183).
Point placeOf(int i) { return {static_cast<float>(i % 480), static_cast<float>(i % 317)}; }

/// Shows a scene with the sprites, unless it is already running.
void raiseSprites() {
  static Weak<Scene> raised;
  // The benchmark library may call a function several times, and the sprites needn't be built
  // again for each call.
  if (raised && director().getRunningScene() == raised.get()) return;
  Texture* texture = Texture::create(whiteSheet());
  Ref<Scene> scene(Scene::create());
  for (int i = 0; i < kSprites; ++i) {
    const Rect rect(static_cast<float>(i % 4 * 8), static_cast<float>(i / 4 % 4 * 8), 8, 8);
    auto* sprite = Sprite::createWithSpriteFrame(SpriteFrame::create(texture, rect));
    sprite->setPosition(placeOf(i));
    scene->addChild(sprite);
    // Slowly, so that it stays in the picture however long this runs.
    sprite->runAction(act::together({act::moveBy(1e4f, {static_cast<float>(i % 7), 3}), act::rotateBy(1e4f, 9e5f)}));
  }
  raised = scene.get();
  director().replaceScene(scene);
  // Runs the first frame of the new scene here, outside the measured loops.
  director().runFrame(kFrame);
}

struct Item {
  float x, y, speedX, speedY, angle, spin, width, height;
  float u0, v0, u1, v1;
  uint32_t color;
};

std::vector<Item> items() {
  std::vector<Item> all;
  for (int i = 0; i < kSprites; ++i) {
    const Point place = placeOf(i);
    const float u = static_cast<float>(i % 4) / 4, v = static_cast<float>(i / 4 % 4) / 4;
    // The pace matches the engine's actions: 3 points upwards in 1e4 seconds are 3e-4 a second,
    // and 9e5 degrees in that time are 90 degrees, or 1.57 radians, a second.
    all.push_back({place.x, place.y, 1e-4f, 3e-4f, 0, 1.57f, 8, 8, u, v, u + .25f, v + .25f, 0xffffffffu});
  }
  return all;
}

// Advances the items by a frame and writes four vertices for each, so `v` needs room for 4 *
// items.size(). Before turning, the corners are lower left, lower right, upper left and upper
// right, the order on which the indices in `HandWritten` rely.
void move(std::vector<Item>& items, Vertex* v) {
  for (Item& i : items) {
    i.x += i.speedX * kFrame;
    i.y += i.speedY * kFrame;
    i.angle += i.spin * kFrame;
    const float sine = std::sin(i.angle), cosine = std::cos(i.angle);
    // Half the width and half the height as turned vectors; adding and subtracting them gives the
    // corners. At angle 0 an 8 x 8 item has a = (4, 0) and b = (0, 4), so at (100, 50) its first
    // corner is (96, 46).
    const float ax = cosine * i.width / 2, ay = sine * i.width / 2, bx = -sine * i.height / 2,
                by = cosine * i.height / 2;
    *v++ = {i.x - ax - bx, i.y - ay - by, i.u0, i.v1, i.color};
    *v++ = {i.x + ax - bx, i.y + ay - by, i.u1, i.v1, i.color};
    *v++ = {i.x - ax + bx, i.y - ay + by, i.u0, i.v0, i.color};
    *v++ = {i.x + ax + bx, i.y + ay + by, i.u1, i.v0, i.color};
  }
}

/// Hand-written GL code that can only draw this one picture: the measure for the engine.
class HandWritten {
 public:
  HandWritten() {
    // Maps a picture of 480 x 320 to GL's range from -1 to 1: (0, 0) becomes (-1, -1), and (240,
    // 160) the centre.
    const char* vertex = R"(
      attribute vec2 place, texel; attribute vec4 color; varying vec2 at; varying vec4 tint;
      void main() { gl_Position = vec4(place / vec2(240.0, 160.0) - 1.0, 0.0, 1.0); at = texel; tint = color; })";
    const char* fragment = R"(
      precision mediump float; varying vec2 at; varying vec4 tint; uniform sampler2D sheet;
      void main() { gl_FragColor = tint * texture2D(sheet, at); })";
    program_ = glCreateProgram();
    for (auto [kind, source] : {std::pair{GL_VERTEX_SHADER, vertex}, std::pair{GL_FRAGMENT_SHADER, fragment}}) {
      const GLuint shader = glCreateShader(static_cast<GLenum>(kind));
      glShaderSource(shader, 1, &source, nullptr);
      glCompileShader(shader);
      glAttachShader(program_, shader);
    }
    const char* attributes[] = {"place", "texel", "color"};
    // Has to come before linking to take effect. `takeOver` uses the same numbers 0 to 2.
    for (GLuint i = 0; i < 3; ++i) glBindAttribLocation(program_, i, attributes[i]);
    glLinkProgram(program_);
    std::vector<uint16_t> indices;
    // A quad is two triangles that share corners 1 and 2; quad 1 gets 4, 5, 6, 6, 5, 7. The last
    // index is 16383 * 4 + 3 = 65535, the highest that 16 bits hold, so kMaxQuads can't grow.
    for (int i = 0; i < kMaxQuads; ++i)
      for (int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<uint16_t>(i * 4 + corner));
    glGenBuffers(2, buffers_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D, texture_);
    const Image sheet = whiteSheet();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, sheet.width, sheet.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 sheet.pixels.data());
    // The default filter needs mipmaps. Without them or this line, the texture would be incomplete
    // and sampled as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  }
  /// Sets the GL state. Call it before the first frame, since the engine has drawn in the meantime.
  void takeOver() {
    glDisable(GL_SCISSOR_TEST);  // a list may have left it on
    glDisable(GL_STENCIL_TEST);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    glViewport(0, 0, 480, 320);
    glUseProgram(program_);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Each attribute pointer set below refers to the buffer bound at that moment. The buffer also
    // has to stay bound for `frame`, which fills it.
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), reinterpret_cast<void*>(8));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), reinterpret_cast<void*>(16));
  }
  void frame(const std::vector<Vertex>& vertices) {
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    for (size_t first = 0; first < vertices.size(); first += kMaxQuads * 4) {
      // Each batch is uploaded to the start of the buffer, so the same indices serve again. The
      // 80,000 vertices make two batches, 65,536 and 14,464, drawn with 98,304 and 21,696 indices.
      const size_t count = std::min<size_t>(vertices.size() - first, kMaxQuads * 4);
      glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(Vertex)), &vertices[first], GL_STREAM_DRAW);
      glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    }
  }

 private:
  static constexpr int kMaxQuads = 16384;
  GLuint program_ = 0, texture_ = 0, buffers_[2] = {};
};

void ownWork(benchmark::State& state) {
  raiseSprites();
  Device& screen = Device::current();
  // Done after the scene is raised, and undone after the loop, because later benchmarks need the
  // device.
  Device::use(nullptr);
  for (auto _ : state) director().runFrame(kFrame);
  Device::use(&screen);
}
BENCHMARK(ownWork)->Name("Sprites/ownWork");

void bareLoop(benchmark::State& state) {
  static auto all = items();
  static std::vector<Vertex> vertices(kSprites * 4);
  for (auto _ : state) {
    move(all, vertices.data());
    // Nothing reads the vertices, so without these two calls the compiler might drop the work
    // being measured.
    benchmark::DoNotOptimize(vertices.data());
    benchmark::ClobberMemory();
  }
}
BENCHMARK(bareLoop)->Name("Sprites/bareLoop");

void wholeFrame(benchmark::State& state) {
  if (!Device::current().isReal()) return state.SkipWithError("no OpenGL ES 2 here");
  raiseSprites();
  for (auto _ : state) {
    director().runFrame(kFrame);
    // GL may only queue the commands. Waiting for them brings the drawing itself into the measured
    // time.
    glFinish();
  }
  state.counters[kCalls.name] = director().getDrawCalls();
}
BENCHMARK(wholeFrame)->Name("Sprites/wholeFrame");

void handWrittenFrame(benchmark::State& state) {
  if (!Device::current().isReal()) return state.SkipWithError("no OpenGL ES 2 here");
  static auto all = items();
  static std::vector<Vertex> vertices(kSprites * 4);
  // Kept between calls, so that shaders and buffers are made once. It needs a current GL context,
  // hence the check above.
  static auto* program = new HandWritten;
  program->takeOver();
  for (auto _ : state) {
    move(all, vertices.data());
    program->frame(vertices);
    glFinish();
  }
}
BENCHMARK(handWrittenFrame)->Name("Sprites/handWrittenFrame");

}  // namespace
