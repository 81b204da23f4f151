#pragma once
#include "engine/core/callback.h"
#include "engine/figures/animated_node.h"
#include "engine/figures/skeleton_data.h"

namespace engine {

/// How a skeleton stands: enough to draw it.
struct SkeletonPose {
  struct Bone {
    BonePlace place;  // in its parent
    Transform inNode;
  };
  struct Slot {
    int picture;  // SkeletonData::kNone = nothing
    ColorA color;
  };
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<int> order;  // of the slots, from back to front
};

/// A figure of bones with pictures on them, its origin where the artist put it (at the feet). It plays one
/// animation at a time; what that doesn't move stands as the skeleton's file says.
class SkeletonNode : public AnimatedNode {
 public:
  static SkeletonNode* create(SkeletonData* data) { return make<SkeletonNode>(data); }
  bool init(SkeletonData* data);
  SkeletonData* getData() const { return data_; }

  /// Starts it from its beginning. False, and nothing changes, when there is none of that name.
  bool setAnimation(std::string_view name, bool loop);
  /// None before the first one is set. One that doesn't loop stays, and stands still at its end.
  const SkeletonData::Animation* getAnimation() const { return animation_; }
  bool isLooping() const { return looping_; }
  void setLooping(bool looping) { looping_ = looping; }
  float getTimeScale() const { return timeScale_; }
  void setTimeScale(float scale) { timeScale_ = scale; }
  void update(float seconds) override;

  /// Each may change or free the node. One that is set later takes the place of the one before.
  void onStart(Callback<> started) { started_ = started; }
  void onEnd(Callback<> ended) { ended_ = ended; }                      ///< another animation has taken its place
  void onComplete(Callback<int> completed) { completed_ = completed; }  ///< so many passes are done
  void onEvent(Callback<const std::string&> event) { event_ = event; }

  /// Dresses the slots that the skin names. False when there is no such skin.
  bool setSkin(std::string_view name) { return setSkin(data_->findSkin(name)); }
  bool setSkin(int index);
  /// What the slot shows whenever the animation has no say in it. False when there is no such slot, or no such
  /// attachment in what it wears: then, and for "", it shows nothing.
  bool setAttachment(std::string_view slot, std::string_view attachment);

  /// As it stands now.
  const SkeletonPose& getPose() const;
  /// Stands as a node with the same data does; false when it has others. That holds until an animation moves on or
  /// the dress changes: without an animation it is a still.
  bool copyPose(const SkeletonNode& other);

  /// Around its pictures, known from the start.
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
  double time_ = 0;  // in this pass
  int passes_ = 0;
  size_t nextEvent_ = 0;
  unsigned turn_ = 0;             // counts the animations set: tells whether a listener has set another
  std::vector<int> skins_;        // that each slot wears
  std::vector<int> attachments_;  // that each slot shows when the animation has no say
  Callback<> started_, ended_;
  Callback<int> completed_;
  Callback<const std::string&> event_;
  mutable SkeletonPose pose_;
  mutable bool posed_ = false;  // it is worked out when somebody looks
};

}  // namespace engine
