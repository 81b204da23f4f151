/*
 * Ties the tables of gear, magic weapons and artifacts to their record types and lists which JSON
 * key fills which member. The lists for gear are put together from parts: worn() holds what all
 * gear shares, and QZEquipData and QZMagicWeaponData each add their own entries to it. Artifacts
 * are not items and have a separate short list, whose reader turns attribute names into codes. The
 * lists are built on first use and then shared, so a change in worn() reaches both kinds of gear.
 */
#include "Classes/data/items/equip_data.h"

#include "Classes/data/data_table.h"
#include "Classes/lib/attributes.h"

namespace {

const TableOf<QZEquipData> equipTable(7, "equip", "equipDataLoader");
// QZMagicWeaponData declares no TABLE of its own, so it inherits EQUIP_DATA from QZEquipData.
const TableOf<QZMagicWeaponData> magicTable(10, "magic", "magicWeaponDataLoader");
// Uses the same record type and loader name as the equip table, so a key added to
// QZEquipData::fields() concerns the rows of both.
const TableOf<QZEquipData> karmaTable(36, "karma", "equipDataLoader");
const TableOf<QZArtifactData> artifactinfoTable(45, "artifactinfo", "artifactDataLoader");

using E = QZEquipData;

/// Fields that magic weapons share with all other gear.
const Fields<E>& worn() {
  // Put an entry here only if the rows of magic weapons have it too; otherwise it belongs in
  // QZEquipData::fields(). The flag degree_raisable is both the key of the last group and its
  // first entry. The other groups with that key do not list the flag again, because it is already
  // read here.
  static const Fields<E> rows =
      E::commonFields() +
      Fields<E>{{"preview_id", &E::preview_id},
                {"equip_type", &E::equip_type},
                {"hp_min", &E::hp_min},
                {"hp_max", &E::hp_max},
                {"mp_min", &E::mp_min},
                {"mp_max", &E::mp_max},
                {"str_min", &E::str_min},
                {"str_max", &E::str_max},
                {"def_min", &E::def_min},
                {"def_max", &E::def_max},
                {"magDef", &E::magDef},
                {"luck", &E::luck},
                {"dodge", &E::dodge},
                {"critical", &E::critical},
                {"hp_recover", &E::hp_recover},
                {"mp_recover", &E::mp_recover},
                {"hp_improve", &E::hp_improve},
                {"mp_improve", &E::mp_improve},
                {"str_improve", &E::str_improve},
                {"def_improve", &E::def_improve},
                {"magDef_improve", &E::magDef_improve},
                {"dodge_improve", &E::dodge_improve},
                {"critical_improve", &E::critical_improve},
                {"hp_recover_improve", &E::hp_recover_improve},
                {"mp_recover_improve", &E::mp_recover_improve},
                {"base_degree_exp_rate", &E::base_degree_exp_rate, IfPresent}} +
      Fields<E>{"degree_raisable",
                {{"degree_raisable", &E::degree_raisable},
                 {"hp_raise_degree_improve", &E::hp_raise_degree_improve},
                 {"mp_raise_degree_improve", &E::mp_raise_degree_improve},
                 {"str_raise_degree_improve", &E::str_raise_degree_improve},
                 {"def_raise_degree_improve", &E::def_raise_degree_improve},
                 {"magDef_raise_degree_improve", &E::magDef_raise_degree_improve},
                 {"dodge_raise_degree_improve", &E::dodge_raise_degree_improve},
                 {"critical_raise_degree_improve", &E::critical_raise_degree_improve},
                 {"hp_recover_raise_degree_improve", &E::hp_recover_raise_degree_improve},
                 {"mp_recover_raise_degree_improve", &E::mp_recover_raise_degree_improve},
                 {"hp_improve_raise_degree_improve", &E::hp_improve_raise_degree_improve},
                 {"mp_improve_raise_degree_improve", &E::mp_improve_raise_degree_improve},
                 {"str_improve_raise_degree_improve", &E::str_improve_raise_degree_improve},
                 {"def_improve_raise_degree_improve", &E::def_improve_raise_degree_improve},
                 {"magDef_improve_raise_degree_improve", &E::magDef_improve_raise_degree_improve},
                 {"dodge_improve_raise_degree_improve", &E::dodge_improve_raise_degree_improve},
                 {"critical_improve_raise_degree_improve", &E::critical_improve_raise_degree_improve},
                 {"hp_recover_improve_raise_degree_improve", &E::hp_recover_improve_raise_degree_improve},
                 {"mp_recover_improve_raise_degree_improve", &E::mp_recover_improve_raise_degree_improve},
                 {"init_degree_min", &E::init_degree_min},
                 {"init_degree_max", &E::init_degree_max}}};
  return rows;
}

// Reads growth values that the row keeps by attribute name and stores them by attribute code. If
// the table gives the name X the code c, a row with X: (1, 2) ends up as c: (1, 2).
void readGrowth(const Json::Value& from, QZArtifactData::Growth& into, Problems& problems) {
  // Names cannot go straight into the result, since its keys are codes; this map holds them until
  // they are translated.
  std::map<std::string, QZArtifactData::Growth::mapped_type> byName;
  readValue(from, byName, problems);
  // The loop runs over the known attributes, not over the row. A name that is not in
  // kArtifactAttributes is therefore dropped without an entry in problems, and an attribute that
  // the row lacks gets no entry in the result. emplace keeps a value that is already stored under
  // the code.
  for (const auto& [code, name] : kArtifactAttributes)
    if (const auto at = byName.find(name); at != byName.end()) into.emplace(code, at->second);
}

}  // namespace

