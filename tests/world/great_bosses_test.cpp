// Tests the king of the mummies, the master of machines and the lord of the night in the packed game. Whole fights:
// tests/battle/boss_fights_test.cpp
#include "Classes/world/field/battle_manager.h"
#include "tests/world/boss_fight.h"

namespace {

/// A fight between a boss and a hero that stands still.
struct GreatBossesTest : BossFight {
  // Ends the previous fight, so a test can call this in a loop. The seed is set before begin(), so
  // random choices made during the entry repeat as well. The health is a share of the base HP: .6
  // starts the boss at 60%.
  void meet(unsigned kind, float health = 1) {
    end();
    srand48(1);  // the same random numbers for each fight
    begin(kind, 860, 72, true);
    boss->setHP(health * boss->getSumHPBase());
  }

  /// Runs the fight until `happens` returns true, and heals the hero in each frame. Returns false if it takes too long.
  template <class Happens>
  bool waitFor(Happens happens, float longest = 30) {
    // The condition is checked before each frame, so one that already holds costs no time, and
    // once more after the last frame. A dead hero isn't healed, which lets a test wait for its
    // death. Because of the healing, small hits can't add up to a death.
    for (float time = 0; time < longest; time += kFrame) {
      if (happens()) return true;
      if (!hero->isDead()) hero->setHP(hero->getSumHPBase());
      run(kFrame);
    }
    return happens();
  }
  // The references keep the fighters alive even if later frames remove them from the fight. The
  // boss itself isn't among them: the king's number finds only his mirages, and the list is empty
  // when he stands there in person.
  std::vector<Ref<QZGameObj>> all(unsigned kind) const {
    std::vector<Ref<QZGameObj>> found;
    field.forEachFoe(POOL_ENEMIES, [&](QZGameObj& foe) {
      if (!foe.isDead() && !foe.getSleep() && foe.getData()->id == kind) found.emplace_back(&foe);
    });
    return found;
  }
  size_t flying(unsigned bullet) {
    const auto& bullets = field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS);
    return static_cast<size_t>(
        std::count_if(bullets.begin(), bullets.end(), [&](const auto& one) { return one->getData()->id == bullet; }));
  }
  // One point more than the HP leaves no remainder. This is an ordinary hit, so it doesn't get
  // past the protection of a boss that has minions.
  static void slay(QZGameObj& one) { one.takeDamage(QZGameObj::UNREDUCED, one.getHP() + 1, false); }
  /// Returns the HP that the boss loses when this enemy takes 10 points of damage.
  float lossBy(QZGameObj& one) const {
    // For the boss itself this is its own loss, which is 0 while only its minions can be hurt.
    const float before = boss->getHP();
    one.takeDamage(QZGameObj::UNREDUCED, 10, false);
    return before - boss->getHP();
  }
};

// --- The king of the mummies

constexpr unsigned kKing = 426, kCarrier = 445, kGuard = 452, kCloud = 426021;

TEST_F(GreatBossesTest, KingIsOnlyHurtThroughBandageCarriers) {
  meet(kKing);
  ASSERT_TRUE(waitFor([&] { return all(kCarrier).size() == 2; }));
  EXPECT_EQ(lossBy(*boss), 0);
  EXPECT_EQ(lossBy(*all(kCarrier)[0]), 10);

  // The third bandage binds the hero. The carriers disappear, and the hero gets back the MP that they have taken.
  ASSERT_TRUE(waitFor([&] { return !hero->getVisible(); }));
  EXPECT_TRUE(hero->getIsPaused());
  EXPECT_EQ(all(kGuard).size(), 5u);
  EXPECT_TRUE(all(kCarrier).empty());
  EXPECT_GT(hero->getMP(), hero->getSumMPBase() * .9f);
  // The short limit is part of the check: the hero must be free again after at most 3.2 seconds.
  ASSERT_TRUE(waitFor([&] { return hero->getVisible(); }, 3.2f));
  EXPECT_FALSE(hero->getIsPaused());
  run(kFrame);
  EXPECT_TRUE(all(kGuard).empty());

  ASSERT_TRUE(waitFor([&] { return !all(kCarrier).empty(); }));
  // Falling below 70% of the HP ends the stage with the carriers. From then on the king takes
  // damage himself, unlike at the start of the test.
  boss->setHP(boss->getSumHPBase() * .69f);
  EXPECT_TRUE(waitFor([&] { return all(kCarrier).empty(); }, 2)) << "the carriers leave when the king's skill is over";
  EXPECT_EQ(lossBy(*boss), 10);
}

