/*
 * Digests input without holding all of it: bytes collect in rest_, and each full block of 64 is
 * folded into state_. finish sends its padding through the same update, so the last block needs no
 * code of its own. This changes state_ and length_, so a second call would give another result.
 */
#include "Classes/lib/ciphers/sha256.h"

#include <bit>
#include <cmath>
#include <cstdio>

namespace {

/// Returns the first 32 bits of the fractional parts of the cube roots of the first 64 primes.
std::array<uint32_t, 64> rootTable() {
  std::array<uint32_t, 64> table{};
  size_t found = 0;
  for (int number = 2; found < table.size(); ++number) {
    bool prime = true;
    for (int factor = 2; factor * factor <= number; ++factor) prime &= number % factor != 0;
    if (!prime) continue;
    const long double root = std::cbrt(static_cast<long double>(number));
    // Keeps the fraction times 2^32, cut to an integer. For 2, the root 1.2599 leaves 0.2599,
    // which gives 0x428a2f98.
    table[found++] = static_cast<uint32_t>((root - std::floor(root)) * 4294967296.0L);
  }
  return table;
}

}  // namespace

void Sha256::transform(const uint8_t* block) {
  static const auto kRoots = rootTable();
  std::array<uint32_t, 64> words;
  for (size_t i = 0; i < 16; ++i)
    words[i] = uint32_t{block[4 * i]} << 24 | uint32_t{block[4 * i + 1]} << 16 | uint32_t{block[4 * i + 2]} << 8 |
               block[4 * i + 3];
  for (size_t i = 16; i < 64; ++i) {
    const uint32_t a = words[i - 15], b = words[i - 2];
    words[i] = words[i - 16] + (std::rotr(a, 7) ^ std::rotr(a, 18) ^ a >> 3) + words[i - 7] +
               (std::rotr(b, 17) ^ std::rotr(b, 19) ^ b >> 10);
  }
  // Works on copies, since the old state_ is still needed for the sums at the end.
  auto [a, b, c, d, e, f, g, h] = state_;
  for (size_t i = 0; i < 64; ++i) {
    const uint32_t first =
        h + (std::rotr(e, 6) ^ std::rotr(e, 11) ^ std::rotr(e, 25)) + ((e & f) ^ (~e & g)) + kRoots[i] + words[i];
    const uint32_t second = (std::rotr(a, 2) ^ std::rotr(a, 13) ^ std::rotr(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
    // The order matters: each variable takes its neighbour's value before that one is overwritten.
    h = g, g = f, f = e, e = d + first;
    d = c, c = b, b = a, a = first + second;
  }
  const std::array<uint32_t, 8> sums{a, b, c, d, e, f, g, h};
  for (size_t i = 0; i < sums.size(); ++i) state_[i] += sums[i];
}

void Sha256::update(std::string_view bytes) {
  for (const char byte : bytes) {
    rest_[length_++ % 64] = static_cast<uint8_t>(byte);
    if (length_ % 64 == 0) transform(rest_.data());
  }
}

std::string Sha256::finish() {
  // Taken first, since padding raises length_ too. 3 bytes get 0x80 and 52 zeros to reach 56; 60
  // bytes spill into a second block.
  const uint64_t bits = length_ * 8;
  update(std::string_view("\x80", 1));
  while (length_ % 64 != 56) update(std::string_view("\0", 1));
  for (int shift = 56; shift >= 0; shift -= 8) {
    const auto byte = static_cast<char>(bits >> shift & 255);
    update({&byte, 1});
  }
  std::string text;
  for (const uint32_t word : state_) {
    char digits[9];
    std::snprintf(digits, sizeof digits, "%08x", word);
    text += digits;
  }
  return text;
}
