#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// Public API, unused in this repository.
/// The MD5 digest (RFC 1321) of data that is added piece by piece.
class QZMD5 {
 public:
  void update(std::string_view bytes);
  QZMD5& finalize();
  /// Returns 32 lower-case hexadecimal digits, or an empty text before `finalize`.
  std::string hexdigest() const;

 private:
  void transform(const uint8_t* block);

  std::array<uint32_t, 4> state_{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  std::array<uint8_t, 64> rest_{};
  uint64_t length_ = 0;
  bool finished_ = false;
};

std::string qzMd5(std::string_view text);
