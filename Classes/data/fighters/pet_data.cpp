/*
 * Connects the JSON keys of pets, their skills, pills and equipment with the members of their
 * records. The `fields()` functions list the pairs, and values in a special notation go through a
 * reader: `readPetDrops` and `readShare` are local, while `readCommonSkills` is the one that
 * fighters use. Drops end up in the same `DropInfo` groups as those of enemies, although pets
 * write them differently.
 */
#include "Classes/data/fighters/pet_data.h"

#include "Classes/data/data_table.h"

namespace {

const TableOf<QZPetData, RowType::none> petTable(13, "pet", "petDataLoader");
// This table and the next one have the same record type, so `QZPetSkillData::fields()` serves
// both: a key added or changed there affects active and passive skills alike.
const TableOf<QZPetSkillData> petSkillTable(14, "pet_skill", "petSkillDataLoader");
const TableOf<QZPetSkillData> petPassiveSkillTable(15, "pet_passive_skill", "petSkillDataLoader");
const TableOf<QZPetPillData> petPillTable(29, "pet_pill", "petPillDataLoader");
const TableOf<QZPetEquipData> petEquipTable(30, "pet_equip", "petEquipDataLoader");

/// Reads groups that are separated by -1: a marker, then item ids, each followed by its probability.
void readPetDrops(const Json::Value& from, std::vector<DropInfo>& into, Problems& problems) {
  // Unlike in `readDrops`, the position of a number decides what it is, so 1 and 1.0 mean the same
  // here. [0, 120001, 0.3, 120002, 0.2, -1, 700005, 120003, 0.5] gives a group marked 0 with two
  // items and a group marked 700005 with one.
  std::vector<float> numbers;
  readValue(from, numbers, problems);
  // A lone number can't contain an item with its probability, so nothing is stored.
  if (numbers.size() < 2) return;
  // A pass of this loop reads one group. The inner loop stops on the -1, and `++i` here steps over
  // it to the next marker: in the example above, from index 5 to 6. A -1 at the very end therefore
  // opens no further group.
  for (Json::ArrayIndex i = 0; i < from.size(); ++i) {
    // Captures `i` by reference, so it reads whichever entry the loops have reached. Ids are taken
    // from the JSON value and not from `numbers`, because a float can't hold every whole number
    // above 16777216 exactly.
    const auto whole = [&] { return static_cast<unsigned>(getLongValueFromJson(from[i], 0)); };
    // The reference stays valid during the pass, since nothing else is appended to `into` until
    // the group is complete.
    DropInfo& group = into.emplace_back();
    // Stored without a check of its range. For `dropIDInLevel`, 0 stands for all levels and
    // another number for the one level with that id.
    group.marker = whole();
    // `++i` moves from the marker to the first id; after that, steps of 2 go from id to id. The
    // separator is looked for just at the places of ids, so the pairs must be complete: a missing
    // probability would shift the rest of the group, and the -1 would be read as a probability.
    for (++i; i < from.size() && numbers[i] != -1; i += 2) {
      group.items.push_back(whole());
      // If the list ends right after an id, the item gets the probability 0. Items and
      // probabilities thus have equal lengths, and no check like the one at the end of `readDrops`
      // is needed.
      group.probabilities.push_back(i + 1 < from.size() ? numbers[i + 1] : 0);
    }
  }
}

/// Reads a limit, for which 0 means 100 %.
void readShare(const Json::Value& from, QZCookedNum<float>& into, Problems& problems) {
  // Reads the number first and then replaces a 0, so that a table can write 0 for "no limit".
  // Shares are fractions: 0.3 stays 0.3, and 0 becomes 1, which is 100 %.
  readValue(from, into, problems);
  if (into == 0) into = 1;
}

}  // namespace

