#include <gtest/gtest.h>

#include "tests/app/neighbours.h"
#include "tests/app/stage.h"

namespace {

using G = QZGlobalManager;

struct NoticesTest : testing::Test, FakeStage, FakeNeighbours {
  NoticesTest() { go(G::STATE_TO_TOWN); }
};

TEST_F(NoticesTest, QueuedTipsComeOneAfterAnotherAndPushTheOlderUp) {
  game().showGameTip({}, 1.5f);
  EXPECT_EQ(said(), "");
  game().showGameTip({box("a"), box("b"), box("c")}, 1.5f);
  EXPECT_EQ(said(), "a");
  EXPECT_EQ(tip.delay, 0);
  Ref<Node> first = running()->getChildren().back();
  play(.45f);
  EXPECT_EQ(said(), "");
  play(.1f);
  EXPECT_EQ(said(), "b^");
  EXPECT_EQ(tip.delay, .2f);
  first->removeFromParent();  // its time is over
  play(.5f);
  EXPECT_EQ(said(), "c^");
  play(3);
  EXPECT_EQ(said(), "");
  game().showGameTip({box("d")}, 1.5f);
  EXPECT_EQ(said(), "d^^");
}

TEST_F(NoticesTest, TipsInTheLoginHangOnABanner) {
  const Color red{255, 0, 0};
  game().showGameTip("x");
  EXPECT_STREQ(tip.frame, Overlays::kTipFrame);
  EXPECT_EQ(tip.color, kWhite);
  for (auto state : {G::STATE_LOGIN, G::STATE_CREATE_ROLE}) {
    game().setState(state);
    game().showGameTip("x");
    EXPECT_STREQ(tip.frame, "u_blue_notice_banner.png");
    EXPECT_EQ(tip.color, Color(255, 255, 200));
    game().showGameTipWithEndCallback("x", 0, kWhite, nullptr, 2);
    EXPECT_EQ(tip.color, Color(230, 255, 0));
    game().showGameTip("x", 0, red);
    EXPECT_EQ(tip.color, red);
  }
}

TEST_F(NoticesTest, TheBulletinGoesAlongToTheNextPlace) {
  game().showScrollingBulletin("a");
  game().showScrollingBulletin("b");
  EXPECT_EQ(said(), "in:a, b");
  Node* bulletin = running()->getChildren().back();
  game().setState(G::STATE_TO_WORLD_MAP);
  game().showScrollingBulletin("c");
  EXPECT_EQ(said(), "in:c");
  EXPECT_EQ(bulletin->getParent(), next());
  lesson = 900001;
  game().showScrollingBulletin("d");
  EXPECT_EQ(said(), "");
}

TEST_F(NoticesTest, AHiddenWaitCoversTheSceneUnseen) {
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON, nullptr, true);
  EXPECT_FALSE(running()->getChildren().back()->isVisible());
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  EXPECT_TRUE(running()->getChildren().back()->isVisible());
}

}  // namespace
