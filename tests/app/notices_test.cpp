/*
 * Tests the short notices laid over the scene: tips, the scrolling bulletin and the waiting
 * indicator. The fixture starts in the town, and each test shows notices through the game and then
 * looks at the children, positions, texts or colours on the fake stage. Time passes only in
 * play(), which moves tips, starts queued ones and ends old ones.
 */
#include <gtest/gtest.h>

#include "Classes/ui/texts/scroll_bulletin_wrapper.h"
#include "tests/app/neighbours.h"
#include "tests/app/stage.h"

namespace {

using G = QZGlobalManager;

struct NoticesTest : testing::Test, FakeStage, FakeNeighbours {
  NoticesTest() { go(G::STATE_TO_TOWN); }

  /// Returns the texts of the queued tips, from top to bottom.
  std::string column() {
    auto all = tips();
    std::sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->getPositionY() > b->getPositionY(); });
    std::string texts;
    for (QZTipLayer* tip : all) texts += labelOf(tip)->getString();
    return texts;
  }
};

TEST_F(NoticesTest, QueuedTipsMoveOlderTipsUp) {
  game().showGameTip({}, 1.5f);
  // An empty queue is allowed and shows nothing.
  EXPECT_EQ(column(), "");
  auto* config = QZTipConfig::create();
  config->setTipContent("c");
  game().showGameTip({box("a"), box("b"), config, box("d")}, 1.5f);
  EXPECT_FALSE(director().touches().began(1, {10, 10})) << "queued tips ignore touches";
  // The seconds count from the previous entry, so the checks are at 0, 0.4, 0.6, 1.1, 1.7, 2.2 and
  // 5.2 s. This fits a new tip every half second that stays for about 1.5 s: "a" is gone at 1.7 s,
  // when "d" has come.
  const struct {
    float seconds;
    const char* column;
  } film[] = {{0, "a"}, {.4f, "a"}, {.2f, "ab"}, {.5f, "abc"}, {.6f, "bcd"}, {.5f, "cd"}, {3, ""}};
  for (const auto& [seconds, expected] : film) {
    play(seconds);
    EXPECT_EQ(column(), expected) << "after " << seconds;
  }
}

TEST_F(NoticesTest, NewTipMovesTheOlderTipUp) {
  const Weak<QZTipLayer> first(game().showGameTip("a")), second(game().showGameTip("b"));
  EXPECT_FALSE(director().touches().began(1, {10, 10})) << "tips in a fight ignore touches";
  play(.6f);
  EXPECT_GT(first->getPositionY(), second->getPositionY());
}

TEST_F(NoticesTest, TipsInLoginScenesHaveOtherColours) {
  // In the login scenes white is exchanged for one of these two colours, depending on the method
  // that shows the tip. A colour other than white, such as red, stays.
  const Color red{255, 0, 0}, onBanner{255, 255, 200}, withCallback{230, 255, 0};
  const struct {
    G::GLOBAL_STATE state;
    Color given, shown, shownWithCallback;
  } cases[] = {{G::STATE_TOWN, kWhite, kWhite, kWhite},
               {G::STATE_LOGIN, kWhite, onBanner, withCallback},
               {G::STATE_CREATE_ROLE, kWhite, onBanner, withCallback},
               {G::STATE_LOGIN, red, red, red}};
  for (const auto& expected : cases) {
    game().setState(expected.state);
    EXPECT_EQ(labelOf(game().showGameTip("x", 0, expected.given))->getColor(), expected.shown);
    EXPECT_EQ(labelOf(game().showGameTipWithEndCallback("x", 0, expected.given, nullptr, 2))->getColor(),
              expected.shownWithCallback);
  }
}

TEST_F(NoticesTest, BulletinMovesToTheNextScene) {
  game().showScrollingBulletin("a\nb");
  // The bulletin was added last, so it is the last child of the scene.
  Weak<QZScrollBulletinWrapper> bulletin =
      dynamic_cast<QZScrollBulletinWrapper*>(running()->getChildren().back().get());
  ASSERT_TRUE(bulletin);
  play(.6f);
  EXPECT_EQ(bulletin->getMessage(), "a b");
  game().setState(G::STATE_TO_WORLD_MAP);
  game().showScrollingBulletin("b");
  // During loading the bulletin hangs on the scene to come, not on the loading screen, and so
  // survives the change.
  EXPECT_EQ(bulletin->getParent(), next());
  next()->tell(100);
  play(60);
  EXPECT_FALSE(bulletin->getParent()) << "all messages were shown";

  // During a lesson a new message doesn't bring the bulletin back.
  lesson = 900001;
  game().showScrollingBulletin("c");
  EXPECT_FALSE(bulletin->getParent());
}

TEST_F(NoticesTest, HiddenWaitingIndicatorIsInvisible) {
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON, nullptr, true);
  EXPECT_FALSE(running()->getChildren().back()->isVisible());
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  EXPECT_TRUE(running()->getChildren().back()->isVisible());
}

}  // namespace
