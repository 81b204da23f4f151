#pragma once
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/http_messages.h"

namespace engine {

/// Sends HTTP requests on its own thread, many at a time. Main thread only.
class HttpClient final : public Object {
 public:
  HttpClient();
  ~HttpClient() override;

  /// Holds the request until its reply has arrived, and calls its handler in a later frame. With `written`, the request
  /// is only sent when the disk has finished the write of that number (`Disk::getNewest`).
  void send(HttpRequest* request, unsigned written = 0);

  /// Drops all requests without calling their handlers. The client can be used again afterwards.
  void close();

  /// For scripted runs, which must be repeatable: each frame waits until the server has replied to all open requests.
  /// The header "X-Hold" of a reply tells how many seconds of frame time after the request it is delivered ("2.5",
  /// "forever"; without the header: in the next frame). Timeouts count frame time, too. The request's header "X-Time"
  /// tells the server the time of the run (clock.h). A server that takes longer than `patience` real seconds counts as
  /// "forever".
  void followFrames(double patience = 600);

 private:
  struct Transfer;

  void work(std::stop_token stop);
  void finish(Transfer& transfer, int result);
  void lookEachFrame();
  void look();

  std::vector<std::unique_ptr<Transfer>> open_;  // in the order of sending
  std::vector<std::unique_ptr<Transfer>> due_;   // transfers whose handlers are being called
  bool looking_ = false;
  double patience_ = 0;  // 0: real time

  std::mutex guard_;  // guards `fresh_` and the transfers that the worker has finished
  std::condition_variable finished_;
  std::vector<Transfer*> fresh_;  // new transfers for the worker
  void* multi_ = nullptr;         // curl's handle for all running transfers
  std::jthread worker_;
};

HttpClient& httpClient();

}  // namespace engine
