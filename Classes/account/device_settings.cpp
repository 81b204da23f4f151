/*
 * Reads and writes the device's switches, fight speed and recorded times in the engine's settings.
 * Nothing is cached here: each getter asks the settings again and names the default for a key that
 * was never stored.
 */
#include "Classes/account/device_settings.h"

#include "Classes/lib/shell/app.h"
#include "engine/files/settings.h"

namespace {

constexpr std::string_view kMusic = "Music", kSound = "Sound", kControl = "Control", kSpeed = "PKAcceleration";

}  // namespace

bool DeviceSettings::isMusicOn() const { return settings().getBool(kMusic, true); }
bool DeviceSettings::isSoundOn() const { return settings().getBool(kSound, true); }
void DeviceSettings::saveMusicSwitchSetting(bool on) { settings().setBool(kMusic, on); }
void DeviceSettings::saveSoundSwitchSetting(bool on) { settings().setBool(kSound, on); }

// The kind of device decides only until a choice is saved.
bool DeviceSettings::isControlOne() const { return settings().getBool(kControl, qzJNIIsTabletDevice()); }
void DeviceSettings::saveControlSwitchSetting(bool one) { settings().setBool(kControl, one); }

int DeviceSettings::getAcceleration() const { return static_cast<int>(settings().getInt(kSpeed, 1)); }
void DeviceSettings::savePKAccelerationSetting(int speed) { settings().setInt(kSpeed, speed); }

// The key is used unchanged beside the names above, so a caller's key must differ from them, or
// one value would replace the other.
void DeviceSettings::recordTimeForKey(std::string_view key, long time) { settings().setInt(key, time); }
long DeviceSettings::getRecordedTimeForKey(std::string_view key) const { return settings().getInt(key, 0); }
