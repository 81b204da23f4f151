/*
 * Moves messages between the game and TCP servers on the main thread. One asio context serves all
 * connections; its callbacks run only while Exchange::look polls it once a frame, or while
 * Connection::wait blocks on it in a scripted run. Received bytes gather in `in` until the Framing
 * cuts complete messages from them, and bytes to send gather in `out` until the previous write is
 * done. A Link needs init before its other calls, and each open gives it a new Connection.
 */
#include "engine/net/link.h"

#include <algorithm>
#include <asio.hpp>
#include <chrono>
#include <cmath>
#include <vector>

#include "engine/stage/director.h"

namespace engine {
namespace {

using asio::ip::tcp;
using Clock = std::chrono::steady_clock;

asio::io_context& context() {
  static asio::io_context all;
  // otherwise `poll` would stop for good as soon as no operation is pending
  static const auto busy = asio::make_work_guard(all);
  return all;
}

double patienceForMarks = 0;  // 0: real time

}  // namespace

/// The socket's state. Pending callbacks keep it alive, also after the Link is destroyed.
struct Link::Connection : std::enable_shared_from_this<Connection> {
  Connection(Link* owner, Framing how) : link(owner), framing(how) {}

  void connect(const std::string& host, uint16_t port) {
    resolver.async_resolve(host, std::to_string(port), [self = shared_from_this()](asio::error_code error, auto found) {
      if (error) return self->end(error.message());
      asio::async_connect(self->socket, found, [self](asio::error_code error, const tcp::endpoint&) {
        if (error) return self->end(error.message());
        asio::error_code ignored;
        self->socket.set_option(tcp::no_delay(true), ignored);
        self->isConnected = true;
        self->read();
        self->write();
      });
    });
  }

  // Only one read is pending at a time, since all of them fill `chunk`. It may bring part of a
  // message or several, so the bytes go to `in` first.
  void read() {
    socket.async_read_some(asio::buffer(chunk), [self = shared_from_this()](asio::error_code error, size_t count) {
      if (error) return self->end(error == asio::error::eof ? "" : error.message());
      self->silent = 0;
      self->in.append(self->chunk, count);
      if (self->takeMessages()) self->read();
    });
  }

  /// Calls the handler for each complete message. Returns false if the connection was closed.
  bool takeMessages() {
    while (!isOver) {
      const std::optional<std::string> message = framing.take(in);
      if (!message) return true;
      if (message->empty()) return end("damaged message"), false;
      if (*message == framing.mark())
        isMarked = true;
      else if (*message == beat)
        beatIsBack();
      else if (const Ref<Link> held = link)
        held->onMessage(*message);
    }
    return false;
  }
  void beatIsBack() {
    isBeating = false;
    latency = patienceForMarks > 0 ? sinceBeat : std::chrono::duration<double>(Clock::now() - beatSent).count();
  }

  // Can be called at any time: until the connection may talk, the bytes just stay in `out`. The
  // callback calls it again until `out` is empty.
  void write() {
    const bool mayTalk = isConnected && (hasJoined || patienceForMarks == 0);
    if (!mayTalk || isWriting || isOver) return;
    if (out.empty()) {
      if (closesWhenSent) end("");
      return;
    }
    isWriting = true;
    // asio reads from `going` until the write is done, so it must not change meanwhile. If B and C
    // are sent while A is on its way, they gather in `out` and leave together as BC.
    going = std::exchange(out, {});
    asio::async_write(socket, asio::buffer(going), [self = shared_from_this()](asio::error_code error, size_t) {
      self->isWriting = false;
      if (error) return self->end(error.message());
      self->write();
    });
  }

  void hangUp() {
    isOver = true;
    asio::error_code ignored;
    resolver.cancel();
    socket.close(ignored);
  }
  // Closing the socket makes pending operations call back with an error and come here again, where
  // isOver stops them. The Link is let go before onClosed, so its handler can already call open.
  void end(std::string_view why) {
    if (isOver) return;
    hangUp();
    if (const Ref<Link> held = std::exchange(link, nullptr); held && !closesWhenSent) held->onClosed(why);
  }

  /// Called once a frame with its length, which the timeouts add up.
  void pass(double seconds) {
    if (!isConnected && (waits += seconds) > patience) return end("no connection");
    if (!isConnected || beat.empty()) return;
    if ((silent += seconds) > silence) return end("silence");
    // A beat that is due waits for the answer to the last one. With an interval of 5, an answer
    // after 0.2 seconds leaves the next beat at 5; after 7 seconds, it goes out in the next frame.
    if ((sinceBeat += seconds) < interval || std::exchange(isBeating, true)) return;
    sinceBeat = 0;
    beatSent = Clock::now();
    out += beat;
    write();
  }

