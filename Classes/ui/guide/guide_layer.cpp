/*
 * Shows a lesson over a screen and decides which touches reach that screen. Events of the sequence
 * lead to `showStep`, which aims the frame and the judge rectangle, moves the tip and freezes
 * input for a moment. `touchBegan` keeps a touch unless `letsThrough` accepts it; a kept touch
 * works the skip button or turns the page in `touchEnded`. Positions and sizes that are posted
 * beforehand wait in two optionals until `aim` uses them up. When the sequence has no current
 * step, `end` closes the tip and the layer removes itself half a second later.
 */
#include "Classes/ui/guide/guide_layer.h"

#include "Classes/ui/guide/guide_target_frame.h"
#include "Classes/ui/guide/guide_tip.h"
#include "Classes/ui/layout/layout.h"
#include "engine/stage/director.h"

using namespace ui;

namespace {

// The judger's priority is one higher, so that it comes after the layer and sees just the touches
// that the layer has let pass.
constexpr int kZOrder = 9950, kTouchPriority = -8000, kJudgerPriority = -7999;
enum Tags { TAG_JUDGER, TAG_FRAME, TAG_TIP, TAG_SKIP };

bool isEmpty(Size size) { return size.width == 0 || size.height == 0; }

/// Returns the position of the step's text. If the text would cover the target, it moves to the other end of the
/// window.
Point besideTarget(Point place, Size text, const Rect& target) {
  // `middle` is the centre of the text: 470 x 100 at (240, 60) covers x from 5 to 475 and y from
  // 10 to 110.
  const auto covers = [&](Point middle) {
    return Rect{middle - Point{text.width / 2, text.height / 2}, text}.intersects(target);
  };
  // Mirrors the height only: in a window 320 high, y = 60 becomes 260. If the text would cover the
  // target there too, it stays at its first place.
  const Point otherEnd{place.x, director().getWinSize().height - place.y};
  return !isEmpty(target.size) && covers(place) && !covers(otherEnd) ? otherEnd : place;
}

}  // namespace

void aimGuide(const Rect& target) {
  // The origin fits here because `aim` subtracts half the record's size, which is zero for such a
  // step.
  post(GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS, box(target.origin));
  post(GUIDE_SEQUENCE_EVENT_NEXT_TARGET_SIZE, box(target.size));
}

// --- Touch watcher

bool QZGuideTocuhJudger::init() {
  setTouchPriority(kJudgerPriority);
  // `touchBegan` accepts all touches, so swallowing them would keep them from the screen that the
  // step wants to be used.
  setSwallowsTouches(false);
  setTouchEnabled(true);
  return true;
}

void QZGuideTocuhJudger::touchEnded(Touch* touch) {
  if (getJudgeDelegate() && getJudgeRect().contains(touch->getLocationIn(*this)))
    getJudgeDelegate()->touchEndedInJudgeRect(this);
}

// --- Start and end

bool QZGuideLayer::init(QZGuideSequence* sequence) {
  if (!sequence || !QZSelfControlResourcesLayer::init()) return false;
  sequence_ = sequence;
  // One method serves both events, since it asks the sequence for its current step.
  for (const auto event : {GUIDE_SEQUENCE_EVENT_START, GUIDE_SEQUENCE_EVENT_STEP})
    observe(this, event, &QZGuideLayer::showStep, sequence);
  observe(this, GUIDE_SEQUENCE_EVENT_STEP_ASIDE, &QZGuideLayer::stepAside);
  // The values are only stored here. The sequence calls its delegate before it posts the step
  // event, so they have arrived when `aim` runs.
  observe(this, GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS, [this](Box<Point>* place) { nextTargetPos_ = place->value; });
  observe(this, GUIDE_SEQUENCE_EVENT_NEXT_TARGET_SIZE, [this](Box<Size>* size) { nextTargetSize_ = size->value; });
  observe(this, GUIDE_SEQUENCE_EVENT_TARGET_MOVED, [this](Box<Rect>* target) {
    judger_->setJudgeRect(target->value);
    frame_->setPosition(target->value.center());
  });

  judger_ = QZGuideTocuhJudger::create();
  judger_->setJudgeDelegate(this);
  frame_ = QZGuideTargetFrame::create();
  frame_->setVisible(false);
  tip_ = QZGuideTip::create();
  tip_->setPosition(sequence->getInitialTextPos());
  skipButton_ = QZSingleButton::createWithDarkenSelectedEffect(
      TAG_SKIP, patch("btn_common_orange_s.png", {60, 28}), picture("btn_text_skip.png"), {this, &QZGuideLayer::skip});
  skipButton_->setLabelOffset({0, 3});
  skipButton_->setVisible(false);
  addChild(judger_, 0, TAG_JUDGER);
  addChild(frame_, 1, TAG_FRAME);
  addChild(skipButton_, 3, TAG_SKIP);

  setZOrder(kZOrder);
  setTouchPriority(kTouchPriority);
  setTouchEnabled(true);
  return true;
}

