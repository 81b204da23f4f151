// A simple player plays whole levels without a screen.
#include <gtest/gtest.h>

#include <map>
#include <set>
#include <sstream>

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/boards/options/option_layer.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/pets/pet_manager.h"
#include "engine/files/files.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

/// Returns the positions and HP of the hero and its enemies.
std::string look(const QZGameScene& fight) {
  // The hero comes first, then enemies, then bosses, each as number, x and HP. Two fights are
  // compared by this text, so a change in order counts as a difference, too.
  std::ostringstream line;
  const auto tell = [&](const QZGameObj& one) {
    line << one.getData()->id << ' ' << one.getPosition().x << ' ' << one.getHP() << ' ';
  };
  tell(*fight.getCurRole());
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES}) fight.forEachFoe(pool, tell);
  return line.str();
}

size_t countAll(QZGameScene& fight) {
  size_t count = 0;
  // Goes through all pools by index, so that shots, loot or effects left behind would count as
  // well as fighters.
  for (int pool = 0; pool < POOL_COUNT; ++pool)
    count += fight.getCurElementPoolCluster().getStagedPoolByType(GAME_ELEMENT_POOL_TYPE(pool)).size();
  return count;
}

/// The course of a fight.
struct Course {
  std::string seen;  // one line for each second
  std::string read;  // files read during the fight
  size_t left = 0;   // objects left in the pools afterwards
  bool won = false;
  bool passed = false;  // saved before the result is shown, with the reward, since the game may be closed then
};

// Plays the level once in a folder of its own, so no saved progress carries over from one call to
// the next.
Course play(int level) {
  const Folder folder;
  LevelRun run(level, folder.folder);
  Course course;
  // Keeps the scene alive when the game has moved on to the result. `getFight` looks at the
  // running scene and couldn't return this one any more.
  const Ref<QZGameScene> fight(&run.getFight());
  run.fight();  // the first frame of the fight
  // Set only after the first frame, so files read while loading don't count. The watcher refers to
  // local variables and must be removed before this function returns.
  files().setWatcher([&](std::string_view file) {
    (course.read += std::to_string(run.getSeconds()) + ' ') += std::string(file) + ' ';
  });
  constexpr float kTooLong = 300;
  for (bool goesOn = true; goesOn && run.getSeconds() < kTooLong;) {
    run.act();
    // A line is added when the whole second changes in a frame, for instance from 4.97 to 5.0,
    // which gives one line per second and not thirty.
    const int second = static_cast<int>(run.getSeconds());
    goesOn = run.goOn();
    if (second != static_cast<int>(run.getSeconds())) course.seen += look(*fight) + '\n';
  }
  files().setWatcher(nullptr);
  // Has to be read before the wait below, since the win must already be saved when the result
  // isn't shown yet.
  course.passed = levels().isSubLevelPassed(level) && !pendingTransactions().empty();
  constexpr float kTransition = 1.5f;
  run.wait(kTransition);
  course.left = countAll(*fight);
  const auto* result = game().getGameResultInfo();
  course.won = run.getGame().getState() == GameStates::STATE_BATTLE_RESULT && result && result->won;
  return course;
}

TEST(LevelFightTest, LevelIsWonInTheSameWayEachTime) {
  const Course course = play(700001);
  EXPECT_TRUE(course.won) << course.seen;
  EXPECT_TRUE(course.passed);
  EXPECT_EQ(course.read, "");
  EXPECT_EQ(course.left, 0u);
  // The second run starts from the same seed, so the slightest difference means that something
  // depends on chance or on leftovers of the first run.
  EXPECT_EQ(course.seen, play(700001).seen);
}

/// A boss that summons others, one that uses another enemy's attacks, and one that changes the hero.
TEST(LevelFightTest, SummonedFightersWerePreloaded) {
  for (const char* foe : {"330", "418", "384"}) {
    // The variable must be set before `play` starts the game. It stays set for both runs of a foe
    // and is removed after the loop, so other tests meet the usual enemies.
    setenv("GAME_FOE", foe, 1);
    const Course course = play(700001);
    EXPECT_EQ(course.read, "") << foe;
    EXPECT_EQ(course.seen, play(700001).seen) << foe;
  }
  unsetenv("GAME_FOE");
}

