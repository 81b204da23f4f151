#include "tools/contentpack/world/guild_town.h"

#include "tools/contentpack/world/levels.h"

namespace contentpack {
namespace {

/// What a part is made of, when it shows, and by which tag the town finds it.
enum Kind { EMPTY, FRAME, PICTURE, FRAMES };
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
  INVASION_TIME
};
enum Motion { STILL, FLOATS = 2, HOPS = 8 };

constexpr const char* kEffects = "buildings/effects.plist";
constexpr const char *kOwnHouse = "house", *kOwnGround = "ground";  // columns of the row

/// From the middle of the house's foot. Those with a roof over them float above it.
constexpr struct Part {
  Kind kind;
  const char* picture;
  Tag tag;
  Group group;
  float x = 0, y = 0;
  bool isAbove = false;
  Motion motion = STILL;
} kParts[] = {  // each lies on those before it
    {PICTURE, kOwnGround, FOUNDATION, GROUND},
    {PICTURE, kOwnHouse, BUILT, HOUSE},
    {PICTURE, "buildings/scaffold.png", ANY, WORKS},
    {FRAMES, "flames", UNSHIELDED, ATTACK},
    {PICTURE, "buildings/shield.png", ANY, SHIELD, 0, -6},
    {PICTURE, "buildings/img_billboard.png", BILLBOARD, SIGN, 62, -6},
    {EMPTY, "", BILLBOARD_WORDS, SIGN, 62, 42},
    {FRAME, "icon_exclamation_guild_mark.png", ANY, MISSION_DONE, 0, 2, true, HOPS},
    {FRAME, "icon_question_guild_mark.png", ANY, MISSION_OPEN, 0, 2, true, HOPS},
    {PICTURE, "buildings/invasion.png", INVASION_WARNING, INVASION, 0, 2, true, FLOATS},
    {EMPTY, "", INVASION_TIME, INVASION, 0, 11, true, FLOATS},
    {FRAMES, "burst", BURST, NEVER}};

Json::Value place(float x, float y) {
  Json::Value own;
  for (const char* none : {"img_path_type", "tag", "group_tag", "zorder"}) own[none] = 0;
  own["ani_repeat_forever"] = own["action_repeat_forever"] = false;
  own["actions"] = Json::arrayValue;
  own["pos_x"] = x, own["pos_y"] = y;
  own["anchor_point_x"] = .5f, own["anchor_point_y"] = 0;
  return own;
}

Json::Value furnished(const Part& part, const Json::Value& row, float height) {
  Json::Value own = place(part.x, part.y + (part.isAbove ? height : 0));
  own["img_path_type"] = part.kind, own["tag"] = part.tag, own["group_tag"] = part.group;
  own["zorder"] = static_cast<int>(&part - kParts);
  if (part.kind == FRAMES) {
    own["img_path"] = kEffects, own["ani_name"] = part.picture;
    own["ani_repeat_forever"] = part.group != NEVER;
  } else if (part.kind != EMPTY) {
    own["img_path"] = row.get(part.picture, part.picture);
  }
  if (part.motion != STILL) own["actions"].append(part.motion), own["action_repeat_forever"] = true;
  return own;
}

}  // namespace

void furnishGuildTown(Tables& tables) {
  const Json::Value rows = tables["guildtown_building"];
  for (const std::string& name : rows.getMemberNames()) {
    Json::Value row = rows[name];
    if (!row.isMember("height")) continue;
    fill(row, kOwnHouse, "buildings/buildings_" + name + ".png");
    fill(row, kOwnGround, "buildings/foundation.png");
    row["self"] = place(row["x"].asFloat(), row["y"].asFloat());
    for (const Part& part : kParts) row["component_list"].append(furnished(part, row, row["height"].asFloat()));
    for (const char* read : {"x", "y", "height", kOwnHouse, kOwnGround}) row.removeMember(read);
    tables.replace("guildtown_building", name, row);
  }
}

}  // namespace contentpack
