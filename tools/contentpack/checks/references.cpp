// The columns that refer to other rows or files. To check a new column, add a row here.
#include <climits>
#include <filesystem>
#include <set>

#include "tools/contentpack/checks/checks.h"

namespace contentpack {
namespace {

/// The ids that refer to a target, since some lists contain several kinds of ids. 0 never refers to anything.
struct Range {
  // Both ends belong to the range. Since it starts at 1 by default, a column with 0 passes without
  // a lookup.
  unsigned from = 1, to = UINT_MAX;
};

struct Reference {
  const char* table;
  const char* column;  // "*": each element of a list; "a|b": b where a is 0
  const char* target;  // a table or "thing"; a name with "/" is a file, in which "#" is the number
  Range range{};
  const char* holds = "";  // text that the file must contain
  // The target's number is the column's number * times + plus: with 10 and 1, skill 12 of an enemy
  // refers to row 121 of enemy_skill_desc.
  unsigned times = 1, plus = 0;
};

constexpr const char* kMap = "levels/maps/map_#.tmx";
constexpr const char* kSky = "levels/level_static_bg/level_static_#_bg.png";
constexpr const char* kMusic = "sounds/bgm/bgm_level_#.mp3";
// Some ranges overlap: kLevels and kOrbs lie within kTreasures. A range therefore means something
// only together with the column and target that use it in kReferences.
constexpr Range kLevels{700000, 799999}, kTraps{1, 499999}, kTreasures{500000, 1009999}, kOrgans{1010000, 1019999},
    kOrbs{510000, 510099}, kTurret{500012, 500012}, kThings{100000, 999999}, kFoes{300, 499}, kPets{200, 299},
    kNoPets{300, UINT_MAX};

// A column with mixed ids has one row for each target, and the ranges decide which row applies: in
// trap.*.id of a sublevel, 499999 is looked up in trap, 500000 in loot and 1010000 in
// mohist_organ. A number outside all ranges of its column isn't checked, such as 150 in
// permanent_enemy_id. The column endless.id may hold a number or a list, so it has a row for each
// form, and the one that doesn't fit finds nothing.
constexpr Reference kReferences[] = {
    // Places and levels
    {"level", "resource_id", kMap},
    {"level", "static_bg_id", kSky},
    {"level", "bgm_id", kMusic},
    {"level", "required_level_id", "level", {1, 100998}},  // 100999: the place never opens
    {"level", "endless_enemy_id", "enemy"},
    {"level", "portals.*", "portal"},
    {"level", "sections.*", "section"},
    {"level", "traps.*.id", "trap"},
    {"portal", "levelID", "sublevel"},
    {"portal", "nextLevelID", "sublevel"},
    {"sublevel", "fore", kMap},
    {"sublevel", "secfore", kMap},
    {"sublevel", "mid", kMap},
    {"sublevel", "staticb", kSky},
    {"sublevel", "bgm", kMusic},
    {"sublevel", "requirelv", "sublevel"},
    {"sublevel", "nextlevelid", "sublevel"},
    {"sublevel", "enter_cost_id", "thing"},
    {"sublevel", "drop.*", "thing"},
    {"sublevel", "permanent_enemy_id", "enemy", kNoPets},
    {"sublevel", "permanent_enemy_id", "pet", kPets},
    {"sublevel", "sec.*.wave.*.*.id", "enemy", kNoPets},
    {"sublevel", "sec.*.wave.*.*.id", "pet", kPets},
    {"sublevel", "sec.*.wave.*.*.random_enemy_id_list.*", "enemy", kNoPets},
    {"sublevel", "sec.*.wave.*.*.random_enemy_id_list.*", "pet", kPets},
    {"sublevel", "endless.id", "enemy"},
    {"sublevel", "endless.id.*", "enemy"},
    {"sublevel", "trap.*.id", "trap", kTraps},
    {"sublevel", "trap.*.id", "loot", kTreasures},
    {"sublevel", "trap.*.id", "mohist_organ", kOrgans},
    {"sublevel", "element_conf_list.*", "map_element_conf"},
    {"sublevel", "trap_organ_list.*", "mohist_organ"},
    {"sublevel", "extra_elements.*.element_id", "map_element"},
    {"sublevel", "extra_elements_related.*.related_ids.*", "mohist_organ", kOrgans},
    {"sublevel", "extra_elements_related.*.related_ids.*", "enemy", kFoes},
    {"map_element_conf", "traps.*.id", "trap", kTraps},
    {"map_element_conf", "traps.*.id", "loot", kTreasures},
    {"map_element_conf", "traps.*.id", "mohist_organ", kOrgans},
    {"map_element_conf", "elements.*.element_id", "map_element"},
    {"trap", "bullet_id", "bullet"},
    {"trap", "resource_id", "levels/map_traps/trap_#/trap_#.plist", {}, "trap_#_0.png"},
    {"loot", "resource_id|id", "battle_element/common_loot/common_loot.plist", kOrbs, "common_loot_#_0.png"},
    // Fighters
    {"role", "resource_id|id", "skeleton/#.json", {}, "\"rest\""},
    {"enemy", "skills.*", "enemy_skill_desc", {}, "", 10, 1},
    {"enemy", "drop_info.*", "sublevel", kLevels},
    {"enemy", "drop_info.*", "pet", kPets},
    {"enemy", "drop_info.*", "loot", {kNoPets.from, kLevels.from - 1}},
    {"bullet", "buffIDList.*", "buff"},
    {"bullet", "particle_id", "particles/#.plist"},
    {"buff", "icon_id_in_buff_slot", "interface/scenes/scene_game/layer_hud/layer_hud.plist", {}, "buff_icon_#.png"},
    {"pet", "drop_info.*", "sublevel", kLevels},
    {"pet", "drop_info.*", "pet", kPets},
    {"pet", "drop_info.*", "loot", {kThings.from, kLevels.from - 1}},
    {"pet", "evolution_id", "pet"},
    {"pet", "super_evolution_id", "pet"},
    {"pet", "base_id", "pet"},
    {"pet", "born_skill.*", "pet_skill"},
    // Items
    {"item", "enter_level_id.*", "sublevel"},
    {"equip", "role_id_restricted", "role"},
    {"equip", "suit_id", "role_suit"},
    {"equip", "legend_id", "equip"},
    {"aura_ball", "limitbreak_id", "aura_ball"},
    // Fragments of artifacts: all five kinds exist for each level of an artifact.
    {"item", "id", "item", {508501, 508899}, "", 1, 100},
    {"item", "id", "item", {508901, 508999}, "", 1, -400u},
    {"magic", "resource_id|id", "magic_weapons/magic_#/magic_#.plist", {}, "magic_#_0.png"},
    {"magic", "id", "magic_weapons/magic_#/magic_#_bo/magic_#_bo.plist", kTurret, "magic_#_bo_0.png"},
    {"magic", "id", "magic_weapons/magic_#/magic_#_cast_sk/magic_#_cast_sk.plist", kTurret, "magic_#_cast_sk_0.png"},
    {"magic", "id", "magic_weapons/magic_#/magic_#_launch_bullet/magic_#_launch_bullet.plist", kTurret,
     "magic_#_launch_bullet_0.png"},
    {"forge", "source_id_1", "thing"},
    {"forge", "source_id_2", "thing"},
    {"forge", "output_id", "thing"},
    {"compose", "source_id_1.*", "thing", kThings},  // the list may also contain amounts
    {"compose", "source_id_2.*", "thing", kThings},
    {"compose", "source_id_3.*", "thing", kThings},
    {"compose", "output_id", "thing"},
    {"item_illustrated", "item_id", "thing"},
    {"role_suit", "weapon_ids.*", "thing"},
    {"role_suit", "armor_ids.*", "thing"},
    {"role_suit", "magic_weapon_ids.*", "thing"},
    {"role_suit", "accessories_ids.*", "thing"},
    {"role_suit", "fashion_ids.*", "thing"},
    {"role_suit", "wing_ids.*", "thing"},
    {"suit_effect", "skill_id", "suit_skill"},
    // Guilds
    {"guildtown_building", "build_price.price_id", "thing"},
    {"guild_island", "default_skin_id", "interface/scenes/scene_guild_map/guild_island_skins_sp/gis#.json"},
    // Tutorials
    {"guide_sequence", "steps.*", "guide_step"},
    {"guide_sequence", "required_seq_id", "guide_sequence"}};

using Visit = std::function<void(const std::string& key, unsigned number)>;

/// Calls `visit` for each number in the column, with its own key.
void forEachNumber(const Json::Value& at, const std::string& column, const std::string& key, const Visit& visit) {
  // The path is used up, so this is the value itself. Anything but an unsigned number, such as a
  // text, a negative number or a missing column, is passed over silently. The key begins with a
  // dot, which is cut off.
  if (column.empty()) {
    if (at.isUInt()) visit(key.substr(1), at.asUInt());
    return;
  }
  // Both calls of min matter for the last part. Without the first, npos + 1 would wrap to 0 and
  // `rest` would be the whole column again; without the second, substr would start past the end
  // and throw.
  const size_t dot = std::min(column.find('.'), column.size());
  const std::string part = column.substr(0, dot), rest = column.substr(std::min(dot + 1, column.size()));
  if (part == "*") {
    for (Json::ArrayIndex i = 0; at.isArray() && i < at.size(); ++i)
      forEachNumber(at[i], rest, key + "." + std::to_string(i), visit);
  } else if (at.isObject()) {
    const size_t other = part.find('|');
    const std::string first = part.substr(0, other);
    // In "resource_id|id" the second name is used if the first is 0, missing or not an unsigned
    // number. The key gets the name that was used, so the message points at the right column.
    const bool isFirst = other == part.npos || (at[first].isUInt() && at[first].asUInt() != 0);
    const std::string name = isFirst ? first : part.substr(other + 1);
    forEachNumber(at[name], rest, key + "." + name, visit);
  }
}

std::string filled(std::string pattern, unsigned number) {
  // Digits contain no "#", so the loop ends once each mark is replaced: "trap_#/trap_#.plist" with
  // 12 gives "trap_12/trap_12.plist".
  for (size_t at; (at = pattern.find('#')) != pattern.npos;) pattern.replace(at, 1, std::to_string(number));
  return pattern;
}

bool isFile(const Reference& reference) { return std::string_view(reference.target).find('/') != std::string::npos; }

/// Calls `missing` for each reference to this kind of target, and reports the text that it returns.
template <class Missing>
void forEachReference(const Tables& tables, bool files, Problems& problems, const Missing& missing) {
  for (const Reference& reference : kReferences)
    if (isFile(reference) == files)
      tables.forEachRow(reference.table, [&](const std::string& name, const Json::Value& row) {
        forEachNumber(row, reference.column, "", [&](const std::string& key, unsigned number) {
          // The range applies to the number as written in the row, before times and plus change
          // it.
          if (number < reference.range.from || number > reference.range.to) return;
          // For fragments of artifacts, -400u wraps around: 508901 + -400u is 508501. The five
          // kinds thus form a ring, from 508501 by hundreds to 508901 and back, and a missing one
          // is reported at the one before it.
          const std::string what = missing(reference, number * reference.times + reference.plus);
          if (!what.empty()) problems.push_back(tables.problem(reference.table, name, key + ": there is no " + what));
        });
      });
}

}  // namespace

// Collects the ids of all target tables before the first lookup, so a row may refer to a later row
// or to another table.
void checkIds(const Tables& tables, Problems& problems) {
  std::map<std::string, std::set<unsigned>> ids;
  // Several references share a target, so its table is read only while its set is still empty.
  for (const Reference& reference : kReferences)
    if (!isFile(reference) && ids[reference.target].empty())
      tables.forEachRow(reference.target, [&](const std::string&, const Json::Value& row) {
        ids[reference.target].insert(row["id"].asUInt());
      });
  // "thing" isn't a table, so its ids come from things(); this follows the loop and replaces what
  // that may have left under the name.
  ids["thing"] = tables.things();
  forEachReference(tables, false, problems, [&](const Reference& reference, unsigned id) {
    return ids[reference.target].contains(id) ? "" : std::string(reference.target) + ' ' + std::to_string(id);
  });
}

// Looks for the files under `packed`, so they must be there before the call. The problem names
// either the missing file or the text that is missing in it.
void checkFiles(const Tables& tables, const std::string& packed, Problems& problems) {
  // Several rows look into the same file, such as common_loot.plist for the orbs, so its text is
  // kept after the first read.
  std::map<std::string, std::string> texts;
  forEachReference(tables, true, problems, [&](const Reference& reference, unsigned number) -> std::string {
    const std::string file = filled(reference.target, number), text = filled(reference.holds, number);
    // This comes before readFile, which throws for a file that can't be read and would end the
    // whole check instead of reporting one reference.
    if (!std::filesystem::exists(packed + "/" + file)) return file;
    if (text.empty()) return "";
    std::string& known = texts[file];
    if (known.empty()) known = readFile(packed + "/" + file);
    return known.find(text) != known.npos ? "" : text + " in " + file;
  });
}

}  // namespace contentpack
