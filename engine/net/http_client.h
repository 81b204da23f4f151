#pragma once
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/http_messages.h"

namespace engine {

/// Sends requests on a thread of its own, many at once. Main thread only.
class HttpClient final : public Object {
 public:
  HttpClient();
  ~HttpClient() override;

  /// Holds the request until its answer is there, and hands that over in a later frame. The server hears of it only
  /// once the disk has all up to `written`, a number of disk.h.
  void send(HttpRequest* request, unsigned written = 0);

  /// Drops all open requests; nobody hears of them. The next `send` starts anew.
  void close();

  /// For runs by script, which must repeat exactly: a frame now waits until the server has answered
  /// all open requests. An answer is handed over after as many seconds of frames as its header
  /// "X-Hold" says ("2.5", "forever"; none = in the next frame), and time-outs count these seconds, too.
  /// The request's header "X-Time" tells the server what time the run has (clock.h).
  /// A server that takes longer than `patience` real seconds counts as "forever".
  void followFrames(double patience = 600);

 private:
  struct Transfer;

  void work(std::stop_token stop);
  void finish(Transfer& transfer, int result);
  void lookEachFrame();
  void look();

  std::vector<std::unique_ptr<Transfer>> open_;  // in order of sending
  std::vector<std::unique_ptr<Transfer>> due_;   // being handed over
  bool looking_ = false;
  double patience_ = 0;  // 0 = real time

  std::mutex guard_;  // of `fresh_` and of what the worker has finished
  std::condition_variable finished_;
  std::vector<Transfer*> fresh_;  // for the worker to begin
  void* multi_ = nullptr;         // curl's view of all that is under way
  std::jthread worker_;
};

/// The game's own.
HttpClient& httpClient();

}  // namespace engine
