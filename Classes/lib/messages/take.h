#pragma once
#include <algorithm>
#include <cstring>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

// Messages between games consist of records as they lie in memory. Each kind of message has a file in this folder,
// which the stand-in server uses, too. Messages from outside may be too short.

/// Removes the next record from the front and returns it, or `nullopt` if there are too few bytes. A text takes all
/// remaining bytes.
template <class Record>
std::optional<Record> take(std::string_view& bytes) {
  if constexpr (std::is_same_v<Record, std::string_view>) return std::exchange(bytes, {});
  static_assert(std::is_trivially_copyable_v<Record>);
  if (bytes.size() < sizeof(Record)) return {};
  Record record;
  std::memcpy(&record, bytes.data(), sizeof record);
  bytes.remove_prefix(sizeof record);
  return record;
}

template <class Record>
void put(std::string& bytes, const Record& record) {
  static_assert(std::is_trivially_copyable_v<Record>);
  bytes.append(reinterpret_cast<const char*>(&record), sizeof record);
}
inline void put(std::string& bytes, std::string_view text) { bytes.append(text); }

// Writes a name into a record, shortened if necessary. A name from another device may lack its terminating zero.
template <size_t kSize>
void setText(char (&into)[kSize], std::string_view text) {
  std::fill(std::begin(into), std::end(into), '\0');
  std::copy_n(text.begin(), std::min(text.size(), kSize - 1), into);
}
template <size_t kSize>
std::string textOf(const char (&from)[kSize]) {
  return {from, std::find(std::begin(from), std::end(from), '\0')};
}
