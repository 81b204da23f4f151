/*
 * Plays the steps of a lesson in order and keeps the player's record in line with them. `start`
 * and `step` go through `show`, which tells the delegate, posts the event for the guide, and last
 * arms what ends the step by itself: an event, a timer or both. `disarm` drops these before the
 * next step is shown.
 */
#include "Classes/ui/guide/guide_sequence.h"

#include "Classes/data/data_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

bool QZGuideSequence::init(const QZGuideSeqData* record) {
  if (!record) return false;
  data_ = record;
  for (const unsigned id : record->steps) {
    QZGuideStep* step = QZGuideStep::create(gameData().getData<QZGuideStepData>(id));
    if (!step) {
      logError("guide_step: " + std::to_string(id) + " is missing, of sequence " + std::to_string(getID()));
      continue;
    }
    // Links jump over missing records: if the second of three steps is missing, the first leads to
    // the third.
    if (!steps_.empty()) steps_.back()->setNextStep(step);
    steps_.push_back(step);
  }
  return true;
}

void QZGuideSequence::start() {
  playerRecord().setCurrentGuideSequenceID(getID());
  index_ = 0;
  show(steps_.empty() ? nullptr : steps_.front().get(), GUIDE_SEQUENCE_EVENT_START);
}

void QZGuideSequence::step() {
  // A call before the start or after the end changes nothing.
  if (!current_) return;
  ++index_;
  show(current_->getNextStep(), GUIDE_SEQUENCE_EVENT_STEP);
}

/// The delegate may skip or release the sequence during the call, so `alive` keeps it.
void QZGuideSequence::show(QZGuideStep* step, Event<QZGuideSequence> event) {
  const Ref<Object> alive(this);
  disarm();
  current_ = step;
  if (step)
    playerRecord().setCurrentGuideStepID(step->getID());
  else
    markAsComplete();
  if (delegate_) delegate_->flowToNextStep(this, step);
  // The delegate may have stepped or skipped. That inner call has then posted its own event, and
  // going on would announce a step that is over.
  if (current_ != step) return;
  post(event, this);
  if (!step || current_ != step) return;
  // A step can have both an event and a time limit. The first to come calls `step`, and `disarm`
  // drops the other.
  if (step->isInteractionStep())
    events().observe(this, getGuideStepCompleteEventNameByID(step->getID()), &QZGuideSequence::stepCompleted);
  if (step->isAutoPlayStep())
    director().getScheduler()->once(step->getData().auto_play_secs, this, &QZGuideSequence::timeIsUp);
}

bool QZGuideSequence::isAt(Object* which) const {
  const unsigned* id = unbox<unsigned>(which);
  return !id || (current_ && *id == current_->getID());
}

void QZGuideSequence::stepCompleted(Object* which) {
  if (isAt(which)) step();
}

void QZGuideSequence::skip() {
  const Ref<Object> alive(this);
  disarm();
  index_ = static_cast<int>(steps_.size());
  current_ = nullptr;
  markAsComplete();
  if (delegate_) delegate_->guideSequenceWasSkipped(this);
  if (delegate_) delegate_->flowToNextStep(this, nullptr);
  post(GUIDE_SEQUENCE_EVENT_SKIP, this);
  // The guide finds no current step at this event and closes.
  post(GUIDE_SEQUENCE_EVENT_STEP, this);
}

void QZGuideSequence::markAsComplete() {
  playerRecord().markGuideSequenceComplete(getID());
  letGoOfPlayer();
}

void QZGuideSequence::letGoOfPlayer() {
  PlayerRecord& player = playerRecord();
  // If another lesson has become the current one, its numbers stay.
  if (player.getCurrentGuideSequenceID() != getID()) return;
  player.setCurrentGuideSequenceID(0);
  player.setCurrentGuideStepID(0);
}

void QZGuideSequence::disarm() {
  events().forget(this);
  director().getScheduler()->cancelAll(this);
}

void QZGuideSequence::cleanup() {
  disarm();
  letGoOfPlayer();
}

Point QZGuideSequence::getInitialTextPos() const {
  const Size window = director().getWinSize();
  // Records are written for 480 x 320 and centred: in a window 568 wide, x = 240 becomes 284.
  return {data_->initial_text_x + (window.width - 480) / 2, data_->initial_text_y + (window.height - 320) / 2};
}
