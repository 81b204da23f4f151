#pragma once
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

// Messages between games are records as they lie in memory. Each kind of them has a file of its own here, which the
// stand-in server reads, too. What comes from outside may be too short.

/// The next record, taken off the front; nothing when too little is left.
template <class Record>
std::optional<Record> take(std::string_view& bytes) {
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
