/*
 * Encrypts and decrypts single blocks with DES. deskey() expands a key into two words for each of
 * the 16 rounds and stores them in the order in which des() reads them, so the schedule alone
 * decides the direction. des() permutes the block, runs the rounds and reverses the permutation.
 * The schedule belongs to the thread, so a key must be installed by deskey() or usekey() on the
 * thread that calls des().
 */
#include "Classes/lib/ciphers/des.h"

#include <algorithm>
#include <array>
#include <bit>

namespace {

// The tables of the standard. Bits are counted from 1, beginning at the left.
constexpr uint8_t kPermutedChoice1[56] = {57, 49, 41, 33, 25, 17, 9,  1,  58, 50, 42, 34, 26, 18, 10, 2,  59, 51, 43,
                                          35, 27, 19, 11, 3,  60, 52, 44, 36, 63, 55, 47, 39, 31, 23, 15, 7,  62, 54,
                                          46, 38, 30, 22, 14, 6,  61, 53, 45, 37, 29, 21, 13, 5,  28, 20, 12, 4};
constexpr uint8_t kPermutedChoice2[48] = {14, 17, 11, 24, 1,  5,  3,  28, 15, 6,  21, 10, 23, 19, 12, 4,
                                          26, 8,  16, 7,  27, 20, 13, 2,  41, 52, 31, 37, 47, 55, 30, 40,
                                          51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32};
constexpr uint8_t kRotations[16] = {1, 1, 2, 2, 2, 2, 2, 2, 1, 2, 2, 2, 2, 2, 2, 1};
constexpr uint8_t kP[32] = {16, 7, 20, 21, 29, 12, 28, 17, 1,  15, 23, 26, 5,  18, 31, 10,
                            2,  8, 24, 14, 32, 27, 3,  9,  19, 13, 30, 6,  22, 11, 4,  25};
constexpr uint8_t kSBoxes[8][4][16] = {{{14, 4, 13, 1, 2, 15, 11, 8, 3, 10, 6, 12, 5, 9, 0, 7},
                                        {0, 15, 7, 4, 14, 2, 13, 1, 10, 6, 12, 11, 9, 5, 3, 8},
                                        {4, 1, 14, 8, 13, 6, 2, 11, 15, 12, 9, 7, 3, 10, 5, 0},
                                        {15, 12, 8, 2, 4, 9, 1, 7, 5, 11, 3, 14, 10, 0, 6, 13}},
                                       {{15, 1, 8, 14, 6, 11, 3, 4, 9, 7, 2, 13, 12, 0, 5, 10},
                                        {3, 13, 4, 7, 15, 2, 8, 14, 12, 0, 1, 10, 6, 9, 11, 5},
                                        {0, 14, 7, 11, 10, 4, 13, 1, 5, 8, 12, 6, 9, 3, 2, 15},
                                        {13, 8, 10, 1, 3, 15, 4, 2, 11, 6, 7, 12, 0, 5, 14, 9}},
                                       {{10, 0, 9, 14, 6, 3, 15, 5, 1, 13, 12, 7, 11, 4, 2, 8},
                                        {13, 7, 0, 9, 3, 4, 6, 10, 2, 8, 5, 14, 12, 11, 15, 1},
                                        {13, 6, 4, 9, 8, 15, 3, 0, 11, 1, 2, 12, 5, 10, 14, 7},
                                        {1, 10, 13, 0, 6, 9, 8, 7, 4, 15, 14, 3, 11, 5, 2, 12}},
                                       {{7, 13, 14, 3, 0, 6, 9, 10, 1, 2, 8, 5, 11, 12, 4, 15},
                                        {13, 8, 11, 5, 6, 15, 0, 3, 4, 7, 2, 12, 1, 10, 14, 9},
                                        {10, 6, 9, 0, 12, 11, 7, 13, 15, 1, 3, 14, 5, 2, 8, 4},
                                        {3, 15, 0, 6, 10, 1, 13, 8, 9, 4, 5, 11, 12, 7, 2, 14}},
                                       {{2, 12, 4, 1, 7, 10, 11, 6, 8, 5, 3, 15, 13, 0, 14, 9},
                                        {14, 11, 2, 12, 4, 7, 13, 1, 5, 0, 15, 10, 3, 9, 8, 6},
                                        {4, 2, 1, 11, 10, 13, 7, 8, 15, 9, 12, 5, 6, 3, 0, 14},
                                        {11, 8, 12, 7, 1, 14, 2, 13, 6, 15, 0, 9, 10, 4, 5, 3}},
                                       {{12, 1, 10, 15, 9, 2, 6, 8, 0, 13, 3, 4, 14, 7, 5, 11},
                                        {10, 15, 4, 2, 7, 12, 9, 5, 6, 1, 13, 14, 0, 11, 3, 8},
                                        {9, 14, 15, 5, 2, 8, 12, 3, 7, 0, 4, 10, 1, 13, 11, 6},
                                        {4, 3, 2, 12, 9, 5, 15, 10, 11, 14, 1, 7, 6, 0, 8, 13}},
                                       {{4, 11, 2, 14, 15, 0, 8, 13, 3, 12, 9, 7, 5, 10, 6, 1},
                                        {13, 0, 11, 7, 4, 9, 1, 10, 14, 3, 5, 12, 2, 15, 8, 6},
                                        {1, 4, 11, 13, 12, 3, 7, 14, 10, 15, 6, 8, 0, 5, 9, 2},
                                        {6, 11, 13, 8, 1, 4, 10, 7, 9, 5, 0, 15, 14, 2, 3, 12}},
                                       {{13, 2, 8, 4, 6, 15, 11, 1, 10, 9, 3, 14, 5, 0, 12, 7},
                                        {1, 15, 13, 8, 10, 3, 7, 4, 12, 5, 6, 11, 0, 14, 9, 2},
                                        {7, 11, 4, 1, 9, 12, 14, 2, 0, 6, 10, 13, 15, 3, 5, 8},
                                        {2, 1, 14, 7, 4, 10, 8, 13, 15, 12, 9, 0, 3, 5, 6, 11}}};

using Boxes = std::array<std::array<uint32_t, 64>, 8>;

/// Combines each S-box with permutation P. The halves are kept rotated left by one bit: then the six-bit groups of the
/// expansion, which overlap at their ends, are contiguous.
constexpr Boxes mergedBoxes() {
  Boxes merged{};
  for (int box = 0; box < 8; ++box)
    for (unsigned in = 0; in < 64; ++in) {
      // The outer two of the six input bits choose the row, the inner four the column: 100101 in
      // binary means row 3 and column 2, which is 8 in the first box.
      const unsigned out = kSBoxes[box][(in >> 4 & 2) | (in & 1)][in >> 1 & 15];
      // The first box fills the top four bits, the last one the lowest four. The 8 from the first
      // box becomes 0x80000000.
      const uint32_t placed = out << (28 - 4 * box);
      uint32_t permuted = 0;
      // kP names the source of each output bit. Bit 1, set in 0x80000000, is ninth in the table,
      // so it moves to 0x00800000, and the rotation below makes that 0x01000000. Since no two
      // boxes share an output bit, round() can join their results with a plain OR.
      for (int bit = 0; bit < 32; ++bit) permuted |= (placed >> (32 - kP[bit]) & 1) << (31 - bit);
      merged[static_cast<size_t>(box)][in] = std::rotl(permuted, 1);
    }
  return merged;
}

constexpr Boxes kBoxes = mergedBoxes();

// The two words of a round lie side by side: the first serves boxes 1, 3, 5 and 7, the second
// boxes 2, 4, 6 and 8.
thread_local std::array<uint32_t, 32> schedule{};

// The first byte becomes the highest, so that bit 1 of the tables is the top bit of the word.
uint32_t bigEndian(const unsigned char* b) {
  return uint32_t{b[0]} << 24 | uint32_t{b[1]} << 16 | uint32_t{b[2]} << 8 | b[3];
}

void store(uint32_t half, unsigned char* b) {
  for (int i = 0; i < 4; ++i) b[i] = static_cast<unsigned char>(half >> (24 - 8 * i));
}

/// Swaps bits between `a`, shifted right by `shift`, and `b`, where the mask is set.
void swapBits(uint32_t& a, uint32_t& b, int shift, uint32_t mask) {
  // `differ` marks the bits that are unequal, and flipping them on both sides exchanges them. With
  // a = 0xF0, b = 0, shift 4 and mask 0x0F, a becomes 0 and b 0x0F. A second call with the same
  // arguments restores both, which des() relies on at its end.
  const uint32_t differ = (a >> shift ^ b) & mask;
  b ^= differ;
  a ^= differ << shift;
}

// The six-bit groups begin four bits apart and overlap by two. Thus every second group starts at a
// byte boundary: the even ones do in the rotated half as it is, the odd ones after four more bits
// to the right. The key words have the same layout, so one XOR covers four groups.
uint32_t round(uint32_t half, const uint32_t* key) {
  const uint32_t odd = std::rotr(half, 4) ^ key[0], even = half ^ key[1];
  return kBoxes[0][odd >> 24 & 63] | kBoxes[2][odd >> 16 & 63] | kBoxes[4][odd >> 8 & 63] | kBoxes[6][odd & 63] |
         kBoxes[1][even >> 24 & 63] | kBoxes[3][even >> 16 & 63] | kBoxes[5][even >> 8 & 63] | kBoxes[7][even & 63];
}

}  // namespace

