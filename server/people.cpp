/*
 * Supplies built-in characters and works out the values that replies show about them and about
 * players. makePeople() expands a short table into roles with the same layout as stored ones, so
 * the functions below can read both kinds alike. profileValue() is the way in: it looks a word up
 * in kWords and calls the function there, or falls back to the plain member. These functions take
 * roles as const, so looking for a missing member yields null and adds nothing. rankedBy() and
 * rival() are built on profileValue().
 */
#include "server/people.h"

#include <algorithm>
#include <cmath>

#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "server/tables.h"

namespace server {
namespace {

constexpr int kFirstRid = 900001;
enum Kind { weapon, armour, magicWeapon = 3, fashion, wing, artifactCore = 12 };  // values of "equip_type"

// The position in this table sets the id: the first row is 900001, the last 900015. A row put in
// between changes the ids of all rows after it.
constexpr struct {
  int hero, level;
  int outfit, enhanced;  // number of the outfit, and enhancement level of its pieces
  const char* name;
} kPeople[] = {{1, 88, 9, 6, "孤峰"},   {3, 82, 9, 5, "石敢当"}, {2, 76, 8, 5, "晚钟"}, {5, 71, 8, 5, "夜行"},
               {4, 66, 7, 5, "渡河人"}, {1, 60, 7, 4, "云上客"}, {2, 54, 6, 4, "白莲"}, {4, 49, 5, 4, "听潮"},
               {3, 43, 5, 4, "老酒"},   {5, 38, 4, 4, "小满"},   {2, 32, 4, 3, "灯火"}, {1, 26, 3, 3, "青竹"},
               {4, 20, 3, 2, "南柯"},   {3, 14, 2, 1, "山雨"},   {5, 9, 1, 0, "霜降"}};

Json::Value makePeople() {
  constexpr int kPets[] = {213, 0, 222, 216, 0, 219, 227, 0, 231, 235, 0, 239, 245, 211, 0}, kRidesFrom = 70,
                kRide = 500600;
  Json::Value all;
  for (const auto& [hero, level, outfit, enhanced, name] : kPeople) {
    const int number = static_cast<int>(all.size());
    Json::Value& role = all.append({});
    role["rid"] = kFirstRid + number;
    role["roleid"] = hero, role["rolename"] = name;
    role["savedata"]["role"]["rolelv"] = level;
    // The coat goes by the position in the table, not by the hero, so people with the same hero
    // can look different.
    const int staff = OutfitIds::weapon(hero), coat = OutfitIds::armour(1 + number % OutfitIds::kHeroes);
    for (const int which : {staff, coat, OutfitIds::kCharm}) {
      Json::Value& piece = role["savedata"]["bag"]["item"].append({});
      piece[DATA_ID] = OutfitIds::piece(outfit, which), piece[ITEM_ID] = 5000 + which;
      piece[ITEM_STATE] = 1, piece[ENHANCE_ATTR_PLUS] = enhanced;
    }
    role["popularity"] = 3 * level;
    // The remainders shuffle the rankings a little, so that they don't just follow the level. The
    // first person gets 44 arena points, but the second gets 41 + 7 = 48 and stands above.
    role["arena"]["point"] = level / 2 + number * 7 % 11, role["online"]["point"] = level / 2 + number * 5 % 13;
    role["petid"] = kPets[number % std::size(kPets)];
    role["rideid"] = level > kRidesFrom ? kRide : 0;
    role["weaponid"] = OutfitIds::piece(outfit, staff), role["suitid"] = OutfitIds::piece(outfit, coat);
  }
  return all;
}

// --- Values of a role's profile

int levelOf(const Json::Value& role) { return getIntValueFromJson(role["savedata"]["role"]["rolelv"], 1); }

/// Returns the gear that a role wears, each piece converted by `show`.
Json::Value gearOf(const Json::Value& role, Json::Value (*show)(const Json::Value& piece)) {
  // Starts as an array, so that a role without gear yields an empty list instead of null.
  Json::Value worn(Json::arrayValue);
  for (const Json::Value& item : role["savedata"]["bag"]["item"])
    if (item.isObject() && getIntValueFromJson(item[ITEM_STATE], 0) == 1) worn.append(show(item));
  return worn;
}

Json::Value inBrief(const Json::Value& piece) {
  Json::Value brief;
  brief["dataid"] = piece[DATA_ID];
  brief["enhance"] = getIntValueFromJson(piece[ENHANCE_ATTR_PLUS], 0);
  return brief;
}

const Json::Value& recordOf(const Json::Value& piece) { return rowOf("equip", getIntValueFromJson(piece[DATA_ID], 0)); }

constexpr struct {
  const char *code, *most;
  float power;  // for each point of the attribute
} kValues[] = {{HP, "hp_max", .08f}, {MP, "mp_max", .12f}, {STR, "str_max", 1}, {DEF, "def_max", 1}};

/// Returns a piece of gear with its four basic values. Those that it lacks come from its table row.
Json::Value withDefaults(const Json::Value& piece) {
  // Gear of built-in characters holds no values of its own, so all four come from the table.
  // Values that a piece does have are kept, even if they are 0.
  Json::Value all = piece;
  for (const auto& [code, most, power] : kValues)
    if (!all.isMember(code) && recordOf(piece).isMember(most)) all[code] = recordOf(piece)[most];
  return all;
}

/// Returns a role's skills. Built-in characters have the four most expensive ones that they can afford at their level,
/// and all passive ones.
Json::Value skillsOf(const Json::Value& role) {
  if (const Json::Value& own = role["savedata"]["role"]["roleskill"]; own.isObject()) return own;
  constexpr int kSkillBudgetPerLevel = 2000, kButtons = 4;
  std::vector<std::pair<int, int>> known;  // price, id
  // Hero 3 has the candidates 3100, 3110 and so on up to 3240.
  const int first = role["roleid"].asInt() * 1000 + 100;
  for (int id = first; id < first + 150; id += 10) {
    const Json::Value& skill = rowOf("initiative_skill", id);
    // A skill without a price gets INT_MAX, which is beyond any budget here. The budget applies to
    // each skill alone, not to their sum: at level 20, each may cost up to 40000.
    const int price = getIntValueFromJson(skill["required_spirit"][0], INT_MAX);
    if (price <= kSkillBudgetPerLevel * levelOf(role) && getIntValueFromJson(skill["mp_cost"], 0))
      known.emplace_back(-price, id);
  }
  // Prices are stored negative, so the ascending order puts the most expensive skill first. At
  // equal prices, the lower id wins.
  std::ranges::sort(known);
  known.resize(std::min(known.size(), size_t{kButtons}));
  Json::Value skills;
  for (const auto& [price, id] : known) {
    Json::Value& skill = skills["initiative_skill"].append({});
    // The new entry already counts in size(), so the indices start at 1.
    skill["skillid"] = id, skill["skillgrade"] = 1, skill["skillindex"] = skills["initiative_skill"].size();
  }
  for (int id = 200; id < 206; ++id) {
    Json::Value& skill = skills["passive_skill"].append({});
    skill["skillid"] = id, skill["skillgrade"] = levelOf(role) / 3;
  }
  return skills;
}

/// Returns a role's power. A player's game saves it. For built-in characters it is calculated, without degrees, aura
/// balls and artifacts.
Json::Value powerOf(const Json::Value& role) {
  if (const int saved = getIntValueFromJson(role["savedata"]["power"], 0)) return saved;
  double power = 15 * levelOf(role);
  for (const Json::Value& piece : gearOf(role, withDefaults)) {
    if (recordOf(piece)["equip_type"] == artifactCore) continue;
    const int enhanced = getIntValueFromJson(piece[ENHANCE_ATTR_PLUS], 0);
    // Enhancement counts by its square: a piece of grade 3 at level 6 adds 3000 + 3600, before its
    // basic values.
    power += 1000 * getIntValueFromJson(recordOf(piece)["grade"], 0) + 100 * enhanced * enhanced;
    for (const auto& [code, most, share] : kValues) power += share * getFloatValueFromJson(piece[code], 0);
  }
  for (const Json::Value& skill : skillsOf(role)["passive_skill"])
    power += std::pow(getIntValueFromJson(skill["skillgrade"], 0), 2);
  return static_cast<int>(power);
}

/// Returns the piece of gear that shows on a role: the first worn one of `kinds`. A value of the role that is named
/// `known` takes precedence.
Json::Value lookOf(const Json::Value& role, const char* known, std::initializer_list<int> kinds) {
  // This holds even if the stored value is 0; the gear isn't searched then.
  if (role.isMember(known)) return role[known];
  // The order of `kinds` decides, not that of the bag: with {fashion, armour}, worn fashion hides
  // armour that comes earlier in the bag. A piece without a type matches nothing, not even weapon,
  // since null differs from 0 in a Json::Value.
  for (const int kind : kinds)
    for (const Json::Value& piece : gearOf(role, inBrief))
      if (rowOf("equip", piece["dataid"].asInt())["equip_type"] == kind) return piece["dataid"];
  return 0;
}

/// Returns all that a client needs to show this role as an opponent.
Json::Value rival(const Json::Value& role) {
  Json::Value all;
  // Words without an entry in kWords, such as "rid", are copied from the role. "rival" itself must
  // stay out of this list, or the calls would never end.
  for (const char* word : {"rid", "roleid", "username", "rolelv", "power", "eqlist", "roleskill", "suitid", "weaponid"})
    all[word] = profileValue(role, word);
  return all;
}

constexpr struct Word {
  std::string_view name;
  Json::Value (*say)(const Json::Value& role);
} kWords[] = {{"ridtext", [](const Json::Value& role) { return Json::Value(role["rid"].asString()); }},
              {"username", [](const Json::Value& role) { return role["rolename"]; }},
              {"rolelv", [](const Json::Value& role) { return Json::Value(levelOf(role)); }},
              {"power", powerOf},
              {"arenapoint", [](const Json::Value& role) { return role["arena"].get("point", 0); }},
              {"duelpoint", [](const Json::Value& role) { return role["online"].get("point", 0); }},
              {"weaponid", [](const Json::Value& role) { return lookOf(role, "weaponid", {weapon}); }},
              {"suitid",
               [](const Json::Value& role) {
                 return lookOf(role, "suitid", {fashion, armour});
               }},
              {"wingid", [](const Json::Value& role) { return lookOf(role, "wingid", {wing}); }},
              {"magicweaponid", [](const Json::Value& role) { return lookOf(role, "magicweaponid", {magicWeapon}); }},
              {"equips", [](const Json::Value& role) { return gearOf(role, inBrief); }},  // for lists
              {"eqlist", [](const Json::Value& role) { return gearOf(role, withDefaults); }},
              {"roleskill", skillsOf},
              {"rival", rival}};

}  // namespace

const Json::Value& people() {
  // Built at the first call and kept until the program ends, so references and pointers to these
  // roles stay valid.
  static const Json::Value all = makePeople();
  return all;
}

const Json::Value& findPerson(World& world, const Json::Value& rid) {
  // Players come first, so a stored role would hide a built-in one with the same id.
  if (const Json::Value* role = world.findRole(rid)) return *role;
  // The id 900003 gives 2, the third row. An id that is missing counts as 0 and gives a negative
  // number, which leads to null.
  const long long number = getLongValueFromJson(rid, 0) - kFirstRid;
  return 0 <= number && number < std::ssize(kPeople) ? people()[static_cast<Json::ArrayIndex>(number)]
                                                     : Json::Value::nullSingleton();
}

std::vector<const Json::Value*> rankedBy(const World& world, const std::string& word) {
  std::vector<std::pair<int, const Json::Value*>> all;
  // The value is worked out once for each role, before sorting, because some words such as "power"
  // go through all the gear. Roles without a name are left out. The result points into people()
  // and `world`, and copies no roles.
  for (const Json::Value* roles : {&people(), &world.allRoles()})
    for (const Json::Value& role : *roles)
      if (role.isMember("rolename")) all.emplace_back(getIntValueFromJson(profileValue(role, word), 0), &role);
  // A stable sort keeps built-in characters ahead of players with an equal value, since they were
  // added first.
  std::ranges::stable_sort(all, std::greater(), &std::pair<int, const Json::Value*>::first);
  std::vector<const Json::Value*> ranked;
  for (const auto& [value, role] : all) ranked.push_back(role);
  return ranked;
}

Json::Value profileValue(const Json::Value& role, const std::string& word) {
  // A word in kWords takes precedence over a member of the same name. For "power", that means
  // powerOf() decides whether a saved value is used.
  const auto* known = std::ranges::find(kWords, word, &Word::name);
  return known == std::end(kWords) ? role[word] : known->say(role);
}

}  // namespace server
