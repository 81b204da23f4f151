/*
 * Provides the device functions that need more than one plain call into the app: creating a
 * folder, finding the device's id and switching multi-touch.
 */
#include "Classes/lib/shell/app.h"

#include <sys/stat.h>

#include <filesystem>
#include <random>

#include "engine/core/log.h"
#include "engine/files/settings.h"

namespace {

constexpr std::string_view kActivity = "org/quzworks/lib/QuzWorksActivity";
constexpr AppMethod<void(bool)> setMultiTouchEnabled{"setMultiTouchEnabled", kActivity};
constexpr AppMethod<bool()> isMultiTouchEnabled{"isMultiTouchEnabled", kActivity};
constexpr AppMethod<std::string(AppText)> getCorpUDID{"getCorpUDID", "net/deviceudid/android/DeviceUDID"};

// Returns 32 hexadecimal digits, that is 128 random bits.
std::string randomId() {
  std::random_device chance;
  std::string id;
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[chance() % 16];
  return id;
}

}  // namespace

// mkdir also fails if the folder already exists, so the second check turns that case into success.
// Missing parent folders aren't created.
bool qzCreateDirectory(const char* path) {
  std::error_code none;
  return mkdir(path, 0755) == 0 || std::filesystem::is_directory(path, none);
}

// The app's id wins over a saved one. A generated id is saved at once, so that the next call finds
// it.
std::string qzFetchUUIDString(int*) {
  constexpr std::string_view kSetting = "device_id";
  std::string id = getCorpUDID("Orwen");
  if (!id.empty()) return id;
  logOnce("Unrecognized UUID String");
  id = settings().getText(kSetting);
  if (id.empty()) settings().setText(kSetting, id = randomId());
  return id;
}

void qzSetMultiTouchEnabled(bool enabled) {
  logInfo(std::string(enabled ? "Enable" : "Disable") + " multi-touch");
  setMultiTouchEnabled(enabled);
}

bool qzIsMultiTouchEnabled() {
  const bool enabled = isMultiTouchEnabled();
  logInfo(std::string("Multi-touch is ") + (enabled ? "enabled" : "disabled"));
  return enabled;
}
