#pragma once
#include <initializer_list>

#include "Classes/lib/json_values.h"

/// Selects the result if a key is missing.
enum Absence : uint8_t {
  ReadsZero,  ///< 0, false or an empty list; a missing text or record is an error
  IfPresent,  ///< the member keeps its value
  Required
};

/// Stands for any record class: each row knows the real type.
struct AnyRecord {};

/// The code that the rows of all records share. It doesn't depend on the record, since it would otherwise be compiled
/// for hundreds of records.
class FieldRows {
 public:
  using OwnReader = void (*)();

  struct Row {
    const char* key;
    Absence absence = ReadsZero;
    const char* onlyWith = nullptr;     ///< the row only applies if the object has this key
    char AnyRecord::*member = nullptr;  ///< the member's position in the record
    OwnReader ownReader = nullptr;      ///< reads the member's type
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

/// A row of Fields: key, member, and options.
template <class Record>
struct Field : FieldRows::Row {
  template <class M>
  using Reader = void (*)(const Json::Value& from, M& into, Problems& problems);

  template <class M, class Owner>
  Field(const char* key, M Owner::*member, Absence absence = ReadsZero) : Field(key, member, &readValue<M>, absence) {
    write = [](const void* value) { return writeValue(*static_cast<const M*>(value)); };
  }
  /// A row with a reader function of its own. Such a member is only read, never written.
  template <class M, class Owner>
  Field(const char* key, M Owner::*member, Reader<std::type_identity_t<M>> reader, Absence absence = ReadsZero)
      : Row{key, absence} {
    const M Record::*own = member;  // the member may have another position in a base class
    this->member = reinterpret_cast<char AnyRecord::*>(const_cast<M Record::*>(own));
    ownReader = reinterpret_cast<FieldRows::OwnReader>(reader);
    read = [](FieldRows::OwnReader own, const Json::Value& from, void* into, Problems& problems) {
      reinterpret_cast<Reader<M>>(own)(from, *static_cast<M*>(into), problems);
    };
  }
  /// A key that the record's `finish` reads.
  Field(const char* key) : Row{key} {}
  /// A row of a base class.
  template <class Base>
  Field(const Row& row, const Base*) : Row(row) {
    char Record::*own = reinterpret_cast<char Base::*>(row.member);
    member = reinterpret_cast<char AnyRecord::*>(own);
  }
};

/// Describes a record's JSON, for reading and writing: one row for each member.
///   static const Fields<QZMailObj> rows{{"id", &QZMailObj::id, Required}, {"is_user", &QZMailObj::isUser}};
/// Afterwards the record's `finish(const Json::Value& row, Problems&)` is called, if it has one. A member `Json::Value
/// unread` keeps the keys without a row, and they are written again: a newer version of the game may need them.
template <class Record>
class Fields : public FieldRows {
 public:
  Fields(std::initializer_list<Field<Record>> rows) : Fields(nullptr, rows) {}
  /// Rows that only apply if the object has the key `onlyWith`.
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

  /// `absent` applies to rows that don't define it themselves. With IfPresent, members without a key stay as they are.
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
