#pragma once
#include <json/value.h>

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Small values that are kept between runs: switches, times, names. Changes are written in the background (disk.h).
/// Reading a value as another type than it was stored with returns the fallback. Only whole numbers can be read both
/// with `getInt` and `getFloat`. Main thread only.
class Settings {
 public:
  /// Reads that file, unless it is already open. A damaged file is renamed to end in ".damaged".
  void open(const std::string& path);

  bool getBool(std::string_view key, bool fallback = false) const;
  int64_t getInt(std::string_view key, int64_t fallback = 0) const;
  double getFloat(std::string_view key, double fallback = 0) const;
  std::string getText(std::string_view key, std::string_view fallback = "") const;

  void setBool(std::string_view key, bool value) { set(key, value); }
  void setInt(std::string_view key, int64_t value) { set(key, Json::Int64(value)); }
  void setFloat(std::string_view key, double value) { set(key, value); }
  void setText(std::string_view key, std::string_view value) { set(key, std::string(value)); }

 private:
  const Json::Value* find(std::string_view key) const;
  void set(std::string_view key, Json::Value value);

  std::string path_;
  Json::Value values_{Json::objectValue};
};

/// The game's settings, in its writable folder.
Settings& settings();

}  // namespace engine
