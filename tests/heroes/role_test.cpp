// Heroes in a fight without a screen.
#include <gtest/gtest.h>

#include "Classes/battle/battle_field.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/double.h"
#include "Classes/heroes/body/hero_input.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/json.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "engine/files/files.h"
#include "tests/folder.h"
#include "tests/game_tables.h"

namespace {

using Role = QZRoleObj;

// A flat field with one hero, driven frame by frame. The order of the members matters: the tables
// come first, because creating the hero needs them, and the hero comes after the field whose
// scheduler it uses, so it is also destroyed before it.
struct RoleTest : testing::Test {
  const GameTables tables;

  RoleTest() {
    field.setGameLayer(QZGameLayer::createFlat(1600));
    hero = createRoleByID(1, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, {300, 8});
    hero->setOrientation(1);
    input.setRole(hero);
    // Lets the hero settle on the ground, at the height of 8 that the tests expect.
    run(.1f);
  }
  ~RoleTest() override {
    // The field lets go of its objects first, then the last reference to the hero is dropped, and
    // endFrame() finishes the frame while field and tables still exist.
    field.clear();
    hero = nullptr;
    endFrame();
  }

  // Advances in whole frames of 1/30 second, so .1 is three frames. Rounding keeps an inexact
  // product from losing one. The world moves before the input, which therefore sees the state of
  // the same frame.
  void run(float seconds) {
    for (int i = 0; i < static_cast<int>(std::lround(seconds * 30)); ++i) {
      field.advance(1.f / 30);
      input.update(1.f / 30);
      endFrame();
    }
  }
  /// Runs until the condition is true, for five seconds at most. Returns the seconds.
  template <class Test>
  float secondsUntil(Test test) {
    // The condition is tested before each frame, so the result is 0 if it is true already and
    // about 5 if it never becomes true. Callers have to compare the result or check the state
    // afterwards.
    float seconds = 0;
    for (; seconds < 5 && !test(); seconds += 1.f / 30) run(1.f / 30);
    return seconds;
  }
  // Places an enemy on the ground, the given distance to the right of the hero, or to the left if
  // it is negative. The default HP outlast the blows of a test. The final tenth of a second passes
  // for everybody on the field, not only for the enemy.
  Ref<QZGameObj> enemy(float ahead, float hp = 1e6f) {
    const Ref<QZEnemyData> data(new QZEnemyData);
    data->base_hp = hp;
    data->gravity_effect = -.6f;
    Ref<QZGameObj> one = make<QZGameObj>(data.get(), field.getFightScheduler(), field.getFightActionManager());
    one->setGroupIndex(2);
    field.placeEnemy(one, {hero->getPosition().x + ahead, 8});
    run(.1f);
    return one;
  }
  float x() const { return hero->getPosition().x; }
  float y() const { return hero->getPosition().y; }

