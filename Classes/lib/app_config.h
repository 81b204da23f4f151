#pragma once
#include <map>
#include <string>
#include <string_view>

/// Settings that differ between installations: the data key, the servers' addresses. The game, its server and the tools
/// read the same file, a JSON object of texts. An environment variable overrides a setting: GAME_DATA_KEY overrides
/// "data_key".
class AppConfig {
 public:
  AppConfig() = default;
  /// Reads a file in the search paths. If it can't be read, only the environment variables apply.
  explicit AppConfig(std::string_view file);

  /// Returns an empty text if the setting is missing.
  std::string get(std::string_view name) const;

 private:
  std::map<std::string, std::string, std::less<>> texts_;
};

/// Returns the settings of the running program, from "config.json".
const AppConfig& appConfig();
/// Reads "config.json" again, since it may have appeared or changed. If there is none, the settings stay as they are.
void readAppConfig();

constexpr std::string_view getAppVersion() { return "4.8.0"; }

/// Returns the key that encrypts tables, requests, replies, and the saved data on the device.
std::string qzGetSK();
