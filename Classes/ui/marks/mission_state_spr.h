#pragma once
#include "Classes/ui/marks/mission_mark_spr.h"

/// A mission as its signs know it. QZMissionItem is one.
class MissionState : public Object {
 public:
  enum : int { GUILD_MISSION = 0x80 };  ///< in the type
  enum STATE : int {
    NOT_OPEN = 0,
    ACCEPTABLE = 1,
    ACCEPTED = 2,   ///< he works on it
    COMPLETED = 3,  ///< his reward waits
    CLAIMED = 4,
    EXPIRED = 5,
    LOCKED = 6  ///< he isn't ready for it yet
  };

  virtual int getMissionType() const = 0;
  virtual int getState() const = 0;
};

/// The sign of one mission: "?" when it can be accepted, "!" when it is done.
class QZMissionStateSpr : public QZSprite {
 public:
  /// Without a mission it shows what it is told to.
  static QZMissionStateSpr* create(MissionState* mission = nullptr) { return make<QZMissionStateSpr>(mission); }
  using QZSprite::init;
  bool init(MissionState* mission);

  void setMissionItem(MissionState* mission);
  void updateState();  ///< when the mission's has changed

  void setCompleteSprVisible(bool visible) { complete_->setVisible(visible); }
  void setAcceptableSprVisible(bool visible) { acceptable_->setVisible(visible); }
  void setMissionCompleteSprTexture(MISSION_COMPLETED_TYPY type);

 private:
  Ref<MissionState> mission_;
  Ref<QZMissionMarkSpr> complete_, acceptable_;
};
