/*
 * Applies the block cipher of des.h to whole texts. Encryption pads the data, transforms the
 * blocks in place and then encodes them as Base64; decryption takes the same steps backwards, and
 * the flags switch padding and Base64 on. Each transformation installs its key first, so it
 * doesn't depend on the key that an earlier call left on the thread.
 */
#include "Classes/lib/ciphers/cipher.h"

#include <array>

#include "Classes/lib/ciphers/des.h"

namespace {

constexpr size_t kBlock = 8;
constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr std::array<int8_t, 256> digitValues() {
  std::array<int8_t, 256> values{};
  values.fill(-1);
  for (size_t i = 0; i < kDigits.size(); ++i) values[static_cast<uint8_t>(kDigits[i])] = static_cast<int8_t>(i);
  return values;
}

void transform(std::string_view key, short mode, std::string& blocks) {
  deskey(reinterpret_cast<const unsigned char*>(key.data()), mode);
  auto* block = reinterpret_cast<unsigned char*>(blocks.data());
  for (auto* end = block + blocks.size(); block != end; block += kBlock) des(block, block);
}

}  // namespace

std::optional<std::string> qzDesEncrypt(std::string_view key, std::string_view data, int flags) {
  if (key.size() < kBlock) return std::nullopt;
  std::string blocks(data);
  // Ranges from 1 to 8: 5 bytes get three bytes of value 3, and 8 bytes get a whole block of
  // eights, so the last byte tells the length of the padding in either case.
  const size_t missing = kBlock - data.size() % kBlock;
  if (flags & DES_FILLING)
    blocks.append(missing, static_cast<char>(missing));
  else if (missing != kBlock)
    return std::nullopt;
  transform(key, 0, blocks);
  return flags & DES_BASE64 ? base64_encode(blocks) : blocks;
}

std::optional<std::string> qzDesDecrypt(std::string_view key, std::string_view data, int flags) {
  auto blocks = flags & DES_BASE64 ? base64_decode(data) : std::string(data);
  if (key.size() < kBlock || !blocks || blocks->empty() || blocks->size() % kBlock) return std::nullopt;
  transform(key, 1, *blocks);
  const auto filling = static_cast<unsigned char>(blocks->back());
  // Only the last byte is examined. If it isn't between 1 and 8, nothing is cut off.
  if (flags & DES_FILLING && filling >= 1 && filling <= kBlock) blocks->resize(blocks->size() - filling);
  return blocks;
}

std::string base64_encode(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    // Bytes beyond the end count as 0, so a single "M" (0x4D) yields the digits "TQ", and "=="
    // fills the group.
    const auto byte = [&](size_t k) { return i + k < bytes.size() ? static_cast<uint8_t>(bytes[i + k]) : 0u; };
    const unsigned three = byte(0) << 16 | byte(1) << 8 | byte(2);
    text += kDigits[three >> 18];
    text += kDigits[three >> 12 & 63];
    text += i + 1 < bytes.size() ? kDigits[three >> 6 & 63] : '=';
    text += i + 2 < bytes.size() ? kDigits[three & 63] : '=';
  }
  return text;
}

std::optional<std::string> base64_decode(std::string_view text) {
  static constexpr auto kValues = digitValues();
  while (!text.empty() && (text.back() == '\n' || text.back() == '\r')) text.remove_suffix(1);
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  unsigned bits = 0;
  int digits = 0, ends = 0;
  for (const char c : text) {
    if (c == '\n' || c == '\r') continue;
    const int value = kValues[static_cast<uint8_t>(c)];
    // A "=" needs at least two digits before it in its group, and no digit may follow it.
    if (c == '=' ? digits % 4 + ends < 2 : value < 0 || ends) return std::nullopt;
    if (c == '=') {
      ++ends;
      continue;
    }
    bits = bits << 6 | static_cast<unsigned>(value);
    // The first digit of a group completes no byte; the next three complete one each, with shifts
    // of 4, 2 and 0. Older bits fall off the top of `bits`.
    if (++digits % 4 != 1) bytes += static_cast<char>(bits >> (6 - 2 * ((digits - 1) % 4)) & 255);
  }
  if ((digits + ends) % 4 || ends > 2) return std::nullopt;
  return bytes;
}
