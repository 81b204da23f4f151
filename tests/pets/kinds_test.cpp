// The special skills of each family. each_pet_skill_test.cpp tests that each skill ends.
#include <set>

#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/kinds/pet_copies.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "tests/world/heroic_fight.h"

namespace {

struct PetKindsTest : HeroicFight {
  // The pet learns its skills before its body is made and placed. All bodies start at x = 300,
  // which the positions of the enemies in the tests refer to.
  QZPetObject& bring(int kind, const std::vector<int>& knows) {
    pet = Pet::create(kind);
    pet->firstInit(false);
    for (const int skill : knows) pet->learnSkill(skill);
    pet->beCatched();
    body = QZPetFactory::sharedFactory()->createPet(pet, field.getFightScheduler(), field.getFightActionManager());
    field.placePet(body, {300, 8});
    run(.1f);
    body->setBlockStr(true);  // the test casts the skills; the pet itself only casts blessings
    return *body;
  }
  // With a million HP the enemy survives the whole test, and a float of that size still shows a
  // loss of a single point.
  Ref<Boxer> strongFoe(float x) {
    const Ref<Boxer> one(foe({x, 8}));
    one->setHP(kStrong);
    return one;
  }
  // Turns the pet to the right and waits until the skill ends, for 20 s at most. A refused skill
  // returns at once, because there is none to wait for. Tests that must watch a skill in progress
  // call castSkill themselves.
  void cast(unsigned skill, QZGameObj* target = nullptr) {
    if (target) body->setTargetOfHatred(target);
    body->setOrientation(1);
    body->castSkill(skill, 0);
    for (int i = 0; i < 200 && body->getCurrSkillID(); ++i) run(.1f);
  }
  bool flies(unsigned bullet) {
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS))
      if (one->getData()->id == bullet) return true;
    return false;
  }

  /// Returns the copies of pets that fight on the hero's side.
  std::vector<Ref<QZPetObject>> copies() {
    // Copies that have left may still be in the pool asleep, so they are skipped.
    std::vector<Ref<QZPetObject>> all;
    for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_PLAYER_SIDE_STATIC))
      if (auto* copy = dynamic_cast<QZPetObject*>(one.get()); copy && !copy->getSleep()) all.emplace_back(copy);
    return all;
  }

  static constexpr float kStrong = 1e6f;
  Ref<Pet> pet;
  Ref<QZPetObject> body;
};

TEST_F(PetKindsTest, CopyFightsBesideThePetAndLeaves) {
  const Ref<Boxer> prey = strongFoe(400);
  bring(211, {210020});
  body->setHP(50);
  // A negative ahead puts the copy behind the pet. It gets half the strength, and the 50 HP that
  // the pet has at the moment rather than full HP.
  const Ref<QZPetObject> copy = sendCopy(*body, {.ahead = -40, .strength = .5f, .seconds = 5});
  ASSERT_TRUE(copy);
  EXPECT_NEAR(copy->getSumStr(), body->getSumStr() / 2, .5f);
  EXPECT_EQ(copy->getHP(), 50);
  EXPECT_TRUE(copy->getPet().isSkillHasLearned(210020));
  run(4);
  EXPECT_LT(prey->getHP(), kStrong) << "it strikes";
  EXPECT_FALSE(copy->getSleep());
  // 4 + 1.1 s is just past the 5 s granted, so the copy is checked on both sides of its end.
  run(1.1f);
  EXPECT_TRUE(copy->getSleep()) << "its time is over";

  // No time is given here, so the copy must end for another reason: its own death, or below, the
  // departure of the pet.
  const Ref<QZPetObject> other = sendCopy(*body, {.ahead = 40, .strength = 1});
  other->setState(QZGameObj::DYING);
  run(2);
  EXPECT_EQ(pet->getLifeTime(), Pet::MAX_LIFE) << "its death costs the pet nothing";
  const Ref<QZPetObject> last = sendCopy(*body, {.ahead = 40, .strength = 1});
  field.placePet(nullptr, {});
  run(.1f);
  EXPECT_TRUE(last->getSleep()) << "it leaves with the pet";
}

