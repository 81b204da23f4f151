/*
 * Collects the tables that static objects in other files register, sorted by their place, and
 * turns the rows of a table into records. Registration has to be over before someone keeps the
 * span from dataTables(), because an insertion can move the entries.
 */
#include "Classes/data/data_table.h"

#include <algorithm>

namespace {

std::vector<DataTable>& tables() {
  // Being local, the list is created at its first use, even when a static object of another file
  // registers before this file's own are initialised.
  static std::vector<DataTable> all;
  return all;
}

}  // namespace

std::span<const DataTable> dataTables() { return tables(); }

void enterDataTable(const DataTable& table) {
  // The order in which files initialise their statics isn't fixed, so the place decides. A table
  // with an equal place goes behind the earlier one.
  const auto next = std::upper_bound(tables().begin(), tables().end(), table.place,
                                     [](int place, const DataTable& other) { return place < other.place; });
  tables().insert(next, table);
}

void loadRecords(const Json::Value& rows, LoadRecord load, DataTable::Records& into, Problems& problems) {
  for (auto row = rows.begin(); row != rows.end(); ++row) {
    const size_t before = problems.size();
    into.push_back(load(*row, problems));
    if (problems.size() > before) problems.locate(before, row.name());
  }
}
