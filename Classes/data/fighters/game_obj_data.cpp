/*
 * Describes how the rows of heroes, enemies and common skills become records, and answers
 * questions about experience, damage and drops from them. Heroes and enemies share the lists built
 * by `fighter` and `endless`; enemies add `wheelFighting`. Drops pass through two stages:
 * `readDrops` turns a flat list into groups, then `dropIDInLevel` picks the groups for a level and
 * lets `dropIDByProbability` choose an item.
 */
#include "Classes/data/fighters/game_obj_data.h"

#include "Classes/data/data_table.h"

namespace {

const TableOf<QZRoleData> roleTable(1, "role", "roleDataLoader");
const TableOf<QZEnemyData> enemyTable(2, "enemy", "enemyDataLoader");
const TableOf<QZGameObjCommonSkillData> gameobjCommonSkillTable(44, "gameobj_common_skill",
                                                                "gameObjCommonSkillDataLoader");

using G = QZGameObjData;

// Holds the keys that heroes and enemies have in common, as pointers to members of the base
// record. `base_magDefRate` is a base member too, but it is listed with the enemy's own keys.
const Fields<G>& fighter() {
  static const Fields<G> rows{{"name", &G::name},
                              {"base_str", &G::base_str},
                              {"base_str_factor", &G::base_str_factor},
                              {"base_def", &G::base_def},
                              {"base_def_factor", &G::base_def_factor},
                              {"base_hp", &G::base_hp},
                              {"base_hp_factor", &G::base_hp_factor},
                              {"gravity_effect", &G::gravity_effect},
                              {"pace_len", &G::pace_len},
                              {"taoism_attack_rate", &G::taoism_attack_rate},
                              {"taoism_defense_rate", &G::taoism_defense_rate},
                              {"taoism_efficient_level", &G::taoism_efficient_level},
                              {"taoism_pool", &G::taoism_pool},
                              {"common_skill", &G::common_skill, readCommonSkills}};
  return rows;
}

/// Fields for endless levels. They are only read if the row has the key `onlyWith`.
Fields<G> endless(const char* onlyWith) {
  // Returned by value because the deciding key differs: heroes pass `base_hp_in_endless_level`,
  // enemies `game_obj_type`. The whole group depends on it, so a hero's `game_obj_type` is read
  // only together with the endless values.
  return {onlyWith,
          {{"game_obj_type", &G::game_obj_type},
           {"base_hp_in_endless_level", &G::base_hp_in_endless_level},
           {"base_hp_factor_in_endless_level", &G::base_hp_factor_in_endless_level},
           {"base_str_in_endless_level", &G::base_str_in_endless_level},
           {"base_str_factor_in_endless_level", &G::base_str_factor_in_endless_level},
           {"base_def_in_endless_level", &G::base_def_in_endless_level},
           {"base_def_factor_in_endless_level", &G::base_def_factor_in_endless_level},
           {"base_magDefRate_in_endless_level", &G::base_magDefRate_in_endless_level},
           {"base_magDefRate_factor_in_endless_level", &G::base_magDefRate_factor_in_endless_level},
           {"base_dodge_in_endless_level", &G::base_dodge_in_endless_level},
           {"base_dodge_factor_in_endless_level", &G::base_dodge_factor_in_endless_level},
           {"base_critical_in_endless_level", &G::base_critical_in_endless_level},
           {"base_critical_factor_in_endless_level", &G::base_critical_factor_in_endless_level},
           {"magDefRate_max_in_endless_level", &G::magDefRate_max_in_endless_level},
           {"dodge_max_in_endless_level", &G::dodge_max_in_endless_level},
           // the tables spell it without the last letter
           {"critical_max_in_endless_leve", &G::critical_max_in_endless_level}}};
}

const Fields<G>& wheelFighting() {
  // The deciding key is fixed here, so one shared list is enough.
  static const Fields<G> rows{
      "base_hp_in_wheel_fighting_level",
      {{"base_hp_in_wheel_fighting_level", &G::base_hp_in_wheel_fighting_level},
       {"base_hp_factor_in_wheel_fighting_level", &G::base_hp_factor_in_wheel_fighting_level},
       {"base_str_in_wheel_fighting_level", &G::base_str_in_wheel_fighting_level},
       {"base_str_factor_in_wheel_fighting_level", &G::base_str_factor_in_wheel_fighting_level},
       {"base_def_in_wheel_fighting_level", &G::base_def_in_wheel_fighting_level},
       {"base_def_factor_in_wheel_fighting_level", &G::base_def_factor_in_wheel_fighting_level},
       {"base_magDefRate_in_wheel_fighting_level", &G::base_magDefRate_in_wheel_fighting_level},
       {"base_magDefRate_factor_in_wheel_fighting_level", &G::base_magDefRate_factor_in_wheel_fighting_level},
       {"magDefRate_max_in_wheel_fighting_level", &G::magDefRate_max_in_wheel_fighting_level}}};
  return rows;
}

/// Reads a flat list. A marker (0 or the id of a level) begins a group; then item ids and probabilities follow in any
/// order. The way a number is written matters: 0 is a marker, 0.0 a probability.
void readDrops(const Json::Value& from, std::vector<DropInfo>& into, Problems& problems) {
  // `numbers` and `from` are the same list: one gives the values as floats, the other still knows
  // how they were written. [0, 120001, 0.3, 700005, 120002, 0.5] becomes a group for all levels
  // with item 120001 at 0.3, and a group for level 700005 with item 120002 at 0.5.
  std::vector<float> numbers;
  readValue(from, numbers, problems);
  // A single number could at most be a marker without items, so it counts as no drops.
  if (numbers.size() < 2) return;
  for (Json::ArrayIndex i = 0; i < from.size(); ++i) {
    const bool real = from[i].type() == Json::realValue;
    const auto whole = static_cast<unsigned>(getLongValueFromJson(from[i], 0));
    // The marker test comes first, so that the first number can open a group before anything is
    // added to `into.back()`. A whole 1 is taken as a probability of 100 %, which means that 1
    // can't be an item id.
    if (!real && (whole == 0 || (whole >= 700000 && whole <= 799999)))
      into.push_back({whole, {}, {}});
    else if (into.empty())
      problems.push_back(": must begin with 0 or a level");
    else if (real || whole == 1)
      into.back().probabilities.push_back(numbers[i]);
    else
      into.back().items.push_back(whole);
  }
  // A group with three items and two probabilities is emptied but stays in the list. It still uses
  // up one of the two tries in `dropIDInLevel`.
  for (DropInfo& group : into)  // a group needs one probability for each item
    if (group.items.size() != group.probabilities.size()) group.items.clear(), group.probabilities.clear();
}

}  // namespace

