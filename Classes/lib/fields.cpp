/*
 * Walks the rows for all record types, reaching each member through its stored position and
 * leaving its real type to the row's function pointers. read fills a record, write goes the other
 * way, and isKnown decides which keys are reported or kept as unread.
 */
#include "Classes/lib/fields.h"

#include <algorithm>
#include <cstring>

void FieldRows::add(const Row& row, const char* onlyWith) {
  rows_.push_back(row);
  rows_.back().onlyWith = onlyWith;
}

void FieldRows::add(const FieldRows& others) { rows_.insert(rows_.end(), others.rows_.begin(), others.rows_.end()); }

void FieldRows::read(const Json::Value& from, AnyRecord& into, Problems& problems, Absence absent) const {
  for (const Row& row : rows_) {
    if (!row.read || (row.onlyWith && !from.isMember(row.onlyWith))) continue;
    const Json::Value* value = from.find(row.key, row.key + std::strlen(row.key));
    // ReadsZero is also the default of a row, so it yields to the caller's choice; the other two
    // win over it.
    const Absence absence = row.absence == ReadsZero ? absent : row.absence;
    if (!value && absence == IfPresent) continue;
    // Problems added from here on belong to this row, so only they are located under its key.
    const size_t before = problems.size();
    if (!value && absence == Required)
      problems.push_back(": is missing");
    else
      row.read(row.ownReader, value ? *value : Json::Value::nullSingleton(), &(into.*row.member), problems);
    if (problems.size() > before) problems.locate(before, std::string(".") + row.key);
  }
}

void FieldRows::write(const AnyRecord& record, Json::Value& object) const {
  for (const Row& row : rows_)
    if (row.write) object[row.key] = row.write(&(record.*row.member));
}

// Rows without a reader count too, as do those whose onlyWith key is absent.
bool FieldRows::isKnown(const std::string& name) const {
  return std::any_of(rows_.begin(), rows_.end(), [&](const Row& row) { return row.key == name; });
}

void FieldRows::findUnknownKeys(const Json::Value& object, Problems& problems) const {
  for (const auto& name : object.getMemberNames())
    if (!isKnown(name)) problems.push_back("." + name + ": is no key of this record");
}

Json::Value FieldRows::findUnread(const Json::Value& object) const {
  Json::Value unread;
  for (const auto& name : object.getMemberNames())
    if (!isKnown(name)) unread[name] = object[name];
  return unread;
}
