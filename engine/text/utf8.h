#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Converts between UTF-8 and characters. Each damaged byte becomes U+FFFD.
std::u32string toCharacters(std::string_view utf8);
std::string toUtf8(std::u32string_view characters);
/// Returns the text. If it is longer than `characters`, it is cut there and ends in "…".
std::string shortened(std::string_view utf8, size_t characters);

/// Converts to and from UTF-16, which Java uses. An unpaired surrogate counts as damaged.
std::u16string toUtf16(std::string_view utf8);
std::string fromUtf16(std::u16string_view units);

}  // namespace engine
