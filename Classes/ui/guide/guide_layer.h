#pragma once
#include <optional>

#include "Classes/lib/property.h"
#include "Classes/ui/guide/guide_sequence.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

class QZGuideTargetFrame;
class QZGuideTip;
class QZSingleButton;

// Aim the beginning step at what has no fixed place: post them from `flowToNextStep`. The point is the target's centre;
// where the step's record gives it no size, its lower left corner.
inline constexpr Event<Box<Point>> GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS{"GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS"};
inline constexpr Event<Box<Size>> GUIDE_SEQUENCE_EVENT_NEXT_TARGET_SIZE{"GUIDE_SEQUENCE_EVENT_NEXT_TARGET_SIZE"};
/// Both, for a step whose record gives it no size.
void aimGuide(const Rect& target);
/// What the running step points to moves.
inline constexpr Event<Box<Rect>> GUIDE_SEQUENCE_EVENT_TARGET_MOVED{"GUIDE_SEQUENCE_EVENT_TARGET_MOVED"};
/// The player has done what the step wanted: the guide steps aside until the next one, lest he covers what opens.
inline constexpr Event<Box<unsigned>> GUIDE_SEQUENCE_EVENT_STEP_ASIDE{"GUIDE_SEQUENCE_EVENT_STEP_ASIDE"};

class QZGuideTocuhJudger;

class QZGuideTocuhJudgerDeleagate : public virtual Watchable {
 public:
  virtual void touchEndedInJudgeRect(QZGuideTocuhJudger*) = 0;
};

/// A watcher of the touches that the guide lets through. It takes none away.
class QZGuideTocuhJudger : public Layer {
 public:
  static QZGuideTocuhJudger* create() { return make<QZGuideTocuhJudger>(); }
  bool init() override;
  QZ_PROPERTY(Rect, getJudgeRect, setJudgeRect);
  QZ_PROPERTY(Weak<QZGuideTocuhJudgerDeleagate>, getJudgeDelegate, setJudgeDelegate);

  bool touchBegan(Touch*) override { return true; }
  void touchEnded(Touch* touch) override;
};

/// The tutorial's layer: it plays a lesson over a screen. It lets no touch through but those that the step asks for,
/// and leaves when the sequence has ended.
///   auto* guide = QZGuideLayer::createWithGuideSequence(sequence);
///   scene->addChild(guide);
///   guide->start();
class QZGuideLayer : public QZSelfControlResourcesLayer, public QZGuideTocuhJudgerDeleagate {
 public:
  /// Null without a sequence.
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
  Rect aim(const QZGuideStep& step);  ///< answers what it points to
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
  bool frozen_ = false;    // for a moment after each step, lest the same tap ends the next one
  Weak<Touch> skipTouch_;  // the one that the skip button has taken
};
