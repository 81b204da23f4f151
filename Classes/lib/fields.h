#pragma once
#include <functional>
#include <initializer_list>

#include "Classes/lib/json_values.h"

/// What it means that an object lacks a key.
enum Absence : uint8_t {
  ReadsZero,  ///< 0, false or an empty list; a text must be there
  IfPresent,  ///< the member keeps its default
  Required
};

/// A row of Fields: key, member, and whatever differs from the common rule.
template <class Record>
struct Field {
  template <class M>
  using Reader = void (*)(const Json::Value& from, M& into, Problems& problems);

  template <class M, class Owner>
  Field(const char* name, M Owner::*member, Absence absent = ReadsZero) : Field(name, member, &readValue<M>, absent) {
    write = [member](const Record& record) { return writeValue(record.*member); };
  }
  /// With a reader of its own. Such a row is only read.
  template <class M, class Owner>
  Field(const char* name, M Owner::*member, Reader<std::type_identity_t<M>> reader, Absence absent = ReadsZero)
      : key(name), absence(absent), read([member, reader](const Json::Value& from, Record& into, Problems& problems) {
          reader(from, into.*member, problems);
        }) {}
  /// One that the record's `finish` reads.
  Field(const char* name) : key(name) {}
  template <class Base>
  requires std::is_base_of_v<Base, Record>
  explicit Field(const Field<Base>& row)
      : key(row.key), onlyWith(row.onlyWith), absence(row.absence), read(row.read), write(row.write) {}

  const char* key;
  const char* onlyWith = nullptr;  // without this key in the object the row doesn't count
  Absence absence = ReadsZero;
  std::function<void(const Json::Value& from, Record& into, Problems& problems)> read;
  std::function<Json::Value(const Record& record)> write;
};

/// How a record stands in JSON, for both directions: a row for each member.
///   static const Fields<QZMail> rows{{"id", &QZMail::id, Required}, {"message", &QZMail::message}};
/// What rows can't say, the record's `finish(const Json::Value& row, Problems&)` does after them. A record with a
/// member `Json::Value unread` keeps there what no row names, and writes it again: a newer game may know it.
template <class Record>
class Fields {
 public:
  Fields(std::initializer_list<Field<Record>> rows) : rows_(rows) {}
  /// Rows that count only when the object has that key.
  Fields(const char* onlyWith, std::initializer_list<Field<Record>> rows) : rows_(rows) {
    for (auto& row : rows_) row.onlyWith = onlyWith;
  }
  template <class Base>
  requires(std::is_base_of_v<Base, Record> && !std::is_same_v<Base, Record>) Fields(const Fields<Base>& base) {
    for (const auto& row : base.rows()) rows_.emplace_back(row);
  }
  friend Fields operator+(Fields first, const Fields& then) {
    first.rows_.insert(first.rows_.end(), then.rows_.begin(), then.rows_.end());
    return first;
  }

  /// `absent` stands for rows that don't say: with IfPresent only what the object has is touched.
  void read(const Json::Value& from, Record& into, Problems& problems, Absence absent = ReadsZero) const {
    if (!from.isObject()) return problems.push_back(": must be an object");
    for (const auto& row : rows_) {
      if (!row.read || (row.onlyWith && !from.isMember(row.onlyWith))) continue;
      const Json::Value* value = from.find(row.key, row.key + std::strlen(row.key));
      const Absence absence = row.absence == ReadsZero ? absent : row.absence;
      if (!value && absence == IfPresent) continue;
      const size_t before = problems.size();
      if (!value && absence == Required)
        problems.push_back(": is missing");
      else
        row.read(value ? *value : Json::Value::nullSingleton(), into, problems);
      if (problems.size() > before) problems.locate(before, std::string(".") + row.key);
    }
    if constexpr (requires { into.finish(from, problems); }) into.finish(from, problems);
    if constexpr (requires { into.unread; }) into.unread = findUnread(from);
    if (problems.unknownKeys) findUnknownKeys(from, problems);
  }

  Json::Value write(const Record& record) const {
    Json::Value object(Json::objectValue);
    if constexpr (requires { record.unread; })
      if (record.unread.isObject()) object = record.unread;
    for (const auto& row : rows_)
      if (row.write) object[row.key] = row.write(record);
    return object;
  }

  const std::vector<Field<Record>>& rows() const { return rows_; }

 private:
  bool isKnown(const std::string& name) const {
    return std::any_of(rows_.begin(), rows_.end(), [&](const auto& row) { return row.key == name; });
  }
  void findUnknownKeys(const Json::Value& object, Problems& problems) const {
    for (const auto& name : object.getMemberNames())
      if (!isKnown(name)) problems.push_back("." + name + ": is no key of this record");
  }
  Json::Value findUnread(const Json::Value& object) const {
    Json::Value unread;
    for (const auto& name : object.getMemberNames())
      if (!isKnown(name)) unread[name] = object[name];
    return unread;
  }

  std::vector<Field<Record>> rows_;
};
