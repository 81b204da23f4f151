#pragma once
#include "Classes/lib/account_interfaces.h"

/// The player's settings on this device. They apply to all roles.
class DeviceSettings : public SavedGame {
 public:
  bool isMusicOn() const override;
  bool isSoundOn() const override;
  void saveMusicSwitchSetting(bool on) override;
  void saveSoundSwitchSetting(bool on) override;

  /// Whether the joystick uses its second layout, which is the default on tablets.
  bool isControlOne() const;
  void saveControlSwitchSetting(bool one);

  /// Public API, unused in this repository: the speed of fights against copies of other players' heroes.
  int getAcceleration() const;
  void savePKAccelerationSetting(int speed);

  void recordTimeForKey(std::string_view key, long time) override;
  long getRecordedTimeForKey(std::string_view key) const;  ///< 0 if never recorded
};
