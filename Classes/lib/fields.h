#pragma once
#include <initializer_list>

#include "Classes/lib/json_values.h"

/// What it means that an object lacks a key.
enum Absence : uint8_t {
  ReadsZero,  ///< 0, false or an empty list; a text must be there
  IfPresent,  ///< the member keeps its default
  Required
};

/// Its own rows know which.
struct AnyRecord {};

/// What is the same for the rows of all records. There are thousands of rows and hundreds of records: so only this much
/// is compiled for each.
class FieldRows {
 public:
  using OwnReader = void (*)();

  struct Row {
    const char* key;
    Absence absence = ReadsZero;
    const char* onlyWith = nullptr;     ///< without this key in the object the row doesn't count
    char AnyRecord::*member = nullptr;  ///< where it begins
    OwnReader ownReader = nullptr;      ///< `read` knows its type
    void (*read)(OwnReader own, const Json::Value& from, void* member, Problems& problems) = nullptr;
    Json::Value (*write)(const void* member) = nullptr;
  };

 protected:
  void add(const Row& row, const char* onlyWith = nullptr);
  void add(const FieldRows& others);
  void read(const Json::Value& from, AnyRecord& into, Problems& problems, Absence absent) const;
  void write(const AnyRecord& record, Json::Value& object) const;
  bool isKnown(const std::string& name) const;
  void findUnknownKeys(const Json::Value& object, Problems& problems) const;
  Json::Value findUnread(const Json::Value& object) const;

  std::vector<Row> rows_;
};

/// A row of Fields: key, member, and whatever differs from the common rule.
template <class Record>
struct Field : FieldRows::Row {
  template <class M>
  using Reader = void (*)(const Json::Value& from, M& into, Problems& problems);

  template <class M, class Owner>
  Field(const char* key, M Owner::*member, Absence absence = ReadsZero) : Field(key, member, &readValue<M>, absence) {
    write = [](const void* value) { return writeValue(*static_cast<const M*>(value)); };
  }
  /// With a reader of its own. Such a row is only read.
  template <class M, class Owner>
  Field(const char* key, M Owner::*member, Reader<std::type_identity_t<M>> reader, Absence absence = ReadsZero)
      : Row{key, absence} {
    const M Record::*own = member;  // in a base it may begin elsewhere
    this->member = reinterpret_cast<char AnyRecord::*>(const_cast<M Record::*>(own));
    ownReader = reinterpret_cast<FieldRows::OwnReader>(reader);
    read = [](FieldRows::OwnReader own, const Json::Value& from, void* into, Problems& problems) {
      reinterpret_cast<Reader<M>>(own)(from, *static_cast<M*>(into), problems);
    };
  }
  /// One that the record's `finish` reads.
  Field(const char* key) : Row{key} {}
  /// A base's.
  template <class Base>
  Field(const Row& row, const Base*) : Row(row) {
    char Record::*own = reinterpret_cast<char Base::*>(row.member);
    member = reinterpret_cast<char AnyRecord::*>(own);
  }
};

/// How a record stands in JSON, for both directions: a row for each member.
///   static const Fields<QZMail> rows{{"id", &QZMail::id, Required}, {"message", &QZMail::message}};
/// What rows can't say, the record's `finish(const Json::Value& row, Problems&)` does after them. A record with a
/// member `Json::Value unread` keeps there what no row names, and writes it again: a newer game may know it.
template <class Record>
class Fields : public FieldRows {
 public:
  Fields(std::initializer_list<Field<Record>> rows) : Fields(nullptr, rows) {}
  /// Rows that count only when the object has that key.
  Fields(const char* onlyWith, std::initializer_list<Field<Record>> rows) {
    for (const Row& row : rows) add(row, onlyWith);
  }
  template <class Base>
  requires(std::is_base_of_v<Base, Record> && !std::is_same_v<Base, Record>) Fields(const Fields<Base>& base) {
    for (const Row& row : base.rows()) add(Field<Record>(row, static_cast<const Base*>(nullptr)), row.onlyWith);
  }
  friend Fields operator+(Fields first, const Fields& then) {
    first.add(then);
    return first;
  }

  /// `absent` stands for rows that don't say: with IfPresent only what the object has is touched.
  void read(const Json::Value& from, Record& into, Problems& problems, Absence absent = ReadsZero) const {
    if (!from.isObject()) return problems.push_back(": must be an object");
    FieldRows::read(from, reinterpret_cast<AnyRecord&>(into), problems, absent);
    if constexpr (requires { into.finish(from, problems); }) into.finish(from, problems);
    if constexpr (requires { into.unread; }) into.unread = findUnread(from);
    if (problems.unknownKeys) findUnknownKeys(from, problems);
  }

  Json::Value write(const Record& record) const {
    Json::Value object(Json::objectValue);
    if constexpr (requires { record.unread; })
      if (record.unread.isObject()) object = record.unread;
    FieldRows::write(reinterpret_cast<const AnyRecord&>(record), object);
    return object;
  }

  const std::vector<Row>& rows() const { return rows_; }
};
