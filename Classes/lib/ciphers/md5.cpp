/*
 * Computes MD5 digests. update() collects bytes in a buffer of 64 and mixes each full block into
 * the state, finalize() adds the padding and the length, and hexdigest() prints the state. Before
 * finalize() the text is empty; qzMd5() runs the whole sequence for one text.
 */
#include "Classes/lib/ciphers/md5.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdio>

namespace {

constexpr int kTurns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

/// Returns a table of floor(2^32 × |sin(i + 1)|).
std::array<uint32_t, 64> sineTable() {
  std::array<uint32_t, 64> table;
  for (size_t i = 0; i < 64; ++i)
    table[i] = static_cast<uint32_t>(std::floor(std::fabs(std::sin(static_cast<double>(i + 1))) * 4294967296.0));
  return table;
}

}  // namespace

void QZMD5::transform(const uint8_t* block) {
  static const auto kSines = sineTable();
  uint32_t words[16];
  // Words are put together with the lowest byte first, whatever the byte order of the machine.
  for (size_t i = 0; i < 16; ++i)
    words[i] = block[4 * i] | uint32_t{block[4 * i + 1]} << 8 | uint32_t{block[4 * i + 2]} << 16 |
               uint32_t{block[4 * i + 3]} << 24;
  auto [a, b, c, d] = state_;
  for (size_t i = 0; i < 64; ++i) {
    uint32_t mixed;
    size_t word;
    switch (i / 16) {
      case 0:
        mixed = (b & c) | (~b & d), word = i;
        break;
      case 1:
        mixed = (d & b) | (~d & c), word = 5 * i + 1;
        break;
      case 2:
        mixed = b ^ c ^ d, word = 3 * i + 5;
        break;
      default:
        mixed = c ^ (b | ~d), word = 7 * i;
    }
    // The word index is reduced only here: for i = 17, 5 * 17 + 1 = 86 selects word 6.
    const uint32_t sum = a + mixed + kSines[i] + words[word % 16];
    a = d;
    d = c;
    c = b;
    b += std::rotl(sum, kTurns[i / 16][i % 4]);
  }
  state_[0] += a;
  state_[1] += b;
  state_[2] += c;
  state_[3] += d;
}

void QZMD5::update(std::string_view bytes) {
  for (const char byte : bytes) {
    rest_[length_++ % 64] = static_cast<uint8_t>(byte);
    if (length_ % 64 == 0) transform(rest_.data());
  }
}

QZMD5& QZMD5::finalize() {
  // Padding a second time would change the digest.
  if (finished_) return *this;
  // Taken before the padding, since update() counts those bytes in length_, too.
  const uint64_t bits = length_ * 8;
  // "abc" gets this byte and 52 zeros, which makes 56; the length fills the block. If more than 55
  // bytes are in the last block, the padding runs on into another one.
  update(std::string_view("\x80", 1));
  while (length_ % 64 != 56) update(std::string_view("\0", 1));
  for (int i = 0; i < 8; ++i) {
    const auto byte = static_cast<char>(bits >> (8 * i) & 255);
    update({&byte, 1});
  }
  finished_ = true;
  return *this;
}

std::string QZMD5::hexdigest() const {
  if (!finished_) return {};
  std::string text;
  for (const uint32_t word : state_)
    for (int i = 0; i < 4; ++i) {
      // Room for two digits and the terminating zero.
      char digits[3];
      std::snprintf(digits, sizeof digits, "%02x", word >> (8 * i) & 255);
      text += digits;
    }
  return text;
}

std::string qzMd5(std::string_view text) {
  QZMD5 digest;
  digest.update(text);
  return digest.finalize().hexdigest();
}
