#pragma once
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>

namespace engine {

/// Length-prefixed messages. The header has `head` bytes, and the total length at `lengthAt`, in native byte order.
struct Framing {
  size_t head, lengthAt;

  static constexpr uint32_t kLongest = 64 << 10;

  uint32_t numberAt(const std::string& bytes, size_t place) const {
    uint32_t number = 0;
    std::memcpy(&number, bytes.data() + place, sizeof number);
    return number;
  }
  /// Removes and returns the first message, or `nullopt` if it isn't complete yet. An empty message means that the data
  /// doesn't follow this format.
  std::optional<std::string> take(std::string& bytes) const {
    if (bytes.size() < head) return {};
    const uint32_t length = numberAt(bytes, lengthAt);
    if (length < head || length > kLongest) return "";
    if (bytes.size() < length) return {};
    std::string message = bytes.substr(0, length);
    bytes.erase(0, length);
    return message;
  }
  /// Returns a special message that marks the end of a frame in scripted runs. The server sends it back when all games
  /// have sent theirs, so that they stay in the same frame and runs are repeatable.
  std::string mark() const {
    std::string bytes(head, '\xff');
    const auto length = static_cast<uint32_t>(head);
    std::memcpy(bytes.data() + lengthAt, &length, sizeof length);
    return bytes;
  }
};

}  // namespace engine
