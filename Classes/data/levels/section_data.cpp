/*
 * Reads the sections of levels and the gangs of enemies in them. A section comes either from its
 * own table, with the gangs packed into a flat list of numbers, or from within a level's row, with
 * other column names and the gangs as nested records. Both ways fill the same class, and the
 * finish methods then clear what the chosen kind of gang or trigger doesn't use.
 */
#include "Classes/data/levels/section_data.h"

#include "Classes/data/data_table.h"

namespace {

const TableOf<QZLevelSectionData> sectionTable(3, "section", "levelSectionDataLoader");

/// Reads a flat list of gangs. A negative number ends each emitter.
void readGangs(const Json::Value& from, std::vector<QZEmitterInfo>& into, Problems& problems) {
  // This copy serves only to find the negative separators. The values themselves are read from the
  // JSON again, so that large ids aren't rounded by a float.
  std::vector<float> numbers;
  readValue(from, numbers, problems);
  // Seven numbers make up a gang: main, x, y, id, lv, num and delay. The count follows parts(),
  // whose order must match the table.
  constexpr Json::ArrayIndex kParts = std::tuple_size_v<decltype(QZEnemyGangInfo().parts())>;
  // The step of this loop skips the separator. With [1, 300, 200, 438, 5, 2, 0, -1], the inner
  // loop reads one gang, stops at index 7, and the list ends at 8. A separator without gangs
  // before it gives an empty emitter, so the emitters keep their positions.
  for (Json::ArrayIndex i = 0; i < numbers.size(); ++i) {
    QZEmitterInfo& emitter = into.emplace_back();
    // Only the first number of a gang, `main`, is tested. A negative x or y therefore doesn't end
    // the emitter.
    for (; i < numbers.size() && numbers[i] >= 0; i += kParts)
      json_values::readParts(from, i, emitter.emplace_back(), problems);
  }
}

}  // namespace

const Fields<QZEnemyGangInfo>& QZEnemyGangInfo::fields() {
  using G = QZEnemyGangInfo;
  static const Fields<G> rows{{"gang_type", &G::gang_type},
                              {"emit_effect_type", &G::emit_effect_type},
                              {"run_away_sec_idx", &G::run_away_sec_idx, IfPresent},
                              {"run_away_hp_percent", &G::run_away_hp_percent},
                              {"run_away_time", &G::run_away_time, IfPresent},
                              {"num", &G::num},
                              {"random_enemy_id_list", &G::random_enemy_id_list},
                              {"id", &G::id},
                              {"lv", &G::lv},
                              {"main", &G::main},
                              {"x", &G::x},
                              {"y", &G::y},
                              {"delay", &G::delay},
                              {"invasion_gap_secs", &G::invasion_gap_secs, IfPresent}};
  return rows;
}

// Needs the columns to be read first, since gang_type decides what remains. Types 1 and 3 keep the
// random list, type 2 keeps neither list nor enemy, and other types keep the fixed enemy.
void QZEnemyGangInfo::finish(const Json::Value& row, Problems&) {
  if (gang_type == 1 || gang_type == 3) {
    id = 0;
    main = false;
    // The member is unsigned, so -1 becomes its largest value. That keeps a missing number apart
    // from a 0 in the row.
    if (!row.isMember("num")) num = -1;
  } else {
    random_enemy_id_list.clear();
    if (gang_type == 2) id = lv = num = 0;
  }
}

const Fields<QZLevelSectionData>& QZLevelSectionData::fields() {
  using S = QZLevelSectionData;
  static const Fields<S> rows{{"x", &S::x},
                              {"y", &S::y},
                              {"w", &S::w},
                              {"h", &S::h},
                              {"guide_tip_type", &S::guide_tip_type},
                              {"next_section_id", &S::next},
                              {"trigger_orientation", &S::trigger_orientation},
                              {"trigger_position", &S::trigger_position},
                              {"gangs", &S::emitters, readGangs}};
  return rows;
}

// The names differ from the members here: "x" fills the trigger position, "max" fills w, and
// "wave" holds the gangs. The member x isn't filled and stays -1.
const Fields<QZLevelSectionData>& QZLevelSectionData::innerFields() {
  using S = QZLevelSectionData;
  static const Fields<S> rows{{"guide_tip_type", &S::guide_tip_type, IfPresent},
                              {"x", &S::trigger_position},
                              {"y", &S::y, IfPresent},
                              {"x_distance_away_trigger_pos", &S::x_distance_away_trigger_pos, IfPresent},
                              {"enemy_undragable", &S::enemy_undragable},
                              {"plus_role_lv", &S::plus_role_lv},
                              {"max", &S::w},
                              {"h", &S::h, IfPresent},
                              {"consider_endlss", &S::consider_endlss},
                              {"wave", &S::emitters}};
  return rows;
}

void QZLevelSectionData::finish(const Json::Value&, Problems&) {
  // Must happen before move: a trigger at -1 moved by 1000 would be at 999 and look valid.
  if (trigger_position < 0) emitters.clear();
}

void QZLevelSectionData::move(Point way) {
  trigger_position += way.x;
  // For a section read with innerFields, w holds "max", a coordinate and not a width, so it moves
  // too.
  w += way.x;
  y += way.y;
  for (QZEmitterInfo& emitter : emitters)
    for (QZEnemyGangInfo& gang : emitter) gang.x += way.x, gang.y += way.y;
}