TEST_F(GreatBossesTest, SomeMiragesHurtTheKingOthersRemoveClouds) {
  meet(kKing, .6f);
  ASSERT_TRUE(waitFor([&] { return all(kKing).size() == 1; }));
  EXPECT_FALSE(boss->getVisible());
  EXPECT_EQ(flying(kCloud), 27u);
  // Hitting this mirage costs the king nothing, but its death takes 3 of the 27 clouds away. The
  // mirage after it passes its damage on to the king.
  EXPECT_EQ(lossBy(*all(kKing)[0]), 0);
  slay(*all(kKing)[0]);
  run(1.7f);
  ASSERT_EQ(all(kKing).size(), 1u) << "the next mirage appears immediately";
  EXPECT_EQ(flying(kCloud), 24u);
  EXPECT_EQ(lossBy(*all(kKing)[0]), 10);

  // With less than 40% of his HP, the king sends no further mirage after this one. He appears in
  // person close to the hero, and 15 clouds remain.
  boss->setHP(boss->getSumHPBase() * .39f);
  slay(*all(kKing)[0]);
  run(1.7f);
  EXPECT_TRUE(all(kKing).empty());
  EXPECT_TRUE(boss->getVisible());
  EXPECT_LT(boss->getPosition().distance(hero->getPosition()), 30);
  EXPECT_EQ(flying(kCloud), 15u);
}

TEST_F(GreatBossesTest, DeadKingLeavesNoMinionsOrClouds) {
  const struct {
    float health;
    bool (*moment)(GreatBossesTest& test);
  } stages[] = {{1, [](GreatBossesTest& t) { return !t.hero->getVisible(); }},
                {.6f, [](GreatBossesTest& t) { return t.all(kKing).size() == 1; }},
                {.3f, [](GreatBossesTest& t) { return t.boss->getCurrSkillID() == 426060; }}};
  // Each stage is reached twice, once to slay the king and once to tear the fight down: while the
  // hero is bound, while a mirage is out, and during skill 426060.
  for (const auto& [health, moment] : stages)
    for (const bool tornDown : {false, true}) {
      SCOPED_TRACE(std::to_string(health) + (tornDown ? ", torn down" : ", slain"));
      meet(kKing, health);
      ASSERT_TRUE(waitFor([&, isNow = moment] { return isNow(*this); }, 60));
      // Nothing is asserted here. The check is that the fight can end in the middle of the skill,
      // and that the next meet() works.
      if (tornDown) {
        end();
        continue;
      }
      // Ordinary damage would be stopped while carriers or mirages protect the king, so this hit
      // goes through them.
      boss->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, boss->getHP() + 1, false);
      run(4);
      EXPECT_TRUE(boss->isDead());
      EXPECT_TRUE(hero->getVisible());
      EXPECT_FALSE(hero->getIsPaused());
      EXPECT_EQ(flying(kCloud), 0u);
      for (const unsigned minion : {kKing, kCarrier, kGuard}) EXPECT_TRUE(all(minion).empty()) << minion;
    }
}

// --- The master of machines

constexpr unsigned kMaster = 427, kLeftWall = 448, kRightWall = 449, kHunter = 473, kJustRevived = 200011;

TEST_F(GreatBossesTest, MasterLosesTheHPOfEachDestroyedMachine) {
  meet(kMaster);
  const std::vector<unsigned> machines{446, 447, 450};
  ASSERT_TRUE(waitFor([&] { return all(machines[2]).size() == 1; }));
  EXPECT_EQ(lossBy(*boss), 0);
  const float before = boss->getHP();
  // The reference is needed because the machine leaves the fight before its base HP are compared
  // below.
  const Ref<QZGameObj> first = all(machines[0])[0];
  slay(*first);
  run(1.7f);
  EXPECT_EQ(before - boss->getHP(), first->getSumHPBase());
  // With 5 HP left, the loss caused by the next machine is more than the master has.
  boss->setHP(5);
  slay(*all(machines[1])[0]);
  run(1.7f);
  EXPECT_TRUE(boss->isDead()) << "the end of a machine can kill its master";
  run(3);
  EXPECT_TRUE(all(machines[2]).empty()) << "the last machine dies with its master";
}

