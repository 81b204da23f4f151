/*
 * Checks which scene the global state puts on stage. The tests switch states with setState and its
 * variants, then ask the fake stage: running() is the scene shown, next() the one being loaded,
 * and tell() reports that scene's loading progress, with 100 as the end. done() returns the
 * stage's log and empties it, so tests also call it to drop what their preparation logged.
 * Transitions and delayed switches advance only through play().
 */
#include <gtest/gtest.h>

#include "engine/stage/transition.h"
#include "tests/app/stage.h"

namespace {

using G = QZGlobalManager;

struct GameStatesTest : testing::Test, FakeStage {
  /// Returns the transition of the newest scene: none, fade, top or bottom.
  std::string arrival() {
    // The new transition needs a moment to get on stage. After its end the director runs the plain
    // scene, and the answer would be "none".
    play(.1f);
    Scene* scene = director().getRunningScene();
    if (dynamic_cast<FadeTransition*>(scene)) return "fade";
    if (!dynamic_cast<SlideTransition*>(scene)) return "none";
    // A slide that has just begun still holds the scene off its resting place, so the sign of y
    // tells the side it comes from.
    return running()->getPositionY() > 0 ? "top" : "bottom";
  }
};

TEST_F(GameStatesTest, EachLoadingStateLeadsToItsScene) {
  // Set before every switch, so that the expected level shows what the switch did to it: the guild
  // map keeps 700001, the town resets it to 0, and PK replaces it with 100902.
  constexpr unsigned kBefore = 700001;
  const struct {
    G::GLOBAL_STATE way;
    int screen, target, presentation;
    unsigned level;
    const char* comes;
    G::GLOBAL_STATE place;
    const char* arrives;
    // Filled in only by the two rows that slide; the others expect an empty stage log.
    const char* said = "";
  } cases[] = {
      {G::STATE_TO_TOWN, 12, G::SCENE_TOWN, 100001, 0, "fade", G::STATE_TOWN, "fade"},
      {G::STATE_TO_GUILD_MAP, 12, 17, 100001, kBefore, "fade", G::STATE_GUILD_MAP, "fade"},
      {G::STATE_TO_WORLD_MAP, 12, G::SCENE_WORLD_MAP, 100001, 0, "fade", G::STATE_WORLD_MAP, "fade"},
      {G::STATE_PURGATORY_TO_WORLD_MAP, 13, G::SCENE_WORLD_MAP, 100001, 0, "top", G::STATE_WORLD_MAP, "top",
       "tint 255-0, slides"},
      {G::STATE_SNATCH_WORLD_TO_WORLD_MAP, 13, G::SCENE_WORLD_MAP, 100001, 0, "bottom", G::STATE_WORLD_MAP, "bottom",
       "tint 6-0, slides"},
      {G::STATE_TO_BATTLE, 12, 4, kBefore, kBefore, "fade", G::STATE_BATTLE, "fade"},
      {G::STATE_TO_PK, 12, 6, 100902, 100902, "fade", G::STATE_PK, "fade"},
      {G::STATE_TO_SNATCH_WAR, 12, G::SCENE_SNATCH_WAR, 700117, 700117, "fade", G::STATE_SNATCH_WAR, "fade"},
      {G::STATE_TO_ONLINE_PK_HOST, 11, 8, 100001, 100902, "none", G::STATE_ONLINE_PK_HOST, "fade"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.way);
    // Every row starts from a login scene whose transition is over, so nothing is left of the
    // previous row.
    game().setState(G::STATE_LOGIN);
    play(1.5f);
    game().setCurrentLevelId(kBefore);
    done();
    game().setState(c.way);
    EXPECT_EQ(done(), c.said);
    FakeScene *screen = running(), *target = next();
    ASSERT_TRUE(screen && target);
    EXPECT_EQ(screen->tag, c.screen);
    EXPECT_EQ(screen->presentation, c.presentation);
    EXPECT_EQ(screen->target, target);
    EXPECT_EQ(target->tag, c.target);
    EXPECT_EQ(game().getCurrentLevelId(), c.level);
    EXPECT_EQ(arrival(), c.comes);
    play(1.5f);

    // 99 moves the progress of the loading screen but not the state. Only 100 puts the target on
    // stage.
    target->tell(99);
    EXPECT_EQ(screen->progress, 99);
    EXPECT_EQ(game().getState(), c.way);
    target->tell(100);
    EXPECT_EQ(game().getState(), c.place);
    EXPECT_EQ(running(), target);
    EXPECT_FALSE(next());
    EXPECT_EQ(arrival(), c.arrives);
  }
}

TEST_F(GameStatesTest, OnlySetStateForcelyEntersTheSameStateAgain) {
  game().setState(G::STATE_LOGIN);
  // The reference keeps the first scene alive, so a new scene can't get the same address and pass
  // for the old one.
  Ref<Scene> first = running();
  game().setState(G::STATE_LOGIN);
  EXPECT_EQ(running(), first);
  game().setStateForcely(G::STATE_LOGIN);
  EXPECT_NE(running(), first);
}

TEST_F(GameStatesTest, UnknownStateDoesntChangeTheScene) {
  game().setState(G::STATE_LOGIN);
  Ref<Scene> login = running();
  // The number is stored as the state even though no scene belongs to it.
  game().setState(G::GLOBAL_STATE(49));
  EXPECT_EQ(game().getState(), 49);
  EXPECT_EQ(running(), login);
}

TEST_F(GameStatesTest, PlayerStaysIfASceneCantBeCreated) {
  game().gotoPlayLevel(700001);
  next()->tell(100);
  ASSERT_EQ(game().getState(), G::STATE_BATTLE);
  Ref<Scene> battle = running();
  done();
  // First the target can't be created, then the loading screen. Both times the state falls back to
  // the battle, which is paused and resumed.
  for (int scene : {G::SCENE_TOWN, G::SCENE_LOADING}) {
    missing = scene;
    game().setState(G::STATE_TO_TOWN);
    EXPECT_EQ(game().getState(), G::STATE_BATTLE);
    EXPECT_EQ(running(), battle);
    EXPECT_EQ(done(), "pause, resume");
  }
}

TEST_F(GameStatesTest, ReplacedLoadingShowsNoScene) {
  game().setState(G::STATE_TO_TOWN);
  // Held by a strong reference, because the abandoned scene still reports 100 below and must not
  // change the state then.
  Ref<FakeScene> town = next();
  game().setState(G::STATE_LOGIN);
  EXPECT_FALSE(next());
  town->tell(100);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  EXPECT_EQ(running()->tag, G::SCENE_LOGIN);
}

TEST_F(GameStatesTest, LogoutWhileLoadingEndsInTheLoginScene) {
  game().setState(G::STATE_TO_TOWN);
  // Only a weak reference, so that the test can see the scene being released after the logout.
  Weak<FakeScene> town = next();
  game().setUserLogoutMask(true);
  town->tell(100);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  EXPECT_FALSE(game().getUserLogoutMask());
  play(.1f);
  EXPECT_FALSE(town);
  EXPECT_NE(done().find("exit " + std::to_string(G::SCENE_TOWN)), std::string::npos);
}

TEST_F(GameStatesTest, TeamFightWaitsForTheOtherPlayers) {
  game().setState(G::STATE_TO_WORLD_BOSS_WAR);
  next()->tell(100);
  EXPECT_EQ(game().getState(), G::STATE_TO_WORLD_BOSS_WAR);
  game().setState(G::STATE_WORLD_BOSS_WAR);
  EXPECT_EQ(running()->tag, G::SCENE_WORLD_BOSS_WAR);
}

TEST_F(GameStatesTest, DelayedStateChangeReplacesAnEarlierOne) {
  game().setState(G::STATE_LOGIN);
  play(1.5f);
  game().setStateWithDelay(G::STATE_TO_TOWN, 2);
  // At 1.5 s the first switch has 0.5 s left. The state is still the login 0.9 s later, so the
  // first switch is gone, and the second comes after its own full second.
  play(1.5f);
  game().setStateWithDelay(G::STATE_CREATE_ROLE, 1);  // replaces the first switch, with its own delay
  play(.9f);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  play(.2f);
  EXPECT_EQ(game().getState(), G::STATE_CREATE_ROLE);
}

TEST_F(GameStatesTest, BoardsOpenInTheTownButNotOnTheMap) {
  game().setState(G::STATE_TO_WORLD_MAP);
  next()->tell(100);
  EXPECT_FALSE(game().switchToBoard(BOARD_ENUM(5)));
  game().setState(G::STATE_TO_TOWN);
  next()->tell(100);
  done();
  EXPECT_TRUE(game().switchToBoard(BOARD_ENUM(5)));
  EXPECT_EQ(done(), "board 5");
}

}  // namespace
