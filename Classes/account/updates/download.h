#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/time/background_work.h"

/// Where a file lies on a server, and how it must come out.
struct RemoteFile {
  std::string url;
  long size = 0;
  std::string sha256;
};

/// Loads a large file, unless it is there already; its progress is bytes. A file that is there at the end is the right
/// one.
class Download final : public BackgroundWork<long> {
 public:
  static constexpr const char* kNoRoom = "can't be written";  ///< this has gone wrong
  bool init(RemoteFile source, std::string file);
};
