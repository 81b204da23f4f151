/*
 * Turns a drawn creature and its motions into a skeleton file with one picture per piece.
 * writeSkeleton walks the pieces once to build bones, slots, a single skin and the painted frames,
 * then adds one animation per motion. The piece's name ties its bone, slot, skin entry and tracks
 * together. Positions are kept in the creature's own units and multiplied by kPixels on writing,
 * while the creature's size is applied once, on the root bone.
 */
#include "tools/contentpack/makers/creatures/skeleton.h"

#include <algorithm>
#include <stdexcept>

#include "tools/contentpack/makers/creatures/puppet.h"
#include "tools/contentpack/makers/skeleton_files.h"

namespace contentpack {
namespace {

constexpr float kPixels = kFigurePixels;

Json::Value bone(const std::string& name, const std::string& parent, engine::Point joint, float turn = 0) {
  Json::Value row;
  row["name"] = name;
  row["parent"] = parent;
  row["position"] = numbers({joint.x * kPixels, joint.y * kPixels});
  row["rotation"] = turn;
  return row;
}

/// Adds the bone of a part, after those of its parents.
void addBone(Json::Value& bones, const art::Creature& creature, const std::string& name, std::set<std::string>& known) {
  // The name goes into the set before its bone is built, so a part that was already added as
  // somebody's parent isn't added again on its own turn. The set starts with kWhole, which ends
  // the climb through the parents.
  if (!known.insert(name).second) return;
  for (const art::Piece& piece : creature.pieces)
    if (piece.name == name) {
      // A piece with an empty `on` hangs directly on the whole figure.
      const std::string parent = *piece.on ? piece.on : kWhole;
      addBone(bones, creature, parent, known);
      bones.append(bone(name, parent, piece.joint, piece.turn));
      return;
    }
  throw std::runtime_error(std::to_string(creature.number) + " has no " + name);
}

/// Adds the key frames of a bone. Leaves out properties that never change, since they would cost time in each frame.
/// The root bone has all keys, so that the motion keeps its length.
void addBoneTracks(Json::Value& bones, const std::string& part, const Motion& motion) {
  // Compares with the stand in an empty Moment, not with the first key frame. A part that is
  // turned by the same angle throughout a motion therefore still gets its keys.
  const auto does = [&](size_t one, size_t other) {
    const Stand still = Moment().standOf(part);
    return part == kWhole || std::ranges::any_of(motion, [&](const Moment& moment) {
             const Stand stand = moment.standOf(part);
             return stand[one] != still[one] || stand[other] != still[other];
           });
  };
  const bool turns = does(TURN, TURN), moves = does(X, Y), stretches = does(WIDE, HIGH);
  for (size_t i = 0; i < motion.size(); ++i) {
    const Stand stand = motion[i].standOf(part);
    const float time = motion[i].time;
    const bool gently = isGentle(motion, i);
    if (turns) addKey(bones[part]["rotation"], {time, stand[TURN]}, gently);
    if (moves) addKey(bones[part]["position"], {time, stand[X] * kPixels, stand[Y] * kPixels}, gently);
    if (stretches) addKey(bones[part]["scale"], {time, stand[WIDE], stand[HIGH]}, gently);
  }
}

/// Returns the key frames for the visibility of a part. Parts that are only visible for a moment fade out.
Json::Value slotTracks(const art::Piece& piece, const Motion& motion) {
  Json::Value tracks;
  for (size_t i = 0; i < motion.size(); ++i) {
    const float time = motion[i].time;
    // An empty name hides the slot from this key frame on.
    addKey(tracks["attachment"], time, motion[i].shows(piece) ? piece.name : "");
    if (!piece.hidden || !motion[i].shows(piece)) continue;
    addKey(tracks["color"], {time, 255, 255, 255, 255});
    // A hidden piece starts at full opacity and reaches 255 times leftOf at the next key frame. In
    // the last key frame there is nothing to fade towards, so it gets only the opaque key.
    if (i + 1 < motion.size())
      addKey(tracks["color"], {motion[i + 1].time, 255, 255, 255, 255 * leftOf(piece, motion, i)});
  }
  return tracks;
}

Json::Value animation(const art::Creature& creature, const Motion& motion) {
  Json::Value result;
  addBoneTracks(result["bones"], kWhole, motion);
  for (const art::Piece& piece : creature.pieces) {
    addBoneTracks(result["bones"], piece.name, motion);
    result["slots"][piece.name] = slotTracks(piece, motion);
  }
  return result;
}

}  // namespace

void writeSkeleton(const art::Creature& creature, const std::map<std::string, Motion>& motions, const Output& output) {
  Json::Value file, skin;
  file["bones"][0]["name"] = "figure";
  // The game's pictures face left.
  file["bones"][0]["scale"] = numbers({!creature.portrait.empty() ? creature.size : -creature.size, creature.size});
  // Everything hangs below this bone, which takes over the mirroring and size of "figure". Motions
  // can thus move the whole creature without touching that scale.
  file["bones"].append(bone(kWhole, "figure", {}));
  std::set<std::string> known{kWhole};
  std::vector<Frame> frames;
  skin["name"] = "0";
  for (const art::Piece& piece : creature.pieces) {
    // Pieces may be listed before the piece they hang on, as addBone brings the parents forward.
    // The slots below keep the order of the pieces regardless.
    addBone(file["bones"], creature, piece.name, known);
    Json::Value slot, picture;
    slot["name"] = slot["bone"] = piece.name;
    // Hidden pieces start without a picture and appear only while an animation's attachment track
    // names them.
    slot["attachment"] = piece.hidden ? "" : piece.name;
    file["slots"].append(slot);
    const engine::Point middle = piece.area().center() * kPixels;
    picture["position"] = numbers({middle.x, middle.y});
    // Undoes the root bone's scale for the picture alone, since paintPiece already gets the size.
    // With size 2 the picture is scaled by .5 here and by 2 at the root, so it keeps its painted
    // size, while its position still doubles.
    picture["scale"] = numbers({1 / creature.size, 1 / creature.size});
    skin["slots"][piece.name][piece.name] = picture;
    frames.push_back({piece.name, paintPiece(piece, creature.size)});
  }
  file["skins"].append(skin);
  for (const auto& [name, motion] : motions) file["animations"][name] = animation(creature, motion);

  writeSkeletonFiles(!creature.portrait.empty() ? creature.portrait : "skeleton/" + std::to_string(creature.number),
                     file, std::move(frames), output);
}

}  // namespace contentpack
