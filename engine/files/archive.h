#pragma once
#include <atomic>
#include <string>
#include <thread>

#include "engine/core/callback.h"

namespace engine {

/// Unpacks a zip archive into a folder, on a thread of its own. Whoever wants it done holds it:
/// letting go ends the work. It never writes outside the folder: an archive that holds a way out
/// (an absolute path, "..", a link) is refused before the first file. At damage it stops; the files
/// before it stay, so unpack into a new folder what must come whole or not at all.
class Extraction final : public Object {
 public:
  bool init(std::string archive, std::string folder);

  /// Both are called on the main thread, in later frames.
  Callback<float> onProgress;          ///< 0 to 1
  Callback<const std::string&> onEnd;  ///< what went wrong, or an empty text

 private:
  void look();

  float shown_ = 0;
  std::atomic<float> done_ = 0;
  std::atomic<bool> ended_ = false;
  std::string problem_;  // the worker's until it has ended
  std::jthread worker_;  // last: it stops and is waited for while the others still stand
};

}  // namespace engine
