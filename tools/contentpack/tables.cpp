#include "tools/contentpack/tables.h"

#include <json/reader.h>
#include <json/writer.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <memory>
#include <set>
#include <stdexcept>

#include "Classes/lib/ciphers/cipher.h"
#include "tools/contentpack/files/parts.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

/// Rows that are found by their id alone; no two of them may share one. A bag holds things.
enum Finding { BY_TABLE, BY_ID, THING };
constexpr int kNoType = 0;  // its rows carry none

struct Kind {
  const char* name;
  int type;  // what each of its rows has as "type"
  Finding finding = BY_TABLE;
};

constexpr Kind kKinds[] = {{"role", 1},
                           {"enemy", 2},
                           {"bullet", 4},
                           {"loot", 5},
                           {"level", 6},
                           {"section", 7},
                           {"portal", 8},
                           {"trap", 9},
                           {"buff", kNoType},
                           {"item", 11, THING},
                           {"equip", 12, THING},
                           {"karma", 12, THING},
                           {"magic", 12, THING},
                           {"forge", 13, THING},
                           {"compose", 14, BY_ID},
                           {"initiative_skill", 15, BY_ID},
                           {"passive_skill", 16, BY_ID},
                           {"pet", kNoType, BY_ID},
                           {"pet_skill", 18, BY_ID},
                           {"pet_passive_skill", 18, BY_ID},
                           {"stone", 19, THING},
                           {"guide_sequence", 20},
                           {"guide_step", 21},
                           {"enemy_skill_desc", 22},
                           {"role_skill_desc", 23},
                           {"aura_ball", 24, THING},
                           {"sublevel", kNoType},
                           {"pet_pill", 26, THING},
                           {"pet_equip", 27, THING},
                           {"role_suit", 28},
                           {"suit_effect", 29},
                           {"suit_skill", 30},
                           {"guildtown_building", 32},
                           {"guild_island", 33},
                           {"welfare_advertise", 34},
                           {"extra_tip", 35},
                           {"taoism", 36, BY_ID},
                           {"item_illustrated", 37},
                           {"mission", 38},
                           {"mohist_organ", 39},
                           {"map_element", 40},
                           {"map_element_conf", 41},
                           {"lottery", 42},
                           {"gameobj_common_skill", 43},
                           {"artifactinfo", 44}};

/// The text without its "//" comments and the blanks between its words.
std::string compact(std::string_view text) {
  std::string result;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text.substr(i, 2) == "//") {
      i = std::min(text.find('\n', i), text.size());
    } else if (text[i] == '"') {
      size_t end = i + 1;
      while (end < text.size() && text[end] != '"') end += text[end] == '\\' ? 2 : 1;
      result += text.substr(i, end - i + 1);
      i = end;
    } else if (!std::isspace(static_cast<unsigned char>(text[i]))) {
      result += text[i];
    }
  }
  return result;
}

/// The levels of a place go by their ids.
std::string nameOf(const Json::Value& level, const std::string& place) {
  return level.isObject() && level["id"].isUInt() ? level["id"].asString() : place;
}

/// Looks at one row after the other, and remembers whose ids are taken.
class RowCheck {
 public:
  /// What is wrong; empty when nothing is.
  std::string check(const Kind& kind, const Json::Value& row) {
    if (!row.isObject()) return "must be an object";
    if (!row["id"].isUInt()) return "id: must be a whole number";
    if (kind.type != kNoType && row["type"] != kind.type)
      return "type: must be " + std::to_string(kind.type) + ", or the game takes it for something else";
    const auto [at, fresh] = owners_[kind.finding == BY_TABLE ? kind.name : ""].emplace(row["id"].asUInt(), kind.name);
    return fresh ? "" : "id: " + row["id"].asString() + " is taken in " + at->second;
  }

 private:
  std::map<std::string, std::map<unsigned, std::string>> owners_;  // by table; all that are found by id together
};

}  // namespace

Json::Value parse(const std::string& text, const std::string& file, Problems& problems) {
  Json::CharReaderBuilder builder;
  builder["rejectDupKeys"] = builder["failIfExtra"] = true;
  builder["collectComments"] = false;  // or they would be written again
  const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
  Json::Value value;
  std::string errors;
  if (reader->parse(text.data(), text.data() + text.size(), &value, &errors)) return value;
  std::replace(errors.begin(), errors.end(), '\n', ' ');
  problems.push_back(file + ": " + errors);
  return {};
}

void writeEnciphered(const Output& output, const std::string& name, const std::string& text, const std::string& key) {
  const auto bytes = qzDesEncrypt(key, text, DES_TEXT);
  if (!bytes) throw std::runtime_error("the data key needs 8 characters");
  output.write("database/" + name + ".sdb", *bytes);
}

