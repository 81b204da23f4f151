/*
 * Works out how strong each enemy is and what it gives, from a yardstick for the hero's progress.
 * The constructor copies all rows of enemies, and grow() adds their strength. For each level,
 * giveFor() counts the enemies of a run, divides the level's experience and spirit among them, and
 * has give() add these and the drops to the copied rows. Nothing reaches the tables until
 * writeTo(), which must therefore come after the last giveFor(). levelsOf(), too, knows only the
 * levels given so far.
 */
#include "tools/contentpack/world/foes.h"

#include <charconv>
#include <cmath>
#include <stdexcept>

#include "Classes/data/fighters/floor_strength.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "tools/contentpack/checks/records.h"
#include "tools/contentpack/world/levels.h"

namespace contentpack {
namespace {

constexpr float kWeakest = 8;  // "base_str" of the enemy for which the yardstick defines the gain of strength
const std::string kSays = "how foes grow is said in world/yardstick.json";

Leaves leavesOf(const Json::Value& list) {
  Leaves leaves;
  for (const std::string& name : list.getMemberNames()) leaves[name] = list[name].asFloat();
  return leaves;
}

/// Words with a number, such as "karma 8". Each stands for one of several items, whose ids follow from the number.
constexpr struct {
  std::string_view word;
  // An id is first + number * perNumber + i * apart, with i below count: "karma 8" stands for
  // 512801 to 512806, "fragment 2" for 508502, 508602 and so on to 508902.
  unsigned first, perNumber, count, apart;
} kFamilies[] = {{"karma ", 512001, 100, 6, 1},
                 {"fragment ", 508500, 1, 5, 100},
                 {"pet book ", 505523, 1, 6, 3},
                 {"pet pill ", 504092, 9, 9, 1},
                 {"pet gear ", 504192, 8, 8, 1}};

unsigned numberIn(const std::string& text) {
  unsigned number = 0;
  const char* const end = text.data() + text.size();
  // Parsing stops at the first character that is no digit, so "12x" and "-5" fail here. An empty
  // text counts as read to its end, so it needs its own test.
  if (std::from_chars(text.data(), end, number).ptr != end || text.empty())
    throw std::runtime_error("is neither a number nor a known word");
  return number;
}

std::vector<unsigned> idsFor(const std::string& what) {
  for (const auto& family : kFamilies) {
    if (!what.starts_with(family.word)) continue;
    const auto number = numberIn(what.substr(family.word.size()));
    std::vector<unsigned> ids;
    for (unsigned i = 0; i < family.count; ++i)
      ids.push_back(family.first + number * family.perNumber + i * family.apart);
    return ids;
  }
  return {numberIn(what)};
}

/// The enemies in a run through a level and their numbers; bosses separately.
struct Crowd {
  std::map<unsigned, float> others, main;

  explicit Crowd(const Json::Value& level) {
    for (const Json::Value& section : level["sec"])
      for (const Json::Value& wave : section["wave"])
        for (const Json::Value& gang : wave) {
          const float count = gang.get("num", 1).asFloat();
          auto& side = gang["main"].asBool() ? main : others;
          const Json::Value& drawn = gang["random_enemy_id_list"];
          for (const Json::Value& id : drawn) side[id.asUInt()] += 1;  // any of them may appear
          if (drawn.empty() && gang.isMember("id")) side[gang["id"].asUInt()] += count;
          // A gang without enemies of its own takes the level's normal ones, spread evenly. With
          // num 4 and 6 kinds, each kind counts 3 * 4 / 6 = 2.
          if (drawn.empty() && !gang.isMember("id")) share(level["normal_enemy_list"], kFloorsOfRun * count, others);
        }
    // Each list counts as one enemy: of two bosses, each gets .5.
    for (const char* list : {"boss_list", "special_designed_enemy_list"}) share(level[list], 1, main);
  }
  float count() const { return count(others) + count(main); }
  static float count(const std::map<unsigned, float>& side) {
    float all = 0;
    for (const auto& one : side) all += one.second;
    return all;
  }

