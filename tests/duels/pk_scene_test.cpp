// Duels on the stage, and what their managers are told.
#include "Classes/battle/duels/pk_scene.h"

#include <gtest/gtest.h>

#include "Classes/account/player.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/lib/json.h"
#include "host/find.h"
#include "server/people.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

// Plays duels in a running game and checks what they change: the hero's HP, the camera, the report
// to the server and the way home. A test starts a duel through the manager, or fills the shared
// duel setup and changes the game state, then waits frame by frame until the stage is ready. The
// setup and its counter are global, so they must be filled before the state change that makes the
// scene ask for them.
Json::Value person(int number) {
  return server::profileValue(server::people()[static_cast<Json::ArrayIndex>(number)], "rival");
}

/// A duel between two other players' heroes. One of them takes additional damage.
struct Watched {
  DuelSetup bout;
  int ended = 0;
} g_watched;

/// Starts a level, and goes to the duel from there.
struct PKSceneTest : testing::Test {
  static constexpr float kFadeAndCount = 4.5f;
  // A failed assertion leaves only this helper: the further wait is skipped, but the calling test
  // goes on.
  void waitFor(GameStates::GLOBAL_STATE state, float then = kFadeAndCount) {
    run.waitFor(state);
    ASSERT_EQ(game().getState(), state);
    run.wait(then);
  }
  QZPKScene& scene() { return dynamic_cast<QZPKScene&>(run.getScene()); }

  // The run is given the folder's path, so the folder is declared first and destroyed after the
  // run.
  const Folder folder;
  LevelRun run{700001, folder.folder};
  // The duel is copied when the scene asks for it, not when the fixture is built, so a test can
  // still fill it in its body.
  const QZPKScene::Entry registration{
      {.scene = GameStates::SCENE_SNATCH_WAR, .level = 100902, .next = [] { return g_watched.bout; }}};
};

TEST_F(PKSceneTest, InterruptedDuelRestoresTheHero) {
  const Ref<Hero> hero = player().getHero();
  const float hp = hero->getSumHPBase();
  EXPECT_FALSE(pks().fight(*parseJson(R"({"rolelv": 3})"))) << "that is nobody";
  EXPECT_EQ(game().getState(), GameStates::STATE_BATTLE);
  ASSERT_TRUE(pks().fight(person(12)));
  waitFor(GameStates::STATE_PK);
  // Duellists have ten times their HP. The tolerance is wide: with 1000 HP, 8990 to 11010 pass.
  EXPECT_NEAR(hero->getSumHPBase(), 10 * hp, 10 + hp);
  EXPECT_TRUE(scene().getCurRole()->getIsOnPK());
  EXPECT_EQ(host::findText(person(12)["username"].asString()).size(), 2u) << "at the health bar, and above the hero";
  // Leaves in the middle of the duel, without a result. The HP must then be exactly the old one,
  // not merely close.
  game().setStateForcely(GameStates::STATE_LOGIN);
  run.wait(2);
  EXPECT_EQ(hero->getSumHPBase(), hp);
}

TEST_F(PKSceneTest, BothHeroesAreVisibleIfTheyFit) {
  ASSERT_TRUE(pks().fight(person(12)));
  waitFor(GameStates::STATE_PK, 0);
  QZRoleObj& own = *scene().getCurRole();
  // Set right at the start of the state, hence the zero wait above, and before the opening has
  // passed.
  own.setInvincibleEnabled(true, 1);
  run.wait(kFadeAndCount);
  auto& rival = static_cast<QZRoleObj&>(*scene().getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES).at(0));
  // With the margin of 79 on both sides, heroes 300 apart need 458 of the view's width, and heroes
  // 700 apart need 858. Each distance is tried with the own hero on either side.
  const struct {
    float own, rival;
    bool fit;
  } cases[] = {{350, 650, true}, {650, 350, true}, {150, 850, false}, {850, 150, false}};
  for (const auto& [ownX, rivalX, fit] : cases) {
    for (int frames = 0; frames < 60; ++frames) {  // otherwise they would run
      own.setPosition({ownX, own.getPosition().y});
      rival.setPosition({rivalX, rival.getPosition().y});
      run.wait();
    }
    const Rect view = scene().getCurGameLayer()->cameraRegionToMapSpace();
    // The own hero must stay inside the margin even where the rival does not fit.
    EXPECT_GE(own.getPosition().x, view.minX() + 79) << ownX;
    EXPECT_LE(own.getPosition().x, view.maxX() - 79) << ownX;
    EXPECT_EQ(run.sees(rival), fit) << ownX << ' ' << rivalX;
  }
}

