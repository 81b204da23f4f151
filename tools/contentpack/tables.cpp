/*
 * Collects the game's data tables from JSON files, completes and checks their rows, and writes
 * them as enciphered compact JSON. The constructor first merges the files of each table and those
 * of the fighters through add(), which fills in defaults and turns names of flags into numbers.
 * Ids are checked only after that, as rows that clash can come from different files. Missing rows
 * for loot follow if there are no problems. Later put() and replace() change the tables in memory,
 * and write() turns their state at that time into files.
 */
#include "tools/contentpack/tables.h"

#include <json/reader.h>
#include <json/writer.h>

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <set>
#include <span>
#include <stdexcept>

#include "Classes/data/data_table.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "tools/contentpack/files/parts.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

// Tables that share their ids, since the game finds items by id alone.
constexpr const char* kThings[] = {"item",  "equip",     "karma",    "magic",    "forge",
                                   "stone", "aura_ball", "pet_pill", "pet_equip"};  // items that a bag can hold
constexpr const char* kOthers[] = {"compose",   "initiative_skill",  "passive_skill", "pet",
                                   "pet_skill", "pet_passive_skill", "taoism"};

bool isThing(const std::string& table) { return std::ranges::find(kThings, table) != std::end(kThings); }
bool isFoundById(const std::string& table) {
  return isThing(table) || std::ranges::find(kOthers, table) != std::end(kOthers);
}

constexpr const char* kUsual = "usual";  // the row with default values of a file

/// Returns the complete row: its own values, the defaults of its file, its name as the id, and the type of its table.
Json::Value complete(int type, const std::string& name, const Json::Value& own, const Json::Value& usual) {
  // A place is an array of levels. It is passed through as it is: its levels get neither defaults
  // nor an id or type here.
  if (!own.isObject()) return own;
  Json::Value row = usual;
  // atoi() gives 0 for a name that doesn't start with a number; then the id has to come from the
  // defaults or the row itself.
  if (const int id = std::atoi(name.c_str())) row["id"] = id;
  if (type != NO_DATA) row["type"] = type;
  // Own values come last so that they win over everything set before, even the id and type. With
  // the defaults {"a": 1, "b": 2}, the row "1001": {"b": 3} gets a 1, b 3 and id 1001.
  for (const std::string& column : own.getMemberNames()) row[column] = own[column];
  if (!row.isMember("boudings")) return row;
  // A null box turns into the array 0, -9999, 0, 0, as append() makes an array of null. Each frame
  // thus keeps its place in the list, and the count below includes the frames without a box.
  for (Json::Value& box : row["boudings"])  // hit boxes of a bullet for each frame; null: none
    if (box.isNull())
      for (const int side : {0, -9999, 0, 0}) box.append(side);
  row["boudingCount"] = row["boudings"].size();
  return row;
}

// --- Names of flags. The game reads numbers instead.

struct Flag {
  std::string_view name;
  unsigned value;
};
using B = QZBulletObj;
constexpr Flag kAbilities[] = {{"TOUCHES_NOBODY", B::TOUCHES_NOBODY},
                               {"INTERRUPTS", B::INTERRUPTS},
                               {"SUCKS_BLOOD", B::SUCKS_BLOOD},
                               {"INVISIBLE", B::INVISIBLE},
                               {"HARMLESS", B::HARMLESS},
                               {"DRAGS_BACK", B::DRAGS_BACK},
                               {"FOLLOWS_LAUNCHER", B::FOLLOWS_LAUNCHER},
                               {"BOOMERANG", B::BOOMERANG},
                               {"TRACKS", B::TRACKS},
                               {"FADES_IN", B::FADES_IN},
                               {"FADES_OUT", B::FADES_OUT},
                               {"SCALES", B::SCALES},
                               {"MELEE", B::MELEE},
                               {"REPORTS_ALL_TESTS", B::REPORTS_ALL_TESTS},
                               {"OUTLIVES_FLIGHT", B::OUTLIVES_FLIGHT},
                               {"ENDS_WITH_COLLISION", B::ENDS_WITH_COLLISION},
                               {"STANDS_STILL", B::STANDS_STILL},
                               {"CURVES", B::CURVES},
                               {"BOUNCES", B::BOUNCES},
                               {"CHANCE_BUFF_BY_DAMAGE", B::CHANCE_BUFF_BY_DAMAGE},
                               {"CHANCE_BUFF", B::CHANCE_BUFF},
                               {"SIPHONS_MANA", B::SIPHONS_MANA},
                               {"CHANCE_BUFF_TOO", B::CHANCE_BUFF_TOO},
                               {"BINDS", B::BINDS},
                               {"IS_LAUNCHERS_BODY", B::IS_LAUNCHERS_BODY},
                               {"FLIES_BY_ACTIONS", B::FLIES_BY_ACTIONS}};
