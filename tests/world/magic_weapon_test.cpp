/*
 * Lets a hero carry magic weapons and checks their effect values, skills and movement in a running
 * fight. The fixture's carry() builds an item with a chosen enhancement and element, turns it into
 * a weapon and puts that beside the hero, replacing the one before. Tests then cast the skill, run
 * the fight for some seconds and look at the hero, the enemies, the pet or the pools. Skills cost
 * MP and start a cooldown, so tests that cast repeatedly refill the MP and either wait or carry a
 * new weapon.
 */
#include "Classes/magic_weapons/magic_weapon.h"

#include "Classes/data/items/equip_data.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/enemies/ghost_obj.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "tests/world/heroic_fight.h"

namespace {

struct MagicWeaponTest : HeroicFight {
  static constexpr float kMuch = 150;
  MagicWeaponTest() {
    hero->setMP(kMuch);
    hero->setOrientation(1);
    for (const unsigned call : {500104u, 500105u})  // for pets; the tables don't have these bullets
      enter<QZBulletData>(call, R"({"bulletType": [8, 9, 13, 15], "collisionDuration": 0.1})");
  }
  // The weapon is null if no test step carried one or if the test has already put it away.
  ~MagicWeaponTest() override {
    if (weapon) weapon->cleanup();
  }

  // Gives the hero a new weapon. An ID without a row gets a minimal one, so the tests don't depend
  // on the tables for it. The returned reference is valid only until the next call, which replaces
  // the weapon.
  QZMagicWeapon& carry(unsigned id, float enhancement = 1, float element = 0) {
    if (!gameData().findData<QZMagicWeaponData>(id)) {
      const Ref<QZMagicWeaponData> data(new QZMagicWeaponData);
      data->id = id, data->type = EQUIP_DATA, data->equip_type = 3;
      gameData().addNewData(data);
    }
    const Ref<QZItem> item = createItemByID(static_cast<int>(id));
    item->setAttribute(ENHANCEMENT, enhancement - 1);  // a new item counts as enhanced once
    // Clears the other two slots, so that the element in the second slot is the only one that
    // counts.
    for (const char* slot : {FIVE_ELEMENT_1, FIVE_ELEMENT_3}) item->setAttribute(slot, 0);
    item->setAttribute(FIVE_ELEMENT_2, element);
    // The old weapon has to leave the fight before the reference to it is replaced.
    if (weapon) weapon->cleanup();
    weapon = QZMagicWeapon::createMagicWeaponByItem(item, field.getFightScheduler(), field.getFightActionManager());
    // The weapon gets its master and its place on the map before it wakes up and starts to act.
    weapon->setMaster(hero);
    weapon->addSpriteToMap(field.getCurGameLayer(), hero->getPosition());
    weapon->awake();
    return *weapon;
  }
  /// Returns whether the fighter has the buff, even if it hasn't taken effect yet.
  bool has(QZGameObj& fighter, unsigned buff) {
    for (const auto& one : fighter.getBuffArray())
      if (one->getData()->id == buff) return true;
    return false;
  }

