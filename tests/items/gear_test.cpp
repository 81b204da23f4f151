/*
 * Checks how gear gets its values: on creation, from enhancements, degrees, prayers and elements,
 * and after a trip through a save. Pieces come from an ID, with values drawn within the ranges of
 * their definition, or from JSON, as a save holds them. Many tests improve one piece and compare
 * an attribute with a sum written out as base plus bonuses. One feeds whole server replies to the
 * shared save manager and purges it at the end.
 */
#include <random>

#include "Classes/account/save_load_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/lib/attributes.h"
#include "tests/items/things.h"

namespace {

struct GearTest : ItemsTest {
  template <class T = QZEquipItem>
  static T* make(int id) {
    return dynamic_cast<T*>(createItemByID(id));
  }
  /// Returns a piece as it is loaded from a save.
  static QZEquipItem* saved(const std::string& text) {
    return dynamic_cast<QZEquipItem*>(createItemByJson(parse(text)));
  }
};

TEST_F(GearTest, NewPiecesHaveValuesInTheirRange) {
  for (int i = 0; i < 50; ++i) {
    const float strength = make(sword)->getAttribute(STR);
    EXPECT_TRUE(10 <= strength && strength <= 12) << strength;
    // Rates are drawn in whole percent, here 5 to 8. The small margins allow for float errors in
    // the multiplication.
    const float dodge = make<QZPetEquipItem>(petCollar)->getAttribute(DODGE) * 100;
    EXPECT_TRUE(4.99f <= dodge && dodge <= 8.01f && std::abs(dodge - std::round(dodge)) < .01f) << dodge;
  }
  EXPECT_EQ(createMinAttrItemByData(make(sword)->getData())->getAttribute(STR), 10);
  EXPECT_EQ(make(sword)->getAttribute(FIVE_ELEMENT_1), ATTRIBUTE_NOT_SET);
  EXPECT_EQ(createItemByID(1), nullptr);
}

TEST_F(GearTest, AllBonusesCountExceptUnacceptedPrayers) {
  QZEquipItem* item = make(sword);
  item->getEnhancePlus()->setAttribute(HP, 20);
  item->getDegreePlus()->setAttribute(HP, 5);
  // The piece itself has 100 HP: with 20 for the enhancement, 5 for the degree and 3 for the
  // accepted prayer it comes to 128. The 50 HP still unsaved stay out, but
  // hasUnsavedAttributeByPray() reports them.
  item->deserializeParyPlusFromJsonValue(parse(R"({"saved": {"A7": 3}, "unsaved": {"A7": 50}})"));
  EXPECT_EQ(item->getAttribute(HP), 128);
  EXPECT_EQ(item->getAttributeExceptEnhanced(HP), 108);
  EXPECT_TRUE(item->hasUnsavedAttributeByPray());
}

TEST_F(GearTest, DegreesRaiseTheBonusOfEnhancements) {
  QZEquipItem* item = make(greatSword);  // at level 6, which counts as 7 steps
  EXPECT_EQ(item->getAttribute(ENHANCEMENT), 6);
  EXPECT_EQ(item->getAttribute(STR), 50 + 7 * 3);
  // Each degree adds 7 STR outright and 1 STR to every enhancement step: 50 + 14 + 7 * 5 = 99.
  raiseDegreeWithoutAnyConditionAndConsume(item, 2);
  EXPECT_EQ(item->getAttribute(STR), 50 + 2 * 7 + 7 * (3 + 2));
  EXPECT_FALSE(raiseDegreeWithoutAnyConditionAndConsume(make(sword), 2));
}

TEST_F(GearTest, ExperienceRaisesDegreesUpToTheTenth) {
  QZEquipItem* item = make(greatSword);
  // The first degree costs 100, which leaves 999, not yet enough for the second. Adding INT_MAX to
  // that would overflow an int, so the sum needs a limit.
  item->increaseDegreeExp(100 + 999);
  EXPECT_EQ(item->getAttribute(DEGREE), 1);
  EXPECT_EQ(item->getAttribute(DEGREE_EXP), 999);
  item->increaseDegreeExp(INT_MAX);
  EXPECT_EQ(item->getAttribute(DEGREE), 10);
  EXPECT_EQ(item->getAttribute(DEGREE_EXP), 512000) << "no more than the next degree would take";
  EXPECT_EQ(item->getAttribute(STR), 50 + 10 * 7 + 7 * (3 + 10));
}

TEST_F(GearTest, SavedGearIsRestored) {
  QZEquipItem* item = make(greatSword);
  item->setItemID(7000);
  item->setState(QZItem::IsWorn);
  item->setRp(2.5f);
  item->increaseDegreeExp(150);
  item->getAuraSlots()[1] = {.state = 600001, .level = 12, .limitBroken = 2};
  _enhance_impl(item, 4);
  // The attributes are compared as well as the texts: a value lost on saving would be absent from
  // both texts and go unnoticed there.
  const QZEquipItem* back = saved(jsonText(item->serializedJsonValue()));
  for (const char* key : {STR, ENHANCEMENT, DEGREE, DEGREE_EXP})
    EXPECT_EQ(back->getAttribute(key), item->getAttribute(key));
  EXPECT_EQ(jsonText(back->serializedJsonValue()), jsonText(item->serializedJsonValue()));

  // Rates are saved in hundredths: 0.53 must not become 0.52, and 0.046 must not grow.
  const Json::Value plain = make(sword)->serializedJsonValue();
  EXPECT_EQ(plain[CRITICAL], 53);
  EXPECT_EQ(plain[DODGE], 4);
}

/// Checks random pieces of each kind, with all attributes and many improvements.
TEST_F(GearTest, SavingAndCopyingKeepsAllValues) {
  // All four definitions contain `improves`. `rates` begins with a comma and has to follow it;
  // only the two "equip" definitions get it.
  const std::string improves = R"("hp_min": 100, "hp_max": 900, "str_min": 10, "str_max": 500, "hp_improve": 7,
      "mp_improve": 3, "str_improve": 2, "def_improve": 1, "critical_improve": 0.01, "dodge_improve": 0.002,
      "degree_raisable": true, "hp_raise_degree_improve": 11, "str_improve_raise_degree_improve": 1,
      "init_degree_min": 0, "init_degree_max": 3, "spirit_sale": 5)";
  const std::string rates = R"(, "dodge": 0.04, "critical": 0.53, "magDef": 0.07, "dodge_max": 0.1, "critical_max": 0.2,
      "hp_recover": 2, "luck": 1, "godpower_max": 3, "init_enhance_level_max": 9, "grade": 5)";
  add("equip", R"({"id": 500010, "type": 12, "equip_type": 1, )" + improves + rates + "}");
  add("equip", R"({"id": 500011, "type": 12, "equip_type": 8, "grade_changeable": true, "grade_min": 1, "grade_max": 7,
      "grade_generate_rate": [[2, 0.5], [-1, 0.5]], "hp_raise_grade_improve_min": 5, "hp_raise_grade_improve_max": 50,
      "hp_raise_grade_improve_generate_rate": [[-1, 1]], )" +
                   improves + rates + "}");
  add("magic", R"({"id": 500012, "type": 12, "equip_type": 3, "growth_rate_min": 0.8, "growth_rate_max": 2.5, )" +
                   improves + "}");
  add("pet_equip",
      R"({"id": 508010, "type": 27, "equip_type": 2, "dodge_min": 0.01, "dodge_max": 0.2, )" + improves + "}");

  const auto shown = [](const QZItem* item) {
    std::string all;
    const auto note = [&](std::string_view key) {
      all += std::string(key) + " " + std::to_string(valueOr(item->getAttribute(key))) + "\n";
    };
    for (const GearAttribute& row : gearAttributes()) {
      note(row.key);
      if (row.extraImprove) note(row.extraImprove);
    }
    for (const char* key : {GROWTH, ENHANCEMENT, DEGREE, DEGREE_EXP, FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3,
                            HP_IMPROVE, HP_RAISE_GRADE_IMPROVE, GRADE_EXP})
      note(key);
    return all + jsonText(item->serializedJsonValueWithPrayAttributes());
  };
  // With a fixed seed, the choices made with these dice repeat in the next run. `limit` is a
  // divisor and mustn't be 0.
  std::minstd_rand dice{1};
  const auto below = [&](unsigned limit) { return static_cast<int>(dice() % limit); };
  for (int round = 0; round < 400; ++round) {
    const int ids[] = {500010, 500011, 500012, 508010};
    auto* item = make<Gear>(ids[round % 4]);
    ASSERT_TRUE(item);
    item->setExpireTime(below(2) ? 0 : 4'000'000'000);
    _enhance_impl(item, below(8));
    item->increaseDegreeExp(below(9000));
    if (auto* equip = dynamic_cast<QZEquipItem*>(item)) {
      equip->setItemID(5000u + dice() % 100);
      equip->setState(below(2));
      equip->getAuraSlots()[below(4)] = {.state = below(3) - 1, .level = below(50), .limitBroken = below(9)};
      equip->deserializeParyPlusFromJsonValue(parse(R"({"saved": {"A7": 3, "AF": 2}})"));
      if (equip->isKarma()) {
        equip->setGrade(1 + below(7));
        equip->setAttribute(GRADE_EXP, static_cast<float>(below(1000)));
        applyRaiseGradeEffect(equip);
      }
    }
    EXPECT_EQ(shown(item->clone()), shown(item));
    item->setRp(static_cast<float>(below(9999)) / 100);  // copies of heroes' gear begin without this value
    const QZItem* back = createItemByJson(parse(jsonText(item->serializedJsonValueWithPrayAttributes())));
    ASSERT_TRUE(back);
    EXPECT_EQ(shown(back), shown(item));
    endFrame();
  }
}