Tables::Tables(const std::string& folder, Problems& problems) : folder_(folder) {
  RowCheck check;
  for (const Kind& kind : kKinds) {
    tables_[kind.name].rows = Json::objectValue;
    for (const std::string& file : partsOf(folder + "/" + kind.name + ".json")) add(kind.name, file, problems);
    forEachRow(kind.name, [&](const std::string& name, const Json::Value& row) {
      if (const std::string wrong = check.check(kind, row); !wrong.empty())
        problems.push_back(problem(kind.name, name, wrong));
    });
  }
  for (const auto& file : fs::directory_iterator(folder))
    if (!tables_.contains(file.path().stem()))
      problems.push_back(file.path().string() + ": the game has no such table");
  if (!problems.empty()) return;
  std::set<unsigned> missing = things();
  for (const Json::Value& row : (*this)["loot"]) missing.erase(row["id"].asUInt());
  for (const unsigned id : missing) addLoot(id);
}

void Tables::add(const std::string& name, const std::string& file, Problems& problems) {
  Table& table = tables_[name];
  const std::string text = readFile(file);
  const size_t before = problems.size();
  const Json::Value part = parse(text, file, problems);
  if (!part.isObject()) {
    if (problems.size() == before) problems.push_back(file + ": must be an object of rows");
    return;
  }
  for (const std::string& key : part.getMemberNames()) {
    const Json::Value& row = part[key];
    const auto start = static_cast<size_t>(row.getOffsetStart()), end = static_cast<size_t>(row.getOffsetLimit());
    const std::string own = compact(std::string_view(text).substr(start, end - start));
    if (row.isArray())
      for (const Json::Value& level : row) table.files[nameOf(level, key)] = file;
    if (!table.rows.isMember(key)) {
      table.rows[key] = row, table.texts[key] = own, table.files[key] = file;
    } else if (row.isArray() && table.rows[key].isArray()) {  // more levels of a place
      for (const Json::Value& level : row) table.rows[key].append(level);
      std::string& all = table.texts[key];
      if (!row.empty()) all = all.substr(0, all.size() - 1) + (all == "[]" ? "" : ",") + own.substr(1);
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
  for (const Kind& kind : kKinds)
    if (kind.finding == THING)
      forEachRow(kind.name,
                 [&](const std::string& name, const Json::Value& row) { visit(kind.name, name, row["id"].asUInt()); });
}

std::set<unsigned> Tables::idsOf(const std::string& table) const {
  std::set<unsigned> ids;
  forEachRow(table, [&](const std::string&, const Json::Value& row) { ids.insert(row["id"].asUInt()); });
  return ids;
}

void Tables::addLoot(unsigned thing) {
  const std::string name = std::to_string(thing);
  Problems none;
  put("loot", name, parse(R"({"id":)" + name + R"(,"type":5,"category":80,"lifecycle":30,"value":1})", "", none));
}

void Tables::put(const std::string& table, const std::string& name, const Json::Value& row) {
  const Json::Value before = (*this)[table][name];
  if (before.isNull()) {
    replace(table, name, row);
    const auto kind = std::find_if(std::begin(kKinds), std::end(kKinds), [&](auto& one) { return one.name == table; });
    if (kind != std::end(kKinds) && kind->finding == THING && !(*this)["loot"].isMember(row["id"].asString()))
      addLoot(row["id"].asUInt());
  } else if (before.isArray()) {
    Json::Value all = before;
    for (const Json::Value& more : row) all.append(more);
    replace(table, name, all);
  }
}

void Tables::replace(const std::string& table, const std::string& name, const Json::Value& row) {
  Json::StreamWriterBuilder writer;
  writer["indentation"] = "";
  writer["emitUTF8"] = true;
  writer["precision"] = 6;
  tables_[table].rows[name] = row;
  tables_[table].texts[name] = Json::writeString(writer, row);
}

void Tables::forEachRow(const std::string& table,
                        const std::function<void(const std::string&, const Json::Value&)>& visit) const {
  const Json::Value& rows = (*this)[table];
  for (const std::string& name : rows.getMemberNames()) {
    const Json::Value& row = rows[name];
    if (!row.isArray())
      visit(name, row);
    else
      for (const Json::Value& level : row) visit(nameOf(level, name), level);
  }
}

std::string Tables::problem(const std::string& table, const std::string& row, const std::string& what) const {
  const auto& files = tables_.at(table).files;
  const auto file = files.find(row);
  return (file == files.end() ? folder_ + "/" + table + ".json" : file->second) + ": " + row + ": " + what;
}

const Json::Value& Tables::operator[](const std::string& name) const {
  const auto at = tables_.find(name);
  return at == tables_.end() ? Json::Value::nullSingleton() : at->second.rows;
}

void Tables::write(const Output& output, const std::string& key) const {
  for (const auto& [name, table] : tables_) {
    std::string text;
    for (const auto& [row, own] : table.texts)
      text += (text.empty() ? "" : ",") + Json::valueToQuotedString(row.c_str()) + ":" + own;
    writeEnciphered(output, name, "{" + text + "}", key);
  }
}

}  // namespace contentpack
