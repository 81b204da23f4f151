#pragma once
#include "Classes/data/guide_data.h"
#include "engine/core/geometry.h"

namespace engine {
class Action;
}

/// One thing that a lesson says or waits for, as it stands in this window.
class QZGuideStep : public Object {
 public:
  /// Null without a record.
  static QZGuideStep* create(const QZGuideStepData* record) { return make<QZGuideStep>(record); }
  bool init(const QZGuideStepData* record);

  const QZGuideStepData& getData() const { return *data_; }
  unsigned getID() const { return data_->id; }
  QZGuideStep* getNextStep() const { return next_; }  ///< null for the last one
  void setNextStep(QZGuideStep* next) { next_ = next; }

  // --- How it ends
  bool isInteractionStep() const;  ///< when the player has done what it asks
  bool isAutoPlayStep() const { return data_->auto_play_secs > 0; }
  bool isCommonStep() const { return !isInteractionStep() && !isAutoPlayStep(); }  ///< at a touch

  // --- What it shows
  const std::string& getContentText() const { return data_->text; }
  Point getTextPos() const;
  Rect getTargetRect() const;
  Rect getTouchableRegion() const;
  /// What the hand shows the player, in the target's frame; null when it only points.
  Action* getFingerAction() const;

 private:
  Rect place(const Rect& design) const;

  Ref<const QZGuideStepData> data_;
  Weak<QZGuideStep> next_;
};
