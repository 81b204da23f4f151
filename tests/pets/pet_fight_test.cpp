// The behaviour that all pets share in a fight: they strengthen their master and react to hits. Wild pets flee.
#include <set>

#include "Classes/data/fighters/pet_data.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "tests/world/heroic_fight.h"

namespace {

// Puts a pet beside the hero and moves the fight on with `run`, to check how pets strengthen their
// master, answer hits, heal, follow and leave. `bring` replaces `pet` and `body` with a new pair
// whose own attacks are blocked, so that lost health can be put down to the skill under test.
// `reader` builds on it: it enters a made-up skill row and lets the new pet learn it. Strong foes
// have 100000 health, enough to survive and to show the damage as a difference.
struct PetFightTest : HeroicFight {
  /// Adds the pet beside the hero. It doesn't attack by itself.
  QZPetObject& bring(const std::vector<int>& knows, int kind = 210) {
    pet = Pet::create(static_cast<unsigned>(kind));
    pet->firstInit(true);
    pet->beCatched();
    for (const int skill : knows) pet->learnSkill(skill);
    body = QZPetFactory::sharedFactory()->createPet(pet, field.getFightScheduler(), field.getFightActionManager());
    field.placePet(body, {280, 8});
    body->setBlockStr(true);
    return *body;
  }
  /// Adds a pet with a single skill from a book.
  QZPetObject& reader(const char* row) {
    // Counting up gives each row an ID of its own, from 299001 on, so a row never replaces one
    // that an earlier pet has learned.
    enter<QZPetSkillData>(static_cast<unsigned>(++book), row);
    bring({});
    pet->learnPassiveSkill(book, nullptr);
    run(.1f);
    return *body;
  }
  static constexpr float kStrong = 1e5f;
  Ref<Boxer> strongFoe(float x) {
    const Ref<Boxer> one(foe({x, 8}));
    one->setHP(kStrong);
    return one;
  }