  BattleField field;
  Ref<Role> hero;
  HeroInput input;
};

TEST_F(RoleTest, RunsWhileTheStickIsHeld) {
  EXPECT_EQ(hero->getState(), Role::IDLE);
  input.press(JOYSTICK_RUN_RIGHT);
  run(1);
  EXPECT_EQ(hero->getState(), Role::RUNNING);
  // Running covers 144 units in a second. Walking covers half of that, so the way back below ends
  // near 444 - 72 = 372.
  EXPECT_NEAR(x(), 300 + 144, 5);
  // The direction is added to the event, and 6 walks to the left.
  input.press(JOYSTICK_WALK + 6);
  run(1);
  EXPECT_EQ(hero->getState(), Role::MOVING);
  EXPECT_EQ(hero->getOrientation(), 0);
  EXPECT_NEAR(x(), 444 - 72, 8);
  input.release(JOYSTICK_LET_GO);
  const float stopped = x();
  run(.2f);
  EXPECT_EQ(hero->getState(), Role::IDLE);
  // The hero stops where the stick is let go, without sliding on.
  EXPECT_EQ(x(), stopped);
  EXPECT_TRUE(hero->moveToDestinationNaturally({stopped + 100, 8}));
  run(1);
  // It arrives exactly and doesn't overshoot, although a frame's step needn't divide the distance
  // evenly.
  EXPECT_EQ(x(), stopped + 100);
}

TEST_F(RoleTest, StopsAfterACurseDuringAPush) {
  // The push is still at work when the other role takes the hero's place. Its rest must not
  // survive the exchange and go on moving the hero after it has returned, run, jumped and
  // attacked.
  ASSERT_TRUE(hero->applyImpulseTowardDestination({400, 8}, 1));
  run(.2f);
  ASSERT_TRUE(field.switchToReplacementRole(2));
  run(.5f);
  field.switchToNormalRole();
  input.press(JOYSTICK_RUN_RIGHT);
  input.press(JOYSTICK_JUMP);
  run(.3f);
  input.press(JOYSTICK_ATTACK);
  run(.1f);
  input.release(JOYSTICK_LET_GO);
  input.release(JOYSTICK_ATTACK);
  run(2);
  // By now all buttons are released and the jump is over, so any further movement would come from
  // a speed that was left behind.
  const float landed = x();
  run(.5f);
  EXPECT_EQ(x(), landed);
}

TEST_F(RoleTest, HasNoHPIfItGainsALevelWhileItDies) {
  hero->takeDamage(Role::UNREDUCED, 1e9f, false);
  // A new level normally comes with more HP. Here it must not bring back a hero that is just
  // dying.
  hero->setLevel(5);
  EXPECT_EQ(hero->getHP(), 0);
}

TEST_F(RoleTest, JumpsTwiceAndTurnsInTheAir) {
  input.press(JOYSTICK_JUMP);
  float top = 0;
  // The condition also notes the highest point, as it runs once before each frame. The jump rises
  // about 75 above the ground at 8 and takes about .83 seconds.
  EXPECT_NEAR(secondsUntil([&] { return top = std::max(top, y()), hero->getState() == Role::IDLE; }), .83f, .1f);
  EXPECT_NEAR(top, 8 + 75, 8);

  input.press(JOYSTICK_RUN_RIGHT);
  input.press(JOYSTICK_JUMP);
  run(.3f);
  const float before = y();
  // The stick is turned before the second jump, which therefore goes up from the present height
  // and to the left.
  input.press(JOYSTICK_RUN_LEFT);
  input.press(JOYSTICK_JUMP);
  run(.2f);
  EXPECT_GT(y(), before + 30);
  EXPECT_LT(hero->getVelocity().x, 0);
  input.press(JOYSTICK_JUMP);  // a third jump isn't possible
  EXPECT_EQ(hero->getAvaliableJumpTimes(), 0);
  secondsUntil([&] { return hero->getIsOnTerra(); });
  EXPECT_EQ(hero->getState(), Role::RUNNING) << "the stick is still held";
  // Landing gives both jumps back.
  EXPECT_EQ(hero->getAvaliableJumpTimes(), 2);
}

TEST_F(RoleTest, DropsThroughAPlatformButNotThroughTheGround) {
  // The map has four rows of tiles. Two rows lie between the platform, made of tile 2, and the
  // ground, made of tile 1. The hero stands at 40 on the one and at 8 on the other, so a row is 16
  // units high.
  Folder own;
  own.write("levels/maps/map_7.tmx",
            R"(<map orientation="orthogonal" width="3" height="4" tilewidth="32" tileheight="32">
    <layer name="solid" visible="0"><data encoding="csv">0,0,0, 2,2,2, 0,0,0, 1,1,1</data></layer></map>)");
  // The test's own folder is searched before the game's, so its map 7 is the one that is found.
  files().setSearchPaths({own.folder, "build/assets/images/hd"});
  Ref<QZSubLevelData> level(new QZSubLevelData);
  level->fore = 7;
  field.setGameLayer(QZGameLayer::createWithSubLevelData(level));
  field.setRole(hero, {24, 50});
  run(.5f);
  EXPECT_EQ(y(), 40);
  // Down together with jump drops through the platform instead of jumping up.
  input.press(JOYSTICK_RUN_DOWN);
  input.press(JOYSTICK_JUMP);
  run(1.2f);
  EXPECT_EQ(y(), 8);
  // The ground is of the other kind of tile, so there is nothing to fall through.
  EXPECT_FALSE(hero->fallFromTerrace());
}

TEST_F(RoleTest, ButtonPressedSlightlyTooEarlyCounts) {
  // Two presses use up both jumps and the third has none left. The hero is then in the air without
  // a jump until it lands.
  input.press(JOYSTICK_JUMP);
  input.press(JOYSTICK_JUMP);
  input.press(JOYSTICK_JUMP);
  secondsUntil([&] { return y() < 20 && hero->getVelocity().y < 0; });
  // Pressed while it still falls, below 20. The request is kept until the landing, which gives the
  // jumps back, and .3 seconds later the hero is up again.
  input.press(JOYSTICK_JUMP);
  run(.3f);
  EXPECT_GT(y(), 30);
}

TEST_F(RoleTest, SkillRequestedDuringAnAttackFollowsIt) {
  auto& skills = *QZSkillManager::sharedManager();
  // The manager is shared by all tests, so it gets exactly one skill here, 1100 in slot 1, and is
  // set back at the end.
  skills.init(1);
  ASSERT_TRUE(skills.deserializeFromJsonValue(*parseJson(
      R"({"passive_skill": [], "initiative_skill": [{"skillid": 1100, "skillgrade": 1, "skillindex": 1}]})")));
  const auto tap = [&](int event) { input.press(event), input.release(event); };
  // The skill is requested a tenth of a second into the blow, and the attack button is tapped
  // twice after it. The skill has to come next in spite of these later taps.
  const auto castDuringAttacks = [&] {
    tap(JOYSTICK_ATTACK);
    run(.1f);
    tap(JOYSTICK_SKILL + 1);
    for (int i = 0; i < 2; ++i) run(.1f), tap(JOYSTICK_ATTACK);
    run(.15f);
  };
  castDuringAttacks();
  EXPECT_EQ(hero->getCurrSkillID(), 1100u);
  run(2);
  // Without MP the same presses must leave the combo alone, so the request has to be dropped and
  // not block the attacks.
  hero->setMP(0);
  castDuringAttacks();
  tap(JOYSTICK_ATTACK);
  EXPECT_EQ(hero->getState(), Role::ATTACKING) << "a skill without enough MP interrupts nothing";
  skills.init(1);
}

TEST_F(RoleTest, JumpRequestedDuringAnAttackFollowsIt) {
  const auto tap = [&](int event) { input.press(event), input.release(event); };
  tap(JOYSTICK_ATTACK);
  run(.05f);
  tap(JOYSTICK_JUMP);
  // Further taps of the attack button must not push the waiting jump aside.
  for (int i = 0; i < 3; ++i) run(.1f), tap(JOYSTICK_ATTACK);
  EXPECT_LT(secondsUntil([&] { return y() > 30; }), .5f);
  run(2);
  // The request is used up by the jump. If it remained, the hero would jump again after landing.
  EXPECT_EQ(y(), 8) << "once";
}

TEST_F(RoleTest, HeldButtonContinuesTheCombo) {
  const Ref<QZGameObj> foe = enemy(40);
  std::vector<unsigned> blows, hits;
  // With so few HP left, the healing by blood sucking can be seen.
  constexpr float kWounded = 10;
  hero->setHP(kWounded);
  hero->getRoleInfoDesc()->getSkillPropPlus().bloodSuckingRate = .05f;  // as skill 1120 does
  input.press(JOYSTICK_ATTACK);
  float hp = foe->getHP();
  for (int frame = 0; frame < 30 * 3; ++frame) {
    // Cleared before each frame, so that it tells afterwards whether a state has begun in this
    // very frame. Two equal blows in a row can't be told apart by the skill ID alone.
    hero->setIsStateChanged(false);
    // Keeps the distance at 40, as the blows may move either of them.
    foe->setPosition({x() + 40, 8});
    run(1.f / 30);
    if (hero->getIsStateChanged() && hero->getState() == Role::ATTACKING) blows.push_back(hero->getCurrSkillID());
    // std::exchange stores the present HP and returns those of the frame before, so a loss within
    // this frame counts as one hit.
    if (std::exchange(hp, foe->getHP()) > foe->getHP()) hits.push_back(hero->getCurrSkillID());
  }
  blows.insert(blows.begin(), 1000);  // the first one started at the press
  // Must stop the test here, because the comparison reads six elements.
  ASSERT_GE(blows.size(), 6u);
  EXPECT_EQ(std::vector(blows.begin(), blows.begin() + 6), (std::vector{1000u, 1000u, 1010u, 1020u, 1030u, 1000u}));
  // The blow 1020 hits three times, the others once each. The first blow is done twice before the
  // combo goes on to 1010.
  EXPECT_EQ(std::vector(hits.begin(), hits.begin() + 7),
            (std::vector{1000u, 1000u, 1010u, 1020u, 1020u, 1020u, 1030u}));
  EXPECT_GT(hero->getHP(), kWounded);
}

TEST_F(RoleTest, CastsOneActiveSkillAtATime) {
  EXPECT_FALSE(hero->castSkill(1120)) << "works by itself";
  EXPECT_FALSE(hero->castSkill(4711));
  ASSERT_TRUE(hero->castSkill(1100));
  EXPECT_FALSE(hero->castSkill(1110)) << "one at a time";
}

// The skill takes a second press while it runs, and only one: the first spins forwards along the
// ground, the second turns it upwards, and the third is refused.
TEST_F(RoleTest, SecondPressTurnsTheSpinUpwards) {
  ASSERT_TRUE(hero->castSkill(1230));
  run(.5f);
  EXPECT_GT(x(), 400);
  EXPECT_EQ(y(), 8);
  EXPECT_TRUE(hero->castSkill(1230));
  EXPECT_FALSE(hero->castSkill(1230));
  run(.5f);
  EXPECT_GT(y(), 100);
  EXPECT_NEAR(secondsUntil([&] { return hero->getState() != Role::CASTING; }), 1.2f, .15f) << "together as long as one";
}

TEST_F(RoleTest, ShadowsTakePartAndDisappear) {
  const auto bullets = [&] { return field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).size(); };
  const Ref<QZGameObj> foe = enemy(60);
  hero->increaseMP(1000);
  ASSERT_TRUE(hero->castSkill(1130));
  secondsUntil([&] { return hero->getState() == Role::IDLE; });
  ASSERT_FALSE(hero->getControllableObjs().empty());
  // The reference keeps the shadow alive after the hero has given it up, so that its missing layer
  // can be checked at the end.
  const Ref<Role> shadow(static_cast<Role*>(hero->getControllableObjs().front().get()));
  EXPECT_FALSE(shadow->isCollisionEnabled());
  EXPECT_EQ(bullets(), 0u);