TEST_F(PetKindsTest, UltimatesLeapFromEnemyToEnemy) {
  for (const auto& [kind, ultimate, better] : {std::tuple{213, 210040, 210020}, {221, 218040, 218010}}) {
    float lost[2] = {};
    // Both rounds use the same ultimate on the same two positions, so the difference in damage
    // comes from the learnt skill.
    for (const bool learnt : {false, true}) {
      const Ref<Boxer> near = strongFoe(360), far = strongFoe(420);
      bring(kind, learnt ? std::vector{better} : std::vector<int>{});
      cast(static_cast<unsigned>(ultimate), near);
      EXPECT_LT(near->getHP(), kStrong) << kind;
      EXPECT_LT(far->getHP(), kStrong) << kind;
      lost[learnt] = 2 * kStrong - near->getHP() - far->getHP();
      // Without this the enemies of one round would still stand there in the next and share the
      // hits.
      near->cleanup(), far->cleanup();
    }
    EXPECT_GT(lost[true], lost[false]) << kind << " replays what it has learnt";
  }
  bring(210, {});
  cast(210040);
  EXPECT_EQ(body->getCurrSkillID(), 0u) << "the young have none";
}

TEST_F(PetKindsTest, BoarTurnsToRemainingEnemies) {
  // The enemy is 150 behind the pet, and cast() turns the pet to the right. Ending with
  // orientation 0 therefore shows that it turned by itself.
  const Ref<Boxer> behind = strongFoe(150);
  bring(245, {});
  cast(244010);
  EXPECT_EQ(body->getOrientation(), 0);
  EXPECT_LT(behind->getHP(), kStrong);
}

TEST_F(PetKindsTest, MarkShowsWhereTheRocketLands) {
  constexpr unsigned kSign = 244021;
  const Ref<Boxer> prey = strongFoe(400);
  bring(246, {});
  cast(244020, prey);
  // When the cast is over, the mark is visible but the rocket hasn't landed. 2.5 s later the
  // damage is done and the mark is gone.
  EXPECT_TRUE(flies(kSign));
  EXPECT_EQ(prey->getHP(), kStrong) << "the enemy has time to leave";
  run(2.5f);
  EXPECT_LT(prey->getHP(), kStrong);
  EXPECT_FALSE(flies(kSign));
}

TEST_F(PetKindsTest, LastBoarIsAGodForAWhile) {
  constexpr unsigned kBurst = 244010, kFlight = 244030, kThunder = 244040, kBolt = 244051, kBoar = 247, kGod = 248;
  const Ref<Boxer> prey = strongFoe(400);
  bring(kBoar, {static_cast<int>(kFlight)});
  EXPECT_FALSE(body->canCastSkill(kBurst)) << "it hasn't learnt that";
  cast(kThunder, prey);
  EXPECT_EQ(body->getResourceNumber(), kGod);
  // The transformation swaps the list of skills: kBurst is allowed though not learnt, and kFlight
  // is refused though learnt.
  EXPECT_TRUE(body->canCastSkill(kBurst)) << "the pet can cast it without learning it";
  EXPECT_FALSE(body->canCastSkill(kFlight));
  EXPECT_FALSE(body->setState(QZGameObj::HURT)) << "attacks don't interrupt the pet";
  // The pet must still be a god after 18 s and a boar again after 22 s. The enemy loses HP in
  // between, not before.
  run(18);
  EXPECT_EQ(body->getResourceNumber(), kGod);
  EXPECT_EQ(prey->getHP(), kStrong);
  run(4);
  EXPECT_EQ(body->getResourceNumber(), kBoar);
  EXPECT_LT(prey->getHP(), kStrong) << "the thunderbolts have hit";

  run(3);
  cast(kThunder, prey);
  ASSERT_EQ(body->getResourceNumber(), kGod);
  body->setHP(0);
  // Death in the other shape must undo the change within this call, and the thunderbolt must still
  // follow.
  body->setState(QZGameObj::DYING);
  EXPECT_EQ(body->getResourceNumber(), kBoar) << "it falls as what it is";
  run(.1f);
  EXPECT_TRUE(flies(kBolt));
}