const Fields<QZPetData>& QZPetData::fields() {
  using P = QZPetData;
  // Lists all of the pet's keys itself instead of starting from a shared list as heroes and
  // enemies do, so a key added for fighters doesn't reach pets. `common_skill` does follow the
  // fighters' rules, because it has the same reader: skill ids before the first level id go under
  // 0, and of two groups with the same key the first one counts.
  static const Fields<P> rows{{"name", &P::name},
                              {"hp_min", &P::hp_min},
                              {"hp_max", &P::hp_max},
                              {"mp_min", &P::mp_min},
                              {"mp_max", &P::mp_max},
                              {"def_min", &P::def_min},
                              {"def_max", &P::def_max},
                              {"str_min", &P::str_min},
                              {"str_max", &P::str_max},
                              {"hp_improve_min", &P::hp_improve_min},
                              {"hp_improve_max", &P::hp_improve_max},
                              {"mp_improve_min", &P::mp_improve_min},
                              {"mp_improve_max", &P::mp_improve_max},
                              {"def_improve_min", &P::def_improve_min},
                              {"def_improve_max", &P::def_improve_max},
                              {"str_improve_min", &P::str_improve_min},
                              {"str_improve_max", &P::str_improve_max},
                              {"hp_factor", &P::hp_factor},
                              {"mp_factor", &P::mp_factor},
                              {"str_factor", &P::str_factor},
                              {"def_factor", &P::def_factor},
                              {"comprehension_min", &P::comprehension_min},
                              {"comprehension_max", &P::comprehension_max},
                              {"spirit_power_min", &P::spirit_power_min},
                              {"spirit_power_max", &P::spirit_power_max},
                              {"bone_level_min", &P::bone_level_min},
                              {"bone_level_max", &P::bone_level_max},
                              {"pace_len", &P::pace_len},
                              {"can_reborn", &P::can_reborn},
                              {"can_reset_prop", &P::can_reset_prop},
                              {"can_reset_skill", &P::can_reset_skill},
                              {"can_super_reborn", &P::can_super_reborn},
                              {"can_be_catched", &P::can_be_catched},
                              {"drop_info", &P::drop_info, readPetDrops},
                              {"born_skill", &P::born_skill},
                              {"guide_id", &P::guide_id},
                              {"ai_file", &P::ai_file, IfPresent},
                              {"stage", &P::stage},
                              {"evolution_id", &P::evolution_id},
                              {"base_id", &P::base_id},
                              {"super_evolution_id", &P::super_evolution_id},
                              {"common_skill", &P::common_skill, readCommonSkills}};
  return rows;
}

const Fields<QZPetSkillData>& QZPetSkillData::fields() {
  using S = QZPetSkillData;
  // Built at the first call and shared from then on by both skill tables. Most of these keys are
  // also found in `QZGameObjCommonSkillData`, but that is a separate list, and there most of them
  // are marked `IfPresent`. A change to the notation of one has to be considered for the other.
  static const Fields<S> rows{{"name", &S::name},
                              {"grade", &S::grade},
                              {"skill_info", &S::skill_info},
                              {"spirit_grade", &S::spirit_grade},
                              {"required_spirit", &S::required_spirit},
                              {"mp_cost", &S::mp_cost},
                              {"skill_cd", &S::skill_cd},
                              {"factor_a", &S::factor_a},
                              {"factor_b", &S::factor_b},
                              {"skill_icon_id", &S::skill_icon_id},
                              {"can_reset", &S::can_reset},
                              {"skill_init_cd", &S::skill_init_cd},
                              {"min_dist", &S::min_dist},
                              {"max_dist", &S::max_dist},
                              {"min_vertical_dist", &S::min_vertical_dist},
                              {"max_vertical_dist", &S::max_vertical_dist},
                              {"need_to_fire_on_tera", &S::need_to_fire_on_tera},
                              {"hp_percent_to_cast", &S::hp_percent_to_cast},
                              {"clone_castable", &S::clone_castable},
                              {"is_critical", &S::is_critical},
                              {"times", &S::times},
                              {"effect", &S::effect, lastOfEach},
                              {"effect_flag", &S::effect_flag},
                              {"probability", &S::probability},
                              {"skill_type", &S::skill_type}};
  return rows;
}

const Fields<QZPetPillData>& QZPetPillData::fields() {
  using P = QZPetPillData;
  // Starts with the list from `commonFields()` and appends what is special to pills. Keys such as
  // the name are therefore not repeated here, in contrast to the pet's equipment below, which
  // lists its own.
  static const Fields<P> rows = commonFields() + Fields<P>{{"stackable", &P::stackable},
                                                           {"useable", &P::useable},
                                                           {"pill_type", &P::pill_type},
                                                           {"hp_improve_base_improve", &P::hp_improve_base_improve},
                                                           {"mp_improve_base_improve", &P::mp_improve_base_improve},
                                                           {"str_improve_base_improve", &P::str_improve_base_improve},
                                                           {"def_improve_base_improve", &P::def_improve_base_improve},
                                                           {"bone_level_improve", &P::bone_level_improve},
                                                           {"comprehension_improve", &P::comprehension_improve},
                                                           {"spirit_power_improve", &P::spirit_power_improve}};
  return rows;
}

