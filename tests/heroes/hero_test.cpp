/*
 * Checks the arithmetic of a hero's attributes, experience and passive skill prices against
 * made-up data, with numbers small enough to work out by hand. The fixture puts a row into the
 * shared data manager before it creates the hero, who is made from the id alone. The tests change
 * the level, the bonuses or the experience, then read back the sums or the news sent to the body.
 */
#include "Classes/heroes/hero.h"

#include <gtest/gtest.h>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/skills/skill_manager.h"

namespace {

using Plus = RolePropPlus;

struct HeroTest : testing::Test {
  HeroTest() {
    const Ref<QZRoleData> data = new QZRoleData;
    data->id = 1;
    data->type = ROLE_DATA;
    data->base_hp = 100, data->base_hp_factor = 10;
    data->base_str = 20, data->base_str_factor = 3;
    data->base_mp = 50, data->base_mp_factor = 5;
    data->base_exp = {{1, 10, 10}};  // experience for the levels: 10, 20, 30, …
    gameData().addNewData(data);
    hero = Hero::create(1);
  }
  ~HeroTest() override {
    // The manager is shared, so the made-up row must not be left for other tests.
    QZDataManager::purgeSharedManager();
    endFrame();
  }
  Ref<Hero> hero;
};

TEST_F(HeroTest, AttributesFollowLevelAndBonuses) {
  const struct {
    // Each attribute is its base plus the factor for each level after the first: 100 + 9 * 10 =
    // 190 HP at level 10. Level 200 is cut to 90, which gives 100 + 89 * 10 = 990.
    int level;
    float hp, mp, str;
  } cases[] = {{1, 100, 50, 20}, {10, 190, 95, 47}, {200, 990, 495, 287}};
  for (const auto& [level, hp, mp, str] : cases) {
    hero->setLevel(level);
    EXPECT_EQ(hero->getSumHPBase(), hp) << level;
    EXPECT_EQ(hero->getSumMPBase(), mp) << level;
    EXPECT_EQ(hero->getSumStr(), str) << level;
  }
  hero->setLevel(1);
  QZRoleInfoDesc& desc = hero->getRoleInfoDesc();
  float all = 0, value = 1;
  // Powers of two give each source its own share of the sum, so a source that is left out or
  // counted twice can't be hidden by another. The order matters: the last three, 16, 32 and 64,
  // are those missing from the second sum below.
  for (Plus* source :
       {&desc.getEquipPropPlus(), &desc.getSkillPropPlus(), &desc.getArtifactPropPlus(), &hero->getBuffPropPlus(),
        &desc.getExtraPropPlus(), &desc.getTitlePropPlus(), &desc.getSpecialSkillPropPlus()}) {
    source->hpBase = value;
    all += value;
    value *= 2;
  }
  EXPECT_EQ(hero->getSumHPBase(), 100 + all);
  EXPECT_EQ(hero->getSumHPBaseExceptExtraPlus(), 100 + 1 + 2 + 4 + 8);
  hero->getBuffPropPlus() = {.str = -500, .def = -500};
  EXPECT_EQ(hero->getSumStr(), 1) << "a curse leaves some attack";
  EXPECT_EQ(hero->getSumDef(), 0);
}

TEST_F(HeroTest, ExperienceRaisesTheLevelUpToTheLimit) {
  // Level 1 takes 10 of the 35 and level 2 takes 20, so 5 remain towards the 30 of level 3.
  hero->increaseEXP(10 + 20 + 5);
  EXPECT_EQ(hero->getLevel(), 3);
  EXPECT_EQ(hero->getEXP(), 5u);
  EXPECT_EQ(hero->getEXPBase(), 30u);
  hero->increaseEXP(-9);
  EXPECT_EQ(hero->getEXP(), 0u);
  EXPECT_FALSE(hero->isExpFull());
  // The first call already reaches the limit; the second checks that a full hero stays at 90 * 10
  // = 900 without an overflow.
  hero->increaseEXP(INT_MAX);
  hero->increaseEXP(INT_MAX);
  EXPECT_EQ(hero->getLevel(), 90);
  EXPECT_EQ(hero->getEXP(), 900u);
  EXPECT_TRUE(hero->isExpFull());
}

TEST_F(HeroTest, BodyIsNotifiedOfChanges) {
  struct Body : HeroBody {
    void heroChanged(News one) override { news.push_back(one); }
    std::vector<News> news;
  } body;
  hero->setBody(&body);
  hero->increaseEXP(10);
  hero->setExpMultiple(2);
  hero->setExpMultipleTime(60);
  hero->setExpMultipleTime(30);
  hero->setExpMultipleTime(0);
  EXPECT_EQ(hero->getExpMultiple(), 1);
  using B = HeroBody;
  // Comparing the whole list also checks the order, and that shortening the time from 60 to 30
  // sends no news.
  EXPECT_EQ(body.news, (std::vector<B::News>{B::NewLevel, B::NewExp, B::ExpMultipleBegan, B::ExpMultipleEnded}));
}

TEST(PassiveSkillTest, PassiveSkillsCostMoreWithEachGrade) {
  // For kind 1, grades after the fifth cost the base times the grade minus 5: grade 20 gives 15 *
  // 100 spirit and 15 * 10 exploits. Kinds 0 and 7 expect INT_MAX, so that they never look free.
  const struct {
    int kind, grade;
    unsigned spirit, exploits;
  } cases[] = {{1, 5, 2500, 0},    {1, 6, 100, 10},          {2, 19, 4050, 270},      {4, 19, 1400, 140},
               {1, 20, 1500, 150}, {0, 6, INT_MAX, INT_MAX}, {7, 6, INT_MAX, INT_MAX}};
  QZPassiveSkillData skill;
  skill.spirit = 100, skill.exploits = 10;
  for (const auto& [kind, grade, spirit, exploits] : cases) {
    skill.passive_skill_type = kind;
    EXPECT_EQ(getPassiveSkillUpgradeSpiritCostByGrade(&skill, grade), spirit) << kind << " " << grade;
    EXPECT_EQ(getPassiveSkillUpgradeExploitsCostByGrade(&skill, grade), exploits) << kind << " " << grade;
  }
}

}  // namespace
