#pragma once
#include <array>
#include <compare>
#include <string>

/// A version with three numbers, such as "4.8.0": of saved data, an update package or the app.
class DATA_VERSION {
 public:
  DATA_VERSION() = default;
  explicit DATA_VERSION(const char* text) { set(text); }

  /// Sets the version from a text. Missing or invalid numbers become 0. Null changes nothing.
  void set(const char* text);
  void clear() { *this = {}; }
  std::string getText() const;
  std::array<int, 3> getNumbers() const { return {major_, minor_, patch_}; }

  auto operator<=>(const DATA_VERSION&) const = default;
  bool operator<=(const char* text) const { return *this <= DATA_VERSION(text); }

 private:
  int major_ = 0, minor_ = 0, patch_ = 0;
};
