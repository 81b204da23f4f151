#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// The SHA-256 digest (FIPS 180-4) of data that is added piece by piece.
class Sha256 {
 public:
  void update(std::string_view bytes);
  /// Returns 64 lower-case hexadecimal digits. Add no more data afterwards.
  std::string finish();

 private:
  void transform(const uint8_t* block);

  std::array<uint32_t, 8> state_{0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a,
                                 0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19};
  std::array<uint8_t, 64> rest_{};
  uint64_t length_ = 0;
};
