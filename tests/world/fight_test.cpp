/*
 * Exercises fighters inside a small simulated fight and compares positions, HP, states and events
 * with worked-out values. A test places fighters with foe() or friendAt(), and time passes only
 * through run() or field.advance(), so nothing moves between two checks. Hits are also followed
 * through a listener that notes its callbacks in order. A Ref keeps a fighter alive after the
 * fight has dropped it, while the removal test uses Weak to see when a fighter really dies.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/objects/damage_info.h"
#include "tests/battle/allocations.h"
#include "tests/world/heroic_fight.h"

namespace {

using FightTest = Fight;
using HeroicFightTest = HeroicFight;

TEST_F(FightTest, WalksToADestinationAndFallsToTheGround) {
  const Ref<QZGameObj> one(foe({100, 80}));
  run(1);
  EXPECT_EQ(one->getPosition(), (Point{100, 8}));
  EXPECT_TRUE(one->getIsOnTerra());
  // The fighter walks 60 units a second, which is 2 in each of the 30 frames. The way of 31 is no
  // multiple of 2, so the last step must be cut short to end at exactly 131.
  EXPECT_TRUE(one->moveToDestinationNaturally({131, 8}));
  EXPECT_EQ(one->getOrientation(), 1);
  run(.7f);
  EXPECT_EQ(one->getPosition(), (Point{131, 8}));
  EXPECT_FALSE(one->hasDestination());
}

TEST_F(FightTest, SpeedDoesNotDependOnFrameRate) {
  for (const float fps : {15.f, 30.f, 45.f, 60.f, 144.f}) {
    const Ref<QZGameObj> one(foe({100, 8}));
    run(.1f);
    one->moveToDestinationNaturally({1000, 8});
    // Two seconds are split into 2 * fps frames, for example 30 at 15 fps and 288 at 144 fps. Each
    // split must end near 220.
    for (int i = 0; i < static_cast<int>(2 * fps); ++i) field.advance(1 / fps), endFrame();
    EXPECT_NEAR(one->getPosition().x, 100 + 2 * 60, 1.5f) << fps;
  }
}

TEST_F(FightTest, HurtLocksTheStateForAMoment) {
  const Ref<QZGameObj> one(foe({100, 8}));
  EXPECT_TRUE(one->setState(QZGameObj::HURT));
  EXPECT_FALSE(one->setState(QZGameObj::MOVING));
  run(.3f);
  EXPECT_EQ(one->getState(), QZGameObj::IDLE);
}

TEST_F(HeroicFightTest, BossGetsSuperArmorAfterSeveralHits) {
  const Ref<QZGameObj> one(foe({100, 8}));
  one->setIsMainBattleTarget(true);
  one->setHP(30);
  for (int blow = 0; blow < 7; ++blow) one->setState(QZGameObj::HURT);  // counts even during the previous HURT state
  EXPECT_FALSE(one->getSuperArmorEnabled());
  // The seven blows of the loop leave the armor off and this eighth one switches it on, so both
  // sides of the limit are checked.
  one->setState(QZGameObj::HURT);
  EXPECT_TRUE(one->getSuperArmorEnabled());
}

TEST_F(FightTest, AttributesGrowWithTheLevelUpToALimit) {
  const auto data = record<QZEnemyData>(R"({"base_hp": 100, "base_hp_factor": 10, "base_def": 5, "base_def_factor": 1,
      "base_magDefRate": 0.1, "game_obj_type": 1, "base_hp_in_endless_level": 200, "base_hp_factor_in_endless_level": 20,
      "base_magDefRate_in_endless_level": 0.2, "base_magDefRate_factor_in_endless_level": 0.1,
      "magDefRate_max_in_endless_level": 0.5})");
  const Ref<QZGameObj> one(make<QZGameObj>(data.get(), nullptr, nullptr));
  EXPECT_EQ(one->getHP(), 100);
  one->setLevel(10);
  // Each level above the first adds one factor: 100 + 9 * 10 = 190 HP and 5 + 9 * 1 = 14 defence.
  EXPECT_EQ(one->getHP(), 190);
  EXPECT_EQ(one->getSumDef(), 14);
  EXPECT_FLOAT_EQ(one->getSumMagDefRate(), .1f);
  one->setDamageMultiplicator(1);
  EXPECT_EQ(one->calculateDamage(10, QZGameObj::PHYSICAL), 1);  // damage is at least 1
  // Physical damage loses the defence, 100 - 14 = 86, and magical damage loses the rate of .1,
  // which leaves 90.
  EXPECT_EQ(one->calculateDamage(100, QZGameObj::PHYSICAL), 86);
  EXPECT_EQ(one->calculateDamage(100, QZGameObj::MAGICAL), 90);
  EXPECT_EQ(one->calculateDamage(100, QZGameObj::UNREDUCED), 100);
  one->setLevelInEndlessLevel(10);
  // The endless columns replace the normal ones: 200 + 9 * 20 = 380 HP. The rate would be .2 + 9 *
  // .1 = 1.1, so its maximum of .5 applies.
  EXPECT_EQ(one->getHP(), 380);
  EXPECT_FLOAT_EQ(one->getSumMagDefRate(), .5f);
  one->setLevel(200);
  EXPECT_EQ(one->getLevel(), QZGameObj::MAX_ROLE_LEVEL);
  // The limit applies when the level is read, not when it is set: the stored 200 reappears as soon
  // as the field reports the tower.
  field.level = kEndlessTower;
  EXPECT_EQ(one->getLevel(), 200u) << "levels in the tower are unlimited";
}

TEST_F(FightTest, KarmaPathsChangeDamage) {
  const Ref<QZGameObj> defender(foe({100, 8})), attacker(friendAt({120, 8}));
  // With only the base of 100 HP, the defender would die early in the 28 blows and take no more
  // damage.
  defender->setHP(1e6f);
  attacker->setTaoismExtraPlus(.2f);
  defender->setTaoismExtraMinus(.1f);
  constexpr struct {
    int attacker, defender;
    float dealt;
  } kBlows[] = {{0, 0, 100}, {0, 3, 85},  {3, 0, 115}, {1, 2, 120}, {6, 1, 120}, {1, 5, 90},  {2, 6, 90},
                {1, 3, 100}, {7, 3, 120}, {3, 7, 90},  {7, 8, 90},  {8, 7, 120}, {8, 1, 100}, {1, 8, 100}};
  // Depending on the two types, the attacker's .2 turns 100 into 120, the defender's .1 turns it
  // into 90, or neither counts.
  for (const auto& [own, other, dealt] : kBlows) {
    attacker->setTaoismType(own);
    defender->setTaoismType(other);
    EXPECT_FLOAT_EQ(defender->takeDamageFromAttacker(attacker, QZGameObj::MAGICAL, 100, false), dealt)
        << own << " strikes " << other;
    EXPECT_FLOAT_EQ(defender->takeDamageFromAttacker(attacker, QZGameObj::UNREDUCED, 100, false), 100);
  }
}

/// Notes the events and callbacks of a hit, and can change the hit.
struct HitLog : Object, QZGameObjEventDelegate {
  HitLog() {
    const std::pair<Event<QZDamageInfo>, const char*> news[] = {{QZ_EVENT_GAME_OBJ_WILL_TAKE_DAMAGE, "will "},
                                                                {QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, "taken "},
                                                                {QZ_EVENT_GAME_OBJ_HAS_HANDLE_DAMAGE, "handled "}};
    // The word is copied into the lambda, because the array it comes from is gone when the
    // constructor returns.
    for (const auto& [event, word] : news) observe(this, event, [this, word = word](QZDamageInfo*) { heard += word; });
  }
  // The damage comes by reference, so the factor changes the hit itself.
  void objWillBeTokenDamage(QZGameObj*, QZGameObj*, float& damage) override { heard += "event ", damage *= factor; }
  bool canObjHPChange(QZGameObj*, float, bool) override { return heard += "may? ", !forbids; }
  void objIsDying(QZGameObj*) override { heard += "dying "; }
  void objKilledByAttacker(QZGameObj*, QZGameObj*) override { heard += "killed "; }
  void objHPChanged(QZGameObj*) override { heard += "hp "; }
  std::string heard;
  float factor = 1;
  bool forbids = false;
};

TEST_F(FightTest, HitPostsItsEventsInThisOrder) {
  const Ref<HitLog> log(fresh<HitLog>());
  const Ref<Boxer> one(foe({100, 8})), rival(friendAt({120, 8}));
  one->setDelegate(log);
  one->addGameObjEventDelegate(log);
  const auto blow = [&](float value, const char* expected) {
    log->heard.clear();
    const float dealt = one->takeDamageFromAttacker(rival, QZGameObj::UNREDUCED, value, false);
    EXPECT_EQ(log->heard, expected);
    return dealt;
  };
  EXPECT_EQ(blow(10, "will event may? hp taken handled "), 10);
  log->factor = 2;
  EXPECT_EQ(blow(10, "will event may? hp taken handled "), 20);
  one->setInvincibleEnabled(true, 1);
  // Invincibility takes effect after the first two callbacks: permission isn't asked, and no
  // change of HP is reported.
  EXPECT_EQ(blow(10, "will event handled "), 0);
  one->setInvincibleEnabled(false, 1);
  log->forbids = true;
  // A vetoed hit still returns its 20 points, though the HP stay at 100 - 10 - 20 = 70.
  EXPECT_EQ(blow(10, "will event may? handled "), 20);
  EXPECT_EQ(one->getHP(), 70);
  log->forbids = false;
  // The hit of 50 * 2 = 100 exceeds the 70 HP left, and the returned value isn't cut down to them.
  EXPECT_EQ(blow(50, "will event may? dying killed hp taken handled "), 100);
  EXPECT_EQ(blow(50, ""), 0);
}

/// Removes both fighters as soon as it gets an event of a hit.
struct FighterRemover : Object {
  explicit FighterRemover(Event<QZDamageInfo> event) { observe(this, event, &FighterRemover::hear); }
  void hear(QZDamageInfo* blow) {
    if (blow->attacker) blow->attacker->cleanup();
    blow->target->cleanup();
  }
};

TEST_F(FightTest, FightersCanBeRemovedDuringAHit) {
  for (const auto event :
       {QZ_EVENT_GAME_OBJ_WILL_TAKE_DAMAGE, QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, QZ_EVENT_GAME_OBJ_HAS_HANDLE_DAMAGE}) {
    const Ref<FighterRemover> remover(fresh<FighterRemover>(event));
    Weak<QZGameObj> target(foe({100, 8})), attacker(foe({120, 8}));
    run(.1f);
    field.getCurElementPoolCluster().removeElementFromPool(POOL_ENEMIES, target, false);
    field.getCurElementPoolCluster().removeElementFromPool(POOL_ENEMIES, attacker, false);
    field.advance(0);  // now only the timers refer to the fighters
    target->takeDamageFromAttacker(attacker, QZGameObj::UNREDUCED, 10, false);
    // The hit must keep both fighters alive until it returns, and no longer: the weak references
    // are empty without another frame.
    EXPECT_FALSE(target);
    EXPECT_FALSE(attacker);
  }
}

TEST_F(FightTest, DeadFighterIsRemovedAndReleased) {
  const Ref<QZGameObj> one(foe({100, 8}));
  run(.1f);
  // Only .5 HP would be left, and such a remainder counts as death with 0 HP.
  EXPECT_EQ(one->takeDamage(QZGameObj::UNREDUCED, 99.5f, false), 99.5f);
  EXPECT_TRUE(one->isDead());
  EXPECT_EQ(one->getHP(), 0);
  EXPECT_EQ(one->takeDamage(QZGameObj::UNREDUCED, 5, false), 0);
  one->setState(QZGameObj::DEAD);
  run(.1f);
  EXPECT_TRUE(field.getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES).empty());
  one->cleanup();
  // The test's own Ref must be the last holder. A higher count means that something in the fight
  // still keeps the dead fighter.
  EXPECT_EQ(one->holders(), 1u);
}

/// The hero runs, enemies follow it, and all skeletons are animated.
TEST_F(HeroicFightTest, FrameWithoutNewObjectsAllocatesNothing) {
  for (const unsigned id : {301u, 309u}) {
    auto* one =
        QZEnemyFactory::sharedFactory()->createEnemy(id, field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(one, {1000, 8});
    // A cooldown of 100 seconds outlasts the test, so no enemy casts a skill and creates new
    // objects.
    for (const int skill : one->getEnemyData()->skills) one->setSkillCD(static_cast<unsigned>(skill), 100);
  }
  hero->runWithoutDestination(QZRoleObj::WALK_RIGHT);
  run(1);
  size_t before = countAllocations();
  run(1);
  EXPECT_EQ(countAllocations(), before);
  const auto move = [&] {  // stops, jumps, turns
    hero->stopPacing();
    run(.2f);
    hero->jump(QZRoleObj::JUMP_UP);
    run(1.2f);
    hero->walkWithoutDestination(QZRoleObj::WALK_LEFT);
    run(.2f);
  };
  // The first round may allocate what later rounds reuse. Only the second one is measured.
  move();
  before = countAllocations();
  move();
  EXPECT_EQ(countAllocations(), before);
}

}  // namespace
