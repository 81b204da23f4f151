#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/callback.h"
#include "engine/net/framing.h"

namespace engine {

/// A TCP connection for complete messages, which arrive in order. Received messages are handled once a frame. Main
/// thread only. Destroying the Link closes the connection.
///   link_ = make<Link>(Framing{.head = 8, .lengthAt = 0});
///   link_->onMessage = {this, &QZOLPKManager::heard};
///   link_->open(host, port);
class Link final : public Object {
 public:
  Link();
  ~Link() override;
  bool init(Framing framing);

  /// Closes again if there is no connection after `patience` seconds. Messages sent before are queued.
  void open(const std::string& host, uint16_t port, double patience = 10);
  void send(std::string message);
  /// Sends this heartbeat every `interval` seconds. The server sends it back, and the next one isn't sent before that.
  /// Closes the connection after `silence` seconds without any data. Call this after `open`, which ends the heartbeat.
  void keepAlive(std::string beat, double interval, double silence);
  long getLatency() const;  ///< round-trip time of the last heartbeat in milliseconds
  void closeWhenSent();
  void close();  ///< doesn't call `onClosed`
  bool isOpen() const;

  Callback<std::string_view> onMessage;  ///< including its header
  Callback<std::string_view> onClosed;   ///< with the reason; empty if the server has closed the connection

  /// For scripted runs: a frame ends at the same time for all games on a server. A game that waits longer than
  /// `patience` real seconds closes the connection.
  static void followFrames(double patience = 600);

 private:
  struct Connection;
  class Exchange;
  std::shared_ptr<Connection> wire_;
};

}  // namespace engine
