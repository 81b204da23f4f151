// Each section of a level ends, whatever happens to its enemies.
#include "Classes/app/global_manager.h"
#include "Classes/battle/level_course.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/fields.h"
#include "tests/game_tables.h"
#include "tests/net/play.h"

namespace {

// Drives a LevelCourse through small levels written as JSON and checks that the way opens in the
// end. Course is both the battle field that the course works on and the owner of its clock: the
// constructor registers the level, places the hero and prepares the sections, then runUntil()
// steps the field and the course in turn until the wanted news comes. Times are simulated seconds,
// so nothing waits for a real clock. CourseTest holds the game tables that the levels and enemies
// are read from.
constexpr unsigned kLevel = 700902;

/// Plays a level without a screen. The hero defeats enemies within reach, unless told not to fight.
struct Course : BattleField {
  explicit Course(const char* row) {
    Json::Value level = json(row);
    level["sec"].append(json(R"({"x": -1, "max": 1600})"));  // the last section has no enemies
    Problems problems;
    const Ref<QZSubLevelData> data(new QZSubLevelData);
    // The rows give just a few fields, and the check below expects no problems, so absent fields
    // must be accepted here.
    QZSubLevelData::fields().read(level, *data, problems, IfPresent);
    data->finish(level, problems);
    EXPECT_TRUE(problems.empty());
    data->id = kLevel, data->type = SUBLEVEL_DATA;
    gameData().addNewData(data);
    game().setCurrentLevelId(kLevel);

    setGameLayer(QZGameLayer::createFlat(1600));
    setRole(createRoleByID(1, getFightScheduler(), getFightActionManager()), {300, 8});
    // The hero has to outlive runs of up to 60 seconds in which he doesn't strike back.
    getCurRole()->setInvincibleEnabled(true, 1);
    course = std::make_unique<LevelCourse>(*this, *data);
    while (course->prepareNext()) continue;
  }
  ~Course() override {
    // The course works on this field, so it is cleaned up while the field still has its objects.
    // The member itself is destroyed after this body.
    course->cleanup();
    clear();
    QZLevelManager::purgeSharedManager();
    endFrame();
  }
  void enemyRanAway(QZGameObj* enemy) override { course->enemyRanAway(enemy); }

  // Collects the living foes of both pools. Callers damage them while looping over this copy, not
  // over the pools. The pointers are for immediate use; keep a Ref for longer.
  std::vector<QZGameObj*> foes() const {
    std::vector<QZGameObj*> all;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      forEachFoe(pool, [&](QZGameObj& foe) {
        if (!foe.isDead()) all.push_back(&foe);
      });
    return all;
  }
  /// Runs until this event. Returns the seconds needed, or 99.
  float runUntil(LevelCourse::News wanted) {
    // At most 1800 steps of 1/30 second. News in the first step gives 0. The 99 after the loop is
    // above the upper limits in the tests, so a timeout fails there.
    for (float seconds = 0; seconds < 60; seconds += 1.f / 30) {
      if (fights)
        for (QZGameObj* foe : foes())
          if (foe->getPosition().distance(getCurRole()->getPosition()) < 150)
            foe->takeDamage(QZGameObj::UNREDUCED, 10000, false, false);
      // The field moves first, so that the course judges the enemies as they are after this step.
      advance(1.f / 30);
      endFrame();
      const LevelCourse::News news = course->advance(1.f / 30);
      // News can come with another region, and the hero must be confined to the current one.
      if (news != LevelCourse::NOTHING) getCurRole()->setLimitationRegion(course->getRegion());
      if (news == wanted) return seconds;
    }
    return 99;
  }

  std::unique_ptr<LevelCourse> course;
  bool fights = true;
};

struct CourseTest : testing::Test {
  const GameTables tables;

