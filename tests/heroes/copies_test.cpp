// AI heroes in duels, and as enemies in levels.
#include "Classes/ai_heroes/copies.h"

#include <set>

#include "Classes/account/player.h"
#include "Classes/ai_heroes/fighter.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/game_events.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "tests/world/heroic_fight.h"

namespace {

using Role = QZRoleObj;

/// Returns as many skills as a player can equip.
std::vector<int> skillsOf(int hero) {
  constexpr size_t kButtons = 5;
  std::vector<int> skills;
  // A skill's id divided by 1000 gives its hero: 3240 / 1000 = 3. The first five matches in the
  // order of the table are taken. A hero without rows gets an empty list, and the duels with it
  // are skipped.
  for (const auto& row : gameData().queryDataListByType(INITIATIVE_SKILL_DATA))
    if (row->id / 1000 == static_cast<unsigned>(hero) && skills.size() < kButtons)
      skills.push_back(static_cast<int>(row->id));
  return skills;
}

struct CopiesTest : HeroicFight {
  explicit CopiesTest(int player = 1) : HeroicFight(player) {}
  /// Creates a copy with these skills and much HP.
  Ref<Role> copyOf(int hero, const std::vector<int>& skills, int rival) {
    QZRoleInfoDesc* desc = QZRoleInfoDesc::create();
    desc->setRoleID(hero);
    QZRoleInfoDesc::Skills learnt;
    for (const int skill : skills) learnt.emplace_back(skill, 0);
    desc->setInitialSkillList(learnt);
    desc->getExtraPropPlus().hpBase = 1e6f;
    const Ref<Role> copy =
        createDummyRoleByRoleInfoDesc(desc, field.getFightScheduler(), field.getFightActionManager());
    copy->setIsOnPK(true);
    copy->getMind()->enableBehaviorTree(true);
    copy->getMind()->setRivalRoleIDForAI(rival);
    return copy;
  }
  /// Adds a copy as the rival of the player's hero, at this distance.
  Ref<Role> rival(int hero, const std::vector<int>& skills, float ahead, int against = 1) {
    // against must be the id of the player's hero: 1 by default, 4 in AgainstVarar. The parameter
    // hero hides the fixture's hero, so that one needs this->.
    const Ref<Role> copy = copyOf(hero, skills, against);
    field.placeEnemy(copy, {this->hero->getPosition().x + ahead, 8});
    this->hero->setOrientation(1);
    return copy;
  }
  // Runs the fight in steps of 1/30 second until test() is true, and stops at that moment, so
  // callers go on from there. test() is called before each step and once after the last. What it
  // does besides checking, such as casting a skill, is therefore repeated.
  template <class Test>
  bool happens(float within, Test test) {
    for (float time = 0; time < within; time += 1.f / 30) {
      if (test()) return true;
      run(1.f / 30);
    }
    return test();
  }
};

// --- Duels

struct Course {
  // The ids of the skills that were seen. In each array, index 0 is the first hero and 1 the
  // second.
  std::set<unsigned> cast[2];
  // idle is the current stretch of standing still, in seconds, and goes back to 0 when the hero
  // does something; longestIdle keeps the longest stretch.
  float idle[2] = {}, longestIdle[2] = {};
  std::string end;
};

struct Duels : CopiesTest, testing::WithParamInterface<int> {
  /// Lets two AI heroes fight for a minute.
  Course duel(int first, int second, long seed = 7) {
    // The seed is set before the heroes are created, so that random numbers drawn during their
    // creation repeat, too.
    srand48(seed);
    Course course;
    const Ref<Role> both[] = {copyOf(first, skillsOf(first), second), copyOf(second, skillsOf(second), first)};
    field.placeFriend(both[0], {300, 8});
    field.placeEnemy(both[1], {600, 8});
    both[0]->setTargetOfHatred(both[1]), both[1]->setTargetOfHatred(both[0]);
    for (float time = 0; time < 60; time += .1f) {
      const Point before[] = {both[0]->getPosition(), both[1]->getPosition()};
      run(.1f);
      for (int i = 0; i < 2; ++i) {
        // This looks once after each step of .1 second, so a skill that begins and ends within one
        // step is missed.
        if (both[i]->getCurrSkillID()) course.cast[i].insert(both[i]->getCurrSkillID());
        const bool stands = both[i]->getState() == Role::IDLE && both[i]->getPosition() == before[i];
        course.idle[i] = stands ? course.idle[i] + .1f : 0;
        course.longestIdle[i] = std::max(course.longestIdle[i], course.idle[i]);
      }
    }
    for (const auto& one : both)
      course.end += std::to_string(one->getHP()) + " at " + std::to_string(one->getPosition().x) + "; ";
    // Removes flying bullets, too, which could hit the next heroes.
    field.getCurElementPoolCluster().releaseAllPools();
    run(.1f);
    return course;
  }
};

TEST_P(Duels, DuelsBetweenAIHeroesAreContested) {
  // The pairs form a ring, from 1 and 2 to 5 and 1, so each hero fights in two of them.
  const int rivals[] = {GetParam(), GetParam() % 5 + 1};
  for (const int hero : rivals)
    if (skillsOf(hero).empty()) GTEST_SKIP() << "this hero can't be chosen yet";
  // The fixture's own hero would otherwise be a third fighter.
  hero->cleanup();
  const Course course = duel(rivals[0], rivals[1]);
  for (int i = 0; i < 2; ++i) {
    SCOPED_TRACE(rivals[i]);
    size_t skills = 0, blows = 0;
    // Plain blows have ids below 100 within their hero's thousand: 3020 % 1000 = 20 is a blow,
    // 3240 % 1000 = 240 a skill. cast is a set, so a repeated skill counts once.
    for (const unsigned skill : course.cast[i]) ++(skill % 1000 < 100 ? blows : skills);
    EXPECT_GE(skills, 3u);
    EXPECT_GE(blows, 1u);
    EXPECT_LT(course.longestIdle[i], 2);
  }
  for (const long seed : {7, 8, 9}) {
    const std::string end = duel(rivals[0], rivals[1], seed).end;
    // The second run starts after other duels, so anything they leave behind could change its end.
    EXPECT_EQ(duel(rivals[0], rivals[1], seed).end, end) << "the same seed gives the same fight: " << seed;
  }
}
INSTANTIATE_TEST_SUITE_P(Heroes, Duels, testing::Range(1, 6), [](const auto& hero) {
  return std::to_string(hero.param) + "_and_" + std::to_string(hero.param % 5 + 1);
});

TEST_F(CopiesTest, CopyOfHero1JumpsOverAFastCombo) {
  hero->setIsOnPK(true);
  const Ref<Role> copy = rival(1, {1100}, 75);
  run(.1f);
  // The copy has to be free to react when the combo begins, and not in the middle of an action of
  // its own.
  ASSERT_TRUE(happens(2, [&] { return copy->getState() == Role::IDLE || copy->isMovingNaturally(); }));
  ASSERT_TRUE(hero->castSkill(1110));
  // The copy was placed at a height of 8, so more than 20 means a jump.
  EXPECT_TRUE(happens(1, [&] { return copy->getPosition().y > 20; }));
}

TEST_F(CopiesTest, CopyOfHero1UsesItsShadowsAgainstADistantRival) {
  const Ref<Role> copy = rival(1, {1110, 1130}, 60);
  ASSERT_TRUE(happens(20, [&] { return !copy->getControllableObjs().empty() && !copy->isCastingSkillNaturally(); }));
  hero->setPosition({copy->getPosition().x - 250, 8});
  // The copy may have used 1110 before its shadows were there, and the cooldown would then keep it
  // from choosing the skill now.
  copy->setSkillCD(1110, 0);
  EXPECT_TRUE(happens(.5f, [&] { return copy->getCurrSkillID() == 1110; })) << "the shadows attack, too";
}

struct AgainstVarar : CopiesTest {
  AgainstVarar() : CopiesTest(4) {}
};

TEST_F(AgainstVarar, CopyOfHero3UsesItsShieldAgainstAVoodooDoll) {
  for (const bool learnt : {true, false}) {
    const Ref<Role> copy = rival(3, learnt ? std::vector{3100, 3240} : std::vector<int>{}, 150, 4);
    // The comma casts again in each step until the effect has begun; the value of castSkill()
    // itself is ignored.
    ASSERT_TRUE(happens(10, [&] { return hero->castSkill(4120), hero->isSkillStillTakingEffect(4120); }));
    std::set<unsigned> cast;
    const bool fires = happens(9, [&] {
      cast.insert(copy->getCurrSkillID());
      return copy->getCurrSkillID() == 3240 && copy->getCurrSkillPhase() == 2;
    });
    EXPECT_EQ(cast.contains(3240), learnt);
    EXPECT_EQ(fires, learnt) << "the ring, while the shield lasts";
    if (!learnt) {
      // The set is sorted, so its last id is the highest one. It may also hold 0 for no skill;
      // more than one id therefore proves that the copy attacked.
      EXPECT_LE(*cast.rbegin(), 3020u) << "the copy only uses plain attacks";
      EXPECT_GT(cast.size(), 1u);
    }
    copy->cleanup();
    run(.1f);
  }
}

TEST_F(CopiesTest, CopyAttacksTheNextTargetWhenTheFirstIsGone) {
  const Ref<Role> copy = rival(1, {}, 300);
  const Ref<Boxer> other(friendAt({500, 8}));
  copy->setTargetOfHatred(other);
  copy->getMind()->setTargetOfDefault(hero);
  run(.3f);
  EXPECT_EQ(copy->getTargetOfHatred(), other);
  other->cleanup();
  run(.2f);
  EXPECT_EQ(copy->getTargetOfHatred(), hero);
  hero->cleanup();
  // Gives the copy time to come to rest before its place is noted.
  run(.5f);
  const Point stopped = copy->getPosition();
  run(1);
  EXPECT_EQ(copy->getPosition(), stopped) << "without enemies the copy stands still";
}

TEST_F(CopiesTest, InterruptedSkillOfACopyHasItsCooldownAgain) {
  const Ref<Role> copy = rival(3, {3210}, 40);
  ASSERT_TRUE(happens(5, [&] { return copy->getCurrSkillID() == 3210; }));
  // Waits for a moment in which the skill runs without its cooldown. The result is ignored, since
  // the skill may also end, or the time run out, first.
  happens(1.3f, [&] { return copy->getCurrSkillID() != 3210 || !copy->isSkillOnCD(3210); });
  copy->setState(Role::HURT, true);
  EXPECT_TRUE(copy->isSkillOnCD(3210));
}

TEST_F(CopiesTest, PetAndMagicWeaponEnterAndLeaveWithTheCopy) {
  constexpr unsigned kTamer = 500004;
  const Ref<Role> copy = copyOf(1, {}, 1);
  copy->setIsOnPK(false);
  const Ref<QZPetObject> pet(QZPetFactory::sharedFactory()->createPet(Pet::createPerfectPet(210, 5)));
  enter<QZMagicWeaponData>(kTamer, "{}");
  const Ref<QZMagicWeapon> weapon(QZMagicWeapon::createMagicWeaponByID(kTamer, nullptr, nullptr));
  weapon->setEffectValue(10);
  // The copy gets both before it is placed, so that they enter together with it. The count of 2
  // below is the copy and its pet.
  copy->getMind()->setPet(pet);
  copy->getMind()->setMagicWeapon(weapon);
  field.placeEnemy(copy, {600, 8});
  run(1);
  EXPECT_EQ(count(POOL_ENEMIES), 2u);
  EXPECT_EQ(pet->getGroupIndex(), copy->getGroupIndex());
  EXPECT_TRUE(pet->getHyperEnabled()) << "the weapon strengthens the copy's own pet";
  copy->cleanup();
  run(.1f);
  EXPECT_TRUE(pet->getSleep() && weapon->getSleep());
  EXPECT_EQ(count(POOL_ENEMIES), 1u);
}

// --- Enemies in levels

TEST_F(CopiesTest, StrengthOfACopyDependsOnThePlayersGear) {
  player().setHero(&hero->getHero());
  // worn refers to the hero's own gear values. After a change to them, the event must be posted
  // before the copy's strength is checked again.
  RolePropPlus& worn = hero->getRoleInfoDesc()->getEquipPropPlus();
  worn.str = 100, worn.hpBase = 50;
  const Ref<Role> copy = static_cast<Role*>(GangMember::create({.id = 31}));
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->getLevel(), hero->getLevel() + 10);
  field.placeEnemy(copy, {700, 8});
  // Half of the gear's strength goes to the copy, so 100 / 2 = 50 is taken off to get its own.
  const float own = copy->getSumStr() - 50;
  EXPECT_GT(own, hero->getSumStr() - 100);
  EXPECT_NEAR(copy->getHP(), copy->getHPBase() + 200000 + 50 + 50, 1e3);
  EXPECT_TRUE(copy->isSkillOnCD(1110)) << "some skills are cooling down at the start";

