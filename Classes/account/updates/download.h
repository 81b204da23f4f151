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

/// Loads a large file; its progress is bytes. A file that is there at the end is the right one.
class Download final : public BackgroundWork<long> {
 public:
  bool init(RemoteFile source, std::string file);
};
