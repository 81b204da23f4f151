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

/// Parses JSON with comments. Returns null and adds a problem with the line if it isn't valid.
Json::Value parse(const std::string& text, const std::string& file, Problems& problems);
/// Throws if the object has a key that isn't in the list.
void checkKeys(const Json::Value& object, std::initializer_list<std::string_view> known);
/// Writes the encrypted text as database/NAME.sdb.
void writeEnciphered(const Output& output, const std::string& name, const std::string& text, const std::string& key);

/// The column with the look of an item, which only the packer uses. art/things.cpp explains its format.
inline constexpr const char* kLooks = "looks";

/// The game's data tables by name. Each is an object with a member for each row. The rows are in tables/NAME.json and
/// tables/NAME/*.json, and in the parts "NAME" of fighters/*.json. A row only contains its own values; defaults for the
/// rows of a file, or of a part, are in a row "usual". Apart from that, it doesn't matter which file has a row.
class Tables {
 public:
  /// Reads all tables in a content folder. Everything that a bag can hold can also be on the ground, so it gets a row
  /// in "loot".
  Tables(const std::string& content, Problems& problems);
  void write(const Output& output, const std::string& key) const;

  const Json::Value& operator[](const std::string& name) const;  ///< empty if there is no such table
  bool has(const std::string& name) const { return tables_.contains(name); }
  std::set<unsigned> things() const;  ///< returns the ids of all items that a bag can hold
  void forEachThing(const std::function<void(const std::string& table, const std::string& name, unsigned id)>&) const;
  std::set<unsigned> idsOf(const std::string& table) const;
  /// Calls the function for each row with its name; the name of a level in a place is its id.
  void forEachRow(const std::string& table, const std::function<void(const std::string&, const Json::Value&)>&) const;
  /// Adds a generated row. `file` is named in problems with the row. An existing row wins; the levels of a place are
  /// added to existing ones.
  void put(const std::string& table, const std::string& name, const Json::Value& row, const std::string& file);
  void replace(const std::string& table, const std::string& name, const Json::Value& row) {
    tables_[table].rows[name] = row;
  }
  /// Returns a problem with a row, or with one of its keys: "content/tables/bullet.json: 1001: buffIDList.0: …"
  std::string problem(const std::string& table, const std::string& row, const std::string& what) const {
    return placeOf(table, row) + ": " + what;
  }
  /// For example "content/tables/bullet.json: 1001"
  std::string placeOf(const std::string& table, const std::string& row) const;

 private:
  void addFile(const std::string& name, const std::string& file, Problems& problems);
  /// Adds rows to a table. Problems name the file that they come from.
  void add(const std::string& name, const Json::Value& rows, const std::string& file, Problems& problems);
  void addFighters(const std::string& file, Problems& problems);
  void addLoot(unsigned thing);

  std::string folder_;
  struct Table {
    int type = 0;  // value of "type" in its rows; 0: none
    Json::Value rows = Json::objectValue;
    std::map<std::string, std::string> files;  // file of each row
  };
  std::map<std::string, Table> tables_;
};

}  // namespace contentpack
