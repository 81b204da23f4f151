#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

#include "engine/core/color.h"
#include "engine/core/make.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "host/screen.h"

/// For tests that look at pixels: a stage of 480 × 320 points on a hidden screen of as many pixels.
///   show(sprite); EXPECT_EQ(pixel(10, 10), red);
/// With PICTURES=FOLDER in the environment each test leaves its last picture there.
class PictureTest : public testing::Test {
 protected:
  PictureTest() {
    static auto screen = host::Screen::openHidden(480, 320);
    screen_ = screen.get();
    engine::director().setFrameSize({480, 320});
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
  /// One more node on the stage, then a frame.
  void show(engine::Node* node) {
    scene->addChild(node);
    frame();
  }
  /// Of the last frame, in points, y up.
  engine::ColorA pixel(int x, int y) const {
    const uint8_t* p = &image_.pixels[static_cast<size_t>(((image_.height - 1 - y) * image_.width + x) * 4)];
    return {p[0], p[1], p[2], p[3]};
  }
  host::Screen& screen() { return *screen_; }

  engine::Ref<engine::Scene> scene{engine::Scene::create()};

 private:
  host::Screen* screen_;
  engine::Image image_;
};

namespace engine {
inline void PrintTo(const ColorA& c, std::ostream* out) { *out << +c.r << ' ' << +c.g << ' ' << +c.b << ' ' << +c.a; }
}  // namespace engine
