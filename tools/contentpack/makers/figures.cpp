// Heroes are skeletons of bones with pictures. A pose has the direction of each part in degrees: for arms, legs and the
// weapon 0 is straight down, 90 forward and 180 up; for body and head 0 is upright and positive angles lean forward. An
// animation is a sequence of poses. Poses are written for a hero that faces right. The game's pictures face left, and
// so does the skeleton.
#include "tools/contentpack/makers/figures.h"

#include <json/writer.h>

#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <set>
#include <sstream>
#include <stdexcept>

#include "tools/contentpack/art/brushes/limbs.h"
#include "tools/contentpack/files/rows.h"
#include "tools/contentpack/makers/artifact.h"
#include "tools/contentpack/makers/skeleton_files.h"

namespace contentpack {
namespace {

using engine::Point;
constexpr float kPixels = kFigurePixels;
constexpr float kLegPart = 8;

/// The columns of a pose. The last one rotates the whole figure, for somersaults.
enum Column { X, HEIGHT, BODY, HEAD, ARM, HAND, FAR_ARM, FAR_HAND, LEG, SHIN, FAR_LEG, FAR_SHIN, WEAPON, TAIL, TURN };
constexpr size_t kColumns = TURN + 1;
using Pose = std::array<float, kColumns>;

/// A bone of the skeleton; parents come first.
struct Bone {
  const char *name, *parent;
  Point place;
  int column;  // column with its angle; -1: poses don't rotate it
  float way;   // 1: upright parts lean forward, -1: hanging ones swing forward
};
constexpr Bone kBones[] = {{"hips", "figure", {0, 0}, TURN, 1},
                           {"body", "hips", {0, 0}, BODY, 1},
                           {"head", "body", {.5f, 14.5f}, HEAD, 1},
                           {"tail", "body", {-5, -1}, TAIL, 1},
                           {"far_wing", "body", {-3, 12}, -1, 1},
                           {"wing", "body", {-8, 9}, -1, 1},
                           {"far_arm", "body", {4, 13}, FAR_ARM, -1},
                           {"far_hand", "far_arm", {0, -7.5f}, FAR_HAND, -1},
                           {"arm", "body", {-3.5f, 13}, ARM, -1},
                           {"hand", "arm", {0, -7.5f}, HAND, -1},
                           {"weapon", "hand", {0, -8}, WEAPON, -1},
                           {"far_leg", "hips", {3, 0}, FAR_LEG, -1},
                           {"far_shin", "far_leg", {0, -kLegPart}, FAR_SHIN, -1},
                           {"leg", "hips", {-2.5f, 0}, LEG, -1},
                           {"shin", "leg", {0, -kLegPart}, SHIN, -1},
                           {"air", "figure", {0, 0}, -1, 1},
                           {"shenqi", "figure", {0, 0}, -1, 1}};

/// The artifact that the hero rides, in the animations that show it. Its height above the ground is that of the hero.
constexpr const char* kArtifact = "shenqi";
bool isCarriedIn(const std::string& animation) {
  return animation == "fly" || animation == "fly_run" || animation == "ride";
}

/// A picture on a bone; those at the back come first.
struct Slot {
  const char *name, *bone, *limb;
};
constexpr Slot kSlots[] = {{"dust", "air", ""},
                           {"shenqi", "shenqi", ""},
                           {"wing_0", "far_wing", ""},
                           {"tail", "tail", "tail"},
                           {"far_arm", "far_arm", "sleeve"},
                           {"far_hand", "far_hand", "hand"},
                           {"weapon_1", "far_hand", ""},
                           {"far_leg", "far_leg", "thigh"},
                           {"far_shin", "far_shin", "shin"},
                           {"leg", "leg", "thigh"},
                           {"shin", "shin", "shin"},
                           {"body", "body", "body"},
                           {"weapon_0", "weapon", "weapon/0_0"},
                           {"hand", "hand", "hand"},
                           {"arm", "arm", "sleeve"},
                           {"head", "head", "head"},
                           {"wing_1", "wing", ""},
                           {"trail", "air", ""}};

/// The trail of an attack, in the air or on the ground. Its position is relative to the hero's feet.
struct Trail {
  const char *name, *slot, *limb;
  Point place;
  float rotation;
  Point scale;
};
constexpr Trail kTrails[] = {{"cut", "trail", "cut", {8, 26}, 0, {1, 1}},
                             {"lift", "trail", "cut", {8, 26}, 0, {1, -1}},
                             {"thrust", "trail", "thrust", {52, 24}, 0, {1.3f, 1.5f}},
                             {"ring", "trail", "ring", {0, 20}, 0, {1, 1}},
                             {"smash", "dust", "burst", {44, 0}, 0, {1.2f, 1.2f}},
                             {"over", "trail", "cut", {0, 30}, -90, {1, 1}},
                             {"wheel", "trail", "wheel", {30, 22}, 0, {1, 1}}};

template <class Table>
const auto& find(const Table& table, const std::string& name) {
  for (const auto& row : table)
    if (row.name == name) return row;
  throw std::runtime_error("nothing is called " + name);
}

Json::Value skeleton() {
  Json::Value file;
  file["bones"][0]["name"] = "figure";
  file["bones"][0]["scale"] = numbers({-1, 1});
  for (const Bone& bone : kBones) {
    Json::Value row;
    row["name"] = bone.name;
    row["parent"] = bone.parent;
    row["position"] = numbers({bone.place.x * kPixels, bone.place.y * kPixels});
    file["bones"].append(row);
  }
  Json::Value skin;
  skin["name"] = "0";
  for (const Slot& slot : kSlots) {
    Json::Value row;
    row["name"] = slot.name;
    row["bone"] = slot.bone;
    row["attachment"] = slot.limb;
    file["slots"].append(row);
    if (*slot.limb) skin["slots"][slot.name][slot.limb] = attachment(find(art::limbs(), slot.limb), {});
  }
  for (const Trail& trail : kTrails)
    skin["slots"][trail.slot][trail.name] =
        attachment(find(art::limbs(), trail.limb), trail.place, trail.rotation, trail.scale);
  file["skins"].append(skin);
  return file;
}

std::map<std::string, Pose> readPoses(const std::string& file) {
  std::map<std::string, Pose> poses;
  forEachRow(file, 2, 1, [&](const Row& row) {
    Pose& pose = poses[row[0]] = {};
    std::istringstream values(row[1]);
    for (float& value : pose) values >> value;
    if (!values) throw std::runtime_error("too few numbers");
  });
  return poses;
}

/// Returns the position of the hips, so that the lower foot is on the ground.
Point hips(const Pose& pose) {
  const auto reach = [&](Column leg, Column shin) {
    constexpr float kRadians = std::numbers::pi_v<float> / 180;
    return kLegPart * (std::cos(pose[leg] * kRadians) + std::cos(pose[shin] * kRadians));
  };
  return {pose[X], pose[HEIGHT] + std::max(reach(LEG, SHIN), reach(FAR_LEG, FAR_SHIN))};
}

/// Returns the clockwise angle relative to the parent.
float angleOf(const Bone& bone, const Pose& pose) {
  const auto own = [&](const Bone& one) {
    return one.column < 0 || one.column == TURN ? 0 : pose[static_cast<size_t>(one.column)] * one.way;
  };
  if (bone.column == TURN) return pose[TURN];
  return own(bone) - (std::string(bone.parent) == "figure" ? 0 : own(find(kBones, bone.parent)));
}

struct Key {
  float time;
  std::string pose, trail;
  bool unarmed;
};

/// Reads key frames, ".1 strike +cut, .3 ready -weapon": the time and the pose. "+cut" shows a trail until the next key
/// frame. "-weapon" hides the weapon until the animation ends.
std::vector<Key> readKeys(const std::string& keys) {
  std::istringstream all(keys);
  std::vector<Key> list;
  for (std::string text; std::getline(all, text, ',');) {
    std::istringstream words(text);
    Key key{};
    if (!(words >> key.time >> key.pose)) throw std::runtime_error("no key: " + text);
    for (std::string more; words >> more;)
      more == "-weapon" ? void(key.unarmed = true) : void(key.trail = more.substr(1));
    list.push_back(key);
  }
  if (list.empty()) throw std::runtime_error("no keys");
  return list;
}

/// Lets the trail of a weapon grow and fade.
void addTrail(const std::string& trail, float begin, float end, Json::Value& bones, Json::Value& slots) {
  Json::Value& colour = slots[find(kTrails, trail).slot]["color"];
  addKey(colour, {begin, 255, 255, 255, 255});
  addKey(colour, {(begin + end) / 2, 255, 255, 255, 230});
  addKey(colour, {end, 255, 255, 255, 0});
  addKey(bones["air"]["scale"], {begin, .85f, .85f});
  addKey(bones["air"]["scale"], {end, 1.12f, 1.12f});
}

Json::Value animation(const std::string& name, const std::string& keys, const std::map<std::string, Pose>& poses) {
  Json::Value result;
  Json::Value &bones = result["bones"], &slots = result["slots"], &weapon = slots["weapon_0"];
  if (!isCarriedIn(name)) addKey(slots[kArtifact]["attachment"], 0, "");
  const std::vector<Key> list = readKeys(keys);
  for (size_t i = 0; i < list.size(); ++i) {
    const Key& key = list[i];
    const auto at = poses.find(key.pose);
    if (at == poses.end()) throw std::runtime_error("there is no pose " + key.pose);
    const bool gently = i + 1 < list.size() && slowsDown(list[i + 1].time - key.time);
    const Point place = hips(at->second);
    addKey(bones["hips"]["position"], {key.time, place.x * kPixels, place.y * kPixels}, gently);
    for (const Bone& bone : kBones)
      if (bone.column >= 0) addKey(bones[bone.name]["rotation"], {key.time, angleOf(bone, at->second)}, gently);
    if (isCarriedIn(name)) addKey(bones[kArtifact]["position"], {key.time, 0, at->second[HEIGHT] * kPixels}, gently);
    for (const char* slot : {"trail", "dust"}) {
      const bool isShown = !key.trail.empty() && find(kTrails, key.trail).slot == std::string(slot);
      addKey(slots[slot]["attachment"], key.time, isShown ? key.trail : "");
    }
    if (!key.trail.empty() && i + 1 < list.size()) addTrail(key.trail, key.time, list[i + 1].time, bones, slots);
    if (key.unarmed) addKey(weapon["attachment"], key.time, "");
  }
  if (weapon.isNull()) slots.removeMember("weapon_0");
  const float end = list.back().time;  // the wings beat once
  for (const auto& [wing, open, closed] : {std::tuple{"far_wing", 22.f, 34.f}, {"wing", 0.f, -14.f}})
    for (const auto& [time, turn] : {std::pair{0.f, open}, {end / 2, closed}, {end, open}})
      addKey(bones[wing]["rotation"], {time, turn}, true);
  return result;
}

struct Weapon {
  std::string looks;
  int kind;  ///< 1: the hero's second kind of weapon, a sabre
};
using Weapons = std::map<std::string, Weapon>;  // by id

Weapons weaponsOf(const std::string& hero, const Json::Value& equipment) {
  constexpr int kWeapon = 0;
  Weapons weapons;
  for (const Json::Value& piece : equipment)
    if (piece["equip_type"].asInt() == kWeapon && piece["role_id_restricted"].asString() == hero)
      weapons[piece["id"].asString()] = {piece["looks"].asString(), piece["extra_info"].asInt()};
  return weapons;
}

/// Returns armour and fashions. The plainest armour doesn't change the hero's look.
Looks clothesOf(const std::string& hero, const Json::Value& equipment) {
  constexpr int kArmour = 1, kFashion = 4, kPlain = 1;
  Looks clothes;
  for (const Json::Value& piece : equipment) {
    const int type = piece["equip_type"].asInt();
    const std::string whose = piece["role_id_restricted"].asString();
    if ((type == kArmour || type == kFashion) && piece["grade"].asInt() > kPlain && (whose.empty() || whose == hero))
      clothes[piece["id"].asString()] = piece["looks"].asString();
  }
  return clothes;
}

/// Adds a skin, which replaces the pictures of the limbs that it covers.
void dress(const std::string& number, const art::Look& look, Json::Value& file, std::vector<Frame>& frames) {
  Json::Value skin;
  skin["name"] = number;
  for (const char* covered : {"body", "sleeve", "hand"}) {
    const art::Limb& limb = find(art::limbs(), covered);
    const std::string picture = "suit/" + number + "_" + covered;
    frames.push_back({picture, art::paintLimb(limb, look)});
    for (const Slot& slot : kSlots)
      if (slot.limb == std::string_view(covered)) {
        Json::Value& shown = skin["slots"][slot.name][covered] = attachment(limb, {});
        shown["picture"] = picture;
      }
  }
  file["skins"].append(skin);
}

/// Puts claws onto both hands. They point in the direction of the hands.
void armBothHands(Json::Value& file) {
  for (Json::Value& slot : file["slots"]) {
    if (slot["name"] == "weapon_0") slot["bone"] = "hand";
    if (slot["name"] == "weapon_1") slot["attachment"] = "weapon/0_1";
  }
}

void hang(const std::string& number, bool onBothHands, Json::Value& file) {
  constexpr Point kFist{0, -8};
  const std::string name = "weapon/" + number;
  Json::Value& slots = file["skins"][0]["slots"];
  Json::Value& hung = slots["weapon_0"][name + "_0"] =
      attachment(find(art::limbs(), "weapon/0_0"), onBothHands ? kFist : Point{});
  hung["picture"] = name + "_0";
  if (onBothHands) slots["weapon_1"][name + "_1"] = hung;
}

/// Adds what the hero rides or wears on its back. The first one is also used for items without a picture.
void add(const Looks& things, const std::string& folder, const art::Limb& limb,
         std::initializer_list<const char*> slots, Json::Value& file, std::vector<Frame>& frames) {
  for (const auto& [number, looks] : things) {
    const std::string picture = folder + number;
    frames.push_back({picture, paintInColoursOf(looks, limb)});
    for (const char* slot : slots) {
      Json::Value& shown = file["skins"][0]["slots"][slot];
      Json::Value& row = shown[picture] = attachment(limb, {});
      row["picture"] = picture;
      if (!shown.isMember(folder + "0")) shown[folder + "0"] = row;
    }
  }
}

void writeHero(const std::string& id, const Weapons& weapons, const Looks& clothes, const Looks& cores,
               const Looks& wings, Json::Value file, const Output& output) {
  const art::Look look = art::lookOf({.name = id});
  std::vector<Frame> frames;
  for (const art::Limb& limb : art::limbs()) frames.push_back({limb.name, art::paintLimb(limb, look)});

  const bool onBothHands = look.weapon == art::Look::claws;
  if (onBothHands) armBothHands(file);
  hang("0", onBothHands, file);
  for (const auto& [number, weapon] : weapons) {
    if (weapon.looks.empty()) continue;
    const art::ThingLook made = art::lookOfThing(weapon.looks);
    art::Look own = look;
    own.shaft = {made.light, made.dark};
    if (weapon.kind == 1) own.weapon = art::Look::sabre;
    frames.push_back({"weapon/" + number + "_0", art::paintLimb(find(art::limbs(), "weapon/0_0"), own)});
    hang(number, onBothHands, file);
  }
  for (const auto& [number, looks] : clothes) {
    if (looks.empty()) continue;
    const art::ThingLook made = art::lookOfThing(looks);
    art::Look own = look;
    own.cloth = {made.light, made.dark};
    own.crest = made.crest;
    dress(number, own, file, frames);
  }

  add(cores, "shenqi/", art::kFlyingSword, {kArtifact}, file, frames);
  add(wings, "wing/", art::kWing, {"wing_0", "wing_1"}, file, frames);

  writeSkeletonFiles("skeleton/" + id, file, std::move(frames), output);
}

}  // namespace

void addFigures(const std::string& folder, const Json::Value& equipment, Work& work) {
  const std::string list = folder + "/animations.tsv";
  const auto poses = readPoses(folder + "/poses.tsv");
  const auto rows = readRows(list, 3, 2);
  constexpr int kWings = 5;
  const Looks cores = looksAmong(equipment, kCore), wings = looksAmong(equipment, kWings);
  std::set<std::string> heroes;
  for (const auto& row : rows)
    if (row[0] != "all") heroes.insert(row[0]);
  for (const std::string& hero : heroes) {
    Json::Value file = skeleton();
    for (const std::string& whose : {std::string("all"), hero})  // the hero's own animations replace those for all
      for (const auto& row : rows)
        if (row[0] == whose) try {
            file["animations"][row[1]] = animation(row[1], row[2], poses);
          } catch (const std::exception& problem) {
            throw std::runtime_error(row.place + ": " + row[1] + ": " + problem.what());
          }
    const Weapons weapons = weaponsOf(hero, equipment);
    std::string sources = Json::writeString(Json::StreamWriterBuilder(), file);
    for (const auto& [number, weapon] : weapons) sources += number + weapon.looks + std::to_string(weapon.kind) + '\n';
    const Looks clothes = clothesOf(hero, equipment);
    for (const Looks* all : {&clothes, &cores, &wings})
      for (const auto& [number, looks] : *all) sources += number + looks + '\n';
    work.add("hero " + hero, sources,
             [=](const Output& output) { writeHero(hero, weapons, clothes, cores, wings, file, output); });
  }
}

}  // namespace contentpack
