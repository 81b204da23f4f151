#include "tools/contentpack/world/levels.h"

#include <cmath>

namespace contentpack {
namespace {

constexpr float kGround = Piece::kPoints / 2;
/// The end of a level behind the last fight, below the buttons.
constexpr const char* kEnd = "  b r  ";

Json::Value whole(float number) { return static_cast<int>(std::lround(number)); }

Json::Value pairOf(engine::Point place) {
  Json::Value pair;
  pair.append(whole(place.x)), pair.append(whole(place.y));
  return pair;
}

/// Removes and returns a value that only the packer uses.
Json::Value take(Json::Value& row, const char* key) {
  Json::Value value;
  row.removeMember(key, &value);
  return value;
}

}  // namespace

/// A piece and its position in the level.
struct LevelBuilder::Stretch {
  const Json::Value& section;
  Piece piece;
  float start;
  bool isFirst;
  const Wrong& wrong;

  engine::Point at(const std::string& mark) const {
    const auto place = mark.size() == 1 ? piece.marks.find(mark[0]) : piece.marks.end();
    if (place != piece.marks.end()) return place->second + engine::Point{start, 0};
    wrong("the piece has no mark " + mark);
    return {start + piece.width() / 2, kGround};
  }
};

LevelBuilder::LevelBuilder(const Pieces& pieces, const Tables& tables)
    : pieces_(pieces), elements_(tables.idsOf("map_element")) {
  for (const Json::Value& element : tables["map_element"])
    if (element["l2r_test"].asBool() || element["r2l_test"].asBool()) walls_.insert(element["id"].asUInt());
}

LevelBuilder::Built LevelBuilder::build(const Json::Value& level, const Wrong& wrong) const {
  Built built{level, Json::arrayValue, ""};
  Json::Value& row = built.row;
  for (const char* own : {"lv", "foes", "gap", "kinds", "limits", "sec", "swirls", "dark"}) take(row, own);
  std::vector<std::string> map(Piece::kRows);
  std::vector<Stretch> stretches;
  float start = 0;
  for (const Json::Value& section : level["sec"]) {
    const std::string name = section["on"].asString();
    const auto piece = pieces_.find(name);
    if (!piece) wrong("there is no piece \"" + name + '"');
    if (!piece) continue;
    for (size_t i = 0; i < map.size(); ++i) map[i] += piece->rows[i];
    stretches.push_back({section, *piece, start, stretches.empty(), wrong});
    start += piece->width();
  }
  for (const Stretch& stretch : stretches) {
    row["sec"].append(this->section(stretch, level));
    for (const std::string& mark : stretch.section["things"].getMemberNames())
      addThing(stretch, mark, stretch.section["things"][mark], row);
  }
  map[map.size() - 2] += kEnd, map.back() += std::string(std::string_view(kEnd).size(), '#');
  for (const std::string& line : map) built.map += line + '\n';

  const float end = static_cast<float>(map.back().size()) * Piece::kPoints;
  constexpr float kDoor = 82, kDoorHeight = 43;
  constexpr engine::Point kStart{132, 60};
  fill(row, "init_role_pos", pairOf(kStart));
  fill(row, "tx", whole(end - kDoor));
  fill(row, "ty", whole(kDoorHeight));
  fill(row, "pickup_effect_type", 1);  // the player is told what was picked up

  constexpr float kSwirl = 28;  // height of its centre above the ground
  for (const Json::Value& pair : level["swirls"])
    for (const Json::Value& end : pair) {  // [section, mark]
      const auto index = static_cast<size_t>(end[0].asUInt());
      if (index >= stretches.size()) {
        wrong("swirls: there is no such section");
        continue;
      }
      const engine::Point at = stretches[index].at(end[1].asString());
      Json::Value swirl;
      swirl["x"] = whole(at.x), swirl["y"] = whole(at.y + kSwirl), swirl["w"] = 40, swirl["h"] = 56;
      swirl["category"] = 2048, swirl["levelID"] = swirl["nextLevelID"] = level["id"];
      built.swirls.append(swirl);
    }
  return built;
}

/// Adds a trap, a mechanism, an item or an element of the landscape. `thing` is an id or an object: {"id", "up": height
/// above the ground, "with": the plates or kinds of guards that open it, "lv": level of a guard that the level's rules
/// place}.
void LevelBuilder::addThing(const Stretch& stretch, const std::string& mark, const Json::Value& thing,
                            Json::Value& row) const {
  if (thing.isArray()) {
    for (const Json::Value& one : thing) addThing(stretch, mark, one, row);
    return;
  }
  const Json::Value& id = thing.isObject() ? thing["id"] : thing;
  const engine::Point at = stretch.at(mark) + engine::Point{0, thing.isObject() ? thing["up"].asFloat() : 0};
  Json::Value placed;
  if (!elements_.contains(id.asUInt())) {
    placed["id"] = id, placed["x"] = whole(at.x), placed["y"] = whole(at.y);
    row["trap"].append(placed);
    return;
  }
  if (walls_.contains(id.asUInt())) fill(row, "walltest", 1);
  placed["element_id"] = id;
  placed["pos"] = pairOf(at);
  if (thing.isObject() && thing.isMember("with")) {
    Json::Value group;
    if (thing.isMember("lv")) placed["related_level"] = thing["lv"], group["can_drop"] = 1;
    group["group_id"] = placed["related_group"] = row["extra_elements_related"].size() + 1;
    group["related_ids"] = thing["with"];
    row["extra_elements_related"].append(group);
  }
  row["extra_elements"].append(placed);
}

/// Returns the row of a section. Its fight begins when the hero has entered the piece, and keeps the hero in it.
Json::Value LevelBuilder::section(const Stretch& stretch, const Json::Value& level) const {
  constexpr float kAtOnce = 140, kInside = 240;
  Json::Value row = stretch.section;
  for (const char* own : {"on", "things"}) take(row, own);
  const Json::Value waves = take(row, "wave");

  const Json::Value& levels = level.isMember("foes") ? level["foes"] : level["lv"];
  const float width = stretch.piece.width();
  const float part = stretch.start / std::max(width, width * static_cast<float>(level["sec"].size() - 1));
  const int strength = static_cast<int>(std::lround(std::lerp(levels[0].asFloat(), levels[1].asFloat(), part)));
  for (const Json::Value& wave : waves) {
    Json::Value gangs = Json::arrayValue;
    for (const Json::Value& one : wave) gangs.append(gang(stretch, one, level, strength));
    row["wave"].append(gangs);
  }
  const float begins = row.isMember("wave") ? stretch.isFirst ? kAtOnce : kInside : -1 - stretch.start;
  fill(row, "x", whole(stretch.start + begins));
  fill(row, "max", whole(stretch.start + width));
  if (begins > 0) fill(row, "x_distance_away_trigger_pos", whole(begins));
  return row;
}

/// Returns the row of a gang. Without an id, its enemies are chosen from the level's "kinds", or by the level's rules
/// if there are no "kinds".
Json::Value LevelBuilder::gang(const Stretch& stretch, const Json::Value& gang, const Json::Value& level,
                               int strength) const {
  constexpr float kEdge = 20, kSky = 300, kGap = 1.5f;
  enum Entry { cutIn = 1, falls = 2 };
  Json::Value row = gang;
  if (!row.isMember("id") && level.isMember("kinds")) fill(row, "random_enemy_id_list", level["kinds"]);
  if (row.isMember("random_enemy_id_list")) fill(row, "gang_type", 1);
  fill(row, "lv", strength);
  fill(row, "num", 1);
  if (row["num"].asInt() > 1) fill(row, "invasion_gap_secs", level.get("gap", kGap));
  const std::string at = take(row, "at").asString();
  engine::Point place{stretch.start + stretch.piece.width() - kEdge, kGround};
  if (at == "<") {
    place.x = stretch.start + kEdge;
  } else if (at == "^") {
    place = {stretch.start + stretch.piece.width() / 2, kSky};
    fill(row, "emit_effect_type", row["main"].asBool() ? cutIn : falls);
  } else if (!at.empty() && at != ">") {
    place = stretch.at(at);
  }
  fill(row, "x", whole(place.x));
  fill(row, "y", whole(place.y));
  return row;
}

}  // namespace contentpack