 private:
  static constexpr float kFloorsOfRun = 3;  // three floors of a tower take as long as another level
  /// Spreads `count` evenly over these kinds.
  static void share(const Json::Value& kinds, float count, std::map<unsigned, float>& side) {
    for (const Json::Value& id : kinds) side[id.asUInt()] += count / static_cast<float>(kinds.size());
  }
};

}  // namespace

Foes::Foes(const Yardstick& yardstick, const Outfits& outfits, const Tables& tables, Problems& problems)
    : yardstick_(yardstick), outfits_(outfits), things_(tables.idsOf("loot")), pets_(tables.idsOf("pet")) {
  forEachRecord<QZRoleData>(tables, "role", [&](const std::string&, const QZRoleData& role) {
    // The list starts at level 0 so that index and level are the same; giveFor() relies on that.
    for (int level = 0; role.id == 1 && level <= kHighestLevel; ++level)
      exp_.push_back(static_cast<float>(role.baseExpByLevel(level)));
  });
  tables.forEachRow("enemy", [&](const std::string& name, const Json::Value& row) {
    for (const char* key : {"base_hp_factor", "base_def_factor", "base_str_factor"})
      if (row.isMember(key)) problems.push_back(tables.problem("enemy", name, key + (": " + kSays)));
    grow(rows_[row["id"].asUInt()] = row);
  });
}

void Foes::grow(Json::Value& row) const {
  const auto base = [&](const char* key) { return row.get(key, 1).asFloat(); };
  row["base_hp_factor"] = yardstick_.foeHP * base("base_hp");
  row["base_def_factor"] = yardstick_.foeDef * base("base_def");
  // For base_str 8 this is foeStr.first alone, for 10 it is foeStr.first + 2 * foeStr.more.
  row["base_str_factor"] = yardstick_.foeStr.first + yardstick_.foeStr.more * (base("base_str") - kWeakest);
  // In the tower the enemy has the strength of another level. The game reads these columns only together with
  // "game_obj_type".
  fill(row, "game_obj_type", 0);
  // Needs the factors set above. The columns get the value at floor 1 and the step from there to
  // floor 2: with base 100, a factor of 5 and the strengths 10 and 12 from strengthOfFloor(),
  // these are 145 and 10.
  for (const std::string key : {"base_hp", "base_str", "base_def"}) {
    const float more = row[key + "_factor"].asFloat();
    const auto atFloor = [&](unsigned floor) { return base(key.c_str()) + more * (strengthOfFloor(floor) - 1); };
    fill(row, (key + "_in_endless_level").c_str(), atFloor(1));
    fill(row, (key + "_factor_in_endless_level").c_str(), atFloor(2) - atFloor(1));
  }
}

void Foes::writeTo(Tables& tables) const {
  // Replaces whole rows, so changes made to them in the tables since the constructor are lost.
  for (const auto& [id, row] : rows_) tables.replace("enemy", std::to_string(id), row);
}

void Foes::check(const Json::Value& leaves, const std::string& file, Problems& problems) const {
  constexpr std::string_view kWords[] = {"outfit", "manual", "ore", "fruit"};
  const auto exists = [&](unsigned id) { return things_.contains(id) || pets_.contains(id); };
  for (const std::string& who : leaves.getMemberNames()) {
    const std::string place = file + ": leaves: " + who;
    readFrom(place, problems, [&] {
      if (who != "all" && who != "end" && !rows_.contains(numberIn(who))) throw std::runtime_error("is no enemy");
      for (const std::string& what : leaves[who].getMemberNames())
        readFrom(place + ": " + what, problems, [&] {
          const float chance = leaves[who][what].asFloat();
          if (chance <= 0 || chance > 1) throw std::runtime_error("must be a chance, up to 1");
          // One existing id is enough for a family; chancesOf() leaves out the others.
          if (std::ranges::count(kWords, what) == 0 && std::ranges::none_of(idsFor(what), exists))
            throw std::runtime_error("there is no such thing");
        });
    });
  }
}

void Foes::giveFor(const Json::Value& level, const Json::Value& leaves) {
  constexpr float kEnd = 1.f / 3;
  const int hero = std::max(1, level["required_role_level"].asInt());
  // The experience for one run: what the hero needs for this level, divided by the yardstick's
  // number of runs.
  const float exp = exp_.at(static_cast<size_t>(hero)) / yardstick_.runs.at(hero);
  const float spirit = yardstick_.spirit.at(hero);
  Crowd crowd(level);
  for (auto* side : {&crowd.others, &crowd.main})  // pets and copies of heroes give none of this
    std::erase_if(*side, [&](const auto& one) { return !rows_.contains(one.first); });
  const unsigned food = yardstick_.petFoodAt(hero);
  // A side without enemies leaves its share to the other, so that nothing is lost.
  const float end = crowd.others.empty() ? 1 : crowd.main.empty() ? 0 : kEnd;
  const auto share = [&](const std::map<unsigned, float>& side, float part, const char* common) {
    // With 10 others and one boss, each of the others gets 2/3 / 10 = 1/15 and the boss 1/3; of
    // 3000 experience that is 200 and 1000. The divisor is at least 1, so if a side counts less
    // than one enemy, none gets more than the whole part.
    const float each = part / std::max(1.f, Crowd::count(side));
    for (const auto& [id, count] : side) {
      Leaves own = leavesOf(leaves[common]);
      // merge() doesn't overwrite keys, so the common probability stays for an item in both.
      own.merge(leavesOf(leaves[std::to_string(id)]));
      if (food) own[std::to_string(food)] += 1 / std::max(1.f, crowd.count());  // one in each run
      if (const auto row = rows_.find(id); row != rows_.end()) give(row->second, level, each * exp, each * spirit, own);
    }
  };
  share(crowd.others, 1 - end, "all");
  share(crowd.main, end, "end");
}

void Foes::give(Json::Value& row, const Json::Value& level, float exp, float spirit, const Leaves& leaves) {
  const auto add = [&](const char* key, float value) {
    row[key].append(level["id"]), row[key].append(static_cast<int>(std::lround(value)));
  };
  add("contributed_exp", 2 * exp);  // the hero shares it with the pet
  add("drop_spirit_counts", spirit);
  // The game uses only the first two lists, so these contain everything.
  Json::Value drops;
  const auto list = [&](const std::map<unsigned, float>& chances) {
    // A list is flat: the level, all ids, then their probabilities in the same order, such as 12,
    // 501, 502, 0.2, 0.1.
    if (!chances.empty()) drops.append(level["id"]);
    for (const auto& [id, chance] : chances) {
      drops.append(id);
      // An id can stand for a piece for the player's hero, so levelsOf() must find the level for
      // each piece it can turn into.
      for (const int each : OutfitIds::ofEachHero(static_cast<int>(id)))
        levels_[static_cast<unsigned>(each)].insert(level["id"].asUInt());
    }
    for (const auto& [id, chance] : chances) drops.append(static_cast<double>(chance));
  };
  list(chancesOf(leaves, level["required_role_level"].asInt()));
  list(petsOf(leaves));
  // Lists from earlier calls move behind the new ones.
  for (const Json::Value& before : row["drop_info"]) drops.append(before);
  if (!drops.empty()) row["drop_info"] = drops;
}

/// Pets are in a separate list: probabilities within a list are added, so pets would otherwise change those of items.
std::map<unsigned, float> Foes::petsOf(const Leaves& leaves) const {
  std::map<unsigned, float> chances;
  for (const auto& [what, chance] : leaves)
    if (const unsigned id = std::isdigit(what[0]) ? std::stoul(what) : 0; pets_.contains(id)) chances[id] = chance;
  return chances;
}

const std::set<unsigned>& Foes::levelsOf(unsigned thing) const {
  static const std::set<unsigned> none;
  const auto levels = levels_.find(thing);
  return levels == levels_.end() ? none : levels->second;
}

std::map<unsigned, float> Foes::chancesOf(const Leaves& leaves, int level) const {
  constexpr int kEachHeros = 0;  // replaced by a weapon or manual for the player's hero
  constexpr int kAhead = 5;      // in levels: the hero finds the manual before it can wear the piece
  const Outfit &outfit = outfits_.at(level), &soon = outfits_.at(level + kAhead);
  std::map<unsigned, float> chances;
  const auto add = [&](unsigned id, float chance) {
    // Passes over ids without a row in "loot", such as gaps in a family. Probabilities add up if
    // several words lead to the same item.
    if (things_.contains(id)) chances[id] += chance;
  };
  const auto anyPiece = [&](float chance, const auto& idOf) {
    constexpr float kWeapon = .4f, kOther = .6f / (OutfitIds::kHeroes + 1);
    // The weapon gets 40 % of the chance, and each piece from index kHeroes on a fixed part of the
    // rest. With three heroes, a chance of .2 gives .08 for the weapon and .03 for each other
    // piece.
    add(idOf(kEachHeros), chance * kWeapon);
    for (int i = OutfitIds::kHeroes; i < OutfitIds::kPieces; ++i) add(idOf(i), chance * kOther);
  };
  for (const auto& [what, chance] : leaves)
    if (what == "outfit")
      anyPiece(chance, [&](int i) { return outfit.piece(i); });
    else if (what == "manual")
      anyPiece(chance, [&](int i) { return soon.manual(i); });
    else if (what == "ore")
      add(soon.row["ore"].asUInt(), chance);
    else if (what == "fruit")
      add(outfit.fruit(), chance);
    else
      for (const auto ids = idsFor(what); const unsigned id : ids) add(id, chance / static_cast<float>(ids.size()));
  // If several reach 1, the one with the lowest id stays, as the map is sorted.
  for (const auto& one : chances)  // an item with the probability 1 must be alone in its list
    if (one.second >= 1) return {one};
  return chances;
}

}  // namespace contentpack
