/*
 * Turns the JSON for places on the world map and for their levels into records. Places are read
 * row by row through their list of fields, while levels are nested one step deeper and need a
 * loader that walks both steps and notes the place in each level. Small readers handle values
 * whose JSON shape differs from the member's type. After its fields are read, a level is completed
 * by finish(), which drops void loot entries and builds the chain of map sections, repeating them
 * for each floor where a level has several.
 */
#include "Classes/data/levels/level_data.h"

#include "Classes/data/data_table.h"

namespace {

/// Reads the table of levels. Each of its members is a place on the world map with its levels.
void loadSubLevels(const Json::Value& places, DataTable::Records& into, Problems& problems) {
  // Adds a row for the id, which QZSubLevelData::fields() lacks: the keys in this table name
  // places, so a level has to state its own id.
  static const Fields<QZSubLevelData> fields =
      Fields<QZSubLevelData>{{"id", &QZObjData::id}} + QZSubLevelData::fields();
  for (auto place = places.begin(); place != places.end(); ++place)
    for (auto level = place->begin(); level != place->end(); ++level) {
      // Remembers how many problems there were, so that only those added by this level get its
      // location. The third level in the list of place 12 is reported as "12[2]".
      const size_t before = problems.size();
      const auto record = loadRecord(*level, fields, problems);
      // The place is known only from the key of the outer object, not from the level's row. It is
      // set after loadRecord returns, so code that runs during the loading cannot use level_id
      // yet.
      record->level_id = getUIntValueFromJson(place.name());
      into.push_back(record);
      if (problems.size() > before) problems.locate(before, place.name() + "[" + level.key().asString() + "]");
    }
}

const TableOf<QZLevelData> levelTable(5, "level", "levelDataLoader");
// Takes its own loader and RowType::none because a member of this table is a group of levels and
// not a single record.
const TableOf<QZSubLevelData, RowType::none> sublevelTable(28, "sublevel", "subLevelDataLoader", loadSubLevels);

// Splits a flat list into a kind and its ids: [3, 101, 102] gives kind 3 with the ids 101 and 102.
void readInfoRequest(const Json::Value& from, QZLevelData::InfoRequest& into, Problems& problems) {
  std::vector<int> numbers;
  readValue(from, numbers, problems);
  // An empty list keeps kind 0 without ids; the accesses below need at least one element.
  if (numbers.empty()) return;
  into.kind = numbers[0];
  into.ids.assign(numbers.begin() + 1, numbers.end());
}

/// Reads a number, or a list of numbers.
void readOneOrMore(const Json::Value& from, std::vector<QZCookedNum<unsigned>>& into, Problems& problems) {
  // Lets a row give 7 instead of [7]; both end up as a list with one element.
  if (from.isArray())
    readValue(from, into, problems);
  else
    readValue(from, into.emplace_back(), problems);
}

// Turns a list of groups into a map, so that a group can be found by its id.
void readElementGroups(const Json::Value& from, std::map<QZCookedNum<int>, QZSubLevelData::ElementGroup>& into,
                       Problems& problems) {
  std::vector<QZSubLevelData::ElementGroup> groups;
  readValue(from, groups, problems);
  // emplace does not overwrite, so the first of two groups with the same id stays. Reading
  // group_id beside std::move is fine: the move happens only when the pair's second member is
  // built, after the key.
  for (auto& group : groups) into.emplace(group.group_id, std::move(group));
}

}  // namespace

const Fields<QZTrapPlace>& QZTrapPlace::fields() {
  using T = QZTrapPlace;
  static const Fields<T> rows{{"id", &T::id}, {"x", &T::x}, {"y", &T::y}};
  return rows;
}

const Fields<QZLevelData>& QZLevelData::fields() {
  using L = QZLevelData;
  // sublevels has no row here, so reading a place does not fill it; the levels come from their own
  // table and point back through level_id.
  static const Fields<L> rows{{"name", &L::name},
                              {"introduction", &L::introduction},
                              {"items_info", &L::items_info},
                              {"resource_id", &L::resource_id},
                              {"suggest_role_level", &L::suggest_role_level},
                              {"required_role_level", &L::required_role_level},
                              {"required_level_id", &L::required_level_id},
                              {"bgm_id", &L::bgm_id},
                              {"static_bg_id", &L::static_bg_id},
                              {"sections", &L::sections},
                              {"endless_enemy_id", &L::endless_enemy_id},
                              {"endless_enemy_active_section", &L::endless_enemy_active_section},
                              {"is_entrance", &L::is_entrance},
                              {"internal_level", &L::internal_level},
                              {"portals", &L::portals},
                              {"need_wall_test", &L::need_wall_test},
                              {"traps", &L::traps},
                              {"replayable", &L::replayable},
                              {"guide_id", &L::guide_id},
                              {"is_time_limit_open", &L::is_time_limit_open},
                              {"info_request_level_data", &L::info_request_level_data, readInfoRequest}};
  return rows;
}

