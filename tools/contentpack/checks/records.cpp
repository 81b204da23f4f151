/*
 * Loads rows one at a time through the game's own table loaders and turns what those can't read
 * into problems. checkValues first does this for the rows of the data tables, then compares the
 * kind columns with the ranges in kKinds. readRecord also serves callers that want the record
 * itself.
 */
#include "tools/contentpack/checks/records.h"

#include <algorithm>

#include "Classes/data/data_table.h"
#include "tools/contentpack/checks/checks.h"

namespace contentpack {
namespace {

/// ".sec[1].name: must be a text" → "sec.1.name: must be a text"
std::string plainPlace(std::string text) {
  size_t end = std::min(text.find(": "), text.size());
  text.erase(std::remove(text.begin(), text.begin() + static_cast<long>(end), ']'),
             text.begin() + static_cast<long>(end));
  // The brackets removed above made the text shorter, so the end of the place has to be found
  // again.
  end = std::min(text.find(": "), text.size());
  std::replace(text.begin(), text.begin() + static_cast<long>(end), '[', '.');
  return text.substr(text.find_first_not_of('.'));
}

/// Columns with the kind of a row, and the valid kinds.
constexpr struct {
  const char *table, *column;
  int first, last;
} kKinds[] = {{"map_element", "map_element_type", 1, 4},
              {"mohist_organ", "mohist_organ_type", 1, 3},
              {"loot", "category", 0x10, 0x5f},
              {"equip", "equip_type", 0, 12},
              {"magic", "equip_type", 3, 3}};

}  // namespace

Ref<const QZObjData> readRecord(const std::string& table, const Json::Value& row, Problems& wrong) {
  const auto all = dataTables();
  const auto at = std::find_if(all.begin(), all.end(), [&](const DataTable& one) { return one.name == table; });
  const bool isLevel = at->type == SUBLEVEL_DATA;  // levels are in lists
  const std::string name = isLevel ? "0[0]" : "0";
  Json::Value alone;
  Json::Value& own = isLevel ? alone["0"][0] : alone["0"];
  // The row is copied, so removing kLooks leaves the caller's tables as they are.
  own = row;
  own.removeMember(kLooks);
  DataTable::Records records;
  ::Problems found;
  found.unknownKeys = true;
  at->loadRows(alone, records, found);
  // The loader's messages begin with the made-up name, which is cut off here: "0[0].sec[1].name:
  // ..." becomes ".sec[1].name: ..." before plainPlace.
  for (const std::string& text : found) wrong.push_back(plainPlace(text.substr(name.size())));
  return records.at(0);
}

void checkValues(const Tables& tables, Problems& problems) {
  for (const DataTable& table : dataTables())
    tables.forEachRow(table.name, [&](const std::string& name, const Json::Value& row) {
      Problems wrong;
      readRecord(table.name, row, wrong);
      for (const std::string& text : wrong) problems.push_back(tables.problem(table.name, name, text));
    });
  for (const auto& kinds : kKinds)
    tables.forEachRow(kinds.table, [&](const std::string& name, const Json::Value& row) {
      // A missing column counts as kind 0, which is in range for equip but is reported for the
      // other tables.
      const Json::Value kind = row.get(kinds.column, 0);
      if (kind.isInt() && (kind.asInt() < kinds.first || kind.asInt() > kinds.last))
        problems.push_back(
            tables.problem(kinds.table, name, kinds.column + (": there is no kind " + std::to_string(kind.asInt()))));
    });
}

}  // namespace contentpack
