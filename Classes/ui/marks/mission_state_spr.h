#pragma once
#include "Classes/ui/marks/mission_mark_spr.h"

/// The data that a mission's sign needs. Implemented by QZMissionItem.
class MissionState : public Object {
 public:
  enum : int { GUILD_MISSION = 0x80 };  ///< a bit of the type
  enum STATE : int {
    NOT_OPEN = 0,
    ACCEPTABLE = 1,
    ACCEPTED = 2,   ///< in progress
    COMPLETED = 3,  ///< the reward can be claimed
    CLAIMED = 4,
    EXPIRED = 5,
    LOCKED = 6  ///< the player isn't ready for it yet
  };

  virtual int getMissionType() const = 0;
  virtual int getState() const = 0;
};

/// The sign of a mission: "?" if it can be accepted, "!" if it is completed.
class QZMissionStateSpr : public QZSprite {
 public:
  /// Without a mission, set the state with the functions below.
  static QZMissionStateSpr* create(MissionState* mission = nullptr) { return make<QZMissionStateSpr>(mission); }
  using QZSprite::init;
  bool init(MissionState* mission);

  void setMissionItem(MissionState* mission);
  void updateState();  ///< call this after the mission's state has changed

  void setCompleteSprVisible(bool visible) { complete_->setVisible(visible); }
  void setAcceptableSprVisible(bool visible) { acceptable_->setVisible(visible); }
  void setMissionCompleteSprTexture(MISSION_COMPLETED_TYPY type);

 private:
  Ref<MissionState> mission_;
  Ref<QZMissionMarkSpr> complete_, acceptable_;
};
