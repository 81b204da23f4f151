#pragma once
#include "engine/core/callback.h"
#include "engine/figures/animated_node.h"
#include "engine/figures/skeleton_data.h"

namespace engine {

/// The state of a skeleton at one moment, with all that drawing needs.
struct SkeletonPose {
  struct Bone {
    BonePlace place;  // in its parent's space
    Transform inNode;
  };
  struct Slot {
    int picture;  // SkeletonData::kNone: none
    ColorA color;
  };
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<int> order;  // of the slots, from back to front
};

/// A figure of bones with pictures. Its origin is where the artist put it, at the feet. It plays one animation at a
/// time. Bones that the animation doesn't move keep the places given in the skeleton's file.
class SkeletonNode : public AnimatedNode {
 public:
  static SkeletonNode* create(SkeletonData* data) { return make<SkeletonNode>(data); }
  bool init(SkeletonData* data);
  SkeletonData* getData() const { return data_; }

  /// Starts the animation from its beginning. Returns false and changes nothing if the name is unknown.
  bool setAnimation(std::string_view name, bool loop);
  /// The current animation; null before the first one. An animation that doesn't loop stays current after its end.
  const SkeletonData::Animation* getAnimation() const { return animation_; }
  bool isLooping() const { return looping_; }
  void setLooping(bool looping) { looping_ = looping; }
  float getTimeScale() const { return timeScale_; }
  void setTimeScale(float scale) { timeScale_ = scale; }
  void update(float seconds) override;

  /// Callbacks, which may change or release the node. Setting one replaces the old one.
  void onStart(Callback<> started) { started_ = started; }
  void onEnd(Callback<> ended) { ended_ = ended; }                      ///< another animation was set
  void onComplete(Callback<int> completed) { completed_ = completed; }  ///< receives the number of completed loops
  void onEvent(Callback<const std::string&> event) { event_ = event; }

  /// Changes the slots that the skin names. Returns false if the skin is unknown.
  bool setSkin(std::string_view name) { return setSkin(data_->findSkin(name)); }
  bool setSkin(int index);
  /// Sets the attachment that a slot shows while the animation doesn't set another. Returns false if the slot is
  /// unknown, or if its skin has no such attachment. In that case, and for "", the slot shows nothing.
  bool setAttachment(std::string_view slot, std::string_view attachment);

  /// The current state.
  const SkeletonPose& getPose() const;
  /// Copies the state of a node with the same data; returns false if the data differs. The copy lasts until an
  /// animation advances, or a skin or an attachment changes. So a node without an animation can serve as a still image.
  bool copyPose(const SkeletonNode& other);

  /// Returns the box around its pictures, which is known from the start.
  Rect getBoundingBox() const override;
  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 private:
  void tellEvents();
  int pictureOf(size_t slot, int attachment) const;
  void takeRest() const;
  void move(const SkeletonData::Motion& motion, float time) const;
  void placeBones() const;

  Ref<SkeletonData> data_;
  const SkeletonData::Animation* animation_ = nullptr;
  bool looping_ = false;
  bool atEnd_ = false;
  float timeScale_ = 1;
  double time_ = 0;  // in the current loop
  int passes_ = 0;
  size_t nextEvent_ = 0;
  unsigned turn_ = 0;             // number of `setAnimation` calls: shows whether a callback has set another animation
  std::vector<int> skins_;        // skin of each slot
  std::vector<int> attachments_;  // attachment of each slot while the animation doesn't set one
  Callback<> started_, ended_;
  Callback<int> completed_;
  Callback<const std::string&> event_;
  mutable SkeletonPose pose_;
  mutable bool posed_ = false;  // the pose is computed when it is first needed
};

}  // namespace engine
