#pragma once
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>

namespace engine {

/// How messages follow each other in a stream: each begins with a head, and in it stands how long it is, head and all.
/// Numbers lie there as they do in memory.
struct Framing {
  size_t head, lengthAt;

  static constexpr uint32_t kLongest = 64 << 10;

  uint32_t numberAt(const std::string& bytes, size_t place) const {
    uint32_t number = 0;
    std::memcpy(&number, bytes.data() + place, sizeof number);
    return number;
  }
  /// The first message in there, taken out; nothing before it is whole. An empty one: this is no such stream.
  std::optional<std::string> take(std::string& bytes) const {
    if (bytes.size() < head) return {};
    const uint32_t length = numberAt(bytes, lengthAt);
    if (length < head || length > kLongest) return "";
    if (bytes.size() < length) return {};
    std::string message = bytes.substr(0, length);
    bytes.erase(0, length);
    return message;
  }
  /// A message of the stream's own. In runs by script a game ends each frame with one, and goes on when it comes back:
  /// so all games on a server are in the same frame, and a run repeats exactly.
  std::string mark() const {
    std::string bytes(head, '\xff');
    const auto length = static_cast<uint32_t>(head);
    std::memcpy(bytes.data() + lengthAt, &length, sizeof length);
    return bytes;
  }
};

}  // namespace engine