/// Twelve kinds of enemies. Each one has time to use its skills and summon others; then it is defeated.
TEST(LevelFightTest, MixedEnemiesAreRepeatableAndReadNoFiles) {
  // The same numbers are listed again in the check at the end; the two lists have to be changed
  // together.
  constexpr const char* kKinds = "330,403,418,427,321,334,377,384,411,428,433,465";
  constexpr float kStays = 16, kTooLong = 500;
  constexpr int kLevel = 700006;  // has enough gangs
  struct Fight {
    std::string seen, read;
    std::set<unsigned> met;
    bool over = false;
  };
  const auto play = [&] {
    const Folder folder;
    setenv("GAME_FOE", kKinds, 1);
    LevelRun run(kLevel, folder.folder);
    // The constructor has already brought the game into the fight, so the variable is no longer
    // needed.
    unsetenv("GAME_FOE");
    const Ref<QZGameScene> scene(&run.getFight());
    run.fight();  // the first frame of the fight
    Fight fight;
    files().setWatcher([&](std::string_view file) {
      ((fight.read += std::to_string(run.getSeconds())) += ' ') += std::string(file) + '\n';
    });
    // The references keep dead enemies in memory. Otherwise a new enemy could get the address of
    // an old one and inherit its time of arrival.
    std::map<const QZGameObj*, std::pair<Ref<QZGameObj>, float>> all;  // when each enemy has appeared
    for (bool goesOn = true; goesOn && run.getSeconds() < kTooLong;) {
      const Ref<QZRoleObj> hero = scene->getCurRole();
      // Healed before every frame, so the hero lasts long enough to meet all kinds. A dead hero is
      // left alone, as HP wouldn't make this a regular fight again.
      if (!hero->isDead()) hero->setHP(hero->getSumHPBase());
      const int second = static_cast<int>(run.getSeconds());
      goesOn = run.fight();
      // Enemies whose time is up are only collected during the walk through the pools and hit
      // afterwards, since a death may change the pools.
      std::vector<Ref<QZGameObj>> tired;
      for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
        scene->forEachFoe(pool, [&](QZGameObj& foe) {
          fight.met.insert(foe.getData()->id);
          // `try_emplace` stores the time only at the first meeting and returns the stored one
          // later. An enemy first seen at 10 seconds is thus defeated soon after 26.
          const float came = all.try_emplace(&foe, &foe, run.getSeconds()).first->second.second;
          if (!foe.isDead() && run.getSeconds() - came > kStays) tired.emplace_back(&foe);
        });
      for (const auto& foe : tired)
        foe->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, foe->getHP() + 1, false);
      if (second != static_cast<int>(run.getSeconds())) fight.seen += look(*scene) + '\n';
    }
    files().setWatcher(nullptr);
    fight.over = run.getSeconds() < kTooLong;
    return fight;
  };
  const Fight first = play(), second = play();
  EXPECT_TRUE(first.over) << first.seen;
  EXPECT_EQ(first.read, "");
  for (const unsigned kind : {330, 403, 418, 427, 321, 334, 377, 384, 411, 428, 433, 465})
    EXPECT_TRUE(first.met.contains(kind)) << kind;
  // Neither number is in the list of kinds, so they can only come from a summoner.
  EXPECT_TRUE(first.met.contains(329) || first.met.contains(446)) << "nobody has called anybody";
  EXPECT_EQ(first.seen, second.seen);
}