  // The shadow finishes an attack that it has begun before its time was over. Its hits count as the hero's.
  run(2.5f);
  // The enemy stands before the shadow and the hero is moved far away, so only the shadow can hit
  // it.
  foe->setPosition({shadow->getPosition().x + 60, 8});
  hero->setPosition({1000, 8});
  hero->setMP(hero->getSumMPBase());
  const float hp = foe->getHP(), gauge = hero->getHyperEnergy();
  ASSERT_TRUE(hero->castSkill(1110));
  // The shadow casts along with the hero, under its own ID: 51 followed by the 1110 of the hero's
  // skill.
  EXPECT_EQ(shadow->getCurrSkillID(), 51110u);
  run(1.5f);
  EXPECT_LT(foe->getHP(), hp - hero->getAttackValue());
  EXPECT_GT(hero->getHyperEnergy(), gauge);
  // Its time is over, but it stays until the attack has ended. A second later it has left both the
  // hero's list and the field.
  EXPECT_NE(shadow->getGameLayer(), nullptr);
  run(1);
  EXPECT_TRUE(hero->getControllableObjs().empty());
  EXPECT_EQ(shadow->getGameLayer(), nullptr);
}

TEST_F(RoleTest, HurtInterruptsASkill) {
  const auto hurt = [&] { return hero->setState(Role::HURT); };
  ASSERT_TRUE(hero->castSkill(1110));
  run(.2f);
  EXPECT_TRUE(hurt());
  // The skill had changed more than the state. Gravity has to return and the current skill to be
  // cleared, or the hero would hang in the air or still count as casting.
  EXPECT_TRUE(hero->getGravityEffectEnabled());
  EXPECT_EQ(hero->getCurrSkillID(), 0u);
  run(.2f);
  EXPECT_TRUE(field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).empty());
  // While it is hurt, the hero can neither attack nor be hurt again. As attack() fails, hurt() is
  // really tried too.
  EXPECT_FALSE(hero->attack() || hurt());
  run(.2f);
  EXPECT_EQ(hero->getState(), Role::RECOVERING);
  EXPECT_FALSE(hurt());
  EXPECT_TRUE(hero->attack()) << "but the hero can still attack";
  // The protection while recovering ends with the hero's own attack.
  EXPECT_TRUE(hurt());
}