constexpr Flag kImpulses[] = {{"VECTOR", QZImpulse::VECTOR},
                              {"AWAY", QZImpulse::AWAY},
                              {"AWAY_UPRIGHT", QZImpulse::AWAY_UPRIGHT},
                              {"AWAY_SIDEWAYS", QZImpulse::AWAY_SIDEWAYS},
                              {"TO_ORIGIN", QZImpulse::TO_ORIGIN},
                              {"MIRROR_X", QZImpulse::MIRROR_X},
                              {"MIRROR_Y", QZImpulse::MIRROR_Y},
                              {"CANCEL_LAST", QZImpulse::CANCEL_LAST},
                              {"STOP", QZImpulse::STOP}};
constexpr struct {
  const char* name;
  std::span<const Flag> flags;
  bool hasPositions;  // contains the positions of the flags' bits, not their values
} kFlagColumns[] = {
    {"bulletType", kAbilities, true}, {"specialFactors", kAbilities, true}, {"impulse_type", kImpulses, false}};

/// Replaces the names of flags in a row by numbers. Returns the problem with the first unknown name, or an empty text.
std::string replaceFlags(Json::Value& row) {
  if (!row.isObject()) return "";
  for (const auto& [column, flags, hasPositions] : kFlagColumns) {
    if (!row.isMember(column)) continue;
    for (Json::Value& value : row[column]) {
      if (!value.isString()) continue;
      const auto flag = std::ranges::find(flags, value.asString(), &Flag::name);
      if (flag == flags.end()) return std::string(column) + ": there is no flag " + value.asString();
      // For a flag with the value 8, a column with positions gets 3, the number of zero bits below
      // it. This fits only flags with a single bit; impulses keep their values.
      value = hasPositions ? static_cast<unsigned>(std::countr_zero(flag->value)) : flag->value;
    }
  }
  return "";
}

/// Returns the name of a level: its id, or the name of its place if the id is missing.
std::string nameOf(const Json::Value& level, const std::string& place) {
  // add() and put() file levels under this name, and forEachRow() passes it on, so placeOf() finds
  // the file of a single level.
  return level.isObject() && level["id"].isUInt() ? level["id"].asString() : place;
}

/// Checks rows one after the other, and remembers their ids.
class RowCheck {
 public:
  /// Returns the problem, or an empty text.
  std::string check(const DataTable& table, const Json::Value& row) {
    if (!row.isObject()) return "must be an object";
    if (!row["id"].isUInt()) return "id: must be a whole number";
    // complete() has filled in the type, unless the row sets its own or is a level of a place.
    if (table.rowType == RowType::said && row["type"] != table.type)
      return "type: must be " + std::to_string(table.type) + ", or the game takes it for something else";
    // Tables found by id alone share the entry "", the others have one each. So an item and a pet
    // can't both have the id 5, but an item and an enemy can. emplace() keeps the first owner,
    // which the message names.
    const auto [at, fresh] = owners_[isFoundById(table.name) ? "" : table.name].emplace(row["id"].asUInt(), table.name);
    return fresh ? "" : "id: " + row["id"].asString() + " is taken in " + at->second;
  }

 private:
  // by table; tables with shared ids use the same entry
  std::map<std::string, std::map<unsigned, std::string>> owners_;
};

}  // namespace