  // Runs before `tables` is destroyed, so the manager goes while its tables still exist.
  ~CourseTest() override { QZGlobalManager::purgeSharedManager(); }
};

TEST_F(CourseTest, SectionEndsWhateverHappensToItsEnemies) {
  const struct {
    const char* what;
    void (*fate)(QZGameObj& enemy);
    float atLeast, atMost;
  } cases[] = {
      {"beaten",
       [](QZGameObj& enemy) {
         // This is 50 from the hero's starting point at x = 300, within the 150 that runUntil()
         // strikes at.
         enemy.setPosition({350, 8});
       },
       0, 3},
      {"gone without a word", [](QZGameObj& enemy) { enemy.cleanup(); }, 0, 1},
      {"has run away", [](QZGameObj& enemy) { enemy.runAway(); }, 1, 3},
      {"stuck where nobody gets",
       [](QZGameObj& enemy) {
         // Far beyond the section's `max` of 800 and 1200 from the hero's start. The lower limit
         // of 14 seconds shows that the course doesn't give up on such an enemy too early.
         enemy.setPosition({1500, 8}), enemy.setIsOutOfControl(true);
       },
       14, 18},
  };
  for (const bool isBoss : {false, true})
    for (const auto& [what, fate, atLeast, atMost] : cases) {
      SCOPED_TRACE(what);
      Course fight(isBoss ? R"({"sec": [{"x": 200, "max": 800, "wave":
                                [[{"id": 301, "lv": 1, "num": 1, "x": 700, "y": 8, "main": true}]]}]})"
                          : R"({"sec": [{"x": 200, "max": 800, "wave":
                                [[{"id": 301, "lv": 1, "num": 1, "x": 700, "y": 8}]]}]})");
      fight.runUntil(LevelCourse::FIGHT_BEGINS);
      ASSERT_EQ(fight.foes().size(), 1u);
      fate(*fight.foes()[0]);
      const float seconds = fight.runUntil(LevelCourse::WAY_IS_FREE);
      EXPECT_GE(seconds, atLeast);
      EXPECT_LE(seconds, atMost);
    }
}

TEST_F(CourseTest, SectionWithoutEnemiesIsOpen) {
  // Three ways to have no enemies: an empty list of waves, no waves at all, and a wave without
  // entries.
  EXPECT_LT(Course(R"({"sec": [{"x": 200, "max": 800, "wave": []}, {"x": -1, "max": 900},
                               {"x": 200, "max": 900, "wave": [[]]}]})")
                .runUntil(LevelCourse::DONE),
            1);
}

TEST_F(CourseTest, EnemyThatRunsAwayAppearsAgain) {
  Course fight(R"({"sec": [
    {"x": 200, "max": 800, "plus_role_lv": true, "wave":
      [[{"id": 301, "lv": 1, "num": 1, "x": 400, "y": 8, "run_away_hp_percent": 0.5, "run_away_sec_idx": 1}]]},
    {"x": 250, "max": 1600, "plus_role_lv": true, "wave": [[{"id": 302, "lv": 1, "num": 1, "x": 900, "y": 8}]]}]})");
  fight.fights = false;
  fight.runUntil(LevelCourse::FIGHT_BEGINS);
  // The Ref keeps the enemy alive while it is away from the field between the sections.
  const Ref<QZGameObj> coward = fight.foes()[0];
  const unsigned level = coward->getLevel();
  // Losing 60% leaves 40%, which is below the `run_away_hp_percent` of 0.5.
  coward->takeDamage(QZGameObj::UNREDUCED, coward->getSumHPBase() * .6f, false, false);
  EXPECT_LT(fight.runUntil(LevelCourse::WAY_IS_FREE), 3);
  EXPECT_TRUE(fight.foes().empty());

  fight.runUntil(LevelCourse::FIGHT_BEGINS);
  // This uses up the full 60 seconds, which gives the returned enemy time to walk to the hero.
  fight.runUntil(LevelCourse::DONE);  // the hero doesn't fight yet
  EXPECT_EQ(fight.foes().size(), 2u);
  EXPECT_LT(coward->getHP(), coward->getSumHPBase() / 2);
  EXPECT_EQ(coward->getLevel(), level);
  EXPECT_LT(coward->getPosition().distance(fight.getCurRole()->getPosition()), 100) << "it must not just stand there";
  fight.fights = true;
  EXPECT_LT(fight.runUntil(LevelCourse::DONE), 10);
}

TEST_F(CourseTest, EndlessEnemiesDontBlockTheLevel) {
  Course fight(R"({"endless": {"sec": 0, "id": [301], "max_cnt": 2, "total_max_cnt": 3,
                               "emit_info": [{"x": 1400, "y": 8, "invasion_gap_secs": 1}]},
    "sec": [{"x": 200, "max": 1600, "wave": [[{"id": 302, "lv": 1, "num": 1, "x": 400, "y": 8, "delay": 8}]]}]})");
  fight.fights = false;
  fight.runUntil(LevelCourse::DONE);
  EXPECT_EQ(fight.foes().size(), 3u) << "two at once, and the one who counts";
  // Beating the first two lets the third and last one in, which makes 2 with enemy 302. Beating
  // that one leaves 302 alone.
  for (int more = 1; more <= 2; ++more) {
    for (QZGameObj* foe : fight.foes())
      if (foe->getData()->id == 301) foe->takeDamage(QZGameObj::UNREDUCED, 10000, false, false);
    fight.runUntil(LevelCourse::DONE);
    EXPECT_EQ(fight.foes().size(), more == 1 ? 2u : 1u) << "three in all";
  }
  fight.fights = true;
  EXPECT_LT(fight.runUntil(LevelCourse::DONE), 20);
}

}  // namespace