TEST_F(RoleTest, RestsAfterBeingPushedInBothDirections) {
  const auto push = [&](float way) { hero->applyImpulse(QZImpulse{0, {way, 0}}, {}, false); };
  // The second push comes from the other side while the first one and the hurt state are still at
  // work. Together they must come to rest, and not leave a remainder that moves the hero forever.
  push(-4.5f);
  run(.2f);
  EXPECT_TRUE(hero->setState(Role::HURT));
  push(4);
  run(1);
  const float before = x();
  run(1);
  EXPECT_EQ(x(), before);
}

TEST_F(RoleTest, CanBeDefeatedAndRevived) {
  hero->takeDamage(Role::UNREDUCED, 1e6f, false);
  EXPECT_TRUE(hero->isDead());
  EXPECT_FALSE(hero->jump(Role::JUMP_UP) || hero->attack());
  run(1.2f);
  EXPECT_EQ(hero->getGameLayer(), nullptr);
  EXPECT_TRUE(hero->isDead()) << "until then";
  // The hero left the field after its defeat, so it has to be placed again before it is revived.
  field.setRole(hero, {500, 8});
  hero->revive();
  run(.1f);
  EXPECT_EQ(hero->getHP(), hero->getSumHPBase());
  EXPECT_FALSE(hero->isDead());
  EXPECT_TRUE(hero->run(Role::WALK_RIGHT));
}