TEST_F(GearTest, DamagedAndOldNumbersDoNoHarm) {
  EXPECT_EQ(saved(R"({"A2": 500001, "A7": "many", "AE": null})")->getAttribute(HP), 100);
  EXPECT_EQ(saved(R"({"A2": 500301, "AB": 2, "AP": 5})")->getAttribute(GROWTH), 2) << "once saved whole";
  EXPECT_EQ(saved(R"({"A2": 500301, "AB": 150, "AQ": 5})")->getAttribute(ENHANCEMENT), 5);
  // AQ may be a number, as above, or an object with the level inside. The bonus is worked out
  // again from level 3 at 2 STR each, giving 6; the 999 saved beside it doesn't count.
  EXPECT_EQ(saved(R"({"A2": 500001, "AQ": {"AP": 3, "A9": 999}})")->getAttributeByEnhanced(STR), 3 * 2);

  const auto slots = saved(R"({"A2": 500002, "BG": [{"BH": 600001, "BI": 2000000000, "BJ": 0}]})")->getAuraSlots();
  EXPECT_EQ(slots[0].getAuraBallLevel(), 200);
  EXPECT_EQ(slots[3].getSlotState(), QZEquipItem::AuraBallInfo::Openable) << "all four are there";
  EXPECT_EQ(saved(R"({"A2": 1})"), nullptr);
  EXPECT_EQ(saved(R"({"dataid": 500001})"), nullptr);
}

