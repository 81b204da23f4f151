/*
 * Turns batches and regions into OpenGL ES 2 calls. `contextCreated` makes the white texture and
 * the two buffers that `draw` relies on, so it must run first in a new context. For a draw call,
 * `aim` chooses framebuffer, viewport and scissor, `useMask` sets the stencil test, and `draw`
 * then uploads the vertices and issues them in parts. `newTarget` and `newProgram` record what
 * these steps look up later: sizes in `targets_` and uniform locations in `projections_`.
 */
#include "engine/draw/gl/gl_device.h"

#include <GLES2/gl2.h>

#include <cmath>
#include <cstddef>

namespace engine {
namespace {

constexpr int kMaxQuads = 16384;  // 65536 corners, the limit of 16-bit indices
enum Attribute : GLuint { kPosition, kColor, kTexCoord };

GLuint compile(GLenum kind, std::string_view source, std::string& error) {
  const GLuint shader = glCreateShader(kind);
  const char* text = source.data();
  // The length is passed along because a `string_view` needn't end with a zero byte.
  const auto length = static_cast<GLint>(source.size());
  glShaderSource(shader, 1, &text, &length);
  glCompileShader(shader);
  GLint done = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
  if (done) return shader;
  char log[1024] = "";
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  error = log;
  glDeleteShader(shader);
  return 0;
}

std::vector<uint16_t> quadIndices() {
  std::vector<uint16_t> indices;
  indices.reserve(kMaxQuads * 6);
  // The two triangles share the edge between corners 1 and 2, so quad 1 gives 4, 5, 6, 6, 5, 7.
  // The highest index is 16383 * 4 + 3 = 65535, which just fits into 16 bits.
  for (int quad = 0; quad < kMaxQuads; ++quad)
    for (int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<uint16_t>(quad * 4 + corner));
  return indices;
}

}  // namespace

bool GlDevice::hasContext() { return glGetString(GL_VERSION) != nullptr; }

// The white texture stands for all the others: `glIsTexture` is false for a name that the current
// context doesn't know.
bool GlDevice::isAlive() const { return hasContext() && glIsTexture(white_); }

void GlDevice::contextCreated() {
  // Names from a lost context may be given out again by the new one. Once they are forgotten here,
  // `deleteTarget` and `deleteProgram` ignore them instead of deleting something newer.
  targets_.clear();
  projections_.clear();
  const uint8_t white[] = {255, 255, 255, 255};
  white_ = newTexture(1, 1, white);
  GLuint buffers[2];
  glGenBuffers(2, buffers);
  vertices_ = buffers[0];
  indices_ = buffers[1];
  const auto indices = quadIndices();
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
}

uint32_t GlDevice::newTexture(int width, int height, const uint8_t* pixels) {
  GLuint texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  // GL leaves the content undefined if it gets no pixels, so zeros are uploaded instead. The
  // vector stays empty if there are pixels.
  const std::vector<uint8_t> blank(pixels ? 0 : static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels ? pixels : blank.data());
  // ES 2 can sample textures whose sides aren't powers of two only with clamping and without
  // mipmaps.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  // This call is required: GL's default filter expects mipmaps, and without them the texture would
  // count as incomplete.
  setTextureSmooth(texture, true);
  return texture;
}

void GlDevice::writeTexture(uint32_t texture, int x, int y, int width, int height, const uint8_t* pixels) {
  glBindTexture(GL_TEXTURE_2D, texture);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

void GlDevice::setTextureSmooth(uint32_t texture, bool smooth) {
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
}

void GlDevice::deleteTexture(uint32_t texture) { glDeleteTextures(1, &texture); }

uint32_t GlDevice::newTarget(uint32_t texture, int width, int height) {
  GLuint target = 0, stencil = 0;
  glGenFramebuffers(1, &target);
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  glGenRenderbuffers(1, &stencil);
  glBindRenderbuffer(GL_RENDERBUFFER, stencil);
  // Masks work through the stencil, so a target needs its own, of the same size as the texture.
  glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
  targets_[target] = {stencil, 0, 0, width, height};
  return target;
}

void GlDevice::deleteTarget(uint32_t target) {
  auto known = targets_.extract(target);
  if (known.empty()) return;  // the names belonged to a lost context
  glDeleteRenderbuffers(1, &known.mapped().stencil);
  glDeleteFramebuffers(1, &target);
}

uint32_t GlDevice::newProgram(std::string_view vertex, std::string_view fragment, std::string& error) {
  const GLuint a = compile(GL_VERTEX_SHADER, vertex, error);
  const GLuint b = a ? compile(GL_FRAGMENT_SHADER, fragment, error) : 0;
  // `glDeleteShader` ignores 0, so this line also serves when the vertex shader failed. The other
  // one isn't compiled then, and `error` keeps the first message.
  if (!b) return glDeleteShader(a), 0;
  const GLuint program = glCreateProgram();
  glAttachShader(program, a);
  glAttachShader(program, b);
  // Locations take effect only when bound before linking. `describeVertices` can then use the same
  // numbers for every program.
  glBindAttribLocation(program, kPosition, "a_position");
  glBindAttribLocation(program, kColor, "a_color");
  glBindAttribLocation(program, kTexCoord, "a_texCoord");
  glLinkProgram(program);
  // GL keeps attached shaders until the program itself is deleted.
  glDeleteShader(a);
  glDeleteShader(b);
  GLint done = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &done);
  if (!done) {
    error = "does not link";
    glDeleteProgram(program);
    return 0;
  }
  // `glUniform1i` acts on the program in use. With the samplers tied to units 0 to 2 here, `draw`
  // only has to bind textures. A name that the shader lacks has location -1, which GL ignores.
  glUseProgram(program);
  const char* samplers[] = {"u_texture", "u_texture1", "u_texture2"};
  for (int unit = 0; unit < 3; ++unit) glUniform1i(glGetUniformLocation(program, samplers[unit]), unit);
  projections_[program] = glGetUniformLocation(program, "u_projection");
  return program;
}

void GlDevice::deleteProgram(uint32_t program) {
  if (projections_.erase(program)) glDeleteProgram(program);
}

void GlDevice::setUniform(uint32_t program, const std::string& name, std::span<const float> values) {
  glUseProgram(program);
  const GLint place = glGetUniformLocation(program, name.c_str());
  // The number of values selects the type: a float, a vector, or a matrix in column order. Other
  // numbers change nothing.
  switch (values.size()) {
    case 1:
      return glUniform1fv(place, 1, values.data());
    case 2:
      return glUniform2fv(place, 1, values.data());
    case 3:
      return glUniform3fv(place, 1, values.data());
    case 4:
      return glUniform4fv(place, 1, values.data());
    case 16:
      return glUniformMatrix4fv(place, 1, GL_FALSE, values.data());
  }
}

void GlDevice::aim(const Region& region) {
  const auto& [stencil, x0, y0, width, height] = region.target ? targets_[region.target] : screen_;
  glBindFramebuffer(GL_FRAMEBUFFER, region.target);
  glViewport(x0, y0, width, height);
  if (!region.clipped) return glDisable(GL_SCISSOR_TEST);
  const float x = static_cast<float>(width) / region.size.width, y = static_cast<float>(height) / region.size.height;
  // Edges are rounded rather than sizes, so that clips with a common edge meet without a gap. At
  // 1.5 pixels per point, a clip from 11 to 20 points goes from 17 (16.5 rounded up) to 30, and is
  // 13 pixels wide.
  const auto pixel = [](float edge) { return static_cast<GLint>(std::lround(edge)); };
  const GLint left = pixel(region.clip.minX() * x), bottom = pixel(region.clip.minY() * y);
  glEnable(GL_SCISSOR_TEST);
  // GL rejects negative sizes. An empty clip gets size 0 and lets nothing through.
  glScissor(x0 + left, y0 + bottom, std::max(0, pixel(region.clip.maxX() * x) - left),
            std::max(0, pixel(region.clip.maxY() * y) - bottom));
}

void GlDevice::clear(const Region& region, std::array<float, 4> rgba) {
  if (!isSeen(region)) return;
  aim(region);
  // `glClear` obeys the colour and stencil masks, and an earlier `useMask` may have switched the
  // colours off.
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glStencilMask(0xff);
  glClearColor(rgba[0], rgba[1], rgba[2], rgba[3]);
  glClearStencil(0);
  // While a mask is in use, the stencil holds its shape and must survive.
  glClear(GL_COLOR_BUFFER_BIT | (region.mask ? 0u : GL_STENCIL_BUFFER_BIT));
}

/// Draws only where the stencil has the region's value. With `maskChange`, changes the stencil and draws no colour.
/// If that is negative, higher values count, too.
static void useMask(const Region& region) {
  const GLboolean colors = region.maskChange == 0;
  glColorMask(colors, colors, colors, colors);
  if (region.mask || region.maskChange) {
    glEnable(GL_STENCIL_TEST);
    glStencilMask(0xff);
    // GL puts `region.mask` on the left of the comparison. With mask 1, a positive change turns
    // pixels with 1 into 2, and a negative one lowers all pixels with 1 or more. Only the sign of
    // `maskChange` matters, as GL steps by one.
    glStencilFunc(region.maskChange < 0 ? GL_LEQUAL : GL_EQUAL, region.mask, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, region.maskChange > 0 ? GL_INCR : region.maskChange < 0 ? GL_DECR : GL_KEEP);
  } else {
    glDisable(GL_STENCIL_TEST);
  }
}

static void describeVertices() {
  // While a buffer is bound, GL takes the pointer as a byte offset into it, so `vertices_` must be
  // bound before.
  const auto field = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  glEnableVertexAttribArray(kPosition);
  glEnableVertexAttribArray(kColor);
  glEnableVertexAttribArray(kTexCoord);
  glVertexAttribPointer(kPosition, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), field(offsetof(Vertex, x)));
  glVertexAttribPointer(kTexCoord, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), field(offsetof(Vertex, u)));
  glVertexAttribPointer(kColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), field(offsetof(Vertex, color)));
}