void readCommonSkills(const Json::Value& from, std::map<int, std::vector<QZCookedNum<unsigned>>>& into,
                      Problems& problems) {
  // Numbers up to this limit are keys, larger ones are skills. Skills before the first key go
  // under 0: [5000001, 700003, 5000002] gives 5000001 under 0 and 5000002 under 700003.
  constexpr int kLargestGroup = 4999999;
  std::vector<int> numbers;
  readValue(from, numbers, problems);
  std::vector<QZCookedNum<unsigned>> group;
  int key = 0;
  // Stores the group collected so far and starts the next. A key without skills after it leaves no
  // entry. The explicit `clear` matters because a vector that was moved from, or refused as a
  // duplicate, may still hold something.
  const auto close = [&](int nextKey) {
    if (!group.empty()) into.emplace(key, std::move(group));  // if two groups have the same key, the first one counts
    group.clear();
    key = nextKey;
  };
  for (const int number : numbers)
    if (number > kLargestGroup)
      group.push_back(static_cast<unsigned>(number));
    else
      close(number);
  // No further key follows the last group, so it is stored here; the 0 passed is not used any
  // more.
  close(0);
}

const Fields<QZRoleData>& QZRoleData::fields() {
  using R = QZRoleData;
  // The shared lists are converted to lists for heroes, so that the hero's own members can be
  // appended to them.
  static const Fields<R> rows =
      Fields<R>(fighter()) + endless("base_hp_in_endless_level") +
      Fields<R>{{"base_mp", &R::base_mp},         {"base_mp_factor", &R::base_mp_factor},
                {"resource_id", &R::resource_id}, {"drop_spirit_counts", &R::drop_spirit_counts},
                {"base_exp", &R::base_exp},       {"mission_id", &R::mission_id}};
  return rows;
}

unsigned QZRoleData::baseExpByLevel(int level) const {
  // Covers a missing table as well as a first row without a usable level.
  if (base_exp.empty() || base_exp[0].level <= 0) return INT_MAX;
  // Finds the last row that starts below `level`; the rows must therefore be sorted by level. With
  // rows at 1, 10 and 20, level 10 still uses the row at 1, and level 11 uses the row at 10.
  auto row = base_exp.begin();
  while (row + 1 != base_exp.end() && row[1].level < level) ++row;
  // With 100 experience at level 1 and 20 per level, level 10 gives 100 + 20 × 9 = 280. `level` is
  // expected to be no lower than that of the first row.
  return row->exp + row->expPerLevel * static_cast<unsigned>(level - row->level);
}

