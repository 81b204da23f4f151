#pragma once
#include <string>
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

class QZAnimation;

class QZAnimationDelegate : public virtual Watchable {
 public:
  virtual void animationFinishedPlaying(QZAnimation* animation) = 0;
};

/// The frames of a layer. For "enemies/9.plist" with the prefix "walk", they are named "9_walk_0.png", "9_walk_1.png"
/// and so on, up to the first missing one; without a prefix "9_0.png" and so on. Any other file is a picture, and the
/// only frame.
class QZAnimationDesc final : public Object {
 public:
  /// A range of frames that plays several times before the next part.
  struct SubPart {
    int start = 0;
    int end = -1;  ///< inclusive; negative = the last one
    unsigned loops = 1;
  };
  /// Returns null if there is no such file. Without parts, all frames play once.
  static QZAnimationDesc* create(std::string_view path, std::string_view prefix = {},
                                 const std::vector<SubPart>& subParts = {}) {
    return make<QZAnimationDesc>(path, prefix, subParts);
  }
  bool init(std::string_view path, std::string_view prefix, const std::vector<SubPart>& subParts);

  bool isPicture() const;
  std::vector<Ref<SpriteFrame>> findFrames() const;  ///< needs the file to be loaded

  std::string path, fileName, prefix;
  std::vector<SubPart> subParts;
};

/// The base class of nodes that show a pose, animated or not. Its layers inherit colour and opacity.
class QZAnimationClip : public Node {
 public:
  static QZAnimationClip* create() { return make<QZAnimationClip>(); }
  bool init() override;
};

/// Synchronised layers of frames, such as body, weapon and effects. Indices count the frames that are played: five
/// frames that play twice are 0 to 9.
class QZAnimation : public QZAnimationClip {
 public:
  using Descriptions = std::vector<Ref<QZAnimationDesc>>;
  static QZAnimation* create(const Descriptions& descriptions, QZAnimationDelegate* delegate, float delayPerUnit,
                             bool allowEmpty = false);
  QZAnimation();
  ~QZAnimation() override;
  virtual bool initWithPlistFileList(const Descriptions& descriptions, QZAnimationDelegate* delegate,
                                     float delayPerUnit, bool allowEmpty);

  /// Starts after `delay` seconds, and shows `startFrame` until then. With `getIfLoop` it continues with frame 0, and
  /// never ends. Otherwise it continues with `startFrame`, and calls the delegate when the longest layer has ended.
  virtual void play(float delay, unsigned startFrame);
  /// Applies to all layers and the node itself.
  virtual void pause();
  virtual void resume();
  virtual void displayStaticFrame(unsigned index);
  /// Set the managers of the layers. The node keeps its own.
  virtual void setAnimationActionManager(ActionManager* manager);
  virtual void setAnimationScheduler(Scheduler* scheduler);

  /// Returns the first frame of the longest layer that has the current picture, or -1 if there is none.
  virtual int getCurrentFrameIndex() const;
  virtual SpriteFrame* getSpriteFrameByIndex(unsigned index, unsigned layer) const;
  virtual unsigned getSubAnimationCount() const;
  virtual unsigned getFrameCount() const { return frameCount_; }  ///< frames of the longest layer; 0: single picture
  /// Returns the box of this frame in the top layer, relative to the animation.
  virtual Rect getBoundingBoxByFrameIndex(unsigned index) const;
  /// Returns a still copy of the current pose.
  virtual QZAnimationClip* displayClip() const;

  QZ_PROPERTY(int, getAniKey, setAniKey);
  QZ_PROPERTY(bool, getIfLoop, setIfLoop);
  QZ_PROPERTY(unsigned, getRepeatTimes, setRepeatTimes, 1);  ///< repetitions of the longest layer, without `getIfLoop`
  QZ_PROPERTY(float, getDelayPerUnit, setDelayPerUnit);      ///< seconds for each frame; applies from the next `play`
  QZ_PROPERTY(Weak<QZAnimationDelegate>, getDelegate, setDelegate);

 protected:
  void finishedPlaying();

 private:
  class Strip;
  void addLayer(const QZAnimationDesc& description);
  void useSheet(const std::string& path);

  std::vector<Ref<Strip>> layers_;
  size_t mainIndex_ = 0;  // the index of the longest layer
  unsigned frameCount_ = 0;
  std::vector<std::string> sheets_;  // registered as used until the animation is deleted
};