TEST_F(PetKindsTest, WolfsShadowHealsItAndLeaves) {
  constexpr unsigned kShadow = 238010;
  const Ref<Boxer> prey = strongFoe(360);
  bring(238, {});
  // The wolf can't walk up to the enemy, so the HP it regains comes from the bites of its shadow.
  // Starting at 1 HP leaves room for that.
  body->setBlockApproach(true);
  body->setHP(1);
  cast(kShadow, prey);
  EXPECT_EQ(count(POOL_PLAYER_SIDE_STATIC), 1u);
  run(6);
  EXPECT_GT(body->getHP(), body->getAttackValue() / 2) << "as that one has bitten";
  // The first shadow is still there, so a second cast must not add another.
  cast(kShadow, prey);
  run(.1f);
  EXPECT_EQ(count(POOL_PLAYER_SIDE_STATIC), 1u) << "there is but one shadow";
  run(18.5f);
  EXPECT_EQ(count(POOL_PLAYER_SIDE_STATIC), 0u);
}

TEST_F(PetKindsTest, LastWolfHuntsWithItsShadow) {
  constexpr unsigned kHunt = 238040, kMoon = 238045;
  const Ref<Boxer> prey = strongFoe(300);  // the wolf and its shadow let the moon fall beside the hero
  float lost[2] = {};
  for (const bool learnt : {false, true}) {
    prey->setHP(kStrong);
    bring(239, learnt ? std::vector{238010, 238020, 238030} : std::vector<int>{});
    body->setTargetOfHatred(prey);
    body->castSkill(kHunt, 0);
    bool together = false, moon = false;
    // Looks at the field every 0.1 s, because the moon and the joint attack are over by the time
    // the skill ends.
    for (int i = 0; i < 200 && body->getCurrSkillID(); ++i) {
      run(.1f);
      moon |= flies(kMoon);
      // The pool holds nothing but pets in this test, which the cast relies on.
      for (const auto& one : field.getCurElementPoolCluster().getStagedPoolByType(POOL_PLAYER_SIDE_STATIC))
        together |= static_cast<QZPetObject*>(one.get())->getCurrSkillID() == kHunt;
    }
    EXPECT_EQ(together, learnt);
    EXPECT_TRUE(moon);
    lost[learnt] = kStrong - prey->getHP();
    run(19);
  }
  EXPECT_GT(lost[true], lost[false]);
}

TEST_F(PetKindsTest, PetalsBindAndThornsFollow) {
  const Ref<Boxer> prey = strongFoe(400);
  bring(217, {214010, 214020, 214030});
  body->setTargetOfHatred(prey);
  body->castSkill(214040, 0);
  bool entwined = false, thorns = false;
  // Steps of 1/30 s, for 5 s in all, are short enough to tell which comes first, the bond or the
  // thorns. Both flags stay set once seen.
  for (int i = 0; i < 150; ++i) {
    run(1 / 30.f);
    entwined |= prey->hasBuff(200123);
    thorns |= flies(214043);
    ASSERT_TRUE(entwined || !thorns) << "they grow when the tendrils let go";
  }
  EXPECT_TRUE(entwined);
  EXPECT_TRUE(thorns);
}

TEST_F(PetKindsTest, ElephantTakesAThirdOfItsMastersDamage) {
  // Deals 30 points that no defence reduces and returns what the hero loses, so the shares are
  // exactly 20 and 10.
  const auto wound = [&] { return hero->takeDamageFromAttacker(nullptr, QZGameObj::UNREDUCED, 30, false, true); };
  bring(223, {});
  cast(222020);
  const float before = body->getHP();
  EXPECT_NEAR(wound(), 20, .5f);
  EXPECT_NEAR(before - body->getHP(), 10, .5f);

  // The elephant's share of 10 would kill it at 1 HP, so the hero bears the full 30.
  body->setHP(1);
  EXPECT_NEAR(wound(), 30, .5f) << "it doesn't die of that";
  run(12);
  // Restores the HP first. Otherwise the full 30 could be due to its weakness instead of the end
  // of the shield.
  body->setHP(before);
  EXPECT_NEAR(wound(), 30, .5f) << "the shield is over";

  cast(222020);
  // Casting again must not stack the shield, or the hero's damage would be split twice.
  cast(222020);
  EXPECT_EQ(hero->buffCount(200122), 1u);
  field.placePet(nullptr, {});
  EXPECT_NEAR(wound(), 30, .5f) << "it has gone";
  EXPECT_FALSE(hero->hasBuff(200122));
}

TEST_F(PetKindsTest, ElephantHealsItself) {
  bring(222, {});
  // A quarter of its HP leaves room for healing that would otherwise be cut off at the maximum.
  body->setHP(body->getSumHPBase() / 4);
  const float before = body->getHP();
  cast(222010);
  EXPECT_GT(body->getHP(), before + body->getAttackValue());
}

