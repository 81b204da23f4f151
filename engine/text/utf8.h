#pragma once
#include <string>
#include <string_view>

namespace engine {

/// A text's characters. Damaged bytes come out as U+FFFD, one each.
std::u32string toCharacters(std::string_view utf8);
std::string toUtf8(std::u32string_view characters);

}  // namespace engine
