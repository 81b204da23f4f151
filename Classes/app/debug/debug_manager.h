#pragma once
#include <json/value.h>

#include <string>
#include <string_view>

#include "Classes/lib/shared_manager.h"

/// A build with developer tools would run commands, switch modes and write logs here. In this one, only
/// `getJsonValueFromExternalFile` does something. Most functions are public API, unused in this repository.
class QZDebugManager final : public Object, public SharedManager<QZDebugManager> {
 public:
  bool init() { return true; }

  bool modeSetFromExternalSpecify() { return false; }
  bool excuteExternalSpecifyFunc() { return false; }
  bool excuteExternalFunction(std::string_view /*command*/) { return false; }
  void excuteCommand(std::string_view /*command*/) {}
  void preRegistModeName() {}
  void debugModeSwitchStr(std::string_view /*mode*/, std::string_view /*value*/) {}
  void debugModeSwitchInt(int /*mode*/, int /*value*/) {}
  bool printBagItemName(int, int) { return true; }
  void fillBulletBBoxAndGenerateNewCSVFile() {}
  void logToFile(std::string_view /*file*/, const Json::Value&) {}
  void logNetworkJson(std::string_view /*tag*/, const Json::Value& /*reply*/) {}
  std::string getNetworkLog(int& /*index*/) { return {}; }
  bool showSpecifyLayer() { return false; }
  void getSpecifiedEmitEnemy(int& /*id*/, int& /*count*/) {}
  void checkBagSaveData() {}

  /// Returns null if the file is missing or isn't valid JSON.
  Json::Value getJsonValueFromExternalFile(std::string_view path);
};