  // In scripted runs a frame ends when the server says so, which it does when all connections have reported.
  // Connections of the same game do this together: first all join, then all report.
  void join() {
    if (hasJoined) return;
    wait(isConnected);
    hasJoined = true;
    // The mark must be sent first, so messages queued before joining are set aside and follow it.
    const std::string waiting = std::exchange(out, {});
    endFrame();
    out += waiting;
    write();
    awaitFrameEnd();
  }
  void endFrame() {
    if (isOver || closesWhenSent) return;
    isMarked = false;
    out += framing.mark();
    write();
  }
  void awaitFrameEnd() { wait(isMarked); }

  // `done` refers to a member that callbacks set while the context runs here; a copy would never
  // change.
  void wait(const bool& done) {
    const auto until =
        Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(patienceForMarks));
    while (!done && !isOver && Clock::now() < until) context().run_one_until(until);
    if (!done && !isOver) end("no answer");
  }

  Link* link;
  const Framing framing;
  tcp::resolver resolver{context()};
  tcp::socket socket{context()};
  char chunk[4096];
  std::string in, out, going;
  bool isConnected = false, isWriting = false, closesWhenSent = false, isOver = false;
  // isMarked starts as true, so that awaitFrameEnd doesn't block a connection for which endFrame
  // has sent no mark.
  bool hasJoined = false, isMarked = true, isBeating = false;
  double waits = 0, patience = 10;
  std::string beat;
  double interval = 0, silence = 0, sinceBeat = 0, silent = 0, latency = 0;
  Clock::time_point beatSent;
};

/// Updates all connections once a frame, while there are some.
class Link::Exchange final : public Object {
 public:
  static Exchange& own() {
    static const Ref<Exchange> one(new Exchange);
    return *one;
  }
  void add(std::shared_ptr<Connection> wire) {
    wires_.push_back(std::move(wire));
    lookEachFrame();
  }

 private:
  void lookEachFrame() {
    if (!std::exchange(looking_, true)) director().runOnMain(Callback<>(this, &Exchange::look));
  }
  void look() {
    constexpr auto kLongest = std::chrono::milliseconds(2);
    looking_ = false;
    const auto until = Clock::now() + kLongest;
    // A copy, because a handler may open a Link, which adds to wires_ during the loops.
    const auto wires = wires_;
    for (const auto& wire : wires) wire->pass(director().getFrameSeconds());
    // Each step is done for all connections before the next step. If one awaited its frame end
    // before the others had reported, the server wouldn't answer it.
    if (patienceForMarks > 0)
      for (const auto step : {&Connection::join, &Connection::endFrame, &Connection::awaitFrameEnd})
        for (const auto& wire : wires)
          if (!wire->isOver) (*wire.*step)();
    // Runs at least one callback; what is left after 2 ms waits for the next frame, so that much
    // data can't stall the game.
    while (context().poll_one() && Clock::now() < until) {
    }
    std::erase_if(wires_, [](const auto& wire) { return wire->isOver; });
    if (!wires_.empty()) lookEachFrame();
  }

  std::vector<std::shared_ptr<Connection>> wires_;
  bool looking_ = false;
};

Link::Link() = default;
Link::~Link() { close(); }

bool Link::init(Framing framing) {
  wire_ = std::make_shared<Connection>(this, framing);
  return true;
}

// Messages that the old Connection hasn't begun to send move to the new one, including those sent
// before the first open.
void Link::open(const std::string& host, uint16_t port, double patience) {
  const Framing framing = wire_->framing;
  std::string waiting = std::move(wire_->out);
  close();
  wire_ = std::make_shared<Connection>(this, framing);
  wire_->out = std::move(waiting);
  wire_->patience = patience;
  wire_->connect(host, port);
  Exchange::own().add(wire_);
}

void Link::send(std::string message) {
  if (wire_->isOver || wire_->closesWhenSent) return;
  wire_->out += message;
  wire_->write();
}

void Link::keepAlive(std::string beat, double interval, double silence) {
  wire_->beat = std::move(beat);
  wire_->interval = interval, wire_->silence = silence;
  wire_->sinceBeat = wire_->silent = 0;
  wire_->isBeating = false;
}

long Link::getLatency() const { return std::lround(wire_->latency * 1000); }

// The connection ends once `out` is empty and no write is running, which may be at once. From now
// on send ignores messages, and onClosed isn't called.
void Link::closeWhenSent() {
  wire_->closesWhenSent = true;
  wire_->write();
}

void Link::close() {
  if (!wire_) return;
  wire_->link = nullptr;
  if (!wire_->isOver) wire_->hangUp();
}

bool Link::isOpen() const { return wire_->isConnected && !wire_->isOver; }

void Link::followFrames(double patience) { patienceForMarks = patience; }

}  // namespace engine
