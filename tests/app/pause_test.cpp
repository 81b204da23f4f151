/*
 * Tests what happens when the app goes to the background and returns. Pausing keeps unsaved data
 * and stops a fight; resuming restores the former state and then uploads, shows the call board or
 * does nothing. The fake neighbours log the data calls in said(), while the stage logs the fight's
 * calls in done().
 */
#include <gtest/gtest.h>

#include "Classes/ui/shields/waiting_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "tests/app/neighbours.h"
#include "tests/app/stage.h"

namespace {

using G = QZGlobalManager;

struct PauseTest : testing::Test, FakeStage, FakeNeighbours {};

TEST_F(PauseTest, UnsavedDataIsStoredAndUploaded) {
  // In the town a lesson suppresses the upload, and a due call board takes its place unless a box
  // is open. In purgatory neither the lesson nor the call board matters. In fights the data is
  // kept, but nothing follows on return.
  const struct {
    const char* what;
    G::GLOBAL_STATE way;  // leads to the place of this case
    int flags;
    bool callBoard, box;
    unsigned lesson;
    const char *pause, *resume;
  } cases[] = {
      {"town", G::STATE_TO_TOWN, SAVE_BAG, false, false, 0, "keep", "upload"},
      {"nothing new", G::STATE_TO_TOWN, 0, false, false, 0, "", ""},
      {"call board", G::STATE_TO_TOWN, SAVE_BAG, true, false, 0, "keep", "call board"},
      {"a box is open", G::STATE_TO_TOWN, SAVE_BAG, true, true, 0, "keep", "upload"},
      {"in a lesson", G::STATE_TO_TOWN, SAVE_BAG, false, false, 900001, "keep", ""},
      {"elsewhere", G::STATE_TO_PURGATORY, SAVE_BAG, true, false, 900001, "keep", "upload"},
      {"battle", G::STATE_TO_BATTLE, SAVE_BAG, true, false, 0, "keep", ""},
      {"online", G::STATE_TO_ONLINE_PK_HOST, SAVE_BAG, true, false, 0, "keep", ""},
  };
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.what);
    go(expected.way);
    const auto place = game().getState();
    flags = expected.flags, lesson = expected.lesson;
    game().setToShowCallBoardWhenEnterWorldMapOrTown(expected.callBoard);
    if (expected.box) running()->addChild(QZMsgBox::createWithTextAndOKBtn("?", nullptr, true));
    said();
    game().pause();
    // A second pause must neither keep the data twice nor remember STATE_PAUSED as the place to
    // return to.
    game().pause();
    EXPECT_EQ(game().getState(), G::STATE_PAUSED);
    EXPECT_EQ(said(), expected.pause);
    game().resume();
    EXPECT_EQ(game().getState(), place);
    EXPECT_EQ(QZWaitingLayer::isWaitingFor(QZ_EVENT_SAVE_DATA_ON_GAME_RESUME),
              expected.resume == std::string("upload"));
    EXPECT_EQ(said(), expected.resume);
  }
}

TEST_F(PauseTest, FightResumesUnlessThePlayerPausedIt) {
  go(G::STATE_TO_BATTLE);
  done();
  game().pause();
  game().resume();
  EXPECT_EQ(done(), "pause, resume");
  // What the player paused himself must stay paused on return.
  running()->pausedByPlayer = true;
  game().pause();
  game().resume();
  EXPECT_EQ(done(), "pause");
}

TEST_F(PauseTest, OnlineFightsEndAfterAPause) {
  game().setState(G::STATE_TO_ONLINE_PK_HOST);
  Weak<FakeScene> fight = next();
  game().pause();
  play(.1f);
  EXPECT_FALSE(fight);
  game().resume();
  EXPECT_EQ(game().getState(), G::STATE_TO_ONLINE_PK_HOST);
  // The return first restores the loading state; the switch to the town follows within 0.6 s.
  play(.6f);
  EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);

  go(G::STATE_TO_ONLINE_PK_HOST);
  done();
  game().pause();
  game().resume();
  EXPECT_EQ(done(), "resume") << "a duel shows its own result";
}

TEST_F(PauseTest, ResumeWithoutAPauseChangesNothing) {
  go(G::STATE_TO_TOWN);
  game().pause();
  // This first pause leaves the town as a remembered place. The later resume without a pause must
  // not lead back there from the world map.
  game().resume();
  go(G::STATE_TO_WORLD_MAP);
  game().resume();
  EXPECT_EQ(game().getState(), G::STATE_WORLD_MAP);
}

}  // namespace
