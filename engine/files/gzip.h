#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Decompresses gzip or zlib data. If the data is damaged, incomplete or reaches `most` bytes, logs the error with
/// `name` and returns `nullopt`.
std::optional<std::string> gunzip(std::string_view bytes, std::string_view name, size_t most = 64 << 20);

}  // namespace engine
