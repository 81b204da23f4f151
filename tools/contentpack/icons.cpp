/*
 * Turns the rows of several tables into a list of pictures to make, with one entry per file name.
 * A row's number goes into the path of its table, and its id then leads to a named row that gives
 * the title and the looks. That lookup spans all tables in kIcons, so a row without a name can
 * borrow one from another table with the same id.
 */
#include "tools/contentpack/icons.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/text/utf8.h"

namespace contentpack {
namespace {

/// The picture for the rows of each table; "#" is the number of the row's own picture.
constexpr struct {
  const char *table, *picture, *sheet;
  float size = 38;
} kIcons[] = {{"item", "interface/items/#.png", ""},
              {"equip", "interface/items/#.png", ""},
              {"karma", "interface/items/#.png", ""},
              {"stone", "interface/items/#.png", ""},
              {"forge", "interface/items/#.png", ""},
              {"compose", "interface/items/#.png", ""},
              {"aura_ball", "interface/items/#.png", ""},
              {"aura_ball", "interface/aura_ball_preview/preview_#.png", ""},
              {"pet_pill", "interface/items/#.png", ""},
              {"pet_equip", "interface/items/#.png", ""},
              {"magic", "interface/items/#.png", ""},
              {"magic", "interface/magic_weapons/magic_#_icon.png", ""},
              {"magic", "interface/magic_weapons/magic_#_sk.png", ""},
              {"initiative_skill", "interface/skills/role_#.png", ""},
              {"passive_skill", "interface/skills/role_#.png", ""},
              {"pet_skill", "interface/pet_skills/pet_#.png", ""},
              {"pet_passive_skill", "interface/pet_skills/pet_#.png", ""},
              {"pet", "interface/items/#.png", ""},
              {"pet", "pet_avatar_#.png", "interface/pet_avatar/pet_avatar"},
              {"loot", "battle_element/loot/loot_#.png", "", 26}};

/// Returns all rows with a name. Items on the ground have the name and picture of the item in the bag.
std::map<unsigned, Json::Value> namedRows(const Tables& tables) {
  // emplace keeps the first row of an id, so the order of kIcons matters: if "item" and "loot"
  // both name a row 5, the one from "item" stays.
  std::map<unsigned, Json::Value> named;
  for (const auto& [table, picture, sheet, size] : kIcons)
    for (const Json::Value& row : tables[table])
      if (row["name"].isString()) named.emplace(row["id"].asUInt(), row);
  return named;
}

}  // namespace

std::vector<PictureEntry> icons(const Tables& tables) {
  std::vector<PictureEntry> all;
  // In the same order as the colours of names (Classes/ui/values/grade_colors.cpp)
  constexpr const char* kGrades[] = {"brown", "brown", "green", "blue", "purple", "mono", "cyan", "red"};
  std::set<std::string> known;
  const std::map<unsigned, Json::Value> named = namedRows(tables);
  for (const auto& [table, picture, sheet, size] : kIcons)
    for (const Json::Value& row : tables[table]) {
      // A row with id 12 and resource_id 7 shows 7.png; if resource_id is 0 or missing, it shows
      // 12.png.
      const unsigned own = row["resource_id"].isUInt() ? row["resource_id"].asUInt() : 0;
      std::string name = picture;
      name.replace(name.find('#'), 1, std::to_string(own ? own : row["id"].asUInt()));
      // Rows can share a picture. The first row to reach a file name settles it, and later ones
      // are skipped.
      if (!known.insert(name).second) continue;
      const auto thing = named.find(row["id"].asUInt());
      if (thing == named.end()) continue;  // orbs have no name; their pictures are listed in ui/frames.tsv
      const std::u32string title = engine::toCharacters(thing->second["name"].asString());
      std::string looks = thing->second["looks"].asString();
      // If output_id leads to a named row, the looks of that product are added: "a" and "b" become
      // "a / b". The separator is left out if the row has no looks of its own.
      if (const auto made = named.find(thing->second["output_id"].asUInt()); made != named.end())
        looks += (looks.empty() ? "" : " / ") + made->second["looks"].asString();
      // The string_view makes == compare the text; two plain pointers would compare addresses.
      const Json::Value& rank = row[table == std::string_view("pet") ? "stage" : "grade"];
      const size_t grade = rank.isUInt() ? rank.asUInt() : 0;
      std::vector<std::string> sheets(*sheet ? 1 : 0, sheet);
      const bool isSkill = name.find("skills/") != name.npos;  // skills have different colours, but no grades
      // A grade past the end of kGrades takes the last colour, so 9 becomes "red". The title is
      // cut while it is UTF-32, so that its first character stays whole.
      all.push_back({name,
                     sheets,
                     {size, size},
                     engine::toUtf8(title.substr(0, 1)),
                     isSkill ? name : kGrades[std::min(grade, std::size(kGrades) - 1)],
                     engine::toUtf8(title),
                     looks});
    }
  return all;
}

}  // namespace contentpack
