/*
 * Fills the tables with made-up kinds of pets and all that tests do with them: skills, pills and
 * gear. The constructor adds the rows, so they are there before a test's body runs. The helpers
 * then build on them: saved() writes a pet as JSON, pet() loads it, and wear() puts gear on it.
 * Most ranges that would bring chance into a result have equal ends, so tests can expect exact
 * sums.
 */
#pragma once
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/pets/pet.h"
#include "tests/items/things.h"

/// A family of four stages with simple numbers, and skills, pills and gear for it.
struct PetsTest : ItemsTest {
  enum : int { cub = 210, grown = 213, nextChain = 214, lastOfItsKind = 236 };
  // The pills are 504101 to 504103. `piece` itself has no row: gear has the id piece + type,
  // 504201 to 504208.
  enum : int { pill = 504101, twinPill, otherPill, piece = 504200 };

  PetsTest() {
    for (int stage = 1; stage <= 4; ++stage) {
      Json::Value row = numbers();
      row["id"] = cub + stage - 1;
      row["stage"] = stage;
      row["base_id"] = cub;
      // Each stage names the next: 210 leads to 211, 212 to 213, and the last has 0.
      row["evolution_id"] = stage < 4 ? cub + stage : 0;
      row["super_evolution_id"] = grown;
      row["hp_factor"] = stage;
      // A stage has one skill more than its number: stage 1 has 210000 and 210010, stage 4 has
      // 210000 to 210040.
      for (int skill = 0; skill <= (stage < 4 ? stage : 4); ++skill) row["born_skill"].append(210000 + skill * 10);
      add("pet", jsonText(row));
    }
    Json::Value lonely = numbers();  // a kind without a next stage
    lonely["id"] = lonely["base_id"] = nextChain;
    lonely["stage"] = 1;
    // Names 215, for which no row is added here, whereas the kind below has 0. Tests get both
    // forms of an ending chain.
    lonely["evolution_id"] = nextChain + 1;
    lonely["born_skill"].append(214000);
    add("pet", jsonText(lonely));
    // Reuses the row, so this kind also has the skill 214000.
    lonely["id"] = lonely["base_id"] = lastOfItsKind;
    lonely["stage"] = 3;
    lonely["evolution_id"] = 0;
    add("pet", jsonText(lonely));

    // The first skill of all four stages is the only one here that can't be reset.
    skill(210000, R"("can_reset": false)");
    for (const int id : {210010, 210020, 210030, 210040, 290, 291, 292, 293, 294, 295, 200504, 200505})
      skill(id, R"("can_reset": true)");
    for (const int id : {200500, 200501, 200502, 200503})
      skill(id, R"("can_reset": true, "factor_a": 2, "factor_b": 3)");
    // The first two pills share pill_type 1 and differ only in their id; the third has type 2.
    for (const int id : {pill, twinPill, otherPill})
      add("pet_pill", R"({"type": 26, "hp_improve_base_improve": 5, "comprehension_improve": 1, "pill_type": )" +
                          std::to_string(id == otherPill ? 2 : 1) + R"(, "id": )" + std::to_string(id) + "}");
    for (int type = 1; type <= 8; ++type)
      add("pet_equip", R"({"type": 27, "hp_min": 10, "hp_max": 10, "str_min": 10, "str_max": 10, "equip_type": )" +
                           std::to_string(type) + R"(, "id": )" + std::to_string(piece + type) + "}");
  }

  /// Adds a row to the table of skills.
  static void skill(int id, const std::string& columns) {
    // The comma depends on `columns`, because JSON allows none before the closing brace.
    add("pet_skill", R"({"type": 18, "id": )" + std::to_string(id) + (columns.empty() ? "" : ", ") + columns + "}");
  }
  /// Returns a saved pet with base values of 100, and 10 more for each level.
  static Json::Value saved(int kind, int level) {
    Json::Value json = parse(R"({"petexp": 0, "basehp": 100, "basemp": 100, "basestr": 100, "basedef": 100,
        "hpimprove": 10, "mpimprove": 10, "strimprove": 10, "defimprove": 10, "comprehension": 3, "spiritpower": 2,
        "bonelevel": 2, "lifetime": 100, "tamestate": 2, "iselite": 0, "skill": [210000]})");
    json["dataid"] = kind;
    json["level"] = level;
    return json;
  }
  static Ref<Pet> pet(int kind, int level) { return Ref<Pet>(Pet::createFromJson(saved(kind, level))); }
  // `type` must be 1 to 8, the kinds of gear with a row. The degree is raised before the pet puts
  // the piece on. If the pet refuses it, the test fails but goes on, and the piece is returned all
  // the same.
  static QZPetEquipItem* wear(Pet& one, int type, int degree = 0) {
    auto* item = static_cast<QZPetEquipItem*>(get(piece + type));
    raiseDegreeWithoutAnyConditionAndConsume(item, degree);
    EXPECT_TRUE(one.equipEightDiagrams(item)) << type;
    return item;
  }

 private:
  // Base values have equal ends and are exactly 100. The improvements keep a range of 10 to 20,
  // and the three values below one of 2 to 4.
  static Json::Value numbers() {
    Json::Value row;
    row["ai_file"] = "";
    for (const std::string one : {"hp", "mp", "str", "def"}) {
      row[one + "_min"] = row[one + "_max"] = 100;
      row[one + "_improve_min"] = 10;
      row[one + "_improve_max"] = 20;
      row[one + "_factor"] = 1;
    }
    for (const std::string one : {"comprehension", "spirit_power", "bone_level"})
      row[one + "_min"] = 2, row[one + "_max"] = 4;
    return row;
  }
};
