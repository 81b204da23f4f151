#pragma once
#include "Classes/lib/account_interfaces.h"

/// What the player has chosen on this device, for all his roles.
class DeviceSettings : public SavedGame {
 public:
  bool isMusicOn() const override;
  bool isSoundOn() const override;
  void saveMusicSwitchSetting(bool on) override;
  void saveSoundSwitchSetting(bool on) override;

  /// The joystick's second layout; where a tablet begins.
  bool isControlOne() const;
  void saveControlSwitchSetting(bool one);

  /// How fast fights against other players' copies go.
  int getAcceleration() const;
  void savePKAccelerationSetting(int speed);

  void recordTimeForKey(std::string_view key, long time) override;
  long getRecordedTimeForKey(std::string_view key) const;  ///< 0 = never
};