const Fields<ElementRelatedInfo>& ElementRelatedInfo::fields() {
  using E = ElementRelatedInfo;
  static const Fields<E> rows{{"element_id", &E::element_id},
                              {"pos", &E::pos},
                              {"related_group", &E::related_group},
                              {"related_level", &E::related_level}};
  return rows;
}

const Fields<QZSubLevelData::EmitInfo>& QZSubLevelData::EmitInfo::fields() {
  // Without values of its own, a spawn point keeps a delay of 1 and a gap of 1.
  static const Fields<EmitInfo> rows{{"x", &EmitInfo::x},
                                     {"y", &EmitInfo::y},
                                     {"delay", &EmitInfo::delay, IfPresent},
                                     {"invasion_gap_secs", &EmitInfo::invasion_gap_secs, IfPresent}};
  return rows;
}

const Fields<QZSubLevelData::Endless>& QZSubLevelData::Endless::fields() {
  using E = Endless;
  // id accepts a single enemy or a list. lv and max_cnt start at 1 and 3, which hold for rows that
  // leave them out.
  static const Fields<E> rows{{"id", &E::id, readOneOrMore, IfPresent},
                              {"sec", &E::sec},
                              {"lv", &E::lv, IfPresent},
                              {"max_cnt", &E::max_cnt, IfPresent},
                              {"total_max_cnt", &E::total_max_cnt},
                              {"emit_info", &E::emit_info}};
  return rows;
}

const Fields<QZSubLevelData::ElementGroup>& QZSubLevelData::ElementGroup::fields() {
  using G = ElementGroup;
  static const Fields<G> rows{{"group_id", &G::group_id}, {"related_ids", &G::related_ids}, {"can_drop", &G::can_drop}};
  return rows;
}

const Fields<QZSubLevelData>& QZSubLevelData::fields() {
  using S = QZSubLevelData;
  // The last two rows name keys without a member: finish() takes "sec" and "final_section_idx"
  // from the raw row. The sections member is missing for the same reason, as it is computed there.
  static const Fields<S> rows{{"sublevel_type", &S::sublevel_type},
                              {"spot_info_type", &S::spot_info_type},
                              {"sublevel_game_layer_type", &S::sublevel_game_layer_type},
                              {"limit_position_in_single_map", &S::limit_position_in_single_map, IfPresent},
                              {"requirelv", &S::requirelv},
                              {"name", &S::name, IfPresent},
                              {"permanent_enemy_id", &S::permanent_enemy_id},
                              {"permanent_enemy_pos", &S::permanent_enemy_pos},
                              {"init_role_pos", &S::init_role_pos, IfPresent},
                              {"can_revive", &S::can_revive, IfPresent},
                              {"drop", &S::drop},
                              {"fore", &S::fore},
                              {"secfore", &S::secfore},
                              {"mid", &S::mid},
                              {"staticb", &S::staticb},
                              {"rule_show_type", &S::rule_show_type},
                              {"rule", &S::rule, IfPresent},
                              {"bgm", &S::bgm},
                              {"walltest", &S::walltest},
                              {"allow_to_use_hire_role", &S::allow_to_use_hire_role, IfPresent},
                              {"level_hp_increase_coeff", &S::level_hp_increase_coeff, IfPresent},
                              {"pickup_effect_type", &S::pickup_effect_type},
                              {"count_down_time", &S::count_down_time},
                              {"sec_count_down_times", &S::sec_count_down_times},
                              {"count_down_label_param", &S::count_down_label_param, IfPresent},
                              {"ui_to_return", &S::ui_to_return},
                              {"world_map_in", &S::world_map_in},
                              {"drop_item_every_hurt_amount", &S::drop_item_every_hurt_amount},
                              {"prob_drop_list", &S::prob_drop_list},
                              {"boss_list", &S::boss_list},
                              {"normal_enemy_list", &S::normal_enemy_list},
                              {"special_designed_enemy_list", &S::special_designed_enemy_list},
                              {"trap", &S::trap},
                              {"tx", &S::tx},
                              {"ty", &S::ty},
                              {"portal_type", &S::portal_type, IfPresent},
                              {"endless", &S::endless, IfPresent},
                              {"nextlevelid", &S::nextlevelid},
                              {"elite", &S::elite},
                              {"replayable", &S::replayable, IfPresent},
                              {"required_role_level", &S::required_role_level},
                              {"leave_level_mode", &S::leave_level_mode, IfPresent},
                              {"time_limit_open", &S::time_limit_open},
                              {"first_map_offset_x", &S::first_map_offset_x},
                              {"first_map_offset_y", &S::first_map_offset_y},
                              {"floor_count", &S::floor_count},
                              {"floor_offset", &S::floor_offset},
                              {"need_preload_ani", &S::need_preload_ani, IfPresent},
                              {"enter_cost_id", &S::enter_cost_id},
                              {"enter_cost_num", &S::enter_cost_num},
                              {"have_prev_joint", &S::have_prev_joint},
                              {"conf_count", &S::conf_count},
                              {"element_conf_list", &S::element_conf_list},
                              {"trap_organ_list", &S::trap_organ_list},
                              {"trap_organ_appear_rate", &S::trap_organ_appear_rate},
                              {"extra_elements_related", &S::extra_elements_related, readElementGroups},
                              {"extra_elements", &S::extra_elements},
                              {"sec"},
                              {"final_section_idx"}};
  return rows;
}