TEST_F(RoleTest, FullGaugeStrengthensTheHeroForAWhile) {
  EXPECT_FALSE(hero->enterHyperState());
  hero->takeDamageFromAttacker(enemy(40), Role::UNREDUCED, hero->getAttackValue(), false);
  EXPECT_NEAR(hero->getHyperEnergy(), 1.2f, .01f) << "being hit adds hyper energy";
  // Adds up to 50 with the 1.2 from the blow. Two seconds later about 47 are left, a loss of 1.5
  // per second.
  hero->increaseHyperEnergy(48.8f);
  run(2);
  EXPECT_NEAR(hero->getHyperEnergy(), 47, .5f) << "it runs out";
  // 47 and 60 would be 107, but the gauge ends at 100 and then no longer runs out.
  hero->increaseHyperEnergy(60);
  run(2);
  EXPECT_EQ(hero->getHyperEnergy(), 100) << "a full one waits";
  const float strength = hero->getAttackValue();
  EXPECT_TRUE(hero->enterHyperState());
  EXPECT_EQ(hero->getAttackValue(), strength * 1.5f);
  EXPECT_FALSE(hero->setState(Role::HURT));
  // The state lasts about ten seconds: it is still on after 9.5 and off after 10.5.
  run(9.5f);
  EXPECT_TRUE(hero->getHyperEnabled());
  run(1);
  EXPECT_FALSE(hero->getHyperEnabled() || hero->getSuperArmorEnabled());
}

TEST_F(RoleTest, KarmaStrengthensAttacksOnAWeakerPath) {
  const auto foe = enemy(60);
  const auto blow = [&](int path) {
    foe->setTaoismType(path);
    return foe->takeDamageFromAttacker(hero, QZGameObj::MAGICAL, 1000, false);
  };
  EXPECT_FLOAT_EQ(blow(2), 850);
  // The six pieces together put the hero on path 1.
  for (int piece = 512101; piece <= 512106; ++piece)
    hero->getRoleInfoDesc()->setEquipedItem(static_cast<QZEquipItem*>(createItemByID(piece)));
  // The gear was set in the description directly, so the body has to be told before it takes the
  // new path into account.
  static_cast<HeroBody&>(*hero).heroChanged(HeroBody::NewLooks);
  EXPECT_EQ(hero->getTaoismType(), 1);
  // Path 1 is the stronger one against 2 but not against 3, where the 1000 arrive unchanged.
  EXPECT_GT(blow(2), 1000);
  EXPECT_FLOAT_EQ(blow(3), 1000);
}

TEST_F(RoleTest, ShieldsAbsorbDamageBeforeHP) {
  // The two shields hold 80 together. The first 70 use up the buff's 30 and then 40 of the skill's
  // 50, which leaves 10. Of the next 70 these absorb 10, and 60 reach the HP.
  hero->getHero().getBuffPropPlus().hpExt = 30;
  hero->getRoleInfoDesc()->getSkillPropPlus().hpExt = 50;
  hero->takeDamage(Role::UNREDUCED, 70, false);
  EXPECT_EQ(hero->getHP(), hero->getSumHPBase());
  EXPECT_EQ(hero->getRoleInfoDesc()->getSkillPropPlus().hpExt, 10);
  hero->takeDamage(Role::UNREDUCED, 70, false);
  EXPECT_EQ(hero->getHP(), hero->getSumHPBase() - 60);
}