void QZGuideLayer::loadLayerResources() { loadResources("interface/layers/layer_guide/layer_guide.plist"); }

void QZGuideLayer::start() {
  // The tip must be a child before the sequence starts, because `start` posts its event at once
  // and `showStep` then moves the tip. The timer is also set before, so that a sequence without
  // steps, which reaches `end` during this call, finds it and cancels it.
  addChild(tip_, 2, TAG_TIP);
  if (sequence_->isSkippable()) after(.1f, &QZGuideLayer::showSkipButton);
  sequence_->start();
}

void QZGuideLayer::end() {
  // Pending timers are cancelled so that none brings back the button or the frame, or steps on,
  // while the tip closes. With the frame hidden, the layer keeps all touches until it leaves.
  tip_->close();
  unschedule(&QZGuideLayer::showSkipButton);
  unschedule(&QZGuideLayer::showFrame);
  unschedule(&QZGuideLayer::passBy);
  skipButton_->setVisible(false);
  frame_->setVisible(false);
  after(.5f, &QZGuideLayer::leave);
}

void QZGuideLayer::cleanup() {
  // Also covers a layer that is removed in the middle of a lesson: the sequence drops its timer
  // and observer and clears the player's current lesson.
  sequence_->cleanup();
  QZSelfControlResourcesLayer::cleanup();
}

void QZGuideLayer::after(float seconds, void (QZGuideLayer::*call)(float)) {
  // Restarts the delay if the call is already waiting, so it counts from the latest request.
  unschedule(call);
  scheduleOnce(call, seconds);
}

void QZGuideLayer::showSkipButton(float) { skipButton_->setVisible(true); }
void QZGuideLayer::showFrame(float) { frame_->setVisible(true); }

void QZGuideLayer::skip(Object*) {
  skipButton_->setVisible(false);
  // This posts a step event without a current step, which brings `showStep` to `end`.
  sequence_->skip();
}

// --- Steps

void QZGuideLayer::showStep(Object*) {
  const Ref<QZGuideStep> step(sequence_->getCurrentStep());
  if (!step) return end();
  if (sequence_->getCurrentStepIndex() == 1) {  // only the first step has a skip button
    // Indices start at 0, so 1 is the second step. The timer may still be waiting if the first
    // step was over within .1 seconds.
    unschedule(&QZGuideLayer::showSkipButton);
    skipButton_->setVisible(false);
  }
  const Rect target = aim(*step);
  tip_->setContentText(step->getContentText());
  tip_->moveTo(besideTarget(step->getTextPos(), tip_->getContentSize(), target), .4f);
  // An interaction step that also has a time limit shows OPERATE, as that test comes first.
  tip_->setPageDownTokenType(step->isInteractionStep() ? QZGuideTip::OPERATE
                             : step->isCommonStep()    ? QZGuideTip::CONTINUE
                                                       : QZGuideTip::NO_TOKEN);
  const Size tip = tip_->getContentSize();
  // Near the tip's upper right corner: for a tip of 470 x 100 the offset from its centre is (199,
  // 34). `moveTo` has already set the final position.
  skipButton_->setPosition(tip_->getPosition() + Point{tip.width / 2 - 36, tip.height / 2 - 16});
  frozen_ = true;
  after(.3f, &QZGuideLayer::thaw);
}

