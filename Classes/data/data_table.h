#pragma once
#include <span>

#include "Classes/data/obj_data.h"
#include "Classes/lib/fields.h"

/// Whether the rows of a table have a "type".
enum class RowType {
  said,  ///< a table may contain several types with the same class
  none
};

/// A table of the game: database/NAME.sdb, an object with a member for each row. The file with the record's class
/// registers it:
///   const TableOf<QZPetData> pets(13, "pet", "petDataLoader");
struct DataTable {
  using Records = std::vector<Ref<QZObjData>>;

  int place;  ///< position in the order of loading: of two records with the same type and id, the first one counts
  const char* name;
  const char* loader;  ///< the name that appears in log messages about a row
  DATA_TYPE type;      ///< the type of its records
  RowType rowType;
  void (*loadRows)(const Json::Value& rows, Records& into, Problems& problems);
  bool (*isOfItsClass)(const QZObjData& record);
};

/// Returns all tables in the order of loading.
std::span<const DataTable> dataTables();

void enterDataTable(const DataTable& table);

using LoadRecord = Ref<QZObjData> (*)(const Json::Value& row, Problems& problems);
void loadRecords(const Json::Value& rows, LoadRecord load, DataTable::Records& into, Problems& problems);

/// Reads a record. `fields` are those of the class and of the id.
template <class T>
Ref<T> loadRecord(const Json::Value& row, const Fields<T>& fields, Problems& problems) {
  Ref<T> record(new T);
  record->type = T::TABLE;
  fields.read(row, *record, problems);
  return record;
}

template <class T, RowType kType = RowType::said>
struct TableOf {
  using LoadRows = decltype(DataTable::loadRows);

  TableOf(int place, const char* name, const char* loader, LoadRows loadRows = TableOf::loadRows) {
    enterDataTable({place, name, loader, T::TABLE, kType, loadRows,
                    [](const QZObjData& record) { return dynamic_cast<const T*>(&record) != nullptr; }});
  }

 private:
  static Fields<T> type() {
    if constexpr (kType == RowType::none) return {};
    return {{"type", &T::type}};
  }
  static void loadRows(const Json::Value& rows, DataTable::Records& into, Problems& problems) {
    static const Fields<T> fields = Fields<T>{{"id", &T::id}} + type() + T::fields();
    loadRecords(
        rows, [](const Json::Value& row, Problems& found) -> Ref<QZObjData> { return loadRecord(row, fields, found); },
        into, problems);
  }
};
