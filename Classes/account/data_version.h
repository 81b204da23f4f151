#pragma once
#include <array>
#include <compare>
#include <string>

/// Three numbers, "4.8.0", as data, packages and the app itself are counted.
class DATA_VERSION {
 public:
  DATA_VERSION() = default;
  explicit DATA_VERSION(const char* text) { set(text); }

  /// What is missing or no number counts as 0; without any text nothing changes.
  void set(const char* text);
  void clear() { *this = {}; }
  std::string getText() const;
  std::array<int, 3> getNumbers() const { return {major_, minor_, patch_}; }

  auto operator<=>(const DATA_VERSION&) const = default;
  bool operator<=(const char* text) const { return *this <= DATA_VERSION(text); }

 private:
  int major_ = 0, minor_ = 0, patch_ = 0;
};
