#pragma once
#include <string_view>
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/ui/guide/guide_step.h"

class QZGuideSequence;

inline constexpr Event<QZGuideSequence> GUIDE_SEQUENCE_EVENT_START{"GUIDE_SEQUENCE_EVENT_START"},
    GUIDE_SEQUENCE_EVENT_STEP{"GUIDE_SEQUENCE_EVENT_STEP"}, GUIDE_SEQUENCE_EVENT_SKIP{"GUIDE_SEQUENCE_EVENT_SKIP"};

/// The screen that a lesson is about. It hears of each step before the guide shows it, and may still move its target.
class QZGuideSequenceDelegate : public virtual Watchable {
 public:
  /// Null when the sequence has ended.
  virtual void flowToNextStep(QZGuideSequence*, QZGuideStep* /*newCurrentStep*/) {}
  virtual void guideSequenceWasSkipped(QZGuideSequence*) {}
};

/// A lesson, of a tutorial: it goes from step to step, and the player's record keeps what is done. A `QZGuideLayer`
/// shows it.
///   auto* lesson = QZGuideSequence::create(_GUIDE_SEQ_DATA_BY_ID(900000));
class QZGuideSequence : public Object {
 public:
  /// Null without a record. Steps that the tables lack are passed over.
  static QZGuideSequence* create(const QZGuideSeqData* record) { return make<QZGuideSequence>(record); }
  bool init(const QZGuideSeqData* record);

  /// A sequence without steps is done at once.
  void start();
  void step();
  void skip();
  void markAsComplete();
  /// Nobody shows it any more: he is no longer in it.
  void cleanup();

  bool canStepToNext() const { return current_ && current_->isCommonStep(); }
  bool isSkippable() const { return data_->is_skippable; }
  unsigned getID() const { return data_->id; }
  Point getInitialTextPos() const;
  QZGuideStep* getCurrentStep() const { return current_; }  ///< null before its start and after its end
  bool isAt(Object* which) const;                           ///< what comes with an event: a step's number, or nothing
  int getCurrentStepIndex() const { return index_; }

  QZGuideSequenceDelegate* getDelegate() const { return delegate_; }
  void setDelegate(QZGuideSequenceDelegate* delegate) { delegate_ = delegate; }

  /// Posted with the step when the player has done what it asked: `finishLessonStep`. Its name is the same for all.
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