Json::Value parse(const std::string& text, const std::string& file, Problems& problems) {
  Json::CharReaderBuilder builder;
  // By default the parser would accept both: the last of two equal keys would win, and text after
  // the end of the value would be ignored.
  builder["rejectDupKeys"] = builder["failIfExtra"] = true;
  builder["collectComments"] = false;  // otherwise comments would be written, too
  const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
  Json::Value value;
  std::string errors;
  if (reader->parse(text.data(), text.data() + text.size(), &value, &errors)) return value;
  // A problem takes one line, but the parser spreads its messages over several.
  std::replace(errors.begin(), errors.end(), '\n', ' ');
  problems.push_back(file + ": " + errors);
  return {};
}

void checkKeys(const Json::Value& object, std::initializer_list<std::string_view> known) {
  for (const std::string& key : object.getMemberNames())
    if (std::ranges::find(known, key) == known.end()) throw std::runtime_error(key + ": is no key of this object");
}

void writeEnciphered(const Output& output, const std::string& name, const std::string& text, const std::string& key) {
  const auto bytes = qzDesEncrypt(key, text, DES_TEXT);
  if (!bytes) throw std::runtime_error("the data key needs 8 characters");
  output.write("database/" + name + ".sdb", *bytes);
}

Tables::Tables(const std::string& content, Problems& problems) : folder_(content + "/tables") {
  for (const DataTable& kind : dataTables()) {
    // The entry is made even if a table has no files, so has() knows all names of the game before
    // the parts of fighters are added.
    tables_[kind.name].type = kind.rowType == RowType::said ? kind.type : NO_DATA;
    for (const std::string& file : partsOf(folder_ + "/" + kind.name + ".json")) addFile(kind.name, file, problems);
  }
  for (const fs::path& file : filesIn(content + "/fighters", ".json")) addFighters(file, problems);
  RowCheck check;
  for (const DataTable& kind : dataTables())
    forEachRow(kind.name, [&](const std::string& name, const Json::Value& row) {
      if (const std::string wrong = check.check(kind, row); !wrong.empty())
        problems.push_back(problem(kind.name, name, wrong));
    });
  // Both tables/NAME.json and the folder tables/NAME have the stem NAME, which must be a table; a
  // misspelt name would otherwise go unnoticed.
  for (const char* extension : {".json", ""})
    for (const fs::path& file : filesIn(folder_, extension))
      if (!tables_.contains(file.stem())) problems.push_back(file.string() + ": the game has no such table");
  // The code below reads ids with asUInt(), which throws for a text, so it needs rows that passed
  // the check. Problems that the caller's list had before also end it here.
  if (!problems.empty()) return;
  std::set<unsigned> missing = things();
  for (const Json::Value& row : (*this)["loot"]) missing.erase(row["id"].asUInt());
  for (const unsigned id : missing) addLoot(id);
}

void Tables::addFile(const std::string& name, const std::string& file, Problems& problems) {
  const size_t before = problems.size();
  const Json::Value rows = parse(readFile(file), file, problems);
  // A file with just null is valid JSON, so only the number of problems tells whether parsing
  // failed.
  if (problems.size() == before) add(name, rows, file, problems);
}

void Tables::addFighters(const std::string& file, Problems& problems) {
  const size_t before = problems.size();
  const Json::Value parts = parse(readFile(file), file, problems);
  if (problems.size() > before) return;
  if (!parts.isObject()) {
    problems.push_back(file + ": must be an object of tables");
    return;
  }
  for (const std::string& name : parts.getMemberNames())
    if (has(name))
      add(name, parts[name], file, problems);
    else
      problems.push_back(file + ": " + name + ": the game has no such table");
}

void Tables::add(const std::string& name, const Json::Value& rows, const std::string& file, Problems& problems) {
  Table& table = tables_[name];
  if (!rows.isObject() || !rows.get(kUsual, Json::objectValue).isObject()) {
    problems.push_back(file + ": must be an object of rows");
    return;
  }
  for (const std::string& key : rows.getMemberNames()) {
    if (key == kUsual) continue;
    Json::Value row = complete(table.type, key, rows[key], rows[kUsual]);
    if (const std::string wrong = replaceFlags(row); !wrong.empty())
      problems.push_back(file + ": " + key + ": " + wrong);
    if (row.isArray())
      for (const Json::Value& level : row) table.files[nameOf(level, key)] = file;
    // The first file with a row wins. Two arrays under the same name are joined, so several files
    // can add levels to one place; all other duplicates are problems.
    if (!table.rows.isMember(key)) {
      table.rows[key] = row, table.files[key] = file;
    } else if (row.isArray() && table.rows[key].isArray()) {  // further levels of a place
      for (const Json::Value& level : row) table.rows[key].append(level);
    } else {
      problems.push_back(file + ": " + key + ": is taken in " + table.files[key]);
    }
  }
}