const Fields<QZPetEquipData>& QZPetEquipData::fields() {
  using E = QZPetEquipData;
  // Eight attributes (hp, mp, str, def, dodge, critical and the recovery of hp and mp) repeat the
  // same pattern: `_min` and `_max`, then `_improve`, `_raise_degree_improve` and
  // `_improve_raise_degree_improve`. A new attribute needs all five keys. Take care when copying a
  // line: a key paired with the wrong member still compiles if the types agree. Dodge and critical
  // also have a limit, which goes through `readShare`, so a 0 in the table arrives as 1.
  static const Fields<E> rows{{"name", &E::name},
                              {"type_info", &E::type_info},
                              {"introduction", &E::introduction},
                              {"grade", &E::grade},
                              {"equip_type", &E::equip_type},
                              {"resource_id", &E::resource_id},
                              {"preview_id", &E::preview_id},
                              {"hp_min", &E::hp_min},
                              {"hp_max", &E::hp_max},
                              {"mp_min", &E::mp_min},
                              {"mp_max", &E::mp_max},
                              {"str_min", &E::str_min},
                              {"str_max", &E::str_max},
                              {"def_min", &E::def_min},
                              {"def_max", &E::def_max},
                              {"dodge_min", &E::dodge_min},
                              {"dodge_max", &E::dodge_max},
                              {"critical_min", &E::critical_min},
                              {"critical_max", &E::critical_max},
                              {"hp_recover_min", &E::hp_recover_min},
                              {"hp_recover_max", &E::hp_recover_max},
                              {"mp_recover_min", &E::mp_recover_min},
                              {"mp_recover_max", &E::mp_recover_max},
                              {"hp_improve", &E::hp_improve},
                              {"mp_improve", &E::mp_improve},
                              {"str_improve", &E::str_improve},
                              {"def_improve", &E::def_improve},
                              {"dodge_improve", &E::dodge_improve},
                              {"critical_improve", &E::critical_improve},
                              {"hp_recover_improve", &E::hp_recover_improve},
                              {"mp_recover_improve", &E::mp_recover_improve},
                              {"dodge_enhance_plus_limit", &E::dodge_enhance_plus_limit, readShare},
                              {"critical_enhance_plus_limit", &E::critical_enhance_plus_limit, readShare},
                              {"hp_raise_degree_improve", &E::hp_raise_degree_improve},
                              {"mp_raise_degree_improve", &E::mp_raise_degree_improve},
                              {"str_raise_degree_improve", &E::str_raise_degree_improve},
                              {"def_raise_degree_improve", &E::def_raise_degree_improve},
                              {"dodge_raise_degree_improve", &E::dodge_raise_degree_improve},
                              {"critical_raise_degree_improve", &E::critical_raise_degree_improve},
                              {"hp_recover_raise_degree_improve", &E::hp_recover_raise_degree_improve},
                              {"mp_recover_raise_degree_improve", &E::mp_recover_raise_degree_improve},
                              {"hp_improve_raise_degree_improve", &E::hp_improve_raise_degree_improve},
                              {"mp_improve_raise_degree_improve", &E::mp_improve_raise_degree_improve},
                              {"str_improve_raise_degree_improve", &E::str_improve_raise_degree_improve},
                              {"def_improve_raise_degree_improve", &E::def_improve_raise_degree_improve},
                              {"dodge_improve_raise_degree_improve", &E::dodge_improve_raise_degree_improve},
                              {"critical_improve_raise_degree_improve", &E::critical_improve_raise_degree_improve},
                              {"hp_recover_improve_raise_degree_improve", &E::hp_recover_improve_raise_degree_improve},
                              {"mp_recover_improve_raise_degree_improve", &E::mp_recover_improve_raise_degree_improve},
                              {"init_degree_min", &E::init_degree_min},
                              {"init_degree_max", &E::init_degree_max},
                              {"degree_raisable", &E::degree_raisable, IfPresent},
                              {"base_degree_exp_rate", &E::base_degree_exp_rate, IfPresent}};
  return rows;
}
