/*
 * Supplies records that are written in the code as small JSON rows, for when the tables lack them.
 * The rows go through the same field lists as those of the tables, so a column has the same name
 * in both. Each function builds its records at its first call, keeps them in a local static and
 * then looks them up by type or id, with null for whatever it doesn't know. The guide lookup at
 * the end asks the loaded tables first.
 */
#include "Classes/data/built_in_data.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/data/guide_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/map_data.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/find.h"

namespace {

/// Creates a record from a few columns; the others keep their defaults. Call it only on first use: the mask for
/// obfuscated numbers is set by then.
template <class T>
Ref<const T> record(unsigned id, const char* row) {
  Ref<T> built(new T);
  Problems none;
  // The row must be valid JSON, as the result of parseJson is used without a test. Problems that
  // the fields report are dropped, so a mistake in a row goes unnoticed.
  T::fields().read(*parseJson(row), *built, none, IfPresent);
  // The field lists contain neither id nor type, which the table loaders add for themselves. So
  // both are set by hand here.
  built->id = id;
  built->type = T::TABLE;
  return built;
}

}  // namespace

const QZObjData* getDefaultDataByType(DATA_TYPE type) {
  // A type has a single default, which is shared by whoever asks. Its id is its own and not that
  // of the missing record: a missing bullet is answered with number 1001.
  static const std::map<DATA_TYPE, Ref<const QZObjData>> defaults{
      {BULLET_DATA, record<QZBulletData>(1001, R"({"bulletType": [1, 3, 6, 8, 15], "aniInterval": 0.08,
          "collisionDuration": 0.4})")},
      {LOOT_DATA, record<QZLootData>(510005, R"({"category": 17, "lifecycle": 15, "value": 100})")},
      {PORTAL_DATA, record<QZPortalData>(101000, R"({"levelID": 700001, "nextLevelID": 700002,
          "x": 440, "y": 1400, "w": 30, "h": 40})")},
      {BUFF_DATA, record<QZBuffData>(200000, R"({"buff_type": 1, "visible": false, "launch_times": 1,
          "launch_instantly": false})")},
      {ENEMY_SKILL_DESC_DATA, record<QZEnemySkillDescData>(3910301, R"({"cd": 20, "max_dist": 30000})")},
      {ROLE_SKILL_DESC_DATA, record<QZRoleSkillDescData>(10000, R"({"cd": 3, "max_dist": 4900})")},
      {SUBLEVEL_DATA, record<QZSubLevelData>(700001, R"({"nextlevelid": 700002, "name": "无节操策划关卡"})")}};
  return findAt(defaults, type);
}

const QZBulletData* bulletDataByID(unsigned id) {
  constexpr const char* kBlow = R"({"effectValue": 1, "aniInterval": 0.1, "collisionDuration": 0.5})";
  // Unlike a blow, a missile moves, and it can collide for as long as it does so: 3 against a
  // blow's 0.5.
  constexpr const char* kMissile = R"({"effectValue": 1, "aniInterval": 0.1, "aniRepeatTimes": -1,
      "movingVec": [-6, 0], "movingDuration": 3, "collisionDuration": 3})";
  // The same as a missile, but with special factors. Only 435023 uses it.
  constexpr const char* kSplitting = R"({"effectValue": 1, "aniInterval": 0.1, "aniRepeatTimes": -1,
      "movingVec": [-6, 0], "movingDuration": 3, "collisionDuration": 3, "specialFactors": [24, 0, 400, 24, 1, 0.1]})";
  // The lambda runs once, at the first call. Ids in a list share a row, yet each gets a record of
  // its own, because record() writes the id into it.
  static const auto bullets = [&] {
    std::map<unsigned, Ref<const QZBulletData>> all;
    for (const unsigned blow : {435002, 435012, 435021, 478001, 478042, 478043, 478044, 478091, 478092, 478093, 478094})
      all[blow] = record<QZBulletData>(blow, kBlow);
    for (const unsigned missile : {435001, 435011, 435022, 435031, 435032, 478021, 478041})
      all[missile] = record<QZBulletData>(missile, kMissile);
    all[435023] = record<QZBulletData>(435023, kSplitting);
    return all;
  }();
  return findAt(bullets, id);
}

const QZBuffData* buffDataByID(unsigned id) {
  static const auto only = record<QZBuffData>(200100, R"({"buff_type": 17, "is_debuff": true, "duration": 1.5,
      "effect_value": 1.5, "launch_times": 1})");
  // Comparing with the record's own id keeps the number in one place.
  return id == only->id ? only.get() : nullptr;
}

const QZGuideSeqData* seqDataByID(unsigned id) {
  static const auto sequences = [] {
    // An empty row leaves each field at its default. 900038 stands apart from the run that the
    // loop adds, 900000 to 900026 inclusive, which makes 28 sequences in all.
    std::map<unsigned, Ref<const QZGuideSeqData>> all{{900038, record<QZGuideSeqData>(900038, "{}")}};
    for (unsigned one = 900000; one <= 900026; ++one) all[one] = record<QZGuideSeqData>(one, "{}");
    return all;
  }();
  return findAt(sequences, id);
}

const QZGuideSeqData* _GUIDE_SEQ_DATA_BY_ID(unsigned id) {
  // findData() also gives null if the id belongs to a record of another class, and then the
  // built-in sequence is used as well.
  const auto* known = gameData().findData<QZGuideSeqData>(id);
  return known ? known : seqDataByID(id);
}
