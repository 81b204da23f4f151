/*
 * Puts town characters on a scene and checks how they move and layer: a jump must give way to a
 * looping animation by itself, and the drawing order must follow the height of the feet. The
 * fixture points the file search at the picture folder and empties the search paths again when a
 * test ends.
 */
#include "Classes/lib/sheets.h"
#include "Classes/town/npc_obj.h"
#include "engine/files/files.h"
#include "tests/picture.h"

namespace {

struct NpcTest : PictureTest {
  NpcTest() : PictureTest(2) { files().setSearchPaths({"build/assets/images/hd"}); }
  ~NpcTest() override { files().setSearchPaths({}); }
  static constexpr unsigned kDrawn = 600000;
};

TEST_F(NpcTest, NpcCanUseAnotherPictureAndRestsAfterAJump) {
  EXPECT_FALSE(QZSkeletonNPCObj::createNPCWithId(7, 0));
  EXPECT_FALSE(QZNPCObj::createNPCWithId(7, 0));
  const Ref<QZSkeletonNPCObj> npc(QZSkeletonNPCObj::createNPCWithId(7, kDrawn));
  ASSERT_TRUE(npc);
  EXPECT_EQ(npc->getNPCId(), 7u);
  scene->addChild(npc);
  auto* body = dynamic_cast<QZSkeletonAnimation*>(npc->getChildren()[0].get());
  ASSERT_TRUE(body);
  npc->palyAnimationByKey(QZSkeletonNPCObj::JUMP);
  EXPECT_FALSE(body->getIfLoop());
  for (int i = 0; i < 90; ++i) frame();
  EXPECT_TRUE(body->getIfLoop());
}

TEST_F(NpcTest, LowerNpcIsInFrontAndItsMarkFloatsAbove) {
  const Ref<TownNPC> npc(QZSkeletonNPCObj::createDefaultNPCWithId(7)), other(QZNPCObj::createDefaultNPCWithId(8));
  scene->addChild(npc);
  scene->addChild(other);
  npc->setPosition({50, 100});
  other->setPosition({50, 80});
  EXPECT_LT(npc->getZOrder(), other->getZOrder());
  npc->setPosition({50, 50});
  EXPECT_GT(npc->getZOrder(), other->getZOrder());

  auto* mark = npc->getChildren().back().get();
  const float height = mark->getPositionY();
  // Offsets add up instead of replacing each other, so two calls with 10 raise the mark by 20.
  for (int i = 0; i < 2; ++i) npc->setMissionMarkOffset({0, 10});
  EXPECT_EQ(mark->getPositionY(), height + 20);
  EXPECT_FALSE(mark->isVisible());
  // The mark has to show although the body is hidden.
  npc->setBodyVisible(false);
  npc->setMissionExclamationMarkVisible(true);
  EXPECT_TRUE(mark->isOnShow());
}

}  // namespace
