// Abilities of bosses in the packed game.
#include <set>

#include "Classes/enemies/charger.h"
#include "tests/world/boss_fight.h"

namespace {

/// A fight between a boss and a hero that stands still.
struct BossesTest : BossFight {
  /// Starts a fight. The boss's skills are on cooldown, so it only casts what the test says.
  void meet(unsigned kind, float way = 120) {
    begin(kind, 800 + way, 160, false);
    boss->setOrientation(way > 0 ? 1 : 0);
    run(kFrame);
    for (const FighterSkill& skill : boss->kind().skills) boss->setSkillCD(skill.id, 1000);
  }
  /// Runs the fight until the skill is over, and then for `after` seconds, which must be more than 0.
  template <class EachFrame>
  void watch(const EachFrame& eachFrame, float after) {
    constexpr float kLongest = 10;
    for (float time = 0; time < kLongest && after > 0; time += kFrame) {
      run(kFrame);
      eachFrame(time);
      if (boss->getCurrSkillID() == 0) after -= kFrame;
    }
  }
};

TEST_F(BossesTest, BossSkillsCanBeAvoided) {
  using Trick = void (*)(BossesTest&);
  const Trick leave = [](BossesTest& t) { t.hero->setPosition(t.hero->getPosition() + Point{110, 0}); };
  const Trick leaveFar = [](BossesTest& t) { t.hero->setPosition(t.hero->getPosition() + Point{260, 0}); };
  const Trick strike = [](BossesTest& t) { t.boss->setState(QZGameObj::HURT); };
  const struct {
    unsigned skill;
    float way, when;
    Trick trick;
    const char* what;
  } cases[] = {{409010, 120, .45f, leave, "the sword master's seal stays where the hero was"},
               {409030, 120, 1, leaveFar, "the swords fly to the place where the hero was"},
               {415010, 120, .4f, strike, "a hit interrupts the ox's breath"},
               {415030, 75, .4f, strike, "a hit keeps the stones in the ground"},
               {424020, 120, .35f, leave, "the crow attacks its mark, not the hero"}};
  for (const auto& [skill, way, when, trick, what] : cases)
    for (const bool knows : {false, true}) {
      meet(skill / 1000, way);
      const float before = hero->getHP();
      boss->castSkill(skill, 0);
      watch(
          [&, moment = when, trick = trick](float time) {
            if (knows && time <= moment && moment < time + kFrame) trick(*this);
          },
          1.5f);
      EXPECT_EQ(hero->getHP() == before, knows) << what;
    }
}

TEST_F(BossesTest, BossesRunFromEdgeToEdge) {
  for (const unsigned skill : {412000, 415020, 420000, 428050})
    for (const bool narrow : {false, true}) {
      meet(skill / 1000);
      hero->setInvincibleEnabled(true, 1);
      const Rect view = field.getCurGameLayer()->cameraRegionToMapSpace(), section{760, 0, 220, 400};
      if (narrow) boss->setLimitationRegion(section);
      const Rect room = narrow ? section : view;
      float left = 800, right = 800;
      boss->castSkill(skill, 0);
      watch(
          [&](float) {
            left = std::min(left, boss->getPosition().x);
            right = std::max(right, boss->getPosition().x);
          },
          kFrame);
      const float half = boss->getBodyRect().size.width / 2 + 12;  // half of the body, and one step
      EXPECT_NEAR(left, room.minX(), half) << skill << (narrow ? " in a narrow section" : "");
      EXPECT_NEAR(right, room.maxX(), half) << skill << (narrow ? " in a narrow section" : "");
    }
}

TEST_F(BossesTest, GiantGrowsForFourHitsAndShrinksBack) {
  meet(429);
  const float own = boss->getScaleY();
  EXPECT_FLOAT_EQ(own, 1.2f);
  std::vector<float> sizes;
  boss->castSkill(429010, 0);
  watch(
      [&](float) {
        const float size = boss->getScaleY() / own;
        if (boss->getCurrSkillPhase() > sizes.size()) sizes.push_back(size);
        if (boss->getCurrSkillID() && sizes.empty()) EXPECT_GE(size, 1);
      },
      kFrame);
  EXPECT_EQ(sizes, (std::vector{1.45f, 1.3f, 1.2f, 1.f}));
  EXPECT_FLOAT_EQ(boss->getScaleY(), own);

  for (const float after : {.5f, 1.2f, 1.8f}) {
    meet(429);
    boss->castSkill(429010, 0);
    run(after);
    EXPECT_GT(boss->getScaleY(), own);
    boss->setState(QZGameObj::HURT, true);
    run(.5f);
    EXPECT_FLOAT_EQ(boss->getScaleY(), own) << "stopped after " << after << " s";
  }
}

TEST_F(BossesTest, CalledBullsChargeWithoutWarning) {
  for (const unsigned kind : {412, 415}) {
    meet(kind);
    auto& charger = dynamic_cast<Charger&>(*boss);
    int ended = 0;
    charger.charge([&] { ++ended; });
    run(.2f);
    EXPECT_GT(boss->getPosition().x, 830) << "the charge starts immediately";
    EXPECT_TRUE(boss->getInvincibleEnabled());
    charger.charge([&] { ended += 10; });
    EXPECT_EQ(ended, 10) << "a second charge can't start, so its callback is called immediately";
    watch([](float) {}, kFrame);
    EXPECT_EQ(ended, 11);
    EXPECT_FALSE(boss->getInvincibleEnabled());
    boss->castSkill(kind * 1000 + (kind == 412 ? 0 : 20), 0);
    run(.1f);
    EXPECT_NEAR(boss->getVelocity().x, 0, .1f) << "a charge of its own starts with a warning";
    watch([](float) {}, kFrame);
    EXPECT_EQ(ended, 11);

    meet(kind);  // the caller may remove the boss at the end of the charge
    dynamic_cast<Charger&>(*boss).charge([&] { boss->cleanup(); });
    run(5);
    EXPECT_TRUE(boss->getSleep());
  }
}

TEST_F(BossesTest, CrowAttacksTheMarkedHeroAndReturns) {
  meet(424, 200);
  float nearest = 200;
  boss->castSkill(424020, 0);
  watch(
      [&](float) {
        const float way = std::abs(boss->getPosition().x - hero->getPosition().x);
        if (way < nearest) EXPECT_EQ(boss->getOrientation() == 1, hero->getPosition().x > boss->getPosition().x);
        nearest = std::min(nearest, way);
      },
      kFrame);
  EXPECT_LE(nearest, 60);
  EXPECT_NEAR(boss->getPosition().x, 800, 1);
  EXPECT_EQ(boss->getSprite()->getOpacity(), 255);
}

TEST_F(BossesTest, LeaperLandsBehindTheHeroAndFacesIt) {
  for (const int looks : {0, 1}) {
    meet(422, 200);
    boss->castSkill(422010, 0);
    hero->setOrientation(looks);
    Point highest;
    watch(
        [&](float) {
          if (boss->getPosition().y > highest.y) highest = boss->getPosition();
        },
        kFrame);
    const float way = boss->getPosition().x - hero->getPosition().x;
    EXPECT_EQ(way > 0, looks == 0);
    EXPECT_EQ(boss->getOrientation() == 1, way < 0);
    EXPECT_GT(highest.y, 150);
  }
}

TEST_F(BossesTest, BellRaisesStonesAroundItsClapper) {
  meet(418, 100);
  boss->setPosition({800, 150});
  hero->setInvincibleEnabled(true, 1);
  std::set<int> places;
  boss->castSkill(418000, 0);
  watch(
      [&](float) {
        for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS))
          if (one->getData()->id == 415031)
            places.insert(static_cast<int>(std::lround((one->getPosition().x - 900) / 50)));
      },
      .5f);
  EXPECT_EQ(places, (std::set{-2, -1, 0, 1, 2}));
}

TEST_F(BossesTest, FlyingEnemiesTurnToTheirTarget) {
  for (const unsigned kind : {329, 333, 338, 409}) {
    meet(kind);
    boss->setOrientation(0);
    run(.5f);
    EXPECT_EQ(boss->getOrientation(), 1) << kind << " must turn, or it would never attack again";
  }
}

TEST_F(BossesTest, SwordMasterKeepsAwayButNotBehindTheButtons) {
  constexpr float kButtons = 90, kStep = 12;
  meet(409, 150);
  boss->setLimitationRegion({700, 0, 480, 400});
  float left = 800;
  for (float time = 0; time < 8; time += kFrame) run(kFrame), left = std::min(left, boss->getPosition().x);
  EXPECT_GT(left, 700 + kButtons - kStep);
}

TEST_F(BossesTest, WingedBossFliesAway) {
  meet(410);
  boss->runAway();
  run(1.2f);
  EXPECT_GT(boss->getPosition().y, 300);
  run(1);
  EXPECT_TRUE(boss->getSleep());
}

}  // namespace