  Ref<Pet> pet;
  Ref<QZPetObject> body;
  int book = 299000;
};

TEST_F(PetFightTest, StrengthensItsMasterWithAtLeastHalfOfItsMP) {
  const float hp = hero->getSumHPBase(), str = hero->getSumStr();
  bring({290, 292, 293, 294});
  // Brings the maximum to 300. Mana of 250 then pays for two blessings and leaves about 50, which
  // is less than half of 300, so buff 200503 has to wait until the mana is refilled.
  body->getBuffPropPlus().mp = 300 - body->getSumMPBase();
  body->setMP(250);
  run(.5f);
  EXPECT_NEAR(hero->getSumHPBase(), hp + pet->getSkillEffectValueByID(290), 1);
  EXPECT_NEAR(hero->getSumStr(), str + pet->getSkillEffectValueByID(292), .1f);
  EXPECT_FALSE(hero->hasBuff(200503)) << "what is left is for its own skills";
  EXPECT_NEAR(body->getMP(), 50, 5);

  const float critical = body->getSumCritical();
  body->setMP(300);
  run(.5f);
  EXPECT_TRUE(hero->hasBuff(200503));
  EXPECT_GT(body->getSumCritical(), critical) << "it thinks of itself, too";
  // One second more than skill 290 lasts, so its bonus must have left the hero's health again.
  run(pet->getBuffSkillDurationByID(290) + 1);
  EXPECT_NEAR(hero->getSumHPBase(), hp, .1f);
  EXPECT_EQ(hero->getBuffArray().size(), 0u) << "and not again at once";
}

TEST_F(PetFightTest, SkillsThatHalveAndReturnDamage) {
  const auto wound = [&](QZGameObj* by, float damage) {
    return body->takeDamageFromAttacker(by, QZGameObj::UNREDUCED, damage, false, true);
  };
  bring({Pet::SUFFERS_HALF});
  // A hit of 1.5 is halved to 0.75, but a hit of 1 stays 1 instead of becoming 0.5.
  EXPECT_EQ(wound(nullptr, 1.5f), .75f);
  EXPECT_EQ(wound(nullptr, 1), 1);

  bring({Pet::STRIKES_BACK});
  // The loop below deals 800 hits of 10, at most 8000 damage, so with this much health the pet
  // outlives it.
  body->getBuffPropPlus().hp = kStrong;
  body->setHP(kStrong);
  const Ref<Boxer> first = strongFoe(700), second = strongFoe(800);
  int answers = 0;
  // The two foes take turns, so the first hit of each round comes from the one that didn't strike
  // last. An answer costs it exactly 20, and those rounds are counted. The second hit comes from
  // the same foe, and the bound of 20 for both hits leaves room for one answer, not two.
  for (int i = 0; i < 400; ++i) {
    Boxer& next = i % 2 ? *first : *second;
    const float before = next.getHP();
    wound(&next, 10);
    answers += before - next.getHP() == 20;
    wound(&next, 10);
    EXPECT_GE(next.getHP(), before - 20) << "it doesn't strike back at the enemy that it already fights";
  }
  const float often = pet->getSkillEffectValueByID(Pet::STRIKES_BACK);
  // Over 400 rounds, the share of answered ones must come within 0.08 of the chance that the skill
  // states.
  EXPECT_NEAR(static_cast<float>(answers) / 400, often, .08f);
}

TEST_F(PetFightTest, PassiveSkillsReactToHits) {
  const auto near = strongFoe(310);
  const auto lost = [&] { return kStrong - near->getHP(); };
  const auto strike = [&](int type = QZGameObj::UNREDUCED) {
    // Refilled before each hit, so `lost()` tells the damage of this strike alone.
    near->setHP(kStrong);
    body->takeDamageFromAttacker(near, type, 10, false, true);
    run(.7f);
  };
  const char* rows[] = {R"([[11, 2]])",      R"([[13, 0.5]])", R"([[16, 3]])",  R"([[24, 507502]])",
                        R"([[24, 507505]])", R"([[25, 3]])",   R"([[26, 0.1]])"};
  for (const std::string effect : rows) {
    // Each effect is tried with two uses, a cost of 10 mana and a certain chance, so only the uses
    // or the mana can stop it.
    reader((R"({"effect_flag": 2, "times": 2, "mp_cost": 10, "probability": 100, "effect": )" + effect + "}").c_str());
    const float mp = body->getMP();
    strike();
    EXPECT_GT(lost(), 0) << effect;
    EXPECT_NEAR(body->getMP(), mp - 10, 2) << effect;
    strike();
    strike();
    EXPECT_EQ(lost(), 0) << effect << " works only twice";
    // Comes before the last strike so that the limit of two uses isn't what holds the skill back;
    // 5 mana can't pay the cost of 10.
    pet->recover();
    body->setMP(5);
    strike();
    EXPECT_EQ(lost(), 0) << effect << " for want of mana";
  }
  // This skill is certain to answer and costs no mana, so the silence must come from the REFLECTED
  // flag of the hit. If reflected damage were answered, two such fighters could send it back and
  // forth without end.
  reader(R"({"effect_flag": 2, "times": -1, "probability": 100, "effect": [[13, 1]]})");
  strike(QZGameObj::REFLECTED | QZGameObj::MAGICAL);
  EXPECT_EQ(lost(), 0) << "what has come back doesn't come back again";
}

TEST_F(PetFightTest, PassiveSkillsHelpWhenThePetIsHurt) {
  // Heals half of the full health once the pet is below 30 %, then waits 5 seconds. So a share of
  // 0.4 stays, and 0.2 becomes 0.7. The next 0.2 stays at first and is healed only after the wait.
  reader(R"({"effect_flag": 3, "times": -1, "probability": 100, "hp_percent_to_cast": 0.3, "skill_cd": 5,
      "effect": [[2, 0.5], [3, 0.1]]})");
  const float full = body->getSumHPBase();
  const auto hurt = [&](float share) {
    body->setHP(share * full);
    run(.3f);
    return body->getHP() / full;
  };
  EXPECT_NEAR(hurt(.4f), .4f, .02f);
  EXPECT_NEAR(hurt(.2f), .7f, .02f);
  EXPECT_NEAR(hurt(.2f), .2f, .02f) << "it must wait";
  run(5);
  EXPECT_NEAR(body->getHP() / full, .7f, .1f);

  const Ref<Boxer> prey = strongFoe(420);
  // This row has no `hp_percent_to_cast`, so the skill works although nothing has hurt the pet.
  // The damage is half of its mana: 100 mana would give 50, with 5 either way allowed.
  reader(R"({"effect_flag": 3, "times": 1, "probability": 100, "effect": [[23, 0.5]]})");
  const float mp = body->getMP();
  run(2);
  EXPECT_NEAR(kStrong - prey->getHP(), mp / 2, mp / 20) << "a bolt has hit the enemy";
}

TEST_F(PetFightTest, SomeBooksHealAtOnce) {
  bring({});
  body->setHP(1), body->setMP(0);
  enter<QZPetSkillData>(299001, R"({"effect_flag": 1, "effect": [[1, 9], [2, 0.5], [3, 0.5]]})");
  pet->learnPassiveSkill(299001, nullptr);
  // The health of 1 grows by 9 and by half of the maximum, as soon as the skill is learned: no
  // time passes in the fight between learning and checking.
  EXPECT_NEAR(body->getHP(), 10 + body->getSumHPBase() / 2, .1f);
  EXPECT_NEAR(body->getMP(), body->getSumMPBase() / 2, .1f);
}