TEST(LevelFightTest, EnemiesStayInViewOnceSeen) {
  for (const int level : {700001, 700002, 700003}) {
    SCOPED_TRACE(level);
    const Folder folder;
    LevelRun run(level, folder.folder);
    run.playBySight();
    const Ref<QZGameScene> fight(&run.getFight());
    // The hero must not lose HP, or the mission below couldn't be completed.
    fight->getCurRole()->setInvincibleEnabled(true, level);
    player().markGuideSequenceComplete(900037);  // this tutorial unlocks the story missions
    missions().fetchMissionListsFromServer();
    // Gives the reply of the server time to arrive before the mission is looked up.
    run.wait(.2f);
    constexpr int kUnhurt = 905008;  // mission: win without losing HP
    const Ref<QZMissionItem> mission = missions().getMissionItemById(kUnhurt);
    ASSERT_TRUE(mission);
    mission->setState(MissionState::ACCEPTED);
    constexpr float kTooLong = 200, kTimeout = 4;  // a pet may delay enemies
    std::map<const QZGameObj*, float> seen;        // time when each enemy was last seen
    do {
      // Built anew in each frame from the enemies still in the pools. Dead and removed ones drop
      // out, so the loop below never follows a stale pointer.
      std::map<const QZGameObj*, float> seenNow;
      const auto look = [&](const QZGameObj& foe) {
        if (foe.isDead() || !foe.holdsUpLevel()) return;
        // A visible enemy gets the current time, one seen earlier keeps its old time, and one
        // never seen gets no entry, so it can't run into the timeout.
        const auto before = seen.find(&foe);
        if (run.sees(foe))
          seenNow[&foe] = run.getSeconds();
        else if (before != seen.end())
          seenNow.insert(*before);
      };
      for (const auto pool : {POOL_ENEMIES, POOL_BOSSES}) fight->forEachFoe(pool, look);
      seen = std::move(seenNow);
      // An enemy last seen at 10 seconds must be back in view before 14.
      for (const auto& [foe, when] : seen)
        ASSERT_LT(run.getSeconds() - when, kTimeout) << foe->getData()->id << " at " << foe->getPosition().x;
    } while (run.fight() && run.getSeconds() < kTooLong);
    EXPECT_LT(run.getSeconds(), kTooLong);
    // Checked without another wait, since the mission has to be complete as soon as the fight
    // ends.
    if (level == 700001) EXPECT_EQ(mission->getState(), MissionState::COMPLETED) << "before its result shows";
  }
}

TEST(LevelFightTest, HeroOnALedgeIsAttacked) {
  const Folder folder;
  LevelRun run(700001, folder.folder);
  QZRoleObj& hero = *run.getFight().getCurRole();
  // Without the pet, nobody but the hero draws or fights the enemies.
  pets().restOnFightPet();
  constexpr Point kLedge{880, 104};  // above the second fight
  while (hero.getPosition().x < kLedge.x + 100) ASSERT_TRUE(run.fight());
  // The hero has to stay on the ledge, but keys held by the last `fight` would make it walk or
  // jump off during the waits.
  for (const char* key : {"left", "right", "down", "jump", "attack"}) run.getGame().key(key, false);
  run.wait(1);
  hero.setPosition(kLedge);
  // Full HP is set last, so a loss can only come from the 15 seconds on the ledge.
  hero.setHP(hero.getSumHPBase());
  run.wait(15);
  EXPECT_LT(hero.getHP(), hero.getSumHPBase());
}

TEST(LevelFightTest, FightIsPausedWhileThereIsAReason) {
  const Folder folder;
  LevelRun run(700001, folder.folder);
  QZGameScene& fight = run.getFight();
  run.wait(1.5f);
  // Tells whether the fight runs by comparing its own clock before and after six frames.
  const auto goesOn = [&] {
    const float before = fight.getGameTimeInSecs();
    run.wait(.2f);
    return fight.getGameTimeInSecs() > before;
  };
  EXPECT_TRUE(goesOn());
  // Two reasons to pause are given at once, the open board and the player. The fight may go on
  // only when both are gone.
  fight.hudBoardWanted(BOARD_OPTIONS);
  fight.pauseByPlayer();
  EXPECT_FALSE(goesOn());
  run.getGame().leave();  // for example, a phone call
  run.getGame().comeBack();
  // Coming back to the game must not lift a pause that has other reasons.
  EXPECT_FALSE(goesOn());
  fight.resumeByPlayer();
  EXPECT_FALSE(goesOn()) << "the options are still open";
  for (const auto& child : fight.getChildren())
    if (auto* options = dynamic_cast<QZOptionLayer*>(child.get())) options->closeWindow();
  // The window needs some time to close before the fight continues.
  run.wait(1);
  EXPECT_TRUE(goesOn());
}

TEST(LevelFightTest, MultipliedExperienceLastsAsLongAsItSays) {
  const Folder folder;
  LevelRun run(700001, folder.folder);
  Hero& hero = run.getFight().getRole()->getHero();
  hero.setExpMultipleTime(60);
  run.wait(5);
  // Five of the 60 seconds have passed. The tolerance of one second allows for whole seconds and
  // single frames.
  EXPECT_NEAR(hero.getExpMultipleTime(), 55, 1);
}

}  // namespace
