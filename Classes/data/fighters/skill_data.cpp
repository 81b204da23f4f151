/*
 * Ties four skill tables to their record types and lists which JSON key fills which member. The
 * TableOf objects name the tables, and each fields() returns a list of keys and member pointers. A
 * list is a function-local static, built on the first call and then shared by reference, so it is
 * complete even when asked for during static initialisation. Active skills also get a finish()
 * step that works on descriptions already read.
 */
#include "Classes/data/fighters/skill_data.h"

#include "Classes/data/data_table.h"

namespace {

// Nothing else here refers to these objects. Their constructors do the work at start-up, so
// removing one as unused would drop its table.
const TableOf<QZInitiativeSkillData> initiativeSkillTable(8, "initiative_skill", "initiativeSkillDataLoader");
const TableOf<QZPassiveSkillData> passiveSkillTable(9, "passive_skill", "passiveSkillDataLoader");
const TableOf<QZEnemySkillDescData> enemySkillDescTable(20, "enemy_skill_desc", "enemySkillDescDataLoader");
const TableOf<QZRoleSkillDescData> roleSkillDescTable(23, "role_skill_desc", "roleSkillDescDataLoader");

}  // namespace

const Fields<QZInitiativeSkillData>& QZInitiativeSkillData::fields() {
  using S = QZInitiativeSkillData;
  static const Fields<S> rows{{"name", &S::name},
                              {"skill_info", &S::skill_info},
                              {"spirit_grade", &S::spirit_grade},
                              {"required_spirit", &S::required_spirit},
                              {"mp_cost", &S::mp_cost},
                              {"skill_cd", &S::skill_cd}};
  return rows;
}

// std::erase takes out all entries equal to the given text and keeps the order of the rest. Later
// entries move down, so an index into skill_info need not match the one in the row, and the list
// can end up without entries.
void QZInitiativeSkillData::finish(const Json::Value&, Problems&) { std::erase(skill_info, ""); }

const Fields<QZPassiveSkillData>& QZPassiveSkillData::fields() {
  using S = QZPassiveSkillData;
  // The inherited required_spirit is not in this list, so reading a passive skill leaves it empty.
  static const Fields<S> rows{{"name", &S::name},
                              {"skill_info", &S::skill_info},
                              {"spirit_grade", &S::spirit_grade},
                              {"hp_factor", &S::hp_factor},
                              {"mp_factor", &S::mp_factor},
                              {"str_factor", &S::str_factor},
                              {"def_factor", &S::def_factor},
                              {"mag_def_factor", &S::mag_def_factor},
                              {"critical_factor", &S::critical_factor},
                              {"dodge_factor", &S::dodge_factor},
                              {"luck_factor", &S::luck_factor},
                              {"hp_recover_factor", &S::hp_recover_factor},
                              {"mp_recover_factor", &S::mp_recover_factor},
                              {"hp_base", &S::hp_base},
                              {"mp_base", &S::mp_base},
                              {"str_base", &S::str_base},
                              {"def_base", &S::def_base},
                              {"mag_def_base", &S::mag_def_base},
                              {"critical_base", &S::critical_base},
                              {"dodge_base", &S::dodge_base},
                              {"luck_base", &S::luck_base},
                              {"hp_recover_base", &S::hp_recover_base},
                              {"mp_recover_base", &S::mp_recover_base},
                              {"spirit", &S::spirit},
                              {"exploits", &S::exploits},
                              {"passive_skill_type", &S::passive_skill_type}};
  return rows;
}

const Fields<QZRoleSkillDescData>& QZRoleSkillDescData::fields() {
  using S = QZRoleSkillDescData;
  // IfPresent marks keys that a row can leave out; the member then keeps its default, such as 2
  // for cd. Distances are squared: a reach of 3 is stored as 9.
  static const Fields<S> rows{{"cd", &S::cd, IfPresent},
                              {"cd_next_phase", &S::cd_next_phase, IfPresent},
                              {"cd_min", &S::cd_min},
                              {"min_dist", &S::min_dist},
                              {"max_dist", &S::max_dist},
                              {"fire_probability", &S::fire_probability, IfPresent},
                              {"need_to_fire_on_terra", &S::need_to_fire_on_terra},
                              {"need_to_face_to_target", &S::need_to_face_to_target, IfPresent}};
  return rows;
}

const Fields<QZEnemySkillDescData>& QZEnemySkillDescData::fields() {
  using S = QZEnemySkillDescData;
  // The key here is need_face_to_target, but heroes have need_to_face_to_target, so entries cannot
  // be copied between the two lists unchanged.
  static const Fields<S> rows{{"cd", &S::cd},
                              {"min_dist", &S::min_dist},
                              {"max_dist", &S::max_dist},
                              {"fire_probability", &S::fire_probability},
                              {"need_to_fire_on_terra", &S::need_to_fire_on_terra},
                              {"need_face_to_target", &S::need_face_to_target},
                              {"hp_percent_to_cast", &S::hp_percent_to_cast}};
  return rows;
}