TEST_F(PetFightTest, MasterIsFasterWhileThePetIsNear) {
  const float pace = hero->getPaceLength();
  // The pace grows by a whole number: a share of 0.4 adds nothing, and 0.5 adds 1.
  for (const auto& [share, more] : {std::pair{"0.4", 0.f}, {"0.5", 1.f}}) {
    reader((std::string(R"({"effect_flag": 1, "effect": [[18, )") + share + "]]}").c_str());
    // `bring` placed the pet before it learned the skill, so it is placed once more with the skill
    // known. Taking it off the field must end the bonus.
    field.placePet(body, {280, 8});
    EXPECT_EQ(hero->getPaceLength(), pace + more) << share;
    field.placePet(nullptr);
    EXPECT_EQ(hero->getPaceLength(), pace) << share;
  }
}

TEST_F(PetFightTest, PetFollowsWhenTheAreaIsLimited) {
  bring({});
  hero->setPosition({600, 8});
  body->setPosition({450, 8});
  // The region spans x from 500 to 1000, so the pet at 450 is outside. It must land beside the
  // hero at 600, not just inside the edge at 500.
  body->setLimitationRegion({500, 0, 500, 300});
  EXPECT_NEAR(body->getPosition().x, 600, 1);
}

TEST_F(PetFightTest, PetSummonedForItsUltimateLeavesAfterwards) {
  hero->setInvincibleEnabled(true, 1);
  for (const int kind : {213, 217, 221, 225, 229, 233}) {
    const Ref<QZPetObject> one(
        QZPetFactory::sharedFactory()->createPet(Pet::createPerfectPet(static_cast<unsigned>(kind), 75),
                                                 field.getFightScheduler(), field.getFightActionManager()));
    field.placeEnemy(one, {360, 8});
    one->onlyCast40Skill();
    std::set<unsigned> cast;
    // Gathers the IDs of all skills seen in up to 25 seconds, in steps of a tenth, and stops when
    // the pet sleeps. The 0 of moments without a skill is erased below; what remains must be a
    // single ID that ends in 040.
    for (int i = 0; i < 250 && !one->getSleep(); ++i) run(.1f), cast.insert(one->getCurrSkillID());
    EXPECT_TRUE(one->getSleep()) << kind;
    EXPECT_EQ(count(POOL_ENEMIES), 0u) << kind;
    cast.erase(0);
    EXPECT_EQ(cast.size(), 1u) << kind;
    EXPECT_EQ(*cast.begin() % 1000, 40u) << kind;
  }
}

TEST_F(PetFightTest, WildPetThatFleesDisappearsAlive) {
  const Ref<Pet> wild(Pet::create(210));
  wild->firstInit(false);
  const Ref<QZPetObject> one(
      QZPetFactory::sharedFactory()->createPet(wild, field.getFightScheduler(), field.getFightActionManager()));
  field.placeEnemy(one, {360, 8});
  run(.1f);
  const float hp = one->getHP();
  // From here on the pet can't be hurt: the hit of a million below must leave its health as it
  // was. It runs from 360 past 800 and is gone from the enemies after 3.2 seconds, without
  // counting as dead.
  one->runAway();
  run(2.4f);
  EXPECT_GT(one->getPosition().x, 800);
  one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 1e6f, false, true);
  EXPECT_EQ(one->getHP(), hp);
  run(.8f);
  EXPECT_EQ(count(POOL_ENEMIES), 0u);
  EXPECT_FALSE(one->isDead());
}

TEST_F(PetFightTest, BehaviourTreeCanControlAPet) {
  using namespace BehaviorTree;
  const Ref<Boxer> prey = strongFoe(310);
  bring({210010});
  body->setBlockStr(false);
  // The first branch needs an enemy within 60; the prey at 310 is 30 away from the pet at 280, so
  // skill 210010 is chosen. Blessings are the second choice.
  body->setTree(any({all({within(60), castSkill(210010)}), castSkill(QZPetObject::ANY_BLESSING)}));
  body->setTargetOfHatred(prey);
  body->setOrientation(1);
  body->setSkillCD(210010, 0);
  EXPECT_NE(body->getCurrSkillID(), 210010u);
  run(.3f);
  EXPECT_EQ(body->getCurrSkillID(), 210010u);
  run(1);
  EXPECT_LT(prey->getHP(), kStrong);
  // The first jump starts from the ground. The second is asked for while the pet is still in the
  // air, and must be refused.
  EXPECT_TRUE(body->jumpNaturally(kUp));
  run(.2f);
  EXPECT_GT(body->getPosition().y, 20);
  EXPECT_FALSE(body->jumpNaturally(kUp));
}

}  // namespace