// E is QZEquipData, so a search for QZEquipData::fields does not find this definition.
const Fields<E>& E::fields() {
  // These entries are not read for magic weapons. There, members such as suit_id, the grade ranges
  // and the three maxima keep their initial values.
  static const Fields<E> rows =
      worn() +
      Fields<E>{{"level_prefix", &E::level_prefix, IfPresent},
                {"allow_show", &E::allow_show, IfPresent},
                {"role_id_restricted", &E::role_id_restricted},
                {"extra_info", &E::extra_info},
                {"godpower_min", &E::godpower_min},
                {"godpower_max", &E::godpower_max},
                {"immunity_min", &E::immunity_min},
                {"immunity_max", &E::immunity_max},
                {"godpower_improve", &E::godpower_improve},
                {"immunity_improve", &E::immunity_improve},
                {"magDef_max", &E::magDef_max},
                {"dodge_max", &E::dodge_max},
                {"critical_max", &E::critical_max},
                {"init_enhance_level_min", &E::init_enhance_level_min},
                {"init_enhance_level_max", &E::init_enhance_level_max},
                {"suit_id", &E::suit_id},
                {"legend_id", &E::legend_id},
                {"equip_require_level", &E::equip_require_level},
                {"equip_effect_type", &E::equip_effect_type},
                {"effect_play_condition", &E::effect_play_condition},
                {"taoism_type", &E::taoism_type},
                {"grade_min", &E::grade_min},
                {"grade_max", &E::grade_max},
                {"grade_changeable", &E::grade_changeable},
                {"grade_generate_rate", &E::grade_generate_rate},
                {"hp_raise_grade_improve_min", &E::hp_raise_grade_improve_min},
                {"hp_raise_grade_improve_max", &E::hp_raise_grade_improve_max},
                {"mp_raise_grade_improve_min", &E::mp_raise_grade_improve_min},
                {"mp_raise_grade_improve_max", &E::mp_raise_grade_improve_max},
                {"str_raise_grade_improve_min", &E::str_raise_grade_improve_min},
                {"str_raise_grade_improve_max", &E::str_raise_grade_improve_max},
                {"def_raise_grade_improve_min", &E::def_raise_grade_improve_min},
                {"def_raise_grade_improve_max", &E::def_raise_grade_improve_max},
                {"hp_raise_grade_improve_generate_rate", &E::hp_raise_grade_improve_generate_rate},
                {"mp_raise_grade_improve_generate_rate", &E::mp_raise_grade_improve_generate_rate},
                {"str_raise_grade_improve_generate_rate", &E::str_raise_grade_improve_generate_rate},
                {"def_raise_grade_improve_generate_rate", &E::def_raise_grade_improve_generate_rate},
                {"cross_disaster_degree", &E::cross_disaster_degree, IfPresent}} +
      Fields<E>{"degree_raisable",
                {{"godpower_raise_degree_improve", &E::godpower_raise_degree_improve},
                 {"immunity_raise_degree_improve", &E::immunity_raise_degree_improve},
                 {"godpower_improve_raise_degree_improve", &E::godpower_improve_raise_degree_improve},
                 {"immunity_improve_raise_degree_improve", &E::immunity_improve_raise_degree_improve}}};
  return rows;
}

// Compares the code by content with three constants. With a dodge_max of 0.3, DODGE gives 0.3. As
// 0 also stands for no limit, a caller must not use it as a cap, and cannot tell such an attribute
// from a maximum that is itself 0.
float QZEquipData::getMaxByAttr(std::string_view code) const {
  if (code == MAG_DEF) return magDef_max;
  if (code == DODGE) return dodge_max;
  // raw() makes this branch a plain number, so that it and the 0 have a common type.
  return code == CRITICAL ? critical_max.raw() : 0;
}

const Fields<QZMagicWeaponData>& QZMagicWeaponData::fields() {
  using M = QZMagicWeaponData;
  // Starts from worn(), not from QZEquipData::fields(), so the entries that only other gear has
  // are left out. The growth_rate members are declared in the base class, but of the two lists
  // only this one fills them.
  static const Fields<M> rows =
      worn() +
      Fields<M>{{"growth_rate_min", &M::growth_rate_min},
                {"growth_rate_max", &M::growth_rate_max},
                {"skill_name", &M::skill_name},
                {"skill_introduction", &M::skill_introduction}} +
      Fields<M>{"degree_raisable",
                {{"growth_rate_max_raise_degree_improve", &M::growth_rate_max_raise_degree_improve}}};
  return rows;
}

const Fields<QZArtifactData>& QZArtifactData::fields() {
  using A = QZArtifactData;
  // Both members need readGrowth, because the row has names where the maps have codes.
  static const Fields<A> rows{{"limit_attr", &A::limit_attr, readGrowth}, {"extra_attr", &A::extra_attr, readGrowth}};
  return rows;
}