  Ref<QZMagicWeapon> weapon;
};

TEST_F(MagicWeaponTest, EffectGrowsWithEnhancementAndElement) {
  constexpr float kSuits = 2.7f;
  const struct {
    // The gain from a suiting element differs by weapon: 500000 doubles from 6 to 12, 500002 grows
    // by half from 1.3 to 1.95, and 500011 goes from 1.05 to 1.55.
    unsigned id;
    float plain, suiting;  // effect of an item enhanced 3 times
  } rows[] = {{500000, 6, 12},   {500001, .4f, .8f},     {500002, 1.3f, 1.95f}, {500003, 3, 6},        {500004, 10, 20},
              {500005, 1, 1.5f}, {500006, 1, 2},         {500007, .4f, .8f},    {500008, 1.3f, 1.95f}, {500009, 3, 6},
              {500010, 10, 20},  {500011, 1.05f, 1.55f}, {500012, .2f, .3f}};
  for (const auto& [id, plain, suiting] : rows) {
    EXPECT_FLOAT_EQ(carry(id, 3).getEffectValue(), plain) << id;
    EXPECT_FLOAT_EQ(carry(id, 3, kSuits).getEffectValue(), suiting) << id;
  }
}

TEST_F(MagicWeaponTest, SkillCostsManaAndHasACooldown) {
  QZMagicWeapon& gourd = carry(500002);
  // The skill costs 30 MP: with 29 it is refused, with 30 it works and leaves 0.
  hero->setMP(29);
  EXPECT_FALSE(gourd.castSkill());
  hero->setMP(30);
  EXPECT_TRUE(gourd.castSkill());
  EXPECT_EQ(hero->getMP(), 0);
  EXPECT_TRUE(gourd.getItem()->getIsCoolingDown());
  EXPECT_FALSE(gourd.getVisible());
  // With enough MP, only the cooldown can be the reason for the next refusal. It ends between 14.8
  // and 15.2 seconds after the cast, and the weapon is hidden until then.
  hero->setMP(100);
  run(14.8f);
  EXPECT_FALSE(gourd.castSkill());
  run(.4f);
  EXPECT_TRUE(gourd.getVisible());
  EXPECT_FALSE(gourd.getItem()->getIsCoolingDown());
  EXPECT_TRUE(gourd.castSkill());
  // The second cast has just begun a new cooldown, and cleaning up has to end it early.
  gourd.cleanup();
  EXPECT_FALSE(gourd.getItem()->getIsCoolingDown()) << "the item is ready for the next fight";
}

TEST_F(MagicWeaponTest, FollowsItsMaster) {
  carry(500002);
  hero->runWithoutDestination(QZRoleObj::WALK_RIGHT);
  run(1);
  hero->stopPacing();
  // Gives the weapon time to catch up and settle at its distance of 30 points from the hero's
  // center.
  run(3);
  EXPECT_NEAR(weapon->getPosition().distance(hero->getObjCenter()), 30, 1);
}

TEST_F(MagicWeaponTest, ShootingWeaponsHitEnemiesInFront) {
  for (const unsigned id : {500002u, 500008u, 500012u}) {
    // The hero looks to the right, so a foe 90 points further right is in front of it.
    const Ref<QZGameObj> one(foe(hero->getPosition() + Point{90, 0}));
    carry(id, 3);
    hero->setMP(kMuch);
    run(.1f);
    EXPECT_TRUE(weapon->castSkill());
    run(2.5f);
    EXPECT_LT(one->getHP(), 100) << id;
    // Removes the foe, so that the next weapon has to hit its own one.
    one->cleanup();
    run(.1f);
  }
  carry(500002).castSkill();
  run(.1f);
  EXPECT_EQ(count(POOL_BULLETS), 1u);
  // The bullet is still flying. It must end by itself although its weapon is gone. The null keeps
  // the destructor from cleaning up the same weapon again.
  weapon->cleanup(), weapon = nullptr;  // the hero takes another weapon
  run(6);
  EXPECT_EQ(count(POOL_BULLETS), 0u);
}

TEST_F(MagicWeaponTest, AppliesBuffsToItsMaster) {
  const struct {
    unsigned id;
    std::vector<unsigned> buffs;
  } rows[] = {{500000, {200001}}, {500006, {200015, 200013}}, {500003, {200002}}, {500009, {200002, 200012}}};
  for (const auto& [id, buffs] : rows) {
    hero->setMP(kMuch);
    carry(id).castSkill();
    run(.5f);
    for (const unsigned buff : buffs) EXPECT_TRUE(has(*hero, buff)) << id << " " << buff;
    // After 12.5 seconds in all, each buff has to be over. This also keeps it from being mistaken
    // for a buff of the next weapon, as 200002 occurs twice.
    run(12);
    for (const unsigned buff : buffs) EXPECT_FALSE(has(*hero, buff)) << id << " " << buff;
  }
}

TEST_F(MagicWeaponTest, CatchesGhosts) {
  const auto* data = enter<QZEnemyData>(399999, R"({"base_hp": 10, "gravity_effect": -0.6, "dead_info": [1]})");
  const Ref<QZGameObj> dead = make<QZGameObj>(data, field.getFightScheduler(), field.getFightActionManager());
  dead->setPosition(hero->getPosition() + Point{20, 0});
  // Catching depends on chance, so it is tried up to 20 times. The weapon doubles as the flag for
  // success: it is null before the first try and set to null again after a miss.
  for (int tries = 0; tries < 20 && !weapon; ++tries) {
    const Ref<QZGhostObj> soul(QZGhostObj::create(dead));
    soul->setGroupIndex(2);
    field.newEnemyEmitted(soul, false);
    run(.1f);
    carry(500007, 1, 2).castSkill();
    run(1.5f);
    // A caught ghost sleeps. One that is still awake was missed and is removed before the next
    // try.
    if (!soul->getSleep()) weapon = nullptr, soul->cleanup();
  }
  EXPECT_TRUE(weapon) << "each try has a chance of 0.8";
}

TEST_F(MagicWeaponTest, StrengthensThePetForAWhile) {
  carry(500004).castSkill();  // without a pet, the skill only costs MP
  EXPECT_EQ(hero->getMP(), kMuch - 50);
  const Ref<Pet> pet(Pet::create(210));
  pet->firstInit(true);
  pet->beCatched();
  const Ref<QZPetObject> body(
      QZPetFactory::sharedFactory()->createPet(pet, field.getFightScheduler(), field.getFightActionManager()));
  field.placePet(body, {300, 8});
  body->setBlockStr(true);
  // These values have to be read before the cast, as the checks compare with them during the
  // effect and after it.
  const float attack = body->getAttackValue(), hp = body->getSumHPBase(), pace = body->getPaceLength();
  carry(500010, 1, 2).castSkill();
  // Strength grows by 5 % first, and the attack is then multiplied by 1.5. With an attack of 100
  // and a strength of 40, that is 1.5 * (100 + 2) = 153.
  EXPECT_NEAR(body->getAttackValue(), 1.5f * (attack + .05f * pet->getSumStrWithSkillAndEquip()), .1f);
  EXPECT_NEAR(body->getSumHPBase(), 1.05f * hp, 1);
  EXPECT_EQ(body->getPaceLength(), 1.5f * pace);
  EXPECT_TRUE(body->getSuperArmorEnabled());
  // The effect ends between 19 and 20.5 seconds after the cast, and attack and pace return to
  // their old values.
  run(19);
  EXPECT_TRUE(body->getHyperEnabled());
  run(1.5f);
  EXPECT_FALSE(body->getHyperEnabled() || body->getSuperArmorEnabled());
  EXPECT_NEAR(body->getAttackValue(), attack, .1f);
  EXPECT_EQ(body->getPaceLength(), pace);
}

TEST_F(MagicWeaponTest, SummonsOneFollowerAtATime) {
  carry(500011, 1, 2);
  for (int i = 0; i < 2; ++i) {
    hero->setMP(100);
    EXPECT_TRUE(weapon->castSkill());
    run(.1f);
    // Stops the test if the pool is empty, because front() below needs an element.
    ASSERT_EQ(count(POOL_PLAYER_SIDE_STATIC), 1u);
    const auto& one =
        static_cast<QZGameObj&>(*field.getCurElementPoolCluster().getStagedPoolByType(POOL_PLAYER_SIDE_STATIC).front());
    // 1.55 is the effect value that the first test lists for 500011 with a suiting element.
    EXPECT_FLOAT_EQ(one.getHP(), 1.55f * hero->getSumHPBase());
    EXPECT_FLOAT_EQ(one.getSumStr(), 1.55f * hero->getSumStr());
    EXPECT_EQ(one.getGroupIndex(), hero->getGroupIndex());
    run(15);
    EXPECT_EQ(count(POOL_PLAYER_SIDE_STATIC), 0u);
    // The follower is gone after about 15 seconds, but the next cast comes only after about 30.
    run(15.2f);
  }
}

TEST_F(MagicWeaponTest, FollowerAccompaniesTheHeroAndFights) {
  carry(500005).castSkill();
  run(.1f);
  // Keeps the follower alive for the checks below, whatever happens to the pool.
  const Ref<QZGameObj> one(static_cast<QZGameObj*>(
      field.getCurElementPoolCluster().getStagedPoolByType(POOL_PLAYER_SIDE_STATIC).front().get()));
  hero->setPosition({700, 8});
  run(7);
  EXPECT_NEAR(one->getPosition().x, 700, 60);
  const float before = hero->getHP();
  const Ref<QZGameObj> prey(foe({760, 8}));
  run(4);
  EXPECT_LT(prey->getHP(), 100);
  // A dying foe no longer holds the follower's attention, so it can turn back to the hero, who has
  // moved 200 points to the left.
  prey->setState(QZGameObj::DYING);
  hero->setPosition({500, 8});
  run(3);
  EXPECT_LT(one->getPosition().x, 640) << "without an enemy, the follower returns to the hero";
  EXPECT_GE(hero->getHP(), before);
}

}  // namespace
