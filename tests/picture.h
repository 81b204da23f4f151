#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <map>
#include <string>
#include <vector>

#include "engine/core/color.h"
#include "engine/core/make.h"
#include "engine/draw/texture.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "host/screen.h"

/// A fixture for tests that check pixels: a stage of 480 × 320 points on a hidden screen. With several
/// `pixelsPerPoint`, the pictures are easier to look at.
///   show(sprite); EXPECT_EQ(pixel(10, 10), red);
/// With PICTURES=FOLDER in the environment, each test saves its last picture there.
class PictureTest : public testing::Test {
 protected:
  explicit PictureTest(int pixelsPerPoint = 1) : fineness_(pixelsPerPoint) {
    static auto screen =
        host::Screen::openHidden(480 * pixelsPerPoint, 320 * pixelsPerPoint);  // kept for all tests of the program
    screen_ = screen.get();
    engine::director().setFrameSize(engine::Size{480, 320} * static_cast<float>(pixelsPerPoint));
    engine::director().setDesignSize({480, 320}, engine::Director::Keep::width);
    engine::director().replaceScene(scene);
    frame();
  }
  ~PictureTest() override {
    const char* folder = std::getenv("PICTURES");
    if (folder && screen_) {
      const std::string name = testing::UnitTest::GetInstance()->current_test_info()->name();
      std::ofstream(folder + ("/" + name + ".png"), std::ios::binary) << screen_->read().toPng();
    }
    scene = nullptr;
    engine::director().clear();
  }
  void SetUp() override {
    if (!screen_) GTEST_SKIP() << "no OpenGL ES 2 here";
  }

  void frame() {
    engine::director().runFrame(1.f / 30);
    if (screen_) image_ = screen_->read();
  }
  /// Adds a node to the stage, and runs a frame.
  void show(engine::Node* node) {
    scene->addChild(node);
    frame();
  }
  /// Returns a pixel of the last frame. The position is in points, y up.
  engine::ColorA pixel(int x, int y) const {
    const int row = image_.height - 1 - y * fineness_, column = x * fineness_;
    const uint8_t* p = &image_.pixels[static_cast<size_t>((row * image_.width + column) * 4)];
    return {p[0], p[1], p[2], p[3]};
  }
  /// Returns a letter for the colour at each of these points, as in `kLetters`, or '?' for another colour.
  std::string look(const std::vector<engine::Point>& places) const {
    std::string seen;
    for (engine::Point place : places) {
      const auto color = pixel(static_cast<int>(place.x), static_cast<int>(place.y));
      seen += '?';
      for (auto [letter, meant] : kLetters)
        if (letter != '.' && color == meant) seen.back() = letter;
    }
    return seen;
  }
  host::Screen& screen() { return *screen_; }
  const engine::Image& getImage() const { return image_; }  ///< the last frame

  static inline const std::map<char, engine::ColorA> kLetters{{'r', {255, 0, 0}}, {'g', {0, 255, 0}},
                                                              {'b', {0, 0, 255}}, {'w', {255, 255, 255}},
                                                              {'k', {0, 0, 0}},   {'.', {0, 0, 0, 0}}};
  /// A picture of coloured squares, each `side` points wide:  picture({"rg", "b."})
  static engine::Image picture(const std::vector<std::string>& rows, int side = 10) {
    const int cell = side * 2, width = static_cast<int>(rows[0].size()) * cell;
    engine::Image image{width, static_cast<int>(rows.size()) * cell, {}};
    for (int y = 0; y < image.height; ++y)
      for (int x = 0; x < width; ++x) {
        const auto color = kLetters.at(rows[static_cast<size_t>(y / cell)][static_cast<size_t>(x / cell)]);
        image.pixels.insert(image.pixels.end(), {color.r, color.g, color.b, color.a});
      }
    return image;
  }
  static engine::Texture* texture(const std::vector<std::string>& rows, int side = 10) {
    return engine::Texture::create(picture(rows, side));
  }

  engine::Ref<engine::Scene> scene{engine::Scene::create()};

 private:
  int fineness_;
  host::Screen* screen_;
  engine::Image image_;
};

namespace engine {
inline void PrintTo(const ColorA& c, std::ostream* out) { *out << +c.r << ' ' << +c.g << ' ' << +c.b << ' ' << +c.a; }
}  // namespace engine