TEST_F(GearTest, ElementsRaiseAttributesOfMagicWeapons) {
  // Loads a weapon of level 5 without HP of its own, so the result is the bonus alone. Level 5
  // counts as four steps: 60 HP with metal, 100 with fire.
  const auto hp = [](const char* element) {
    return saved(std::string(R"({"A2": 500301, "AB": 150, "AQ": 5, "AO": 0, "B8": 0, "AN": )") + element + "}")
        ->getAttribute(HP);
  };
  EXPECT_EQ(hp("1"), 4 * 15);
  EXPECT_EQ(hp("4"), 4 * 25) << "fire";
}

/// Old versions have saved the weapon's own values including the bonus of its level. That bonus must not be added
/// twice.
TEST_F(GearTest, AMagicWeaponFromAnOldSaveKeepsItsStrength) {
  // Applies a server reply whose bag holds just this weapon, and returns the piece found in the
  // bag afterwards. `version` decides whether its values are corrected on the way.
  const auto play = [&](const char* version, const Json::Value& item) {
    Json::Value reply = parse(R"({"savedata": {"bag": {"bagsize": 72, "maxglobalitemid": 9000, "spiritcount": 0}}})");
    reply["saveversion"] = version;
    reply["savedata"]["bag"]["item"].append(item);
    EXPECT_TRUE(saves().analyzeAndApplyDataToGame(1001, reply));
    return bag().anyItemByDataID(magic);
  };
  // Level 5, with metal and fire: fire raises the bonus of each level from 15 to 25 HP.
  const char* kWeapon = R"({"A2": 500301, "A5": 7000, "AB": 150, "AQ": 5, "AN": 1, "AO": 4, "B8": 0})";
  const struct {
    const char* version;
    int hp;  // the saved value
    bool mended;
  } cases[] = {{"0.9.21", 300 + 4 * 15, true}, {"0.9.32", 300 + 4 * 25, true}, {"0.9.33", 300, false}};
  // What has to be subtracted depends on the version: 360 - 4 * 15 for 0.9.21 and 400 - 4 * 25 for
  // 0.9.32, which both give 300. The save of 0.9.33 holds 300 already. With the bonus of 100, the
  // weapon then shows 400 in each case.
  for (const auto& [version, hp, mended] : cases) {
    SCOPED_TRACE(version);
    Json::Value weapon = parse(kWeapon);
    weapon[HP] = hp;
    EXPECT_EQ(play(version, weapon)->getAttribute(HP), 300 + 4 * 25);
    EXPECT_EQ(saves().getSaveFlag() != 0, mended) << "the server gets it at the next opportunity";
    const Json::Value uploaded = bag().anyItemByDataID(magic)->serializedJsonValue();
    // The upload has to load unchanged under a newer version, or the bonus would be subtracted a
    // second time.
    EXPECT_EQ(play("4.8.0", uploaded)->getAttribute(HP), 300 + 4 * 25);
    // Loads the old save again, so that its version is the last one seen. A single item read
    // afterwards must not be corrected because of it.
    play(version, weapon);
    weapon[HP] = 300;
    EXPECT_EQ(saved(jsonText(weapon))->getAttribute(HP), 300 + 4 * 25) << "a reply brings sound ones";
  }
  QZSaveLoadManager::purgeSharedManager();
}