TEST_F(RoleTest, SwallowedEssenceWorksDuringFights) {
  Hero& who = hero->getHero();
  const float strength = hero->getSumStr();
  constexpr int kEssence = 503091;
  // Both effects get three seconds. They must still work after 1.2 and be gone after 4.2, together
  // with the item's ID and the doubled experience.
  who.setSpecialEffectItemID(kEssence);
  who.setSpecialEffectDuration(3);
  who.setExpMultiple(2);
  who.setExpMultipleTime(3);
  run(1.2f);
  EXPECT_EQ(hero->getSumStr(), strength + 10);
  EXPECT_EQ(who.getExpMultiple(), 2);
  run(3);
  EXPECT_EQ(hero->getSumStr(), strength);
  EXPECT_EQ(who.getExpMultiple(), 1);
  EXPECT_EQ(who.getSpecialEffectItemID(), 0);
  who.setExpMultipleTime(3);
  hero->setIsOnPK(true);
  run(2);
  EXPECT_EQ(who.getExpMultipleTime(), 3) << "there is none to be had";
}

TEST_F(RoleTest, EssenceTimeStopsInTowns) {
  hero->removeSpriteFromMap(false);
  // The hero is taken from the field and put into the same layer as into a town, so the place is
  // the only thing that differs from a fight.
  hero->addSpriteToTown(field.getCurGameLayer(), {300, 60});
  hero->awake();
  hero->getHero().setExpMultipleTime(3);
  run(2);
  EXPECT_EQ(hero->getHero().getExpMultipleTime(), 3);
}

TEST_F(RoleTest, ExtremeStrengthIsReportedToTheServer) {
  QZBattleRecordManager& record = *QZBattleRecordManager::sharedManager();
  record.startRecord();
  // The buff lasts just for this attack. The record must keep the highest strength it has seen,
  // not the one at the time it is read.
  hero->getHero().getBuffPropPlus().str = 70;
  hero->attack();
  const float strongest = hero->getHero().getSumStr();
  hero->getHero().getBuffPropPlus() = {};
  // Attacking notes the strength, being hit notes the defense.
  hero->takeDamage(Role::PHYSICAL, 10, false);
  EXPECT_EQ(record.getBattleRecordJson()["player_max_str_1"], strongest);
  EXPECT_EQ(record.getBattleRecordJson()["player_max_def_1"], hero->getSumDef());
  record.stopRecord();
}

/// A hero with one simple skill of each kind.
struct Apprentice : QZRoleObj {
  // The table is built at the first call and shared by all apprentices. In a row, the ID is
  // followed by the MP it costs and the seconds until it can be cast again: 1110 costs 10 and
  // waits 2. With kForever a phase has no time limit and has to be ended by its own code.
  const HeroSkillSet& skillSet() const override {
    using A = Apprentice;
    static const HeroSkillSet skillSet{
        .skills = {{1100, 0, 0, 0, kForever, as(&A::murmur), {.next = {1}}, {.count = 0}},
                   {1110, 10, 2, 0, .1f, as(&A::plant), {}, {.count = 0}},
                   {11100, 0, .5f, 0, .1f, as(&A::harvest), {}, {.count = 0}},
                   {1200, 0, 0, 0, kForever, as(&A::stomp), {.next = {1}}, {.count = 0}}}};
    return skillSet;
  }
  // While the seed lies on the field, the same button casts 11100 instead of 1110. Once the seed
  // is gone, it plants again.
  unsigned formOf(unsigned skill) const override { return skill == 1110 && controllableObjByID(kSeed) ? 11100 : skill; }
  // Phase 0 chants for a second, phase 1 strikes. The cast to void drops the result of strike(),
  // so that both branches have the same type.
  void murmur(int phase) { phase == 0 ? chant(1) : void(strike(1101)); }

  static constexpr unsigned kSeed = 11101;
  // The seed stays after the skill has ended. Only as a controllable object can it be found by its
  // ID, on which both formOf() and harvest() depend.
  void plant(int) { addControllableObj(strike(kSeed, {.stays = true})); }
  void harvest(int) { removeControllableObject(controllableObjByID(kSeed)); }