TEST_F(GreatBossesTest, HeroMustBreakBothWalls) {
  const struct {
    const char* what;
    std::vector<unsigned> broken;
    bool revived, survives;
  } cases[] = {{"no wall is broken", {}, false, false},
               {"the hero was just revived", {}, true, true},
               {"only the left wall is broken", {kLeftWall}, false, false},
               {"only the right wall is broken", {kRightWall}, false, false},
               {"both walls are broken", {kLeftWall, kRightWall}, false, true}};
  for (const auto& [what, broken, revived, survives] : cases) {
    SCOPED_TRACE(what);
    meet(kMaster, .3f);
    ASSERT_TRUE(waitFor([&] { return !all(kLeftWall).empty() && !all(kRightWall).empty(); }));
    // The walls are broken one after another, with a second before each. Breaking just one of them
    // doesn't save the hero.
    for (const unsigned wall : broken) run(1), slay(*all(wall)[0]);
    const auto isOver = [&, justRevived = revived] {
      // The condition also renews the buff whenever the hero has none, so that the protection
      // lasts until the walls are gone.
      if (justRevived && hero->getBuffArray().empty()) battles().applyBuffToGameObj(kJustRevived, hero, nullptr);
      return hero->isDead() || (all(kLeftWall).empty() && all(kRightWall).empty());
    };
    EXPECT_TRUE(waitFor(isOver, 40));
    EXPECT_EQ(hero->isDead(), !survives);
    run(1.7f);
    EXPECT_NE(boss->getCurrSkillID(), 427010u) << "the master lands again";
  }
}

TEST_F(GreatBossesTest, HuntingWallKillsOnTouch) {
  for (const bool revived : {false, true}) {
    // The unprotected hero starts 160 away and the wall has 10 seconds to reach it. The protected
    // one starts only 40 away and must survive 2 seconds, so there the wait has to fail.
    meet(kHunter);
    boss->setPosition({600, 8});
    if (revived) battles().applyBuffToGameObj(kJustRevived, hero, nullptr);
    hero->setPosition({revived ? 640.f : 760.f, 8});
    EXPECT_EQ(waitFor([&] { return hero->isDead(); }, revived ? 2 : 10), !revived);
  }
}

// --- The lord of the night

constexpr unsigned kLord = 430, kOpensHole = 430020, kHelper = 443;

TEST_F(GreatBossesTest, CapturedHeroReappearsElsewhere) {
  const auto isDark = [] { return battles().isGameWorldDark(); };
  const auto cast = [&] {
    meet(kLord);
    run(.2f);
    // Long cooldowns keep the boss from choosing other skills, so the one cast below runs
    // undisturbed.
    for (const FighterSkill& skill : boss->kind().skills) boss->setSkillCD(skill.id, 1000);
    boss->castSkill(kOpensHole, 0);
  };
  cast();
  const Point place = hero->getPosition();
  // The capture has a fixed order: the hero vanishes and is invincible, the night falls, then the
  // hero returns in daylight, more than 40 away from its old place.
  ASSERT_TRUE(waitFor([&] { return !hero->getVisible(); }, 3));
  EXPECT_TRUE(hero->getInvincibleEnabled());
  ASSERT_TRUE(waitFor(isDark, 3));
  ASSERT_TRUE(waitFor([&] { return hero->getVisible(); }, 4));
  EXPECT_FALSE(isDark() || hero->getIsPaused() || hero->getInvincibleEnabled());
  EXPECT_GT(hero->getPosition().distance(place), 40);
  EXPECT_EQ(all(kHelper).size(), 1u);

  cast();
  // The skill has begun after .6 seconds but hasn't caught the hero yet. A step of 120 to the side
  // is enough to escape.
  run(.6f);
  hero->setPosition(place + Point{120, 0});
  EXPECT_FALSE(waitFor([&] { return !hero->getVisible(); }, 3)) << "a hero that leaves in time isn't captured";

  // Whenever the boss dies, the hero is released and the night ends.
  for (float moment = .2f; moment < 5; moment += .4f) {
    SCOPED_TRACE(moment);
    // Each round starts a new fight and slays the boss .4 seconds later than the round before, so
    // that its death meets the different phases of the capture.
    cast();
    run(moment);
    slay(*boss);
    run(2.5f);
    EXPECT_TRUE(hero->getVisible());
    EXPECT_FALSE(isDark() || hero->getIsPaused() || hero->getInvincibleEnabled());
  }
}

}  // namespace
