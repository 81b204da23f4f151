/*
 * Follows a player who leaves the app and comes back, in each kind of place. go() brings him
 * there, pause() and resume() play the break, and the tests compare the state, the neighbours' log
 * and the stage's log before and after.
 */
#include <gtest/gtest.h>

#include "tests/app/neighbours.h"
#include "tests/app/stage.h"

namespace {

using G = QZGlobalManager;

struct RestTest : testing::Test, FakeStage, FakeNeighbours {};

TEST_F(RestTest, WhatIsUnsavedIsKeptAndUploaded) {
  constexpr char kUpload[] = "upload, wait for SAVE_DATA_ON_GAME_RESUME";
  const struct {
    const char* what;
    G::GLOBAL_STATE way;  // to where he is
    int flags;
    bool callBoard;
    int boxes;
    unsigned lesson;
    const char *pause, *resume;
  } cases[] = {
      {"town", G::STATE_TO_TOWN, SAVE_BAG, false, 0, 0, "keep", kUpload},
      {"nothing new", G::STATE_TO_TOWN, 0, false, 0, 0, "", ""},
      {"call board", G::STATE_TO_TOWN, SAVE_BAG, true, 0, 0, "keep", "call board"},
      {"a box is open", G::STATE_TO_TOWN, SAVE_BAG, true, 1, 0, "keep", kUpload},
      {"in a lesson", G::STATE_TO_TOWN, SAVE_BAG, false, 0, 900001, "keep", ""},
      {"elsewhere", G::STATE_TO_PURGATORY, SAVE_BAG, true, 0, 900001, "keep", kUpload},
      {"battle", G::STATE_TO_BATTLE, SAVE_BAG, true, 0, 0, "keep", ""},
      {"online", G::STATE_TO_ONLINE_PK_HOST, SAVE_BAG, true, 0, 0, "", ""},
  };
  // One fixture serves all rows, so each row sets its own flags, lesson and call board and empties
  // the log before the break.
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.what);
    go(expected.way);
    const auto place = game().getState();
    flags = expected.flags, boxes = expected.boxes, lesson = expected.lesson;
    game().setToShowCallBoardWhenEnterWorldMapOrTown(expected.callBoard);
    said();
    game().pause();
    // Pausing twice must have the effect of one pause, and the way back must still be known.
    game().pause();
    EXPECT_EQ(game().getState(), G::STATE_PAUSED);
    EXPECT_EQ(said(), expected.pause);
    game().resume();
    EXPECT_EQ(game().getState(), place);
    EXPECT_EQ(said(), expected.resume);
  }
}

TEST_F(RestTest, AFightGoesOnUnlessThePlayerHasStoppedIt) {
  go(G::STATE_TO_BATTLE);
  done();
  game().pause();
  game().resume();
  EXPECT_EQ(done(), "pause, resume");
  // The scene now counts as stopped by the player, so coming back logs no "resume".
  running()->pausedByPlayer = true;
  game().pause();
  game().resume();
  EXPECT_EQ(done(), "pause");
}

TEST_F(RestTest, OnlineTheOthersHaveGoneOn) {
  game().setState(G::STATE_TO_ONLINE_PK_HOST);
  // A weak reference, to see that the break releases the fight while it is still loading.
  Weak<FakeScene> fight = next();
  game().pause();
  play(.1f);
  EXPECT_FALSE(fight);
  game().resume();
  EXPECT_EQ(game().getState(), G::STATE_TO_ONLINE_PK_HOST);
  play(.6f);
  EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
}

TEST_F(RestTest, ComingBackWithoutHavingLeftChangesNothing) {
  go(G::STATE_TO_TOWN);
  game().pause();
  // The town is now the last place remembered. The second resume has no pause before it and must
  // leave the world map alone.
  game().resume();
  go(G::STATE_TO_WORLD_MAP);
  game().resume();
  EXPECT_EQ(game().getState(), G::STATE_WORLD_MAP);
}

}  // namespace