  void stomp(int phase) {
    if (phase == 1) return endPhaseAfter(.2f);
    setVelocity(Point{0, 10});
    // The first step is due in the air and counts. The second would come after five seconds, long
    // after the landing, and has to vanish with the skill.
    later(.1f, [this] { ++steps; });
    later(5, [this] { ++steps; });
    endPhaseOnLanding();
  }
  int steps = 0;
};

struct ApprenticeTest : RoleTest {
  ApprenticeTest() {
    // The seed needs an entry in the game's data before the skill can strike with it. It stands
    // still, can't be seen and lasts 100 seconds, longer than any test here.
    const Ref<QZBulletData> seed(new QZBulletData);
    seed->id = Apprentice::kSeed;
    seed->type = BULLET_DATA;
    seed->bulletType = QZBulletObj::MELEE | QZBulletObj::INVISIBLE | QZBulletObj::STANDS_STILL;
    seed->collisionDuration = 100;
    gameData().addNewData(seed);
    field.setRole(one, {300, 8});
    one->setOrientation(1);
    run(.1f);
  }
  // Runs before the destructor of RoleTest, so the apprentice is cleaned up while the field still
  // holds everything it may refer to.
  ~ApprenticeTest() override { one->cleanup(); }
  Ref<Apprentice> one = make<Apprentice>(Hero::create(1), field.getFightScheduler(), field.getFightActionManager());
};

TEST_F(ApprenticeTest, InterruptedChantStillCounts) {
  const Ref<QZGameObj> foe = enemy(40);
  const auto hit = [&] { return foe->getHP() < foe->getSumHPBase(); };
  ASSERT_TRUE(one->castSkill(1100));
  run(.7f);
  one->setState(Role::HURT);
  run(.7f);
  EXPECT_FALSE(hit());
  ASSERT_TRUE(one->castSkill(1100));
  // The chant takes one second. Of it .7 passed before the interruption, so .3 remain.
  EXPECT_NEAR(secondsUntil(hit), .3f, .1f);
  secondsUntil([&] { return one->getState() == Role::IDLE; });
  ASSERT_TRUE(one->castSkill(1100));
  // Heals the enemy, as hit() would otherwise still be true from the strike before.
  foe->setHP(foe->getSumHPBase());
  EXPECT_NEAR(secondsUntil(hit), 1.1f, .1f) << "that one was over";
}

TEST_F(ApprenticeTest, ButtonCastsTheFollowUpOfALastingEffect) {
  const float mp = one->getMP();
  ASSERT_TRUE(one->castSkill(1110));
  EXPECT_EQ(one->getMP(), mp - 10);
  EXPECT_NEAR(secondsUntil([&] { return !one->isSkillOnCD(1110); }), 2, .1f);
  ASSERT_NE(one->controllableObjByID(Apprentice::kSeed), nullptr);
  one->setMP(0);
  ASSERT_TRUE(one->castSkill(1110)) << "the second half is free";
  EXPECT_EQ(one->getCurrSkillID(), 11100u);
  EXPECT_EQ(one->controllableObjByID(Apprentice::kSeed), nullptr);
  // Both halves share the waiting time of 1110, but harvesting sets it to the .5 seconds of its
  // own row.
  EXPECT_NEAR(secondsUntil([&] { return !one->isSkillOnCD(1110); }), .5f, .1f);
  EXPECT_TRUE(field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).empty());
  // Without a seed the button means 1110 again, which costs 10 MP, and the hero has none.
  EXPECT_FALSE(one->castSkill(1110)) << "no MP for another seed";
}

TEST_F(ApprenticeTest, PhaseCanEndOnLanding) {
  ASSERT_TRUE(one->castSkill(1200));
  run(.3f);
  EXPECT_EQ(one->getCurrSkillPhase(), 0);
  secondsUntil([&] { return one->getCurrSkillPhase() == 1; });
  EXPECT_TRUE(one->getIsOnTerra());
  secondsUntil([&] { return one->getState() == Role::IDLE; });
  // Long enough for the second step to come due if it were still scheduled.
  run(5);
  EXPECT_EQ(one->steps, 1) << "what was still to come went with the skill";
}