void deskey(const unsigned char* key, short mode) {
  std::array<bool, 56> bits;
  for (size_t i = 0; i < 56; ++i) {
    const int bit = kPermutedChoice1[i] - 1;
    // The first entry, 57, becomes 56 after the subtraction: the top bit of key[7]. The multiples
    // of 8 don't occur in the table, so the lowest bit of each byte has no effect.
    bits[i] = key[bit / 8] >> (7 - bit % 8) & 1;
  }
  for (size_t turn = 0; turn < 16; ++turn) {
    // The halves of 28 bits turn separately, and the turns add up from round to round. Both must
    // have turned before this round's bits are picked.
    std::rotate(bits.begin(), bits.begin() + kRotations[turn], bits.begin() + 28);
    std::rotate(bits.begin() + 28, bits.begin() + 28 + kRotations[turn], bits.end());
    // Both directions use the same round keys. For decryption they are stored from back to front,
    // so the first turn fills the last two words.
    uint32_t* words = &schedule[2 * (mode == 0 ? turn : 15 - turn)];
    // The words still hold the previous key, and the loop below only adds bits.
    words[0] = words[1] = 0;
    for (size_t i = 0; i < 48; ++i) {
      const size_t group = i / 6;  // odd groups (counted from 1) go into the first word
      const auto bit = static_cast<uint32_t>(bits[kPermutedChoice2[i] - 1u]);
      // Each group fills the low six bits of a byte, where round() masks it: i = 0 goes to bit 29
      // of the first word, i = 47 to bit 0 of the second.
      words[group % 2] |= bit << (24 - 8 * (group / 2) + 5 - i % 6);
    }
  }
}

