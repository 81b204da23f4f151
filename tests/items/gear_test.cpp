#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "tests/items/things.h"

namespace {

struct GearTest : ItemsTest {
  template <class T = QZEquipItem>
  static T* make(int id) {
    return dynamic_cast<T*>(createItemByID(id));
  }
  /// What comes back from a saved game.
  static QZEquipItem* saved(const std::string& text) {
    return dynamic_cast<QZEquipItem*>(createItemByJson(parse(text)));
  }
};

TEST_F(GearTest, ANewPieceHasWhatItsRecordAllows) {
  for (int i = 0; i < 50; ++i) {
    const float strength = make(sword)->getAttribute(STR);
    EXPECT_TRUE(10 <= strength && strength <= 12) << strength;
    const float dodge = make<QZPetEquipItem>(petCollar)->getAttribute(DODGE) * 100;
    EXPECT_TRUE(4.99f <= dodge && dodge <= 8.01f && std::abs(dodge - std::round(dodge)) < .01f) << dodge;
  }
  EXPECT_EQ(createMinAttrItemByData(make(sword)->getData())->getAttribute(STR), 10);
  EXPECT_EQ(make(sword)->getAttribute(FIVE_ELEMENT_1), ATTRIBUTE_NOT_SET);
  EXPECT_EQ(createItemByID(1), nullptr);
}

TEST_F(GearTest, AllBonusesCountButAPrayerThatIsNotKept) {
  QZEquipItem* item = make(sword);
  item->getEnhancePlus()->setAttribute(HP, 20);
  item->getDegreePlus()->setAttribute(HP, 5);
  item->deserializeParyPlusFromJsonValue(parse(R"({"saved": {"A7": 3}, "unsaved": {"A7": 50}})"));
  EXPECT_EQ(item->getAttribute(HP), 128);
  EXPECT_EQ(item->getAttributeExceptEnhanced(HP), 108);
  EXPECT_TRUE(item->hasUnsavedAttributeByPray());
}

TEST_F(GearTest, EachEnhancementIsWorthMoreWithEachDegree) {
  QZEquipItem* item = make(greatSword);  // of level 6, which counts as 7 steps
  EXPECT_EQ(item->getAttribute(ENHANCEMENT), 6);
  EXPECT_EQ(item->getAttribute(STR), 50 + 7 * 3);
  raiseDegreeWithoutAnyConditionAndConsume(item, 2);
  EXPECT_EQ(item->getAttribute(STR), 50 + 2 * 7 + 7 * (3 + 2));
  EXPECT_FALSE(raiseDegreeWithoutAnyConditionAndConsume(make(sword), 2));
}

TEST_F(GearTest, ExperienceRaisesDegreesUpToTheTenth) {
  QZEquipItem* item = make(greatSword);
  item->increaseDegreeExp(100 + 999);
  EXPECT_EQ(item->getAttribute(DEGREE), 1);
  EXPECT_EQ(item->getAttribute(DEGREE_EXP), 999);
  item->increaseDegreeExp(INT_MAX);
  EXPECT_EQ(item->getAttribute(DEGREE), 10);
  EXPECT_EQ(item->getAttribute(DEGREE_EXP), 512000) << "no more than the next degree would take";
  EXPECT_EQ(item->getAttribute(STR), 50 + 10 * 7 + 7 * (3 + 10));
}

TEST_F(GearTest, WhatIsSavedComesBack) {
  QZEquipItem* item = make(greatSword);
  item->setItemID(7000);
  item->setState(QZItem::IsWorn);
  item->setRp(2.5f);
  item->increaseDegreeExp(150);
  item->getAuraSlots()[1] = {.state = 600001, .level = 12, .limitBroken = 2};
  _enhance_impl(item, 4);
  const QZEquipItem* back = saved(jsonText(item->serializedJsonValue()));
  for (const char* key : {STR, ENHANCEMENT, DEGREE, DEGREE_EXP})
    EXPECT_EQ(back->getAttribute(key), item->getAttribute(key));
  EXPECT_EQ(jsonText(back->serializedJsonValue()), jsonText(item->serializedJsonValue()));

  // Rates are saved in hundredths: 0.53 must not become 0.52, nor 0.046 grow.
  const Json::Value plain = make(sword)->serializedJsonValue();
  EXPECT_EQ(plain[CRITICAL], 53);
  EXPECT_EQ(plain[DODGE], 4);
}

TEST_F(GearTest, DamagedAndOldNumbersDoNoHarm) {
  EXPECT_EQ(saved(R"({"A2": 500001, "A7": "many", "AE": null})")->getAttribute(HP), 100);
  EXPECT_EQ(saved(R"({"A2": 500301, "AB": 2, "AP": 5})")->getAttribute(GROWTH), 2) << "once saved whole";
  EXPECT_EQ(saved(R"({"A2": 500301, "AB": 150, "AQ": 5})")->getAttribute(ENHANCEMENT), 5);
  EXPECT_EQ(saved(R"({"A2": 500001, "AQ": {"AP": 3, "A9": 999}})")->getAttributeByEnhanced(STR), 3 * 2);

  const auto slots = saved(R"({"A2": 500002, "BG": [{"BH": 600001, "BI": 2000000000, "BJ": 0}]})")->getAuraSlots();
  EXPECT_EQ(slots[0].getAuraBallLevel(), 200);
  EXPECT_EQ(slots[3].getSlotState(), QZEquipItem::AuraBallInfo::Openable) << "all four are there";
  EXPECT_EQ(saved(R"({"A2": 1})"), nullptr);
  EXPECT_EQ(saved(R"({"dataid": 500001})"), nullptr);
}

TEST_F(GearTest, ElementsFavourAMagicWeapon) {
  const auto hp = [](const char* element) {
    return saved(std::string(R"({"A2": 500301, "AB": 150, "AQ": 5, "AO": 0, "B8": 0, "AN": )") + element + "}")
        ->getAttribute(HP);
  };
  EXPECT_EQ(hp("1"), 4 * 15);
  EXPECT_EQ(hp("4"), 4 * 25) << "fire";
}

TEST_F(GearTest, BallsOfOldGamesComeDownToWhatTheyCanBe) {
  add("aura_ball", R"({"id": 600001, "type": 24, "grade": 2})");  // up to level 20
  const auto slots = saved(R"({"A2": 500002, "AS": [600001, 30, 2, 7, 600001, 15]})")->getAuraSlots();
  const std::pair<int, int> expected[] = {{600001, 10}, {0, 0}, {600001, 15}, {0, 0}};
  for (size_t i = 0; i < slots.size(); ++i)
    EXPECT_EQ(std::pair(slots[i].getSlotState(), slots[i].getAuraBallLevel()), expected[i]) << i;
}

TEST_F(GearTest, WhatAPieceIsWorthInAFight) {
  const std::pair<int, int> cases[] = {{legend, 90 + 7000}, {greatSword, 71 + 6 * 6 * 100 + 5000}, {potion, 0}};
  for (const auto& [id, worth] : cases) {
    int power = 5;
    GET_EQUIP_POWER(createItemByID(id), power);
    EXPECT_EQ(power, 5 + worth) << id;
  }
}

TEST_F(GearTest, AWrapperAnswersForWhatNobodyWearsToo) {
  QZEquipWrapper none(createItemByID(potion)), sharp(make(greatSword));
  EXPECT_EQ(none.getGrade(), INT_MAX);
  EXPECT_EQ(none.getEnhancePlus(), nullptr);
  EXPECT_EQ(none.getCrossDisasterDegree(), -1);
  EXPECT_EQ(none.getStrImprove(), 0);
  EXPECT_EQ(sharp.getStrImprove(), 3);
  EXPECT_EQ(sharp.getStrRaiseDegreeImprove(), 7);
  EXPECT_EQ(sharp.getGrowthRateMax(), 2.5f);
}

}  // namespace