void GlDevice::draw(const Batch& batch) {
  const Region& region = batch.region;
  if (!isSeen(region)) return;
  aim(region);
  useMask(region);

  glUseProgram(batch.program);
  const float w = 2 / region.size.width, h = 2 / region.size.height;
  // In column order; maps 0 to the stage size onto -1 to 1. If the stage is 640 wide, x = 480
  // becomes 480 * 2 / 640 - 1 = 0.5.
  const float projection[16] = {w, 0, 0, 0, 0, h, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1};
  glUniformMatrix4fv(projections_[batch.program], 1, GL_FALSE, projection);
  // Counting down leaves unit 0 active for later calls that bind a texture without choosing a
  // unit.
  for (size_t unit = batch.textures.size(); unit-- > 0;) {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, batch.textures[unit] ? batch.textures[unit] : white_);
  }
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendEquation(GL_FUNC_ADD);
  glBlendFunc(batch.blend.source, batch.blend.destination);

  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  describeVertices();
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  // The index buffer limits a part: 20000 quads are sent as 16384 and 3616. Each part replaces the
  // buffer's content, so its indices start at 0 again. Triangles need no indices and go in one
  // part.
  for (auto rest = batch.vertices; !rest.empty();) {
    const bool quads = batch.shape == Shape::quads;
    const auto part = rest.first(quads ? std::min<size_t>(rest.size(), kMaxQuads * 4) : rest.size());
    const auto count = static_cast<GLsizei>(part.size());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(part.size_bytes()), part.data(), GL_STREAM_DRAW);
    if (quads)
      glDrawElements(GL_TRIANGLES, count / 4 * 6, GL_UNSIGNED_SHORT, nullptr);
    else
      glDrawArrays(GL_TRIANGLES, 0, count);
    rest = rest.subspan(part.size());
  }
}

std::vector<uint8_t> GlDevice::readPixels(uint32_t target, int width, int height) {
  const size_t row = static_cast<size_t>(width) * 4;
  std::vector<uint8_t> upsideDown(row * static_cast<size_t>(height)), pixels(upsideDown.size());
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
  // GL returns the bottom row first. With three rows, row 0 is copied to the start of row 2.
  for (size_t y = 0; y < static_cast<size_t>(height); ++y)
    std::copy_n(&upsideDown[y * row], row, &pixels[pixels.size() - (y + 1) * row]);
  return pixels;
}

}  // namespace engine
