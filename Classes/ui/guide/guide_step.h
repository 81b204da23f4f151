#pragma once
#include "Classes/data/guide_data.h"
#include "engine/core/geometry.h"

namespace engine {
class Action;
}

/// A step of a lesson, with its positions converted to this window.
class QZGuideStep : public Object {
 public:
  /// Returns null if the record is null.
  static QZGuideStep* create(const QZGuideStepData* record) { return make<QZGuideStep>(record); }
  bool init(const QZGuideStepData* record);

  const QZGuideStepData& getData() const { return *data_; }
  unsigned getID() const { return data_->id; }
  QZGuideStep* getNextStep() const { return next_; }  ///< null for the last one
  void setNextStep(QZGuideStep* next) { next_ = next; }

  // --- The end of a step
  bool isInteractionStep() const;  ///< ends when the player has done what it asks
  bool isAutoPlayStep() const { return data_->auto_play_secs > 0; }
  bool isCommonStep() const { return !isInteractionStep() && !isAutoPlayStep(); }  ///< ends at a touch

  // --- Content
  const std::string& getContentText() const { return data_->text; }
  Point getTextPos() const;
  Rect getTargetRect() const;
  Rect getTouchableRegion() const;
  /// Returns the animation of the hand, relative to the target's frame; null if the hand only points.
  Action* getFingerAction() const;

 private:
  Rect place(const Rect& design) const;

  Ref<const QZGuideStepData> data_;
  Weak<QZGuideStep> next_;
};
