#include "engine/stage/layer.h"
#include "engine/stage/transition.h"
#include "tests/picture.h"

namespace engine {
namespace {

/// Goes from a red scene to a green one in a second.
struct TransitionPictureTest : PictureTest {
  TransitionPictureTest() {
    scene->addChild(ColorLayer::create({255, 0, 0}));
    green->addChild(ColorLayer::create({0, 255, 0}));
  }
  void begin(Transition* transition) {
    director().replaceScene(transition);
    frame();
  }
  /// Returns the colours at the top, in the middle and at the bottom.
  std::string after(int frames) {
    for (; frames > 0; --frames) frame();
    return look({{240, 310}, {240, 160}, {240, 10}});
  }
  Ref<Scene> green{Scene::create()};
};

TEST_F(TransitionPictureTest, SlidesInFromTheTop) {
  begin(SlideTransition::create(1, green, SlideTransition::From::top));
  EXPECT_EQ(after(0), "rrr");
  EXPECT_EQ(after(10), "grr");
  EXPECT_EQ(after(10), "ggr");
  EXPECT_EQ(after(10), "ggg");
}

TEST_F(TransitionPictureTest, SlidesInFromTheBottom) {
  begin(SlideTransition::create(1, green, SlideTransition::From::bottom));
  EXPECT_EQ(after(10), "rrg");
  EXPECT_EQ(after(10), "rgg");
}

TEST_F(TransitionPictureTest, FadesThroughBlack) {
  begin(FadeTransition::create(1, green));
  EXPECT_EQ(after(0), "rrr");
  after(6);
  EXPECT_NEAR(pixel(240, 160).r, 153, 2);
  EXPECT_EQ(after(9), "kkk");
  after(6);
  EXPECT_NEAR(pixel(240, 160).g, 102, 2);
  EXPECT_EQ(after(9), "ggg");
}

}  // namespace
}  // namespace engine
