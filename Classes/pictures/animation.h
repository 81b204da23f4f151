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

/// Where one layer of an animation has its frames from. For "enemies/9.plist" with the prefix "walk" they are named
/// "9_walk_0.png", "9_walk_1.png" and so on up to the first that is missing, without a prefix "9_0.png" and so on. Any
/// other file is a picture, and the only frame.
class QZAnimationDesc final : public Object {
 public:
  /// Some of the frames, played so many times before the next part.
  struct SubPart {
    int start = 0;
    int end = -1;  ///< inclusive; negative = the last one
    unsigned loops = 1;
  };
  /// Null when there is no such file. Without parts all frames play once.
  static QZAnimationDesc* create(std::string_view path, std::string_view prefix = {},
                                 const std::vector<SubPart>& subParts = {}) {
    return make<QZAnimationDesc>(path, prefix, subParts);
  }
  bool init(std::string_view path, std::string_view prefix, const std::vector<SubPart>& subParts);

  bool isPicture() const;
  std::vector<Ref<SpriteFrame>> findFrames() const;  ///< once its file is loaded

  std::string path, fileName, prefix;
  std::vector<SubPart> subParts;
};

/// Whatever shows a pose, moving or still. Colour and opacity reach all its layers.
class QZAnimationClip : public Node {
 public:
  static QZAnimationClip* create() { return make<QZAnimationClip>(); }
  bool init() override;
};

/// Sprites on top of each other (body, weapon, effects) that play their frames in step. Frames are numbered as they
/// play: five frames that play twice are 0 to 9.
class QZAnimation : public QZAnimationClip {
 public:
  using Descriptions = std::vector<Ref<QZAnimationDesc>>;
  static QZAnimation* create(const Descriptions& descriptions, QZAnimationDelegate* delegate, float delayPerUnit,
                             bool allowEmpty = false);
  QZAnimation();
  ~QZAnimation() override;
  virtual bool initWithPlistFileList(const Descriptions& descriptions, QZAnimationDelegate* delegate,
                                     float delayPerUnit, bool allowEmpty);

  /// After `delay` seconds; until then `startFrame` shows. One that loops goes on with frame 0, any other from there,
  /// and tells the delegate when its longest layer has ended.
  virtual void play(float delay, unsigned startFrame);
  /// All layers and the node itself.
  virtual void pause();
  virtual void resume();
  virtual void displayStaticFrame(unsigned index);
  /// The layers' own; the node keeps its.
  virtual void setAnimationActionManager(ActionManager* manager);
  virtual void setAnimationScheduler(Scheduler* scheduler);

  virtual int getCurrentFrameIndex() const;  ///< of the longest layer; -1 = none
  virtual SpriteFrame* getSpriteFrameByIndex(unsigned index, unsigned layer) const;
  virtual unsigned getSubAnimationCount() const;
  virtual unsigned getFrameCount() const { return frameCount_; }  ///< of the longest layer; a lone picture counts 0
  /// Of that frame on the top layer, from where the animation stands.
  virtual Rect getBoundingBoxByFrameIndex(unsigned index) const;
  /// A still of what shows now.
  virtual QZAnimationClip* displayClip() const;

  QZ_PROPERTY(int, getAniKey, setAniKey);
  QZ_PROPERTY(bool, getIfLoop, setIfLoop);
  QZ_PROPERTY(unsigned, getRepeatTimes, setRepeatTimes, 1);  ///< of the longest layer, when it doesn't loop
  QZ_PROPERTY(float, getDelayPerUnit, setDelayPerUnit);      ///< seconds a frame, from the next `play` on
  QZ_PROPERTY(Weak<QZAnimationDelegate>, getDelegate, setDelegate);

 protected:
  void finishedPlaying();

 private:
  class Strip;
  void addLayer(const QZAnimationDesc& description);
  void useSheet(const std::string& path);

  std::vector<Ref<Strip>> layers_;
  size_t mainIndex_ = 0;  // the longest layer
  unsigned frameCount_ = 0;
  std::vector<std::string> sheets_;  // counted, until it dies
};