void des(const unsigned char* in, unsigned char* out) {
  uint32_t left = bigEndian(in), right = bigEndian(in + 4);
  // The initial permutation, as swaps of bits between the halves.
  swapBits(left, right, 4, 0x0f0f0f0f);
  swapBits(left, right, 16, 0x0000ffff);
  swapBits(right, left, 2, 0x33333333);
  swapBits(right, left, 8, 0x00ff00ff);
  swapBits(left, right, 1, 0x55555555);
  // Up to the end of the rounds both halves stay in the rotated form for which kBoxes was built.
  left = std::rotl(left, 1);
  right = std::rotl(right, 1);

  // Each pass does two rounds and uses four words. The halves take turns as the target, so they
  // needn't be exchanged after each round.
  for (const uint32_t* key = schedule.data(); key != schedule.data() + 32; key += 4) {
    left ^= round(right, key);
    right ^= round(left, key + 2);
  }

  // The result begins with the half that was changed last. This exchange also lets the same steps
  // decrypt when the schedule is reversed.
  std::swap(left, right);
  left = std::rotr(left, 1);
  right = std::rotr(right, 1);
  // The swaps from the beginning in reverse order, each undoing its counterpart.
  swapBits(left, right, 1, 0x55555555);
  swapBits(right, left, 8, 0x00ff00ff);
  swapBits(right, left, 2, 0x33333333);
  swapBits(left, right, 16, 0x0000ffff);
  swapBits(left, right, 4, 0x0f0f0f0f);
  // Both halves were read before anything is written, so the result may overwrite the input.
  store(left, out);
  store(right, out + 4);
}

// The saved words already contain the direction, so a restored key works in the mode in which it
// was expanded.
void usekey(const uint32_t* from) { std::copy_n(from, schedule.size(), schedule.begin()); }

void cpkey(uint32_t* into) { std::copy(schedule.begin(), schedule.end(), into); }