TEST_F(PetKindsTest, MonkeyHasAtMostOneCopy) {
  bring(226, {226010});
  cast(226010);
  ASSERT_EQ(copies().size(), 1u);
  // The Ref lets the test ask the first copy for its state after the second has replaced it.
  const Ref<QZPetObject> first = copies()[0];
  EXPECT_FALSE(first->canCastSkill(226010)) << "a copy sends none";
  cast(226010);
  ASSERT_EQ(copies().size(), 1u);
  EXPECT_TRUE(first->getSleep());
  run(12.1f);
  EXPECT_TRUE(copies().empty());
}

TEST_F(PetKindsTest, TroopOfMonkeysAppearsAndLeaves) {
  // One enemy stands on each side of the pet at 300, so the troop has to strike both ways.
  const Ref<Boxer> left = strongFoe(200), right = strongFoe(460);
  bring(229, {});
  std::set<QZPetObject*> seen;
  std::vector<Ref<QZPetObject>> alive;  // keeps the copies alive, since a new one could otherwise have the same address
  float highest = 0;
  body->castSkill(226040, 0);
  // Copies come and go during the skill, so they are collected in each step. The set counts
  // different ones, not how many are present together.
  for (int i = 0; i < 200 && body->getCurrSkillID(); ++i) {
    run(.1f);
    highest = std::max(highest, body->getPosition().y);
    for (const auto& one : copies())
      if (seen.insert(one).second) alive.push_back(one);
  }
  EXPECT_EQ(seen.size(), 4u);
  EXPECT_GT(highest, 150);
  EXPECT_TRUE(body->getIsOnTerra());
  EXPECT_TRUE(copies().empty()) << "they leave when they have struck";
  EXPECT_LT(left->getHP(), kStrong);
  EXPECT_LT(right->getHP(), kStrong);
}

TEST_F(PetKindsTest, BirdFliesInItsFlameAndReturnsWithFullHP) {
  bring(230, {230010});
  pet->setTameState(Pet::FIGHTING);
  // Starts with a tenth of its HP, so the full HP at the end must come from the flame.
  body->setHP(body->getSumHPBase() / 10);
  body->setOrientation(1);
  const Point from = body->getPosition();
  body->castSkill(230010, 0);
  run(.5f);
  // While the flame flies the pet itself is hidden, but its position must move along, or it would
  // reappear where it started.
  EXPECT_FALSE(body->getVisible());
  EXPECT_GT(body->getPosition().x, from.x + 30) << "it goes where the flame goes";
  run(1.5f);
  EXPECT_TRUE(body->getVisible());
  EXPECT_EQ(body->getHP(), body->getSumHPBase());
}

TEST_F(PetKindsTest, FrogLeapsBehindItsTarget) {
  const Ref<Boxer> prey = strongFoe(400);
  // Looking left, the enemy has its back on the right, so the frog must land at a greater x and
  // turn round.
  prey->setOrientation(0);
  bring(235, {234020});
  cast(234020, prey);
  EXPECT_GT(body->getPosition().x, prey->getPosition().x);
  EXPECT_EQ(body->getOrientation(), 0) << "and looks at it";
  EXPECT_LT(prey->getHP(), kStrong);

  const Point there = body->getPosition();
  // A dying enemy is no goal for the leap, even though cast() names it as the target, so the frog
  // stays where it is.
  prey->setState(QZGameObj::DYING, true);
  cast(234020, prey);
  EXPECT_EQ(body->getPosition().x, there.x) << "there is nobody to leap to";
}

TEST_F(PetKindsTest, ToadLandsOnItsTarget) {
  const Ref<Boxer> prey = strongFoe(330);
  bring(236, {234030});
  body->setTargetOfHatred(prey);
  body->castSkill(234030, 0);
  // 0.9 s after the start the toad is high in the air and the enemy unharmed. The damage belongs
  // to the landing.
  run(.9f);
  EXPECT_GT(body->getPosition().y, 150);
  EXPECT_EQ(prey->getHP(), kStrong);
  run(2);
  EXPECT_TRUE(body->getIsOnTerra());
  EXPECT_LT(prey->getHP(), kStrong);
}

}  // namespace
