/*
 * Describes the tables of things found on maps and ties each JSON column to the member it fills. A
 * TableOf object names a table, and fields() of its record class pairs column names with member
 * pointers, sometimes with a reader or a flag as a third entry. A column without its own reader is
 * read according to the member's type, so nested records bring their own fields(). A new column
 * needs a member in the header and a row here.
 */
#include "Classes/data/levels/map_data.h"

#include "Classes/data/data_table.h"

namespace {

// The number isn't the record's DATA_TYPE: portals have 4 here, while PORTAL_DATA is 8. One can't
// stand in for the other.
const TableOf<QZPortalData> portalTable(4, "portal", "portalDataLoader");
const TableOf<QZTrapData> trapTable(17, "trap", "trapDataLoader");
const TableOf<QZLootData> lootTable(31, "loot", "lootDataLoader");
const TableOf<QZGuildIslandData> guildIslandTable(32, "guild_island", "guildIslandDataLoader");
const TableOf<QZMohistOrganData> mohistOrganTable(40, "mohist_organ", "mohistOrganDataLoader");
const TableOf<QZMapElementData> mapElementTable(41, "map_element", "mapElementDataLoader");
const TableOf<QZMapElementConfData> mapElementConfTable(42, "map_element_conf", "mapElementConfDataLoader");

/// Ignores boxes without all four values.
void readBounding(const Json::Value& from, Rect& into, Problems& problems) {
  // Anything but an array goes on to readValue, which deals with it. An array of another length,
  // such as [0, 0, 50], leaves the rectangle as it was, and is reported only if unknownKeys is
  // set.
  if (!from.isArray() || from.size() == 4)
    readValue(from, into, problems);
  else if (problems.unknownKeys)
    problems.push_back(": must have four sides");
}

}  // namespace

const Fields<QZPortalData>& QZPortalData::fields() {
  using R = QZPortalData;
  // Built on the first call and shared afterwards. As a static inside the function, it is ready
  // even if another global object asks for it while the program is still starting.
  static const Fields<R> rows{{"category", &R::category},
                              {"levelID", &R::levelID},
                              {"nextLevelID", &R::nextLevelID},
                              {"x", &R::x},
                              {"y", &R::y},
                              {"w", &R::w},
                              {"h", &R::h}};
  return rows;
}

const Fields<QZTrapData>& QZTrapData::fields() {
  using R = QZTrapData;
  // Only detect_range is marked IfPresent: a row without it keeps the 120 from the header.
  static const Fields<R> rows{{"resource_id", &R::resource_id}, {"bullet_id", &R::bullet_id},
                              {"trapType", &R::trapType},       {"directionX", &R::directionX},
                              {"directionY", &R::directionY},   {"isShowTrap", &R::isShowTrap},
                              {"rotation", &R::rotation},       {"detect_range", &R::detect_range, IfPresent}};
  return rows;
}

const Fields<QZLootData>& QZLootData::fields() {
  using R = QZLootData;
  static const Fields<R> rows{
      {"resource_id", &R::resource_id}, {"category", &R::category}, {"lifecycle", &R::lifecycle}, {"value", &R::value}};
  return rows;
}

const Fields<QZMapElementData>& QZMapElementData::fields() {
  using R = QZMapElementData;
  static const Fields<R> rows{{"resource_id", &R::resource_id},
                              {"resource_category", &R::resource_category},
                              {"map_element_type", &R::map_element_type},
                              {"l2r_test", &R::l2r_test},
                              {"r2l_test", &R::r2l_test},
                              {"u2d_test", &R::u2d_test},
                              {"d2u_test", &R::d2u_test},
                              {"direction", &R::direction},
                              {"effect_values", &R::effect_values},
                              {"bounding", &R::bounding, readBounding}};
  return rows;
}

// These records have no table of their own. They are read as parts of the `elements` column of
// QZMapElementConfData, which is why the struct has neither a TABLE nor an id.
const Fields<QZMapElementInfo>& QZMapElementInfo::fields() {
  using R = QZMapElementInfo;
  static const Fields<R> rows{
      {"element_id", &R::element_id}, {"pos", &R::pos}, {"offset", &R::offset}, {"velocity", &R::velocity}};
  return rows;
}

const Fields<QZMapElementConfData>& QZMapElementConfData::fields() {
  using R = QZMapElementConfData;
  // Both lists hold nested records: `traps` is read as QZTrapPlace and `elements` as
  // QZMapElementInfo.
  static const Fields<R> rows{{"width", &R::width}, {"traps", &R::traps}, {"elements", &R::elements}};
  return rows;
}

const Fields<QZMohistOrganData>& QZMohistOrganData::fields() {
  using R = QZMohistOrganData;
  static const Fields<R> rows{{"resource_id", &R::resource_id},
                              {"resource_category", &R::resource_category},
                              {"trigger_duration", &R::trigger_duration},
                              {"mohist_organ_type", &R::mohist_organ_type},
                              {"bounding", &R::bounding, readBounding}};
  return rows;
}

const Fields<QZGuildIslandData>& QZGuildIslandData::fields() {
  using R = QZGuildIslandData;
  static const Fields<R> rows{{"pos_x", &R::pos_x},
                              {"pos_y", &R::pos_y},
                              {"name_off_x", &R::name_off_x},
                              {"name_off_y", &R::name_off_y},
                              {"rank", &R::rank},
                              {"default_skin_id", &R::default_skin_id},
                              {"is_shine_visible", &R::is_shine_visible}};
  return rows;
}
