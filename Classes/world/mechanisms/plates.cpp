#include "Classes/lib/server_time.h"
#include "Classes/world/mechanisms/mohist_organ.h"

namespace {

/// Fires after the hero has stood on it for `trigger_duration`, in real time.
class QZOrganActualTiming final : public QZMohistOrgan {
  void pressed() override {
    if (getState() == IDLE) setState(RUNNING), since_ = qzGetServerNow();
    if (getState() == RUNNING && static_cast<float>(qzGetServerNow() - since_) >= organData().trigger_duration)
      trigger();
  }
  void released() override { setState(IDLE); }

  QZCookedNum<long> since_;
};

/// Fires after the hero has stood on it for `trigger_duration`, in fight time. It fires only once, unless its owner
/// resets the state.
class QZOrganCountdown final : public QZMohistOrgan {
  void pressed() override {
    if (getState() != IDLE) return;
    setState(RUNNING);
    left_ = organData().trigger_duration;
    scheduleObjSelector(&QZOrganCountdown::countdownSchedule, kMoveInterval);
  }
  void released() override {
    unscheduleObjSelector(&QZOrganCountdown::countdownSchedule);
    if (getState() == RUNNING) setState(IDLE);
  }
  void countdownSchedule(float seconds) {
    left_ -= seconds;
    if (left_ > 0) return;
    unscheduleObjSelector(&QZOrganCountdown::countdownSchedule);
    trigger();
  }

  QZCookedNum<float> left_;
};

const Creator<QZMohistOrgan> timing(ORGAN_ACTUAL_TIMING, [] { return fresh<QZOrganActualTiming>(); }),
    countdown(ORGAN_COUNTDOWN, [] { return fresh<QZOrganCountdown>(); });

}  // namespace
