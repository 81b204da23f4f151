/*
 * Builds one skeleton of a sword in its sheath, with a skin for each artifact core, and paints
 * both parts in the colours of that core. The animations and skins refer to bones, slots and
 * pictures by name, so the names used in the separate functions have to agree. addArtifact only
 * gathers the cores; the files are written when the work is carried out.
 */
#include "tools/contentpack/makers/artifact.h"

#include "tools/contentpack/makers/skeleton_files.h"

namespace contentpack {
namespace {

constexpr const char* kFile = "skeleton/509100";
constexpr float kSize = 1.3f;

/// A key frame: position and rotation, how far the sword is drawn, and how much of the sheath is visible.
struct Key {
  float time, height, turn, drawn, sheath;
};
// The ends of the animations fit together: "puton" starts in the pose of "stateoff" and ends in
// that of "stateon", and "putoff" goes back. If a pose changes in one of them but not in the
// others, the sword jumps.
const struct {
  const char* name;
  std::vector<Key> keys;
} kAnimations[] = {
    {"stateoff", {{0, 24, -35, 0, 255}, {1, 27, -35, 0, 255}, {2, 24, -35, 0, 255}}},
    {"stateon", {{0, 34, 0, 0, 0}, {.8f, 40, -3, 0, 0}, {1.6f, 34, 0, 0, 0}}},
    {"puton", {{0, 24, -35, 0, 255}, {.3f, 26, -35, 34, 255}, {.5f, 44, -20, 20, 0}, {.8f, 34, 0, 0, 0}}},
    {"putoff", {{0, 34, 0, 0, 0}, {.3f, 34, -35, 34, 0}, {.45f, 28, -35, 34, 255}, {.7f, 24, -35, 0, 255}}},
};

Json::Value animation(const std::vector<Key>& keys) {
  Json::Value result;
  for (const auto& [time, height, turn, drawn, sheath] : keys) {
    addKey(result["bones"]["whole"]["position"], {time, 0, height * kFigurePixels}, true);
    addKey(result["bones"]["whole"]["rotation"], {time, turn}, true);
    // The sword is a child of "whole", so it slides along the tilted sheath and not along the
    // ground.
    addKey(result["bones"]["sword"]["position"], {time, -drawn * kFigurePixels, 0}, true);
    addKey(result["slots"]["sheath"]["color"], {time, 255, 255, 255, sheath});
  }
  return result;
}

Json::Value skin(const std::string& name, const std::string& folder) {
  Json::Value skin;
  skin["name"] = name;
  for (const art::Limb* part : {&art::kFlyingSword, &art::kSheath}) {
    Json::Value& shown = skin["slots"][part->name][part->name] = attachment(*part, {});
    // This path has to match the name of a frame in `write`, which is also the core's number, a
    // slash and the part's name.
    shown["picture"] = folder + "/" + part->name;
  }
  return skin;
}

void write(const Looks& cores, const Output& output) {
  Json::Value file;
  const auto bone = [&](const char* name, const char* parent) {
    Json::Value row;
    row["name"] = name;
    if (*parent) row["parent"] = parent;
    file["bones"].append(row);
  };
  // "whole" must be added first, because the next line sets the scale of bone 0, and the other two
  // name it as their parent.
  bone("whole", "");
  file["bones"][0]["scale"] = numbers({kSize, kSize});
  bone("sword", "whole");
  bone("sheath", "whole");
  for (const art::Limb* part : {&art::kFlyingSword, &art::kSheath}) {
    Json::Value slot;
    // The slot takes its bone's name from the limb, so the limbs must be called like the bones
    // above.
    slot["name"] = slot["bone"] = slot["attachment"] = part->name;
    file["slots"].append(slot);
  }
  for (const auto& [name, keys] : kAnimations) file["animations"][name] = animation(keys);
  std::vector<Frame> frames;
  for (const auto& [number, looks] : cores) {
    // Skin "0" borrows the pictures of the first core, so it needs no frames of its own. The ids
    // are sorted as text: "10" comes before "9".
    if (frames.empty()) file["skins"].append(skin("0", number));
    file["skins"].append(skin(number, number));
    for (const art::Limb* part : {&art::kFlyingSword, &art::kSheath})
      frames.push_back({number + "/" + part->name, paintInColoursOf(looks, *part)});
  }
  writeSkeletonFiles(kFile, file, std::move(frames), output);
}

}  // namespace

Looks looksAmong(const Json::Value& equipment, int type) {
  Looks all;
  for (const Json::Value& piece : equipment)
    if (piece["equip_type"].asInt() == type) all[piece["id"].asString()] = piece["looks"].asString();
  return all;
}

engine::Image paintInColoursOf(const std::string& looks, const art::Limb& limb) {
  art::Look look = art::lookOf({});
  // Only the shaft takes the colours of the item. Without looks, the default look stays as it is.
  if (!looks.empty()) look.shaft = {art::lookOfThing(looks).light, art::lookOfThing(looks).dark};
  return art::paintLimb(limb, look);
}

void addArtifact(const Json::Value& equipment, Work& work) {
  const Looks cores = looksAmong(equipment, kCore);
  // The map sorts the cores, so moving rows within the table doesn't change the sources. The
  // lambda below keeps its own copy of the cores, since it runs after this function has returned.
  std::string sources;
  for (const auto& [number, looks] : cores) sources += number + looks + '\n';
  work.add("artifact", sources, [cores](const Output& output) { write(cores, output); });
}

}  // namespace contentpack
