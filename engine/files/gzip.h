#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// What was packed with gzip (or in zlib's own wrapping). Nothing, and a word in the log that names
/// `name`, when the data is damaged, cut short or grows to `most` bytes.
std::optional<std::string> gunzip(std::string_view bytes, std::string_view name, size_t most = 64 << 20);

}  // namespace engine
