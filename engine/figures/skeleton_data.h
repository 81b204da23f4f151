#pragma once
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/color.h"
#include "engine/draw/texture.h"

namespace engine {

/// Position, rotation and scale of a bone in its parent's space. Degrees are clockwise, as in nodes.
struct BonePlace {
  Point position;
  float rotation = 0;
  Point scale{1, 1};

  Transform transform() const;
};

/// The data that all figures of one kind share: bones, slots for pictures, skins and animations. They refer to each
/// other by index. Names are only used to load files, and to find an animation, a skin, a slot or an attachment.
class SkeletonData final : public Object {
 public:
  static constexpr int kNone = -1;

  /// Multiplies all lengths by `scale`. Returns null and logs the error if a file is missing or damaged.
  static SkeletonData* create(std::string_view json, std::string_view atlas, float scale);
  bool init() { return true; }

  // Return kNone (null) if the name is unknown.
  int findBone(std::string_view name) const;
  int findSlot(std::string_view name) const;
  int findSkin(std::string_view name) const;
  struct Animation;
  const Animation* findAnimation(std::string_view name) const;

  struct Bone {
    std::string name;
    int parent;  // index of the parent bone; always smaller than the index of this bone
  };
  /// A place on a bone that shows one picture, the attachment, or none. Attachment numbers are unique across all slots.
  struct Slot {
    std::string name;
    int bone;
    int attachment = kNone;  // the default one
    ColorA color;
    std::map<std::string, int, std::less<>> attachments;
  };
  struct Picture {
    Transform place;                 // from the unit square to the bone's space
    float left, top, right, bottom;  // in the texture
  };
  /// The pictures of the attachments. A skin only changes the slots that it names.
  struct Skin {
    std::string name;
    std::vector<bool> dresses;  // by slot: whether the skin changes it
    std::vector<int> pictures;  // picture of each attachment
  };

  /// A keyframe: its time, and whether the change from this key to the next eases in and out.
  struct Key {
    float time;
    bool eased;
    std::array<float, 4> values;
  };
  struct Motion {
    enum class Kind { position, rotation, scale, color } kind;
    int target;  // index of a bone, or for colours of a slot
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
    float length = 0;  // time of the last key
    std::vector<Motion> motions;
    std::vector<Change> changes;
    std::vector<Moment<std::vector<int>>> orders;  // drawing order of the slots, from back to front
    std::vector<Moment<std::string>> events;
  };

  Ref<Texture> texture;
  std::vector<Bone> bones;
  std::vector<BonePlace> rest;  // place of each bone without an animation
  std::vector<Slot> slots;      // from back to front
  std::vector<Skin> skins;      // the first skin is used where another one has no picture
  std::vector<Picture> pictures;
  std::map<std::string, Animation, std::less<>> animations;
  int attachmentCount = 0;
};

}  // namespace engine
