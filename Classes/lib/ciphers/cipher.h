#pragma once
#include <optional>
#include <string>
#include <string_view>

/// How buffers are enciphered: single DES, each block on its own, under the first 8 bytes of a key.
enum : int {
  DES_FILLING = 0x20,                  ///< filled up to whole blocks with n bytes of value n
  DES_BASE64 = 0x100,                  ///< the enciphered side is Base64 text
  DES_TEXT = DES_BASE64 | DES_FILLING  ///< data tables and network bodies
};

/// Nothing when the key is short or the input can't be what the flags say.
std::optional<std::string> qzDesEncrypt(std::string_view key, std::string_view data, int flags);
std::optional<std::string> qzDesDecrypt(std::string_view key, std::string_view data, int flags);

std::string base64_encode(std::string_view bytes);
/// Line breaks are passed over; nothing when another character is no Base64 or the text is cut.
std::optional<std::string> base64_decode(std::string_view text);