std::set<unsigned> Tables::things() const {
  std::set<unsigned> ids;
  forEachThing([&](const std::string&, const std::string&, unsigned id) { ids.insert(id); });
  return ids;
}

void Tables::forEachThing(
    const std::function<void(const std::string& table, const std::string& name, unsigned id)>& visit) const {
  for (const char* table : kThings)
    forEachRow(table, [&](const std::string& name, const Json::Value& row) { visit(table, name, row["id"].asUInt()); });
}

std::set<unsigned> Tables::idsOf(const std::string& table) const {
  std::set<unsigned> ids;
  forEachRow(table, [&](const std::string&, const Json::Value& row) { ids.insert(row["id"].asUInt()); });
  return ids;
}

void Tables::addLoot(unsigned thing) {
  // The row has no id column; put() passes it to complete(), which takes the id from the name.
  Json::Value row;
  row["category"] = 80, row["lifecycle"] = 30, row["value"] = 1;
  put("loot", std::to_string(thing), row, folder_ + "/loot.json");
}

void Tables::put(const std::string& table, const std::string& name, const Json::Value& row, const std::string& file) {
  auto& files = tables_[table].files;
  // emplace() keeps a file that is already known, so problems with a row from the content still
  // name its real file.
  files.emplace(name, file);
  if (row.isArray())
    for (const Json::Value& level : row) files.emplace(nameOf(level, name), file);
  Json::Value& own = tables_[table].rows[name];
  if (own.isArray()) {
    for (const Json::Value& more : row) own.append(more);
  } else if (own.isNull()) {
    // Generated rows get an id and a type, but no defaults, since "usual" belongs to a file.
    own = complete(tables_[table].type, name, row, {});
    // Keeps the rule of the constructor that each thing for the bag has a row in "loot". This goes
    // one level deep, as "loot" itself is no table of things.
    if (isThing(table) && !(*this)["loot"].isMember(own["id"].asString())) addLoot(own["id"].asUInt());
  }
}

void Tables::forEachRow(const std::string& table,
                        const std::function<void(const std::string&, const Json::Value&)>& visit) const {
  // An unknown table gives null here, which has no members, so nothing is visited. The names are
  // sorted as texts: "10" comes before "9".
  const Json::Value& rows = (*this)[table];
  for (const std::string& name : rows.getMemberNames()) {
    const Json::Value& row = rows[name];
    if (!row.isArray())
      visit(name, row);
    else
      for (const Json::Value& level : row) visit(nameOf(level, name), level);
  }
}

std::string Tables::placeOf(const std::string& table, const std::string& row) const {
  // at() throws for an unknown table. For a row without a known file, such as one that only
  // replace() added, the main file of the table is named.
  const auto& files = tables_.at(table).files;
  const auto file = files.find(row);
  return (file == files.end() ? folder_ + "/" + table + ".json" : file->second) + ": " + row;
}

const Json::Value& Tables::operator[](const std::string& name) const {
  const auto at = tables_.find(name);
  return at == tables_.end() ? Json::Value::nullSingleton() : at->second.rows;
}

void Tables::write(const Output& output, const std::string& key) const {
  Json::StreamWriterBuilder writer;
  writer["indentation"] = "";
  writer["emitUTF8"] = true;
  // These are significant digits: .1f as a double would otherwise be written as
  // 0.10000000149011612, and now becomes 0.1.
  writer["precision"] = 6;  // enough for all numbers in the content
  for (const auto& [name, table] : tables_) {
    Json::Value rows = table.rows;
    for (Json::Value& row : rows)
      if (row.isObject()) row.removeMember(kLooks);
    writeEnciphered(output, name, Json::writeString(writer, rows), key);
  }
}

}  // namespace contentpack
