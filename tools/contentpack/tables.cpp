#include "tools/contentpack/tables.h"

#include <json/reader.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "Classes/lib/cipher.h"

namespace fs = std::filesystem;

namespace contentpack {
namespace {

/// Rows of these kinds are found by their id alone, so no two of them may share one.
constexpr bool kFoundById = true;
constexpr int kNoType = 0;  // its rows carry none

struct Kind {
  const char* name;
  int type;  // what each of its rows has as "type"
  bool foundById = false;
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
                           {"item", 11, kFoundById},
                           {"equip", 12, kFoundById},
                           {"karma", 12, kFoundById},
                           {"magic", 12, kFoundById},
                           {"forge", 13, kFoundById},
                           {"compose", 14, kFoundById},
                           {"initiative_skill", 15, kFoundById},
                           {"passive_skill", 16, kFoundById},
                           {"pet", kNoType, kFoundById},
                           {"pet_skill", 18, kFoundById},
                           {"pet_passive_skill", 18, kFoundById},
                           {"stone", 19, kFoundById},
                           {"guide_sequence", 20},
                           {"guide_step", 21},
                           {"enemy_skill_desc", 22},
                           {"role_skill_desc", 23},
                           {"aura_ball", 24, kFoundById},
                           {"sublevel", kNoType},
                           {"pet_pill", 26, kFoundById},
                           {"pet_equip", 27, kFoundById},
                           {"role_suit", 28},
                           {"suit_effect", 29},
                           {"suit_skill", 30},
                           {"guildtown_building", 32},
                           {"guild_island", 33},
                           {"welfare_advertise", 34},
                           {"extra_tip", 35},
                           {"taoism", 36, kFoundById},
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

Json::Value parse(const std::string& text, const std::string& file, Problems& problems) {
  Json::CharReaderBuilder builder;
  builder["rejectDupKeys"] = builder["failIfExtra"] = true;
  const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
  Json::Value rows;
  std::string errors;
  if (!reader->parse(text.data(), text.data() + text.size(), &rows, &errors)) {
    std::replace(errors.begin(), errors.end(), '\n', ' ');
    problems.push_back(file + ": " + errors);
  } else if (!rows.isObject()) {
    problems.push_back(file + ": must be an object of rows");
  } else {
    return rows;
  }
  return Json::objectValue;
}

/// Looks at one row after the other, and remembers whose ids are taken.
class RowCheck {
 public:
  explicit RowCheck(Problems& problems) : problems_(problems) {}

  void check(const Kind& kind, const std::string& file, const std::string& name, const Json::Value& row) {
    const auto wrong = [&](const std::string& what) { problems_.push_back(file + ": row " + name + ": " + what); };
    if (!row.isObject()) return wrong("must be an object");
    if (!row["id"].isUInt()) return wrong("\"id\" must be a whole number");
    const unsigned id = row["id"].asUInt();
    if (kind.type != kNoType && row["type"] != kind.type)
      wrong("\"type\" must be " + std::to_string(kind.type) + ", or the game takes it for something else");
    const auto [at, fresh] = owners_[kind.foundById ? "" : kind.name].emplace(id, file);
    if (!fresh) wrong("\"id\" " + std::to_string(id) + " is taken in " + at->second);
  }

 private:
  Problems& problems_;
  std::map<std::string, std::map<unsigned, std::string>> owners_;  // by table; all that are found by id together
};

}  // namespace

Tables::Tables(const std::string& folder, Problems& problems) {
  RowCheck check(problems);
  for (const Kind& kind : kKinds) {
    const std::string file = folder + "/" + kind.name + ".json";
    if (!fs::exists(file)) {
      problems.push_back(file + ": is missing; {} is an empty table");
      continue;
    }
    const std::string text = readFile(file);
    Table& table = tables_[kind.name] = {compact(text), parse(text, file, problems)};
    for (const std::string& name : table.rows.getMemberNames()) {
      const Json::Value& row = table.rows[name];
      if (!row.isArray())
        check.check(kind, file, name, row);
      else  // the levels of a place
        for (Json::ArrayIndex i = 0; i < row.size(); ++i)
          check.check(kind, file, name + "[" + std::to_string(i) + "]", row[i]);
    }
  }
  for (const auto& file : fs::directory_iterator(folder))
    if (!tables_.contains(file.path().stem()))
      problems.push_back(file.path().string() + ": the game has no such table");
}

const Json::Value& Tables::operator[](const std::string& name) const {
  const auto at = tables_.find(name);
  return at == tables_.end() ? Json::Value::nullSingleton() : at->second.rows;
}

void Tables::write(const Output& output, const std::string& key) const {
  for (const auto& [name, table] : tables_) {
    const auto bytes = qzDesEncrypt(key, table.text, DES_TEXT);
    if (!bytes) throw std::runtime_error("the data key needs 8 characters");
    output.write("database/" + name + ".sdb", *bytes);
  }
}

}  // namespace contentpack
