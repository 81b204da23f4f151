#pragma once
#include <json/value.h>

#include <functional>
#include <initializer_list>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "tools/contentpack/files/output.h"

namespace contentpack {

/// Comments are allowed. Null, and a problem with its line, when it is no JSON.
Json::Value parse(const std::string& text, const std::string& file, Problems& problems);
/// Throws if the object has a key that isn't in the list.
void checkKeys(const Json::Value& object, std::initializer_list<std::string_view> known);
/// Enciphered, as database/NAME.sdb.
void writeEnciphered(const Output& output, const std::string& name, const std::string& text, const std::string& key);

/// A column of things that only the packer reads: art/things.cpp
inline constexpr const char* kLooks = "looks";

/// The game's data tables by name. Each is an object with a member for each row. Its rows lie in tables/NAME.json and
/// tables/NAME/*.json, and in the parts "NAME" of fighters/*.json. A row has only its own values. Those of most rows in
/// a file, or in a part of it, stand in a row "usual". However the rows are split, the game gets the same bytes.
class Tables {
 public:
  /// Reads all tables of a folder with content. Whatever a bag can hold may lie on the ground, too, so it gets its row
  /// in "loot".
  Tables(const std::string& content, Problems& problems);
  void write(const Output& output, const std::string& key) const;

  const Json::Value& operator[](const std::string& name) const;  ///< no rows when it is missing
  bool has(const std::string& name) const { return tables_.contains(name); }
  std::set<unsigned> things() const;  ///< the ids of all that a bag can hold
  void forEachThing(const std::function<void(const std::string& table, const std::string& name, unsigned id)>&) const;
  std::set<unsigned> idsOf(const std::string& table) const;
  /// Each with its name; the levels of a place go by their ids.
  void forEachRow(const std::string& table, const std::function<void(const std::string&, const Json::Value&)>&) const;
  /// Adds a row that follows from another file of the content, which problems with the row will name. A row that stands
  /// in the tables wins. The levels of a place are added to those that it has.
  void put(const std::string& table, const std::string& name, const Json::Value& row, const std::string& file);
  void replace(const std::string& table, const std::string& name, const Json::Value& row) {
    tables_[table].rows[name] = row;
  }
  /// What is wrong with a row, or with one of its keys: "content/tables/bullet.json: 1001: buffIDList.0: …"
  std::string problem(const std::string& table, const std::string& row, const std::string& what) const {
    return placeOf(table, row) + ": " + what;
  }
  std::string placeOf(const std::string& table, const std::string& row) const;  ///< "content/tables/bullet.json: 1001"

 private:
  void addFile(const std::string& name, const std::string& file, Problems& problems);
  /// Adds rows to a table. Problems name the file that they come from.
  void add(const std::string& name, const Json::Value& rows, const std::string& file, Problems& problems);
  void addFighters(const std::string& file, Problems& problems);
  void addLoot(unsigned thing);

  std::string folder_;
  struct Table {
    int type = 0;  // what its rows have as "type"; 0 when they have none
    Json::Value rows = Json::objectValue;
    std::map<std::string, std::string> files;  // where each row lies
  };
  std::map<std::string, Table> tables_;
};

}  // namespace contentpack
