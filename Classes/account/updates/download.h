#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/time/background_work.h"

/// A file on a server, with the size and the hash that it must have.
struct RemoteFile {
  std::string url;
  long size = 0;
  std::string sha256;
};

/// Downloads a large file, unless it already exists. The progress is in bytes. After success, the file certainly has
/// the right size and hash.
class Download final : public BackgroundWork<long> {
 public:
  static constexpr const char* kNoRoom = "can't be written";  ///< the reported problem if the disk is full
  bool init(RemoteFile source, std::string file);
};
