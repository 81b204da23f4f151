#pragma once
#include <span>

#include "Classes/data/obj_data.h"
#include "Classes/lib/json_values.h"

/// A table that the game reads: database/NAME.sdb, an object with a member for each row.
struct DataTable {
  using Records = std::vector<Ref<QZObjData>>;

  const char* name;
  const char* loader;  ///< whom the log blames for a row
  DATA_TYPE type;      ///< what its records are
  void (*loadRows)(const Json::Value& rows, Records& into, Problems& problems);
  bool (*isOfItsClass)(const QZObjData& record);
};

/// All of them, in the order of loading.
std::span<const DataTable> dataTables();