TEST_F(PKSceneTest, SurrenderCountsAsOneDefeat) {
  pks().fetchPKInformationFromServer(false);
  run.wait(.5f);
  ASSERT_FALSE(pks().getPKRivalList().empty());
  ASSERT_TRUE(pks().startPKGameWithRival(pks().getPKRivalList()[0].rid, true));
  waitFor(GameStates::STATE_PK);
  const auto confirm = [&] {
    run.wait(1);
    const auto buttons = host::findPicture("btn_text_confirm.png");
    ASSERT_FALSE(buttons.empty());
    // A frame must pass between press and release for the game to see both.
    run.getGame().press(0, buttons[0]), run.wait(), run.getGame().release(0, buttons[0]);
  };
  scene().hudBoardWanted(0);
  confirm();
  // Gives up after 90 frames without failing here; a missing result then shows at the next
  // confirmation.
  for (int frames = 0; game().getState() != GameStates::STATE_PK_RESULT && frames < 90; ++frames) run.wait();
  run.wait(3);
  confirm();
  run.wait(5);
  // Counted only after the result is confirmed and five more seconds have passed, so a second
  // report from the result screen would be found too.
  const auto reports = run.getServer().receivedRequests("pkwin");
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_EQ(reports[0]["iswin"], false);
  EXPECT_EQ(reports[0]["revenge"], true);
  EXPECT_NE(game().getState(), GameStates::STATE_PK_RESULT);
}

TEST_F(PKSceneTest, TwoCopiesFightWithoutThePlayersHero) {
  g_watched.bout = {.left = Rival::read(person(8)), .right = Rival::read(person(9)), .goHome = [] {
                      ++g_watched.ended, game().setState(GameStates::STATE_TO_TOWN);
                    }};
  g_watched.bout.right.weariness = .5f;
  game().setState(GameStates::STATE_TO_SNATCH_WAR);
  waitFor(GameStates::STATE_SNATCH_WAR);
  const Ref<QZPKScene> fight(&scene());
  EXPECT_EQ(fight->getCurRole(), nullptr);
  const auto first = [&](GAME_ELEMENT_POOL_TYPE pool) {
    return static_cast<QZGameObj*>(fight->getCurElementPoolCluster().getStagedPoolByType(pool).at(0).get());
  };
  // Weariness .5 on the right hero adds half of the 10 damage, 5. The left hero has none set and
  // gets 0.
  EXPECT_EQ(fight->calcLevelExtraDamage(nullptr, first(POOL_ENEMIES), 10), 5);
  EXPECT_EQ(fight->calcLevelExtraDamage(nullptr, first(POOL_PLAYER_SIDE_STATIC), 10), 0);
  const Point camera = fight->getCurGameLayer()->getCameraPosition();
  run.wait(10);
  // With no hero of the player to follow, the camera must not move at all.
  EXPECT_EQ(fight->getCurGameLayer()->getCameraPosition(), camera);
  EXPECT_EQ(g_watched.ended, 0);
  run.wait(55);
  // The counter was still 0 after ten seconds, so this shows that the duel ended by itself and
  // went home exactly once.
  EXPECT_EQ(g_watched.ended, 1);
}

}  // namespace
