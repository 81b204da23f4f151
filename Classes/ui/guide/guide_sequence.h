#pragma once
#include <string_view>
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/ui/guide/guide_step.h"

class QZGuideSequence;

inline constexpr Event<QZGuideSequence> GUIDE_SEQUENCE_EVENT_START{"GUIDE_SEQUENCE_EVENT_START"},
    GUIDE_SEQUENCE_EVENT_STEP{"GUIDE_SEQUENCE_EVENT_STEP"}, GUIDE_SEQUENCE_EVENT_SKIP{"GUIDE_SEQUENCE_EVENT_SKIP"};

/// The screen that a lesson explains. It is told about each step before the guide shows it, and can still move the
/// target.
class QZGuideSequenceDelegate : public virtual Watchable {
 public:
  /// The step is null at the end of the sequence.
  virtual void flowToNextStep(QZGuideSequence*, QZGuideStep* /*newCurrentStep*/) {}
  virtual void guideSequenceWasSkipped(QZGuideSequence*) {}
};

/// A lesson: a sequence of steps. The player's record stores which lessons are completed. A `QZGuideLayer` shows it.
///   auto* lesson = QZGuideSequence::create(_GUIDE_SEQ_DATA_BY_ID(900000));
class QZGuideSequence : public Object {
 public:
  /// Returns null if the record is null. Steps that the tables don't have are skipped.
  static QZGuideSequence* create(const QZGuideSeqData* record) { return make<QZGuideSequence>(record); }
  bool init(const QZGuideSeqData* record);

  /// A sequence without steps ends at once.
  void start();
  void step();
  void skip();
  void markAsComplete();
  /// Called when nothing shows the sequence any more: the player is no longer in a lesson.
  void cleanup();

  bool canStepToNext() const { return current_ && current_->isCommonStep(); }
  bool isSkippable() const { return data_->is_skippable; }
  unsigned getID() const { return data_->id; }
  Point getInitialTextPos() const;
  QZGuideStep* getCurrentStep() const { return current_; }  ///< null before the start and after the end
  bool isAt(Object* which) const;  ///< `which` is the payload of an event: the number of a step, or null
  int getCurrentStepIndex() const { return index_; }

  QZGuideSequenceDelegate* getDelegate() const { return delegate_; }
  void setDelegate(QZGuideSequenceDelegate* delegate) { delegate_ = delegate; }

  /// The event that is posted after the player has done what a step asked: see `finishLessonStep`. Its payload is the
  /// step's number. All steps share this event.
  static std::string_view getGuideStepCompleteEventNameByID(unsigned /*step*/) {
    return "GUIDE_STEP_RUNNING_COMPLETE_EVENT";
  }

 private:
  void show(QZGuideStep* step, Event<QZGuideSequence> event);
  void disarm();
  void letGoOfPlayer();
  void stepCompleted(Object* which);
  void timeIsUp(float) { step(); }

  Ref<const QZGuideSeqData> data_;
  std::vector<Ref<QZGuideStep>> steps_;
  Ref<QZGuideStep> current_;
  int index_ = 0;
  Weak<QZGuideSequenceDelegate> delegate_;
};
