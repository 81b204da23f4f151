#pragma once
#include <map>
#include <string>
#include <string_view>

/// What differs from one installation to another: the data key, the servers' addresses. The game, its
/// server and the tools read the same file, an object of texts. An environment variable wins over it:
/// GAME_DATA_KEY over "data_key".
class AppConfig {
 public:
  AppConfig() = default;
  /// Found over the search paths. Without a readable file only the environment counts.
  explicit AppConfig(std::string_view file);

  /// Empty when nobody says it.
  std::string get(std::string_view name) const;

 private:
  std::map<std::string, std::string, std::less<>> texts_;
};

/// The running program's own, from "config.json".
const AppConfig& appConfig();
/// Again, when the file may be there only now, or a newer one. Where there is none all stays as it is.
void readAppConfig();

constexpr std::string_view getAppVersion() { return "4.8.0"; }

/// The key that enciphers tables, requests and replies.
std::string qzGetSK();
