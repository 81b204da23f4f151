#pragma once
#include <cstdint>
#include <string>

#include "engine/time/background_work.h"

namespace engine {

/// Extracts a zip archive into a folder; the progress goes from 0 to 1. An archive with a path that leaves the folder
/// (an absolute path, "..", a link) is refused before the first file is written, and so is one with more than `limit`
/// bytes. If the archive is damaged, extraction stops and the files written so far remain: extract into a new folder if
/// you need all files or none.
class Extraction final : public BackgroundWork<float> {
 public:
  bool init(std::string archive, std::string folder, uint64_t limit = UINT64_MAX);
};

}  // namespace engine
