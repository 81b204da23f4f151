#pragma once
#include <cstdint>
#include <string>

#include "engine/time/background_work.h"

namespace engine {

/// Unpacks a zip archive into a folder; its progress goes from 0 to 1. It never writes outside the folder: an archive
/// that holds a way out (an absolute path, "..", a link) is refused before the first file. At damage it stops; the
/// files before it stay, so unpack into a new folder what must come whole or not at all. More than `limit` bytes are
/// refused, too.
class Extraction final : public BackgroundWork<float> {
 public:
  bool init(std::string archive, std::string folder, uint64_t limit = UINT64_MAX);
};

}  // namespace engine