void QZGuideLayer::stepAside(Object* which) {
  if (!sequence_->isAt(which)) return;
  // Otherwise a frame that is still waiting for its .2 seconds would appear after the guide has
  // hidden.
  unschedule(&QZGuideLayer::showFrame);
  frame_->setVisible(false);  // without the frame, no touch passes through
  tip_->setVisible(false);
  skipButton_->setVisible(false);
}

Rect QZGuideLayer::aim(const QZGuideStep& step) {
  Rect target = step.getTargetRect(), touchable = step.getTouchableRegion();
  // Compared before the posted values are applied: a touchable region equal to the target moves
  // with it, while one of its own stays where the record puts it.
  const bool same = touchable == target;
  // With a recorded size of 40 x 20, the posted point (100, 50) gives the origin (80, 40).
  if (nextTargetPos_) target.origin = *nextTargetPos_ - Point{target.size.width / 2, target.size.height / 2};
  if (nextTargetSize_) target.size = *nextTargetSize_;
  if (same) touchable = target;
  // Posted values count for one step; the next one starts from its record again.
  nextTargetPos_.reset();
  nextTargetSize_.reset();

  isInteraction_ = step.isInteractionStep();
  judger_->setJudgeRect(touchable);
  frame_->setPosition(target.center());
  frame_->setFrameSize({target.size.width + 6, target.size.height + 6});
  // Needs the position and size set above, from which it finds the corner.
  frame_->setHandTokenDirection(step.getData().hand_token_type);
  frame_->setVisible(false);
  unschedule(&QZGuideLayer::showFrame);
  if (!isEmpty(target.size)) {
    isInteraction_ ? frame_->shine() : frame_->blink();
    after(.2f, &QZGuideLayer::showFrame);
  }
  // Comes after `shine` or `blink`, which decide whether the hand is visible; a hidden hand gets
  // no action.
  frame_->setHandAction(step.getFingerAction());

  // There is no target in the window: skips the step, which would lock the screen.
  unschedule(&QZGuideLayer::passBy);
  const Rect window({}, director().getWinSize());
  // Waits for the scheduler because `aim` runs inside `showStep`: a direct step would show the
  // next one, and then the rest of this call would overwrite it with the old text.
  if (isInteraction_ && (isEmpty(touchable.size) || !window.intersects(touchable)))
    scheduleOnce(&QZGuideLayer::passBy, 0);
  return target;
}

// --- Touches

bool QZGuideLayer::letsThrough(const Touch& touch) const {
  const Rect open = judger_->getJudgeRect();
  // The frame appears after .2 seconds and the freeze ends after .3, so a touch at .25 is still
  // kept.
  return !frozen_ && frame_->isVisible() && isInteraction_ && !isEmpty(open.size) &&
         open.contains(touch.getLocationIn(*this));
}

bool QZGuideLayer::touchBegan(Touch* touch) {
  if (letsThrough(*touch)) return false;
  // A second finger can't take over the button while the first one holds it.
  if (!frozen_ && !skipTouch_ && skipButton_->touchBegan(touch)) skipTouch_ = touch;
  return true;
}

void QZGuideLayer::touchMoved(Touch* touch) {
  if (skipTouch_ == touch) skipButton_->touchMoved(touch);
}

void QZGuideLayer::touchCancelled(Touch* touch) {
  if (skipTouch_ != touch) return;
  skipTouch_ = nullptr;
  skipButton_->touchCancelled(touch);
}

void QZGuideLayer::touchEnded(Touch* touch) {
  if (skipTouch_ == touch) {
    skipTouch_ = nullptr;
    skipButton_->touchEnded(touch);
  } else if (!tip_->getIsReady() || !sequence_->canStepToNext()) {
    return;
  } else if (tip_->isPageDownTokenActive()) {
    sequence_->step();
  } else if (!frozen_) {  // the player reads fast: the next touch continues
    tip_->showToken(0);
  }
}