const Fields<QZEnemyData>& QZEnemyData::fields() {
  using E = QZEnemyData;
  static const Fields<E> rows = Fields<E>(fighter()) + endless("game_obj_type") + wheelFighting() +
                                Fields<E>{{"base_magDefRate", &E::base_magDefRate},
                                          {"resource_id", &E::resource_id},
                                          {"contributed_exp", &E::contributed_exp},
                                          {"contributed_spirit", &E::contributed_spirit},
                                          {"drop_info", &E::drop_info, readDrops},
                                          {"drop_spirit_counts", &E::drop_spirit_counts, lastOfEach},
                                          {"drop_common_equip", &E::drop_common_equip},
                                          {"skills", &E::skills},
                                          {"mission_id", &E::mission_id},
                                          {"skill_coeff_in_endless_level", &E::skill_coeff_in_endless_level},
                                          {"skill_coeff_min_in_endless_level", &E::skill_coeff_min_in_endless_level},
                                          {"skill_coeff_max_in_endless_level", &E::skill_coeff_max_in_endless_level},
                                          {"dead_info", &E::dead_info, joinedBits}};
  return rows;
}

void QZEnemyData::finish(const Json::Value&, Problems&) {
  // The last entry is removed without a look at its value, so a list in the table must end with
  // that 0: [12, 15, 0] becomes [12, 15].
  if (!skills.empty()) skills.pop_back();  // removes the 0 at the end of the list
}

float QZEnemyData::damageCoeffByLevelInEndless(float level, float otherwise) const {
  // Without a coefficient per level the limits are ignored too, and `otherwise` is returned as it
  // is.
  if (skill_coeff_in_endless_level <= 0) return otherwise;
  const float lowest = skill_coeff_min_in_endless_level, highest = skill_coeff_max_in_endless_level;
  float coefficient = level * skill_coeff_in_endless_level;
  // A limit of 0 means no limit. With 0.1 per level and limits of 2 and 5, level 10 gives 2
  // instead of 1, level 30 gives 3 and level 80 gives 5 instead of 8. The upper limit is applied
  // last, so it wins if the two contradict each other.
  if (lowest != 0) coefficient = std::max(coefficient, lowest);
  if (highest != 0) coefficient = std::min(coefficient, highest);
  return coefficient;
}

const Fields<QZGameObjCommonSkillData>& QZGameObjCommonSkillData::fields() {
  using S = QZGameObjCommonSkillData;
  // The numbers marked `IfPresent` start at `FLT_MAX` or `INT_MIN` in the record, so that a value
  // that was not set differs from a real 0.
  static const Fields<S> rows{{"name", &S::name, IfPresent},
                              {"skill_cd", &S::skill_cd, IfPresent},
                              {"skill_init_cd", &S::skill_init_cd, IfPresent},
                              {"mp_cost", &S::mp_cost, IfPresent},
                              {"need_to_fire_on_tera", &S::need_to_fire_on_tera},
                              {"hp_percent_to_cast", &S::hp_percent_to_cast, IfPresent},
                              {"times", &S::times, IfPresent},
                              {"probability", &S::probability, IfPresent},
                              {"effect", &S::effect}};
  return rows;
}

unsigned DropInfo::dropIDByProbability(float roll, unsigned minID, unsigned maxID, float luck) const {
  // The total is needed first, because luck is split among the items by their share of it.
  float total = 0, reached = 0;
  for (const float probability : probabilities) total += probability;
  for (size_t i = 0; i < std::min(items.size(), probabilities.size()); ++i) {
    // With probabilities 0.2 and 0.3 and a luck of 0.1, the shares are 0.04 and 0.06, so the
    // bounds are 0.24 and 0.6. If all probabilities are 0, the division gives NaN, the comparison
    // below fails and nothing drops.
    reached += probabilities[i] + luck * probabilities[i] / total;
    // An item outside the range is passed over, but its probability stays in `reached`. In the
    // example above, a roll of 0.1 yields the second item if the first is out of range.
    if (roll <= reached && items[i] >= minID && items[i] <= maxID) return items[i];
  }
  return 0;
}

unsigned dropIDInLevel(const std::vector<DropInfo>& drops, unsigned levelId, float roll, unsigned minID, unsigned maxID,
                       float luck) {
  // Counts just the groups that apply to this level. In level 700002, with groups marked 0, 700001
  // and 700002, the first and third are tried. The order in the table thus decides which group
  // comes first.
  int looked = 0;
  for (const DropInfo& drop : drops) {
    if (drop.marker && drop.marker != levelId) continue;
    if (const unsigned id = drop.dropIDByProbability(roll, minID, maxID, luck)) return id;
    if (++looked == 2) break;
  }
  return 0;
}
