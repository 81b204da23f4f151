/*
 * Checks how the description of a role turns its gear, skills and artifact into bonuses, and how
 * it is written to and read from JSON. Pieces of gear go into slots first, and
 * refreshEquipPropPlus() then sums up what they give, so it has to follow a change of gear before
 * getBonus() is asked. getBonus() takes a pointer to a member of RolePropPlus and thus serves all
 * attributes. One JSON format is written and read back by a second description, the other is only
 * read, as the server sends it.
 */
#include "Classes/heroes/hero.h"
#include "Classes/items/gear/equip_item.h"
#include "tests/items/things.h"

namespace {

struct RoleInfoTest : ItemsTest {
  // The cast isn't checked, so the ID must be that of a piece of gear.
  static QZEquipItem* equip(int id) { return static_cast<QZEquipItem*>(createItemByID(id)); }
  const Ref<QZRoleInfoDesc> desc = QZRoleInfoDesc::create();
};

TEST_F(RoleInfoTest, EachPieceHasItsSlotAndBonus) {
  const Ref<QZEquipItem> first = equip(greatSword), second = equip(legend);
  EXPECT_TRUE(desc->setEquipedItem(equip(armor)));
  EXPECT_TRUE(desc->setEquipedItem(first));
  EXPECT_FALSE(desc->setEquipedItem(first)) << "the hero already wears it";
  desc->refreshEquipPropPlus();
  const float strength = first->getAttribute(STR);
  EXPECT_EQ(desc->getBonus(&RolePropPlus::str), strength);
  EXPECT_EQ(desc->getBonus(&RolePropPlus::def), 5);

  EXPECT_TRUE(desc->setEquipedItem(second));
  desc->refreshEquipPropPlus();
  // The second sword replaces the first in the weapon slot. The bonus is its own 90 and not the
  // sum of both, and with the armor two pieces remain.
  EXPECT_EQ(desc->getBonus(&RolePropPlus::str), 90);
  EXPECT_EQ(desc->getWeaponDataID(), legend);
  EXPECT_EQ(desc->getEquipedItems().size(), 2u);
  EXPECT_TRUE(desc->takeOff(QZEquipItem::WEAPON));
  EXPECT_FALSE(desc->takeOff(QZEquipItem::WEAPON));
  EXPECT_EQ(desc->getWeaponDataID(), 0);
  desc->clearAllEquipedItem();
  EXPECT_EQ(desc->getArmorDataID(), 0);
}

TEST_F(RoleInfoTest, DescriptionSurvivesTheExchangeBetweenPlayers) {
  desc->setEquipedItem(equip(legend));
  desc->refreshEquipPropPlus();
  desc->setSuitID(7);
  desc->setInitialSkillList({{1100, 2}, {1110, 1}});
  desc->setPassiveSkillList({{202, 30}});
  // The effect belongs to skill 1100 alone, so 1110 must still give 0 at the end of the exchange.
  EXPECT_TRUE(desc->updateSkillEffectPlus(parse(R"({"skillid": 1100, "strplus": 12})")));
  const std::string told = jsonText(desc->serializedJsonValueOfOLPKInfo());

  const Ref<QZRoleInfoDesc> rival = QZRoleInfoDesc::create();
  rival->deserializeFromJsonValueOfOLPKInfo(parse(told));
  // Writing the copy again must give the same text, which covers each value in the format without
  // naming it.
  EXPECT_EQ(jsonText(rival->serializedJsonValueOfOLPKInfo()), told);
  EXPECT_EQ(rival->getBonus(&RolePropPlus::str), 90);
  EXPECT_TRUE(rival->isInitiativeSkillLearned(1110));
  EXPECT_EQ(rival->computeSkillEffectStrPlus(1100), 12);
  EXPECT_EQ(rival->computeSkillEffectStrPlus(1110), 0);

  // Missing values don't make the rival stronger, and an incomplete list is read as far as possible.
  rival->deserializeFromJsonValueOfOLPKInfo(
      parse(R"({"eqplus": {"hpBase": 120, "str": "?"}, "ini_skills": [1100, 1, 7]})"));
  EXPECT_EQ(rival->getBonus(&RolePropPlus::hpBase), 120);
  // The unreadable value becomes 0 instead of keeping the 90 read before, while the suit ID, which
  // is missing altogether, stays 7.
  EXPECT_EQ(rival->getBonus(&RolePropPlus::str), 0);
  EXPECT_EQ(rival->getSuitID(), 7);
  // The list is flat and holds pairs of ID and grade: 1100 has grade 1, and 7 is dropped because
  // no grade follows.
  EXPECT_EQ(rival->getInitiativeSkillList().size(), 1u);
}

TEST_F(RoleInfoTest, ReadsARivalFromTheServer) {
  add("artifactinfo", R"({"id": 509100, "type": 44, "limit_attr": {"MP": [0, 10]}, "extra_attr": {}})");
  // A level alone isn't enough. The refused data must not be applied in part, so the level stays
  // 1.
  EXPECT_FALSE(desc->deserializeFromJsonValueOfLocalPKInfo(parse(R"({"rolelv": 30})")));
  EXPECT_EQ(desc->getRoleLevel(), 1);
  EXPECT_TRUE(desc->deserializeFromJsonValueOfLocalPKInfo(parse(R"({"roleid": 1, "rid": 900001, "rolelv": 40,
      "artifactinfo": {"dataid": 509100, "level": 3, "expmp": 5}, "name": "青云", "power": 9000, "eqlist": [{"A2": 500003, "A5": 20001}, {"A2": 503500}, 7],
      "roleskill": null, "skill": {"passive_skill": [{"skillid": 202, "skillgrade": 3}]}})")));
  EXPECT_EQ(desc->getRid(), 900001);
  EXPECT_EQ(desc->getRoleName(), "青云");
  // The bonuses are ready without a call of refreshEquipPropPlus(), and the 7 in the list of gear,
  // which is no object, does no harm.
  EXPECT_EQ(desc->getBonus(&RolePropPlus::str), 90);
  EXPECT_EQ(desc->getBonus(&RolePropPlus::mpBase), 10 + 20 + 5) << "the artifact's bonus";
  // The entry comes from "skill", as "roleskill" is null here.
  EXPECT_EQ(desc->getPassiveSkillList().size(), 1u);
}

}  // namespace
