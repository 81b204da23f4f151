#pragma once
#include <atomic>
#include <string>
#include <thread>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"

/// Where a file lies on a server, and how it must come out.
struct RemoteFile {
  std::string url;
  long size = 0;
  std::string sha256;
};

/// Loads a large file, on a thread of its own. Whoever wants it holds the download: letting go ends it. A file that
/// is there at the end is the right one.
class Download final : public Object {
 public:
  bool init(RemoteFile source, std::string file);

  /// Both are called on the main thread, in later frames.
  Callback<long> onProgress;           ///< bytes so far
  Callback<const std::string&> onEnd;  ///< what went wrong, or an empty text

 private:
  void look();

  long shown_ = 0;
  std::atomic<long> done_ = 0;
  std::atomic<bool> ended_ = false;
  std::string problem_;  // the worker's until it has ended
  std::jthread worker_;  // last: it stops and is waited for while the others still stand
};
