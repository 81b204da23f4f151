/*
 * Expands the short rows of the table "guildtown_building" into a description of the building
 * itself and a list of layered components. furnishGuildTown fills in missing columns, furnished
 * turns an entry of kParts into one component, and both use place for the common fields. The
 * helper columns must stay in the row until the last component is calculated, and are removed
 * before the row goes back into the table.
 */
#include "tools/contentpack/world/guild_town.h"

#include <algorithm>

#include "tools/contentpack/world/levels.h"

namespace contentpack {
namespace {

/// The kind of a part, when it is shown, and the tag under which the town finds it.
enum Kind { EMPTY, FRAME, PICTURE, FRAMES };
// The numbers of Kind, Group, Tag and Motion are written to the table, so inserting or reordering
// entries changes the data. Group 0 is left to "self", which belongs to no group.
enum Group { SHIELD = 1, SIGN, NEVER, WORKS, GROUND, HOUSE, ATTACK, MISSION_DONE, MISSION_OPEN, INVASION };
enum Tag {
  ANY,
  BILLBOARD,
  BILLBOARD_WORDS,
  BUILT,
  FOUNDATION = 5,
  BURST = 7,
  UNSHIELDED = 9,
  INVASION_WARNING = 14,
  INVASION_TIME,
  PROGRESS
};
enum Motion { STILL, FLOATS = 2, HOPS = 8 };
enum Spot { FOOT, OVER, BESIDE };

constexpr const char* kEffects = "buildings/effects.plist";
constexpr float kBeside = 74;  // distance of the billboard, so that it covers nothing
constexpr const char *kOwnHouse = "house", *kOwnGround = "ground";  // columns of the row

constexpr float kOver = 93;  // above the names of heroes, and below the buttons

/// Positions are relative to the centre of the building's base, to a point above it, or to the foot of its billboard.
constexpr struct Part {
  Kind kind;
  const char* picture;
  Tag tag;
  Group group;
  float x = 0, y = 0;
  Spot spot = FOOT;
  Motion motion = STILL;
} kParts[] = {  // from back to front
    {PICTURE, kOwnGround, FOUNDATION, GROUND},
    {PICTURE, kOwnHouse, BUILT, HOUSE},
    {PICTURE, "buildings/scaffold.png", ANY, WORKS},
    {FRAMES, "flames", UNSHIELDED, ATTACK},
    {PICTURE, "buildings/shield.png", ANY, SHIELD, 0, -6},
    {PICTURE, "buildings/img_billboard.png", BILLBOARD, SIGN, 0, -6, BESIDE},
    {EMPTY, "", BILLBOARD_WORDS, SIGN, 0, 88, BESIDE},
    {FRAME, "icon_exclamation_guild_mark.png", ANY, MISSION_DONE, 0, 0, OVER, HOPS},
    {FRAME, "icon_question_guild_mark.png", ANY, MISSION_OPEN, 0, 0, OVER, HOPS},
    {PICTURE, "buildings/invasion.png", INVASION_WARNING, INVASION, 0, 0, OVER, FLOATS},
    {EMPTY, "", INVASION_TIME, INVASION, 12, 13, OVER, FLOATS},
    {EMPTY, "", PROGRESS, WORKS, 0, -20, OVER},
    {FRAMES, "burst", BURST, NEVER}};

// Returns the fields that "self" and the parts share, with neutral values. The anchor is the
// middle of the lower edge, so a position means the foot of a picture.
Json::Value place(float x, float y) {
  Json::Value own;
  for (const char* none : {"img_path_type", "tag", "group_tag", "zorder"}) own[none] = 0;
  own["ani_repeat_forever"] = own["action_repeat_forever"] = false;
  own["actions"] = Json::arrayValue;
  own["pos_x"] = x, own["pos_y"] = y;
  own["anchor_point_x"] = .5f, own["anchor_point_y"] = 0;
  return own;
}

Json::Value furnished(const Part& part, const Json::Value& row) {
  // With a "sign" of 74, the words of the billboard are at (74, 88). The progress is at (0, 73),
  // which is 93 - 20.
  Json::Value own =
      place(part.x + (part.spot == BESIDE ? row["sign"].asFloat() : 0), part.y + (part.spot == OVER ? kOver : 0));
  own["img_path_type"] = part.kind, own["tag"] = part.tag, own["group_tag"] = part.group;
  // The index in kParts is the drawing order. `part` must therefore refer to the element of the
  // array and not to a copy.
  own["zorder"] = static_cast<int>(&part - kParts);
  if (part.kind == FRAMES) {
    own["img_path"] = kEffects, own["ani_name"] = part.picture;
    // Flames burn without end, but the burst plays once.
    own["ani_repeat_forever"] = part.group != NEVER;
  } else if (part.kind != EMPTY) {
    // "house" and "ground" are looked up as columns of the row. A path is not a column, so it is
    // its own default.
    own["img_path"] = row.get(part.picture, part.picture);
  }
  constexpr float kUnderShield = 146;
  // The shield grows with the house but never shrinks: a height of 219 gives 1.5, a height of 100
  // gives 1.
  if (part.group == SHIELD) own["scale_x"] = own["scale_y"] = std::max(1.f, row["height"].asFloat() / kUnderShield);
  if (part.motion != STILL) own["actions"].append(part.motion), own["action_repeat_forever"] = true;
  return own;
}

}  // namespace

void furnishGuildTown(Tables& tables) {
  // A copy, so that replacing rows doesn't disturb the loop.
  const Json::Value rows = tables["guildtown_building"];
  for (const std::string& name : rows.getMemberNames()) {
    Json::Value row = rows[name];
    // Rows without a height stay as they are.
    if (!row.isMember("height")) continue;
    // The parts read these three columns, so they must be filled before the loop over kParts.
    fill(row, kOwnHouse, "buildings/buildings_" + name + ".png");
    fill(row, kOwnGround, "buildings/foundation.png");
    fill(row, "sign", kBeside);
    row["self"] = place(row["x"].asFloat(), row["y"].asFloat());
    for (const Part& part : kParts) row["component_list"].append(furnished(part, row));
    for (const char* read : {"x", "y", "height", "sign", kOwnHouse, kOwnGround}) row.removeMember(read);
    tables.replace("guildtown_building", name, row);
  }
}

}  // namespace contentpack
