#pragma once
#include <optional>
#include <string>
#include <string_view>

/// Options for encryption with single DES in ECB mode, with the first 8 bytes of a key.
enum : int {
  DES_FILLING = 0x20,                  ///< padding to whole blocks: n bytes of value n
  DES_BASE64 = 0x100,                  ///< the encrypted text is in Base64
  DES_TEXT = DES_BASE64 | DES_FILLING  ///< used for data tables and network bodies
};

/// Return `nullopt` if the key is too short, or if the input doesn't fit the flags. A wrong key isn't noticed.
std::optional<std::string> qzDesEncrypt(std::string_view key, std::string_view data, int flags);
std::optional<std::string> qzDesDecrypt(std::string_view key, std::string_view data, int flags);

std::string base64_encode(std::string_view bytes);
/// Ignores line breaks. Returns `nullopt` if another character is no Base64, or if the text is incomplete.
std::optional<std::string> base64_decode(std::string_view text);
