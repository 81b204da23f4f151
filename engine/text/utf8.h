#pragma once
#include <string>
#include <string_view>

namespace engine {

/// A text's characters. Damaged bytes come out as U+FFFD, one each.
std::u32string toCharacters(std::string_view utf8);
std::string toUtf8(std::u32string_view characters);
/// The text, or of a longer one the first so many characters and "…": for texts that others write.
std::string shortened(std::string_view utf8, size_t characters);

/// The same text as Java keeps it: characters beyond the first 65,536 are pairs there. Half a pair is damaged.
std::u16string toUtf16(std::string_view utf8);
std::string fromUtf16(std::u16string_view units);

}  // namespace engine
