/*
 * Runs `LevelCourse` on a test field, without the rest of the game, with levels written as JSON.
 * Each test prepares the course, then alternates `advance`, which moves the course on and returns
 * its state, with `run`, which moves the field on by the same thirtieth of a second. Enemies come
 * from the waves of the level or are placed by the test itself. `cleanup` ends each course.
 */
#include "Classes/battle/level_course.h"

#include "Classes/app/global_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/levels/level_manager.h"
#include "tests/world/heroic_fight.h"

namespace {

struct LevelCourseTest : HeroicFight {
  // Both managers are shared and would outlive the test, so they are purged to let the next one
  // start afresh.
  ~LevelCourseTest() override {
    QZLevelManager::purgeSharedManager();
    QZGlobalManager::purgeSharedManager();
  }
};

TEST_F(LevelCourseTest, EnemyWithASoulFollowsTheHeroAfterItsRevival) {
  constexpr unsigned kUndead = 899;
  // The data must be entered before the course is prepared, since the wave below refers to the
  // enemy by this number.
  enter<QZEnemyData>(kUndead, R"({"resource_id": 301, "base_hp": 10, "gravity_effect": -0.6, "pace_len": 2,
      "dead_info": [2]})");
  const auto level = record<QZSubLevelData>(R"({"sec": [
      {"x": 100, "max": 500, "wave": [[{"id": 899, "lv": 1, "num": 1, "x": 480, "y": 8}]]},
      {"x": 1100, "max": 1600, "wave": [[{"id": 301, "lv": 1, "num": 1, "x": 1500, "y": 8}]]}]})",
                                            799001);
  LevelCourse course(field, *level);
  while (course.prepareNext()) continue;
  hero->setInvincibleEnabled(true, 1);
  // Plays for some seconds and returns whether the way was free in at least one frame. The result
  // is collected over all frames, because later ones may return something else.
  const auto pass = [&](float seconds) {
    bool free = false;
    for (int i = 0; i < static_cast<int>(seconds * 30); ++i)
      free |= course.advance(1.f / 30) == LevelCourse::WAY_IS_FREE, run(1.f / 30);
    return free;
  };
  pass(2);
  Ref<QZGameObj> undead;
  // Only the first section has been entered, and its wave has a single enemy, so this finds the
  // right one.
  field.forEachFoe(POOL_ENEMIES, [&](QZGameObj& foe) { undead = &foe; });
  ASSERT_TRUE(undead);
  undead->takeDamage(QZGameObj::UNREDUCED, 1000, false);
  EXPECT_TRUE(pass(3)) << "souls hold nobody up";
  // Puts the hero into the second section, which reaches from 1100 to 1600. The enemy has to come
  // after it from the first one.
  static_cast<QZMovableObj&>(*hero).setPosition({1300, 8});
  pass(40);
  EXPECT_FALSE(undead->isDead());
  EXPECT_LT(undead->getPosition().distance(hero->getPosition()), 200);
  // Hits the revived enemy and the one of the second section alike. With the last section won,
  // neither may get up again.
  field.forEachFoe(POOL_ENEMIES, [](QZGameObj& foe) { foe.takeDamage(QZGameObj::UNREDUCED, 10000, false); });
  pass(30);
  EXPECT_TRUE(course.isDone());
  EXPECT_TRUE(undead->isDead()) << "nobody lives again when all is won";
  course.cleanup();
}

/// A barrier opens when the last guard of its kind is defeated.
TEST_F(LevelCourseTest, FindsTheNextSectionWithAKindOfEnemy) {
  const auto level = record<QZSubLevelData>(R"({"sec": [
      {"x": 100, "max": 500, "wave": [[{"id": 301, "lv": 1, "num": 2, "x": 480, "y": 8}]]},
      {"x": 1100, "max": 1600, "wave": [[{"id": 301, "lv": 1, "num": 1, "x": 1500, "y": 8}]]}]})",
                                            799001);
  LevelCourse course(field, *level);
  while (course.prepareNext()) continue;
  hero->setInvincibleEnabled(true, 1);
  // Lets the course run, then defeats whoever is on the field at that moment. Enemies that haven't
  // appeared yet are spared.
  const auto killAfter = [&](int seconds) {
    for (int i = 0; i < seconds * 30; ++i) course.advance(1.f / 30), run(1.f / 30);
    field.forEachFoe(POOL_ENEMIES, [](QZGameObj& foe) { foe.takeDamage(QZGameObj::UNREDUCED, 10000, false); });
  };
  killAfter(1);
  EXPECT_EQ(course.findNext(301), 0) << "the second one is still to come";
  killAfter(4);
  // Now both guards of the first section are beaten, and the result is 500, the `max` of that
  // section, and not 1100, where the next one begins.
  EXPECT_EQ(course.findNext(301), 500);
  static_cast<QZMovableObj&>(*hero).setPosition({1300, 8});
  killAfter(4);
  // No section ahead has this kind any more.
  EXPECT_EQ(course.findNext(301), FLT_MAX);
  course.cleanup();
}

