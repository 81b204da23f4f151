// The corpse king of the packed game, and the enemies whose corpses it uses.
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/world/field/battle_manager.h"
#include "tests/world/meeting.h"

namespace {

// One simulated frame. The loops below advance the fight by this step and add it to `time`, so
// they measure durations to within about a thirtieth of a second.
constexpr float kFrame = 1.f / 30;
constexpr unsigned kKing = 433, kWoman = 438, kGiant = 439;

struct CorpseKingTest : Meeting {
  static float wound(QZGameObj& one) { return one.takeDamage(QZGameObj::UNREDUCED, 10, false, true); }
  std::vector<Ref<Node>> bodies() const { return battles().getCorpseOnScene(false); }
  // Each enemy stands 50 points right of the one before, and the first at 450, because `x` grows
  // before it's used. The assertion counts all corpses on the scene, so none may be left from an
  // earlier case. If it fails, it only leaves this function.
  void leaveBodies(const std::vector<unsigned>& kinds) {
    constexpr float kFalls = 1.7f;
    float x = 400;
    for (const unsigned kind : kinds)
      meet(kind, x += 50)->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, 1e6, false);
    run(kFalls);
    ASSERT_EQ(bodies().size(), kinds.size());
  }
  /// Returns how long the enemy was invisible and invincible.
  float watchRising(QZEnemyObj& one) {
    // The limit of 20 seconds ends the loop if the enemy never appears. The time returned is then
    // far from what the callers expect.
    float time = 0;
    for (; !one.getVisible() && time < 20; time += kFrame) {
      EXPECT_EQ(wound(one), 0);
      EXPECT_TRUE(one.getCanNotHatred());
      run(kFrame);
    }
    return time;
  }
};

TEST_F(CorpseKingTest, KingRisesFromAnyCorpses) {
  const struct {
    const char* what;
    std::vector<unsigned> fallen;
    // Where the king must appear. Women alone leave him at 1000, where he was placed. A single
    // giant draws him to its corpse at 450. In the mixed case the bodies lie at 450, 500, 550 and
    // 600, and 600 is the giant nearer to him.
    float x;
  } cases[] = {{"no corpses", {}, 1000},
               {"women", {kWoman, kWoman}, 1000},
               {"a giant", {kGiant}, 450},
               {"women and giants", {kWoman, kGiant, kWoman, kGiant}, 600}};
  for (const auto& [what, fallen, x] : cases) {
    SCOPED_TRACE(what);
    leaveBodies(fallen);
    // These references keep the bodies alive after the king has removed them, so that their
    // parents can still be checked.
    const auto lying = bodies();
    const auto king = meet(kKing, 1000, true);
    EXPECT_NEAR(watchRising(*king), 4.2f, .1f);
    EXPECT_NEAR(king->getPosition().x, x, 1);
    EXPECT_EQ(wound(*king), 10);
    run(.3f);
    for (const auto& body : lying) EXPECT_FALSE(body->getParent()) << "the king uses up all corpses";
    EXPECT_TRUE(bodies().empty());
    king->cleanup();
  }
}

TEST_F(CorpseKingTest, KingHuntsForFiveAttacksOrFifteenSeconds) {
  constexpr unsigned kHunt = 433010;
  for (const bool isCaught : {true, false}) {
    const auto king = meet(kKing, 700);
    watchRising(*king);
    run(.5f);
    king->castSkill(kHunt, 0);
    int strikes = 0, before = 0;
    float time = 0;
    for (; king->getCurrSkillID() == kHunt && time < 30; time += kFrame) {
      const float x = king->getPosition().x;
      // The hero escapes to the side with more room: from a king at 700 to 1200, from one at 900
      // to 400.
      if (!isCaught && std::abs(hero->getPosition().x - x) < 250) hero->setPosition({x < 800 ? x + 500 : x - 500, 8});
      run(kFrame);
      const int step = king->getCurrSkillPhase();
      // Counts entries into phase 2, not frames spent in it: the phases 1, 2, 2, 3, 2 give two
      // strikes.
      strikes += std::exchange(before, step) != 2 && step == 2;
    }
    EXPECT_EQ(strikes, isCaught ? 5 : 0);
    EXPECT_NEAR(time, isCaught ? 8 : 16, isCaught ? 3 : .5f);
    hero->setPosition({800, 8});
    king->cleanup();
  }
}

TEST_F(CorpseKingTest, HeroRegainsTheHPThatTheKingHasTaken) {
  const auto king = meet(kKing, 600);
  watchRising(*king);
  run(.5f);
  hero->setInvincibleEnabled(false, 1);
  king->castSkill(433030, 0);
  const float all = hero->getSumHPBase();
  float least = all;
  // The king gives the HP back later, so the lowest value must be caught frame by frame.
  for (float time = 0; time < 4; time += kFrame) run(kFrame), least = std::min(least, hero->getHP());
  EXPECT_NEAR(least, all * .05f, 1);
  run(3);
  EXPECT_GT(hero->getHP(), all * .9f);
}

TEST_F(CorpseKingTest, WhiteWomanHealsTheBossAndLeavesABurningSoul) {
  const auto boss = meet(310, 700, true), other = meet(301, 500);
  boss->setHP(100);
  other->setHP(10);
  const auto woman = meet(kWoman, 600);
  run(kFrame);
  woman->castSkill(438010, 0);
  EXPECT_EQ(boss->getHP(), 200);
  EXPECT_EQ(other->getHP(), 10);
  woman->takeDamage(QZGameObj::UNREDUCED, 1e6, false, true);
  run(3);
  ASSERT_EQ(bodies().size(), 1u);
  const auto& parts = bodies()[0]->getChildren();
  EXPECT_TRUE(std::any_of(parts.begin(), parts.end(), [](const auto& part) {
    const auto* soul = dynamic_cast<const QZSkeletonAnimation*>(part.get());
    return soul && soul->getIfLoop();  // the soul has flared up, and keeps burning
  }));
}

TEST_F(CorpseKingTest, NearlyDeadGiantGetsSuperArmor) {
  const auto giant = meet(kGiant, 700);
  watchRising(*giant);
  run(1.5f);
  const float all = giant->getSumHPBase();
  // The threshold lies between 6% and 4% of HP: the blow takes 2% and brings the armor. Healing
  // doesn't remove it again.
  giant->setHP(all * .06f);
  EXPECT_FALSE(giant->getSuperArmorEnabled());
  giant->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, all * .02f, false, true);
  EXPECT_TRUE(giant->getSuperArmorEnabled());
  giant->increaseHP(all, false);
  run(1);
  EXPECT_TRUE(giant->getSuperArmorEnabled());
}

}  // namespace
