#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/callback.h"
#include "engine/net/framing.h"

namespace engine {

/// A connection to a server, a TCP socket, over which whole messages go and come in order. Main thread only: each frame
/// looks what has come. Who drops it hangs up.
///   link_ = make<Link>(Framing{.head = 8, .lengthAt = 0});
///   link_->onMessage = {this, &Lobby::heard};
///   link_->open(host, port);
class Link final : public Object {
 public:
  Link();
  ~Link() override;
  bool init(Framing framing);

  /// Within so many seconds, or it closes. What is sent before it is open goes out then.
  void open(const std::string& host, uint16_t port, double patience = 10);
  void send(std::string message);
  /// Sends this message again and again, the heartbeat, which the server sends back (no other leaves before it is
  /// there); and closes when nothing has come for so many seconds.
  void keepAlive(std::string beat, double interval, double silence);
  long getLatency() const;  ///< milliseconds that the last beat has been under way, there and back
  void closeWhenSent();
  void close();  ///< `onClosed` isn't called
  bool isOpen() const;

  Callback<std::string_view> onMessage;  ///< with its head
  Callback<std::string_view> onClosed;   ///< why; empty: the other side has hung up

  /// For runs by script: a frame ends for all games on a server together. One that waits longer than so many real
  /// seconds closes.
  static void followFrames(double patience = 600);

 private:
  struct Wire;
  class Exchange;
  std::shared_ptr<Wire> wire_;
};

}  // namespace engine