/// A double that can walk.
struct Page : HeroDouble {
  bool hasFeet() const override { return true; }
  const HeroSkillSet& skillSet() const override {
    static const HeroSkillSet skillSet{.skills = {{51110, 0, 0, 0, kForever, as(&Page::wave), {}, {.count = 0}}}};
    return skillSet;
  }
  void wave(int) { strike(1144, {.ahead = {100, 0}}); }
};

TEST_F(RoleTest, DoubleCanWalk) {
  const Ref<Page> page = make<Page>(hero.get(), 51, 3.f);
  hero->addControllableObj(page);
  // Appears above the ground. As it has feet, it falls to 8, where it can walk.
  page->appear({400, 60});
  run(.7f);
  EXPECT_EQ(page->getPosition(), (Point{400, 8}));
  ASSERT_TRUE(page->walkWithoutDestination(Role::WALK_RIGHT));
  run(1);
  EXPECT_GT(page->getPosition().x, 450);
  hero->setOrientation(0);
  // enemy() measures from the hero, so the page's lead is added to get 130 before the page.
  const Ref<QZGameObj> foe = enemy(page->getPosition().x + 130 - x());
  ASSERT_TRUE(page->castSkill(51110));
  run(.2f);
  EXPECT_LT(foe->getHP(), foe->getSumHPBase()) << "it strikes where it looks itself";
  EXPECT_TRUE(hero->getControllableObjs().empty()) << "with its skill it goes";
}

/// Runs to its target and attacks.
struct Simple : QZIntelligentRoleProtocol {
  void decide(QZRoleObj& hero, float) override {
    const Point way = target->getPosition() - hero.getPosition();
    // Runs until it is at most 50 away, so it ends up near that distance on either side.
    if (std::abs(way.x) > 50) return void(hero.run(way.x > 0 ? Role::WALK_RIGHT : Role::WALK_LEFT));
    // While the skill can't be cast, for example because it is still waiting, it uses the simple
    // attack.
    if (!hero.castSkill(1110)) hero.attack();
  }
  void entered(QZRoleObj&) override { heard += "entered "; }
  void left(QZRoleObj&) override { heard += "left "; }
  // Notes the skill during which it was hurt, so the final text shows the order of the events as
  // well as their number.
  void hurtDuring(QZRoleObj&, unsigned skill) override { heard += std::to_string(skill) + " "; }
  float waitingTime(unsigned skill, float usual) const override { return skill == 1110 ? 3 : usual; }
  void setTargetOfHatred(QZGameObj* one) override { target = one; }
  QZGameObj* getTargetOfHatred() const override { return target; }

  // The target isn't owned, so the mind doesn't keep a defeated enemy alive.
  Weak<QZGameObj> target;
  std::string heard;
};

TEST_F(RoleTest, AIControlsAHeroLikeAPlayer) {
  const Ref<Role> rival = createRoleByID(1, field.getFightScheduler(), field.getFightActionManager());
  const Ref<Simple> mind = fresh<Simple>();
  // The mind has to be there before the rival is placed, as it hears of the entry and receives the
  // hero as its target then.
  rival->setMind(mind);
  rival->setIsOnPK(true);
  // Noted before the rival enters, because the view must stay with the player's hero.
  const Point camera = field.getCurGameLayer()->getCameraPosition();
  field.placeEnemy(rival, {800, 8});
  EXPECT_EQ(rival->getTargetOfHatred(), hero);
  secondsUntil([&] { return rival->isCastingSkillNaturally(); });
  EXPECT_NEAR(rival->getPosition().x, x() + 50, 10);
  EXPECT_EQ(field.getCurGameLayer()->getCameraPosition(), camera);
  EXPECT_EQ(rival->getMP(), rival->getSumMPBase()) << "the copy's skills cost no MP";
  EXPECT_TRUE(rival->getIsOnPK());
  run(1);
  EXPECT_LT(hero->getHP(), hero->getSumHPBase());
  EXPECT_TRUE(rival->isSkillOnCD(1110));
  secondsUntil([&] { return !rival->isSkillOnCD(1110); });
  // Waits for a second cast, so that the rival is surely within the skill when it is hurt.
  secondsUntil([&] { return rival->isCastingSkillNaturally(); });
  rival->setState(Role::HURT);
  rival->cleanup();
  // Cleaning up tells the mind that the rival has left, once and last.
  EXPECT_EQ(mind->heard, "entered 1110 left ");
}

}  // namespace
