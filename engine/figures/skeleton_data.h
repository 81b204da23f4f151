#pragma once
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/color.h"
#include "engine/draw/texture.h"

namespace engine {

/// Where a bone stands in its parent's space: degrees clockwise, as nodes turn.
struct BonePlace {
  Point position;
  float rotation = 0;
  Point scale{1, 1};

  Transform transform() const;
};

/// What is common to all figures of one kind, read once and shared: bones, the slots in which their
/// pictures hang, skins and animations. Names are for loading and for callers; inside, all goes by number.
class SkeletonData final : public Object {
 public:
  static constexpr int kNone = -1;

  /// All lengths are multiplied by `scale`. Null, and a word in the log, when a file is missing or damaged.
  static SkeletonData* create(std::string_view json, std::string_view atlas, float scale);
  bool init() { return true; }

  // kNone (null) when there is none of that name.
  int findBone(std::string_view name) const;
  int findSlot(std::string_view name) const;
  int findSkin(std::string_view name) const;
  struct Animation;
  const Animation* findAnimation(std::string_view name) const;

  struct Bone {
    std::string name;
    int parent;  // stands before it in the list
  };
  /// Has a picture, or none, hanging on a bone. Its possible attachments are numbered through all slots.
  struct Slot {
    std::string name;
    int bone;
    int attachment = kNone;  // the one it begins with
    ColorA color;
    std::map<std::string, int, std::less<>> attachments;
  };
  struct Picture {
    Transform place;                 // from a square of size 1 to the bone's space
    float left, top, right, bottom;  // in the texture
  };
  /// What the attachments look like. A skin dresses the slots that it names, and leaves the others alone.
  struct Skin {
    std::string name;
    std::vector<bool> dresses;  // by slot
    std::vector<int> pictures;  // by attachment
  };

  /// A value on its way: the time of each key, and whether the way from there starts and ends gently.
  struct Key {
    float time;
    bool eased;
    std::array<float, 4> values;
  };
  struct Motion {
    enum class Kind { position, rotation, scale, color } kind;
    int target;  // a bone, or for colours a slot
    std::vector<Key> keys;
  };
  template <class T>
  struct Moment {
    float time;
    T value;
  };
  struct Change {
    int slot;
    std::vector<Moment<int>> attachments;
  };
  struct Animation {
    std::string name;
    float length = 0;  // up to its last key
    std::vector<Motion> motions;
    std::vector<Change> changes;
    std::vector<Moment<std::vector<int>>> orders;  // of the slots, from back to front
    std::vector<Moment<std::string>> events;
  };

  Ref<Texture> texture;
  std::vector<Bone> bones;
  std::vector<BonePlace> rest;  // of each bone, when nothing moves it
  std::vector<Slot> slots;      // from back to front
  std::vector<Skin> skins;      // what the one worn lacks, the first one has
  std::vector<Picture> pictures;
  std::map<std::string, Animation, std::less<>> animations;
  int attachmentCount = 0;
};

}  // namespace engine
