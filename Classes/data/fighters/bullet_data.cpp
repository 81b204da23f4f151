/*
 * Connects the JSON keys of bullets and buffs with the members of their records. `fields()` pairs
 * a key with a member and, where the list in the table has a form of its own, with a reader such
 * as `readBits`. `finish` then uses counts from the row to fit two lists of a bullet. Special
 * factors live in one map, whose keys come from `specialFactorKey` both when the table is read and
 * when `setSpecialFactorByType` changes a factor afterwards.
 */
#include "Classes/data/fighters/bullet_data.h"

#include <bit>

#include "Classes/data/data_table.h"

namespace {

const TableOf<QZBuffData, RowType::none> buffTable(16, "buff", "buffDataLoader");
const TableOf<QZBulletData> bulletTable(18, "bullet", "bulletDataLoader");

/// Reads a list of bit numbers.
void readBits(const Json::Value& from, unsigned& into, Problems& problems) {
  // The list holds positions, not a finished mask: [1, 3, 6] gives 2 + 8 + 64 = 74.
  std::vector<unsigned> places;
  readValue(from, places, problems);
  // Drops the member's default bits, so that the list replaces them instead of adding to them. An
  // empty list gives 0.
  into = 0;
  // Just the low eight bits of a position count, and a result of 32 or more is skipped, since
  // shifting a 32-bit number that far is undefined. So 257 sets bit 1 (257 & 255 = 1), while 40
  // sets nothing.
  for (const unsigned place : places)
    if ((place & 255) < 32) into |= 1u << (place & 255);
}

// Type 3 with key 7 gives 307. Pairs are distinct as long as the key is below 100: type 1 with key
// 105 would give 205, the same as type 2 with key 5.
unsigned specialFactorKey(unsigned type, unsigned short key) { return type * 100 + key; }

/// Reads triples: type of bullet, key, factor.
void readSpecialFactors(const Json::Value& from, std::map<unsigned, float>& into, Problems& problems) {
  struct Factor {
    unsigned type;
    unsigned short key;
    float factor;
    auto parts() { return std::tie(type, key, factor); }
  };
  std::vector<Factor> factors;
  readValue(from, factors, problems);
  // A type of 32 or more can't be a bit number and is filed under type 0, so the triple (35, 2,
  // 1.5) ends up under 2. If two triples give the same key, the later one wins.
  for (const auto& [type, key, factor] : factors) into[specialFactorKey(type < 32 ? type : 0, key)] = factor;
}

}  // namespace

const Fields<QZBulletData>& QZBulletData::fields() {
  using B = QZBulletData;
  // Built at the first call and then shared, so the returned reference stays valid. The strings
  // must match the tables letter by letter, including spellings such as `boudings` and
  // `particle_emiter_angle`.
  static const Fields<B> rows{{"resource_id", &B::resource_id},
                              {"bulletType", &B::bulletType, readBits},
                              {"attackType", &B::attackType},
                              {"effectValue", &B::effectValue},
                              {"specialFactors", &B::specialFactors, readSpecialFactors},
                              {"offset", &B::offset},
                              {"launchDelay", &B::launchDelay},
                              {"boudingCount", &B::boudingCount},
                              {"boudings", &B::boudings},
                              {"movingVec", &B::movingVec},
                              {"movingDuration", &B::movingDuration, limit<65535>},
                              {"extraLifecycle", &B::extraLifecycle},
                              {"collisionDuration", &B::collisionDuration, limit<65535>},
                              {"collideInstantly", &B::collideInstantly},
                              {"hurtInterval", &B::hurtInterval},
                              {"hurtImmunityDuration", &B::hurtImmunityDuration},
                              {"maxHurtCount", &B::maxHurtCount},
                              {"maxBatchHurtCount", &B::maxBatchHurtCount},
                              {"aniInterval", &B::aniInterval},
                              {"aniRepeatTimes", &B::aniRepeatTimes},
                              {"aniPreDelay", &B::aniPreDelay},
                              {"aniSubPartsInfo", &B::aniSubPartsInfo},
                              {"rotationAngle", &B::rotationAngle},
                              {"impulse_type", &B::impulse_type, joinedBits},
                              {"impulse_strength", &B::impulse_strength},
                              {"buffCount", &B::buffCount},
                              {"buffIDList", &B::buffIDList},
                              {"needTerraTest", &B::needTerraTest},
                              {"needEdgeTest", &B::needEdgeTest},
                              {"scale_x", &B::scale_x, IfPresent},
                              {"scale_y", &B::scale_y, IfPresent},
                              {"streak_enable", &B::streak_enable, IfPresent},
                              {"streak_resource", &B::streak_resource, IfPresent},
                              {"streak_fade", &B::streak_fade, IfPresent},
                              {"streak_minSeg", &B::streak_minSeg, IfPresent},
                              {"streak_stroke", &B::streak_stroke, IfPresent},
                              {"particle_id", &B::particle_id, IfPresent},
                              {"particle_pos_type", &B::particle_pos_type, IfPresent},
                              {"particle_scale_on_whole_size", &B::particle_scale_on_whole_size, IfPresent},
                              {"particle_emiter_angle", &B::particle_emiter_angle, IfPresent},
                              {"particle_emiter_angle_var", &B::particle_emiter_angle_var, IfPresent},
                              {"zOrder", &B::zOrder}};
  return rows;
}

// Must run after the fields are read, because both counts come from the same row as the lists they
// belong to.
void QZBulletData::finish(const Json::Value&, Problems&) {
  cutList(boudings, boudingCount);
  cutList(buffIDList, buffCount);
}

void QZBulletData::setSpecialFactorByType(unsigned typeMask, unsigned short key, float factor) {
  // Takes the position of the lowest set bit: mask 8 gives type 3, and mask 12 (bits 2 and 3)
  // gives 2. For 0, `countr_zero` would return 32, so an empty mask is mapped to type 0, which it
  // shares with mask 1.
  const auto type = typeMask ? static_cast<unsigned>(std::countr_zero(typeMask)) : 0;
  // Replaces a factor that the table set for the same type and key, or adds a new one. The change
  // lasts as long as this record.
  specialFactors[specialFactorKey(type, key)] = factor;
}

const Fields<QZBuffData>& QZBuffData::fields() {
  using B = QZBuffData;
  static const Fields<B> rows{{"buff_type", &B::buff_type},
                              {"is_debuff", &B::is_debuff},
                              {"resource_id", &B::resource_id},
                              {"icon_id_in_buff_slot", &B::icon_id_in_buff_slot},
                              {"introduction", &B::introduction},
                              {"effect_value", &B::effect_value},
                              {"duration", &B::duration, limit<100000>},
                              {"launch_interval", &B::launch_interval},
                              {"ani_interval", &B::ani_interval},
                              {"launch_times", &B::launch_times, limit<100000>},
                              {"visible", &B::visible},
                              {"launch_instantly", &B::launch_instantly},
                              {"is_behind_target", &B::is_behind_target},
                              {"stackVolume", &B::stackVolume},
                              {"offset", &B::offset}};
  return rows;
}