TEST_F(LevelCourseTest, UntargetableEnemyDoesntCountAsBeaten) {
  // The section has no waves, so the boss placed below is all that keeps the course from being
  // done.
  const auto level = record<QZSubLevelData>(R"({"sec": [{"x": 100, "max": 1600}]})", 799001);
  LevelCourse course(field, *level);
  course.prepareNext();
  Boxer* boss = foe({350, 8});
  run(.1f);
  boss->setCanNotHatred(true);  // simulates a boss that has jumped away or hides
  const auto isWon = [&](float seconds) {
    bool won = false;
    for (int i = 0; i < static_cast<int>(seconds * 30); ++i)
      won |= course.advance(1.f / 30) == LevelCourse::DONE, run(1.f / 30);
    return won;
  };
  // Four seconds are enough to win once the boss is dead, as the last check shows, so here it is
  // the hidden boss that prevents it.
  EXPECT_FALSE(isWon(4));
  boss->takeDamage(QZGameObj::UNREDUCED, 1000, false);
  EXPECT_TRUE(isWon(4));
  course.cleanup();
}

/// On a wide screen the hero may go beyond the ends of a narrow section.
TEST_F(LevelCourseTest, EnemiesCanReachTheWholeAreaOfTheHero) {
  const Size frame = director().getFrameSize();
  director().setFrameSize({1200, 540});
  // Keeping the height of 320 makes the view 1200 * 320 / 540 = 711 wide, far more than the 400 of
  // the first section.
  director().setDesignSize({480, 320}, Director::Keep::height);
  const auto level = record<QZSubLevelData>(R"({"sec": [
      {"x": 100, "max": 500, "wave": [[{"id": 301, "lv": 1, "num": 1, "x": 480, "y": 8}]]},
      {"x": 1100, "max": 1600}]})",
                                            799001);
  LevelCourse course(field, *level);
  while (course.prepareNext()) continue;
  for (int i = 0; i < 60; ++i) course.advance(1.f / 30), run(1.f / 30);
  int enemies = 0;
  field.forEachFoe(POOL_ENEMIES, [&](QZGameObj& foe) {
    ++enemies;
    EXPECT_GE(foe.getLimitationRegion().maxX(), course.getRegion().maxX());
  });
  // Without this count the test would pass if no enemy had appeared, since the loop would check
  // nothing.
  EXPECT_EQ(enemies, 1);
  EXPECT_GT(course.getRegion().maxX(), 500);
  course.cleanup();
  // The director is shared, so the former frame is restored for the tests that follow.
  director().setFrameSize(frame);
  director().setDesignSize({480, 320}, Director::Keep::height);
}

TEST_F(LevelCourseTest, EnemiesOffScreenAreMovedIntoView) {
  const auto level = record<QZSubLevelData>(R"({"sec": [{"x": 1590, "max": 1600}]})", 799001);
  LevelCourse course(field, *level);
  course.prepareNext();
  // Three cases: one enemy out of view that can be moved, one that is rooted and must stay, and
  // one near enough to be left where it is.
  Boxer *lost = foe({1500, 8}), *turret = foe({1400, 8}), *near = foe({420, 8});
  turret->rooted = true;
  run(.1f);
  for (int i = 0; i < 20 * 30; ++i) course.advance(1.f / 30), run(1.f / 30);
  EXPECT_LT(lost->getPosition().distance(hero->getPosition()), 150);
  EXPECT_EQ(turret->getPosition().x, 1400);
  EXPECT_EQ(near->getPosition().x, 420);
  course.cleanup();
}

TEST_F(LevelCourseTest, PlayerDoesntWaitLongForEnemiesOffScreen) {
  const auto level = record<QZSubLevelData>(R"({"sec": [{"x": 1590, "max": 1600}]})", 799001);
  LevelCourse course(field, *level);
  course.prepareNext();
  Boxer* lost = foe({1500, 8});
  run(.1f);
  for (int i = 0; i < 3 * 30; ++i) course.advance(1.f / 30), run(1.f / 30);
  const Rect picture = field.getCurGameLayer()->cameraRegionToMapSpace();
  // The enemy was to the right of the view, so it has to come in at the right edge and not next to
  // the hero.
  EXPECT_NEAR(lost->getPosition().x, picture.maxX(), 50) << "the enemy appears at its own side";
  EXPECT_EQ(course.getSideOfUnseen(), 0);
  // A rooted enemy isn't fetched, so it stays out of view and the course has to point to it.
  lost->rooted = true;
  // Three seconds pass after each move, so the side is read when the course has had time to notice
  // the new position.
  const auto sideOf = [&](float x) {
    lost->setPosition({x, 8});
    for (int i = 0; i < 3 * 30; ++i) course.advance(1.f / 30), run(1.f / 30);
    return course.getSideOfUnseen();
  };
  EXPECT_EQ(sideOf(1500), 1) << "who never comes is pointed to";
  EXPECT_EQ(sideOf(hero->getPosition().x + 50), 0);
  course.cleanup();
}

}  // namespace
