#include "engine/core/events.h"
#include "engine/draw/sprite.h"
#include "engine/stage/layer.h"
#include "tests/picture.h"

namespace engine {
namespace {

const ColorA kRed{255, 0, 0}, kDark{0, 0, 0};

struct ScreenTest : PictureTest {};

TEST_F(ScreenTest, ShowsTheStageAndSurvivesItsLoss) {
  show(ColorLayer::create(kRed, {100, 50}));
  EXPECT_EQ(pixel(99, 49), kRed);
  EXPECT_EQ(pixel(100, 50), kDark);
  int told = 0;
  Ref<Node> observer = Node::create();
  events().observe(observer, "EVENT_RETURNED_TO_FOREGROUND", [&](Object*) { ++told; });
  screen().loseContext();
  frame();
  EXPECT_EQ(pixel(99, 49), kRed);
  EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace engine
