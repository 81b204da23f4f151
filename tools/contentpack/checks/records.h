#pragma once
#include "Classes/data/obj_data.h"
#include "tools/contentpack/tables.h"

namespace contentpack {

/// Returns the record that the game reads from a row. Adds unreadable values to `wrong`, with their keys.
Ref<const QZObjData> readRecord(const std::string& table, const Json::Value& row, Problems& wrong);

template <class T>
void forEachRecord(const Tables& tables, const std::string& table,
                   const std::function<void(const std::string& row, const T& record)>& visit) {
  tables.forEachRow(table, [&](const std::string& name, const Json::Value& row) {
    Problems none;
    visit(name, static_cast<const T&>(*readRecord(table, row, none)));
  });
}

}  // namespace contentpack
