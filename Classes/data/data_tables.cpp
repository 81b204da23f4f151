/*
 * Lists the tables of the game in one constant array, each with the functions that load its rows
 * and check the class of a record. Templates produce these functions from the record class, whose
 * field list says which columns to read. Only the levels have a loader of their own, because their
 * file is nested by place. The order of the array is that of loading, so it decides which of two
 * records with the same type and id is found.
 */
#include "Classes/data/data_tables.h"

#include "Classes/data/bullet_data.h"
#include "Classes/data/equip_data.h"
#include "Classes/data/feature_data.h"
#include "Classes/data/guide_data.h"
#include "Classes/data/map_data.h"
#include "Classes/data/pet_data.h"
#include "Classes/data/suit_data.h"
#include "Classes/lib/fields.h"

namespace {

using Records = DataTable::Records;

// Decides whether "type" is read from a row. In a table without it, the records keep the type of
// their class.
enum Rows {
  SayTheirType,  // a table may hold more than one type of a class
  HaveNoType
};

template <class T>
Ref<T> loadRow(const Json::Value& row, const Fields<T>& fields, Problems& problems) {
  Ref<T> record(new T);
  // Set before reading, so that a type given in the row replaces it.
  record->type = T::TABLE;
  fields.read(row, *record, problems);
  return record;
}

template <class T, Rows kRows>
void loadRows(const Json::Value& rows, Records& into, Problems& problems) {
  // There is one list for each pair of class and row kind, built at the first load. pet_skill and
  // pet_passive_skill therefore share theirs. With HaveNoType, only the id is added to the fields
  // of the class.
  static const Fields<T> fields =
      (kRows == HaveNoType ? Fields<T>{{"id", &T::id}} : Fields<T>{{"id", &T::id}, {"type", &T::type}}) + T::fields();
  for (auto row = rows.begin(); row != rows.end(); ++row) {
    // Problems of earlier rows already carry their names, so only those from this index on are
    // given the name of this row.
    const size_t before = problems.size();
    // A record is added even if its row has problems. It is the caller who gives up because of
    // them.
    into.push_back(loadRow(*row, fields, problems));
    if (problems.size() > before) problems.locate(before, row.name());
  }
}

/// Each member is a place on the world map, and lists its levels.
void loadSubLevels(const Json::Value& places, Records& into, Problems& problems) {
  // There is no "type" here, so the records keep that of QZSubLevelData.
  static const Fields<QZSubLevelData> fields =
      Fields<QZSubLevelData>{{"id", &QZObjData::id}} + QZSubLevelData::fields();
  for (auto place = places.begin(); place != places.end(); ++place)
    for (auto level = place->begin(); level != place->end(); ++level) {
      const size_t before = problems.size();
      const auto record = loadRow(*level, fields, problems);
      // The place is known only from the name of the surrounding member: levels listed under "12"
      // get level_id 12. It is set after reading, so it wins over whatever the row says. Later the
      // levels are joined to their places by it.
      record->level_id = getUIntValueFromJson(place.name());
      into.push_back(record);
      // Names both the place and the level, as "12[0]" for the first level in the list of place
      // 12.
      if (problems.size() > before) problems.locate(before, place.name() + "[" + level.key().asString() + "]");
    }
}

template <class T, Rows kRows = SayTheirType>
constexpr DataTable table(const char* name, const char* loader) {
  // A lambda without captures turns into a plain function pointer, which lets the whole table be a
  // constant. The cast also accepts classes derived from T.
  return {name, loader, T::TABLE, loadRows<T, kRows>,
          [](const QZObjData& record) { return dynamic_cast<const T*>(&record) != nullptr; }};
}

constexpr DataTable subLevelTable() {
  // Only the loader is exchanged; type and class check stay those of an ordinary table.
  DataTable levels = table<QZSubLevelData>("sublevel", "subLevelDataLoader");
  levels.loadRows = loadSubLevels;
  return levels;
}

// A class may appear twice: equip and karma both hold QZEquipData. If they share a type and id,
// the record from equip is found, since it stands first. The tables for QZLevelData and
// QZSubLevelData must stay in the list, because loading looks them up to join them.
constexpr DataTable kTables[] = {
    table<QZRoleData>("role", "roleDataLoader"),
    table<QZEnemyData>("enemy", "enemyDataLoader"),
    table<QZLevelSectionData>("section", "levelSectionDataLoader"),
    table<QZPortalData>("portal", "portalDataLoader"),
    table<QZLevelData>("level", "levelDataLoader"),
    table<QZItemData>("item", "itemDataLoader"),
    table<QZEquipData>("equip", "equipDataLoader"),
    table<QZInitiativeSkillData>("initiative_skill", "initiativeSkillDataLoader"),
    table<QZPassiveSkillData>("passive_skill", "passiveSkillDataLoader"),
    table<QZMagicWeaponData>("magic", "magicWeaponDataLoader"),
    table<QZForgeManualData>("forge", "forgeManualDataLoader"),
    table<QZComposeRuleData>("compose", "composeRuleDataLoader"),
    table<QZPetData, HaveNoType>("pet", "petDataLoader"),
    table<QZPetSkillData>("pet_skill", "petSkillDataLoader"),
    table<QZPetSkillData>("pet_passive_skill", "petSkillDataLoader"),
    table<QZBuffData, HaveNoType>("buff", "buffDataLoader"),
    table<QZTrapData>("trap", "trapDataLoader"),
    table<QZBulletData>("bullet", "bulletDataLoader"),
    table<QZStoneData>("stone", "stoneDataLoader"),
    table<QZEnemySkillDescData>("enemy_skill_desc", "enemySkillDescDataLoader"),
    table<QZGuideStepData>("guide_step", "guideStepDataLoader"),
    table<QZGuideSeqData>("guide_sequence", "guideSequenceDataLoader"),
    table<QZRoleSkillDescData>("role_skill_desc", "roleSkillDescDataLoader"),
    table<QZAuraBallData>("aura_ball", "auraBallDataLoader"),
    table<QZRoleSuitData>("role_suit", "roleSuitDataLoader"),
    table<QZSuitEffectData>("suit_effect", "suitEffectDataLoader"),
    table<QZSuitSkillData>("suit_skill", "suitSkillDataLoader"),
    subLevelTable(),
    table<QZPetPillData>("pet_pill", "petPillDataLoader"),
    table<QZPetEquipData>("pet_equip", "petEquipDataLoader"),
    table<QZLootData>("loot", "lootDataLoader"),
    table<QZGuildIslandData>("guild_island", "guildIslandDataLoader"),
    table<QZGuildBuildingData>("guildtown_building", "guildBuildingDataLoader"),
    table<QZWelfareAdvertiseData>("welfare_advertise", "welfareAdvertiseDataLoader"),
    table<QZExtraTipData>("extra_tip", "extraTipDataLoader"),
    table<QZEquipData>("karma", "equipDataLoader"),
    table<QZTaoismData>("taoism", "taoismDataLoader"),
    table<QZItemIllustratedData>("item_illustrated", "itemIllustratedDataLoader"),
    table<QZMissionData>("mission", "missiondDataLoader"),
    table<QZMohistOrganData>("mohist_organ", "mohistOrganDataLoader"),
    table<QZMapElementData>("map_element", "mapElementDataLoader"),
    table<QZMapElementConfData>("map_element_conf", "mapElementConfDataLoader"),
    table<QZLotteryData>("lottery", "lotteryDataLoader"),
    table<QZGameObjCommonSkillData>("gameobj_common_skill", "gameObjCommonSkillDataLoader"),
    table<QZArtifactData>("artifactinfo", "artifactDataLoader"),
};

}  // namespace

// The array is static, so the span stays valid for the whole run.
std::span<const DataTable> dataTables() { return kTables; }
