/*
 * Decompresses in a loop that enlarges the output until zlib reports the end, an error, or `most`
 * bytes are reached.
 */
#include "engine/files/gzip.h"

#include <zlib.h>

#include <algorithm>

#include "engine/core/log.h"

namespace engine {
namespace {

constexpr int kEitherWrapping = 15 + 32;  // largest window size, and detection of gzip or zlib headers

// The size is tested first, so data that ends at exactly `most` bytes is refused too.
const char* problemOf(int state, const z_stream& stream, size_t most) {
  if (stream.total_out >= most) return "grows too large";
  if (state == Z_STREAM_END) return "";
  if (state == Z_BUF_ERROR) return "is cut short";
  return stream.msg ? stream.msg : "is damaged";
}

}  // namespace

std::optional<std::string> gunzip(std::string_view bytes, std::string_view name, size_t most) {
  z_stream stream{};
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  int state = inflateInit2(&stream, kEitherWrapping);
  std::string out;
  while (state == Z_OK && out.size() < most) {
    const size_t before = out.size();
    // Each round adds room for four times the input, but at least 4096 bytes: 1000 bytes of input
    // get 4096, 10000 get 40000. `most` caps the sum.
    out.resize(std::min(most, before + std::max<size_t>(bytes.size() * 4, 4096)));
    stream.next_out = reinterpret_cast<Bytef*>(out.data() + before);
    stream.avail_out = static_cast<uInt>(out.size() - before);
    state = inflate(&stream, Z_NO_FLUSH);
    // Cuts off the unused room, so that the next round continues right after the last byte.
    out.resize(stream.total_out);
  }
  const std::string problem = problemOf(state, stream, most);
  inflateEnd(&stream);
  if (problem.empty()) return out;
  logError("gzip " + std::string(name) + ": " + problem);
  return std::nullopt;
}

}  // namespace engine
