#pragma once
#include <optional>

#include "Classes/lib/property.h"
#include "Classes/ui/guide/guide_sequence.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

class QZGuideTargetFrame;
class QZGuideTip;
class QZSingleButton;

// Events that set the target of the next step, if it has no fixed position. Post them from `flowToNextStep`. The point
// is the target's centre, or its lower left corner if the step's record has no size.
inline constexpr Event<Box<Point>> GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS{"GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS"};
inline constexpr Event<Box<Size>> GUIDE_SEQUENCE_EVENT_NEXT_TARGET_SIZE{"GUIDE_SEQUENCE_EVENT_NEXT_TARGET_SIZE"};
/// Posts both events, for a step whose record has no size.
void aimGuide(const Rect& target);
/// The target of the current step has moved.
inline constexpr Event<Box<Rect>> GUIDE_SEQUENCE_EVENT_TARGET_MOVED{"GUIDE_SEQUENCE_EVENT_TARGET_MOVED"};
/// The player has done what the step asks. The guide hides until the step is finished, so that it doesn't cover what
/// opens.
inline constexpr Event<Box<unsigned>> GUIDE_SEQUENCE_EVENT_STEP_ASIDE{"GUIDE_SEQUENCE_EVENT_STEP_ASIDE"};

class QZGuideTocuhJudger;

class QZGuideTocuhJudgerDeleagate : public virtual Watchable {
 public:
  virtual void touchEndedInJudgeRect(QZGuideTocuhJudger*) = 0;
};

/// Watches the touches that pass through the guide, without swallowing them.
class QZGuideTocuhJudger : public Layer {
 public:
  static QZGuideTocuhJudger* create() { return make<QZGuideTocuhJudger>(); }
  bool init() override;
  QZ_PROPERTY(Rect, getJudgeRect, setJudgeRect);
  QZ_PROPERTY(Weak<QZGuideTocuhJudgerDeleagate>, getJudgeDelegate, setJudgeDelegate);

  bool touchBegan(Touch*) override { return true; }
  void touchEnded(Touch* touch) override;
};

/// Shows a lesson over a screen. It only lets those touches pass that the current step asks for, and removes itself at
/// the end.
///   auto* guide = QZGuideLayer::createWithGuideSequence(sequence);
///   scene->addChild(guide);
///   guide->start();
class QZGuideLayer : public QZSelfControlResourcesLayer, public QZGuideTocuhJudgerDeleagate {
 public:
  /// Returns null if the sequence is null.
  static QZGuideLayer* createWithGuideSequence(QZGuideSequence* sequence) { return make<QZGuideLayer>(sequence); }
  using QZSelfControlResourcesLayer::init;
  bool init(QZGuideSequence* sequence);
  void cleanup() override;

  void start();
  void end();
  virtual QZGuideSequence* getGuideSequence() const { return sequence_; }

  void touchEndedInJudgeRect(QZGuideTocuhJudger*) override {}
  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override;
  void touchEnded(Touch* touch) override;
  void touchCancelled(Touch* touch) override;

 protected:
  void loadLayerResources() override;

 private:
  void showStep(Object*);
  void stepAside(Object*);
  Rect aim(const QZGuideStep& step);  ///< returns the target's area
  void skip(Object*);
  bool letsThrough(const Touch& touch) const;
  void after(float seconds, void (QZGuideLayer::*call)(float));
  void showSkipButton(float);
  void showFrame(float);
  void thaw(float) { frozen_ = false; }
  void passBy(float) { sequence_->step(); }
  void leave(float) { removeFromParent(); }

  Ref<QZGuideSequence> sequence_;
  Ref<QZGuideTocuhJudger> judger_;
  Ref<QZGuideTargetFrame> frame_;
  Ref<QZGuideTip> tip_;
  Ref<QZSingleButton> skipButton_;
  std::optional<Point> nextTargetPos_;
  std::optional<Size> nextTargetSize_;
  bool isInteraction_ = false;
  bool frozen_ = false;    // true for a moment after each step, so that the same tap doesn't end the next one
  Weak<Touch> skipTouch_;  // the touch that has begun on the skip button
};