  worn.str = 300;
  post(QZ_EVENT_EQUIP_EQUIPED);
  EXPECT_NEAR(copy->getSumStr(), own + 150, .1f);
  // The copy must now have own + 60 / 2. Adding to the earlier bonus of 150 would give own + 180.
  worn.str = 60;
  post(QZ_EVENT_EQUIP_EQUIPED);
  EXPECT_NEAR(copy->getSumStr(), own + 30, .1f) << "calculated from the values at the start";

  const float before = hero->getHP();
  EXPECT_TRUE(happens(10, [&] { return hero->getHP() < before; })) << "the copy approaches and attacks";

  const auto spirit = [] { return bag().getSpirit(); };
  const auto had = spirit();
  copy->leaveLoot(copy->getPosition());
  EXPECT_TRUE(happens(5, [&] { return spirit() > had; })) << "the spirit flies to the winner";
  player().setHero(nullptr);
}

TEST_F(CopiesTest, ServerCanSendAPlayersHeroAsABoss) {
  levels().setBossRole({});
  EXPECT_FALSE(createDummyRoleByID(118)) << "it has sent nobody";
  levels().setBossRole(*parseJson(R"({"roleid": 1, "rolelv": 40, "username": "青云", "roleskill": {"passive_skill": [],
      "initiative_skill": [{"skillid": 1110, "skillindex": 1}]}, "pet": {"dataid": 213, "level": 40, "petexp": 0,
      "basehp": 200, "basemp": 100, "basestr": 10, "basedef": 1, "hpimprove": 30, "mpimprove": 30, "strimprove": 30,
      "defimprove": 30, "comprehension": 1, "spiritpower": 1, "bonelevel": 1, "lifetime": 9, "tamestate": 1,
      "iselite": 0, "skill": [210000]}})"));
  const Ref<Role> weakest = createDummyRoleByID(118), strongest = createDummyRoleByID(101);
  ASSERT_TRUE(weakest && strongest);
  EXPECT_EQ(weakest->shownName(), "青云");
  ASSERT_TRUE(weakest->getMind()->getPet());
  EXPECT_EQ(weakest->getMind()->getPet()->getLevel(), 40u);
  const float hp = weakest->getHPBase();
  // Both bosses fit the factor 119 - id, which is 1 for 118 and 18 for 101. It multiplies the
  // additional HP of 70000, and the scale is 1.08 plus .01 times the factor: 1.08 + .18 = 1.26.
  EXPECT_NEAR(weakest->getSumHPBase() - hp, 70000, 1);
  EXPECT_NEAR(strongest->getSumHPBase() - hp, 18 * 70000, 1);
  EXPECT_NEAR(weakest->getScaleY(), 1.09f, 1e-4f);
  EXPECT_NEAR(strongest->getScaleY(), 1.26f, 1e-4f);
  EXPECT_GT(strongest->getSumStr(), 10 * weakest->getSumStr());
  levels().setBossRole({});
}

TEST_F(CopiesTest, StrongerBossesEvadeMoreOften) {
  enter<QZEquipData>(599999, R"({"equip_type": 2, "dodge": 0.15})");
  levels().setBossRole(*parseJson(R"({"roleid": 1, "rolelv": 40, "eqlist": [{"A2": 599999, "A4": 1}]})"));
  // The three bosses come from the same role, whose item has a dodge of 0.15, yet 118 must end at
  // 0. The result thus depends on the boss's id and not on the item alone.
  for (const auto& [boss, dodge] : {std::pair(118, 0.f), {110, .25f}, {103, .35f}})
    EXPECT_FLOAT_EQ(Ref<Role>(createDummyRoleByID(boss))->getSumDodge(), dodge) << boss;
  levels().setBossRole({});
}

}  // namespace
