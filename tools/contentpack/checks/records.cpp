#include "tools/contentpack/checks/records.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "tools/contentpack/checks/checks.h"

namespace contentpack {
namespace {

/// "[0].sec[1].name: must be a text" → "sec.1.name: must be a text"
std::string plainPlace(std::string text) {
  size_t end = std::min(text.find(": "), text.size());
  text.erase(std::remove(text.begin(), text.begin() + static_cast<long>(end), ']'),
             text.begin() + static_cast<long>(end));
  end = std::min(text.find(": "), text.size());
  std::replace(text.begin(), text.begin() + static_cast<long>(end), '[', '.');
  return text.substr(text.find_first_not_of('.'));
}

}  // namespace

Ref<const QZObjData> readRecord(const std::string& table, const Json::Value& row, Problems& wrong) {
  const auto all = dataTables();
  const auto at = std::find_if(all.begin(), all.end(), [&](const DataTable& one) { return one.name == table; });
  const bool isLevel = at->type == SUBLEVEL_DATA;  // these stand in lists
  const std::string name = isLevel ? "0[0]" : "0";
  Json::Value alone;
  (isLevel ? alone["0"][0] : alone["0"]) = row;
  DataTable::Records records;
  ::Problems found;
  found.unknownKeys = true;
  at->loadRows(alone, records, found);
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
}

}  // namespace contentpack