TEST_F(GearTest, BallsAboveTheirMaximumInOldSavesGetHalfOfIt) {
  add("aura_ball", R"({"id": 600001, "type": 24, "grade": 2})");  // the maximum is level 20
  // The old list holds pairs of ball and level. Level 30 is above 20 and becomes 10, 15 stays, the
  // pair of 2 and 7 gives an empty slot, and the fourth slot has no pair at all.
  const auto slots = saved(R"({"A2": 500002, "AS": [600001, 30, 2, 7, 600001, 15]})")->getAuraSlots();
  const std::pair<int, int> expected[] = {{600001, 10}, {0, 0}, {600001, 15}, {0, 0}};
  for (size_t i = 0; i < slots.size(); ++i)
    EXPECT_EQ(std::pair(slots[i].getSlotState(), slots[i].getAuraBallLevel()), expected[i]) << i;
}

TEST_F(GearTest, FightingPowerOfAPiece) {
  const std::pair<int, int> cases[] = {{legend, 90 + 7000}, {greatSword, 71 + 6 * 6 * 100 + 5000}, {potion, 0}};
  for (const auto& [id, worth] : cases) {
    // Starts at 5 to show that the power is added to what is there. The great sword's 71 is its
    // STR with enhancements, 50 + 7 * 3; with 3600 for level 6 and another 5000 it is worth 8671.
    int power = 5;
    GET_EQUIP_POWER(createItemByID(id), power);
    EXPECT_EQ(power, 5 + worth) << id;
  }
}

TEST_F(GearTest, AWrapperAlsoWorksForOtherItems) {
  // For an item that isn't gear, the wrapper answers with neutral values. getEnhancePlus() gives
  // null then, so callers have to check it before use.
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