// Needs the fields to be read already, since it uses sublevel_type, floor_count and floor_offset.
// It appends to sections and compares their number with an index, so it must run just once on a
// record.
void QZSubLevelData::finish(const Json::Value& row, Problems& problems) {
  // An entry needs both numbers: {3, 0} and {0, 50} are dropped, {3, 50} stays.
  std::erase_if(prob_drop_list, [](const auto& drop) { return drop.second.first == 0 || drop.second.second == 0; });

  // JsonCpp visits the members of an object in the text order of their keys, so "10" comes before
  // "2"; keys have to sort that way to give the intended sequence.
  const Json::Value& stretches = row["sec"];  // a list, or an object with ordered keys
  if (!stretches.isObject() && !json_values::isList(stretches, problems)) return;
  constexpr int kMaxFloors = 1000;
  // An ordinary level uses each stretch once: 4 stretches give a last index of 3.
  int floors = 1, lastIndex = static_cast<int>(stretches.size()) - 1;
  if (sublevel_type == 1) {
    // Without an offset the floors would lie on top of each other, so there are none and the level
    // gets no sections. The clamp bounds the loop and the product below.
    floors = row["floor_offset"].empty() ? 0 : std::clamp(floor_count.raw(), 0, kMaxFloors);
    // By default the final stretch of the top floor is left out: 4 stretches on 3 floors give 4 *
    // 3 - 2 = 10, thus 11 sections out of 12.
    lastIndex = getIntValueFromJson(row["final_section_idx"], static_cast<int>(stretches.size()) * floors - 2);
  }
  Ref<QZLevelSectionData> last;
  // The cast to int matters: lastIndex can be negative, and compared with an unsigned size it
  // would become huge and let every stretch through.
  for (int floor = 0; floor < floors; ++floor)
    for (auto one = stretches.begin(); one != stretches.end() && static_cast<int>(sections.size()) <= lastIndex;
         ++one) {
      // Every floor reads the stretch into a new object, because move() shifts a section in place
      // and a shared one would be shifted again by each floor.
      last = new QZLevelSectionData;
      const size_t before = problems.size();
      QZLevelSectionData::innerFields().read(*one, *last, problems);
      if (problems.size() > before) problems.locate(before, ".sec[" + one.key().asString() + "]");
      // Set after the read, so values from the row cannot replace them. With an offset of (0,
      // 600), floor 0 stays in place and floor 2 moves by (0, 1200).
      last->type = SECTION_DATA;
      last->next = 1;
      last->move(floor_offset * static_cast<float>(floor));
      sections.push_back(last);
    }
  // Marks the end of the chain. This goes through last because sections holds const references;
  // last is null if no section was built.
  if (last) last->next = 0;
}
