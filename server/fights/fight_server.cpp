/*
 * Runs a small TCP server on one thread, through which games exchange messages. A connection's
 * bytes are cut into messages, and each goes either to a handler registered through `Hears` or to
 * the other games with the same protocol. Time comes from a timer until a game sends its first
 * mark. From then on, a frame ends when all games that follow have sent their marks, which also
 * releases delayed messages.
 */
#include "server/fights/fight_server.h"

#include <algorithm>
#include <asio.hpp>
#include <cstdio>
#include <cstdlib>
#include <random>
#include <thread>

#include "Classes/lib/messages/duel_lobby.h"
#include "Classes/lib/messages/team.h"
#include "server/fights/network_conditions.h"

namespace server {

using asio::ip::tcp;

// The map is a local static because `Hears` objects in other files fill it during static
// initialization, whose order between files isn't defined.
static std::map<std::pair<size_t, uint32_t>, OnMessage<ClientConnection>>& allHeard() {
  static std::map<std::pair<size_t, uint32_t>, OnMessage<ClientConnection>> registered;
  return registered;
}

Hears::Hears(engine::Framing speech, std::initializer_list<OnMessage<ClientConnection>> own) {
  for (const OnMessage<ClientConnection>& one : own) allHeard().insert_or_assign({speech.head, one.type}, one);
}

// Before a client's first four bytes have arrived, its head is 0, so handlers for duels and teams
// don't get its events.
bool Hears::hear(ClientConnection& client, uint32_t type, std::string_view body) {
  const auto found = allHeard().find({client.framing.head, type});
  if (found == allHeard().end()) return false;
  found->second.take(client, body);
  return true;
}

constexpr int kASecond = 30;  // frames

/// Puts a random ticket into the environment, which the referees that this program starts inherit. Other connections
/// can't show it. Call it before other threads read the environment.
static void writeTicket() {
  std::random_device random;
  // The final 0 keeps a ticket that is already set, for example an inherited one.
  setenv(team::kTicket, std::to_string(uint64_t{random()} << 32 | random()).c_str(), 0);
}

/// The connections and the clock. After the constructor, only `thread` changes them.
struct FightServer::Impl {
  struct Seat;

  explicit Impl(FindRole find) : findRole(std::move(find)) {
    // The thread must start last: `run` returns at once if `accept` and `count` haven't queued any
    // work.
    writeTicket(), accept(), count(), thread = std::thread([this] { context.run(); });
  }
  ~Impl() {
    // Waiting for the thread keeps handlers from running while the members are destroyed.
    context.stop();
    thread.join();
  }

  void accept();
  void heard(Seat& client);
  void gone(Seat& client);
  void endFrame();
  void count();
  void passSecond();
  bool isFollowed() const;
  double now() const;

  const FindRole findRole;
  asio::io_context context;
  tcp::acceptor listener{context, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
  asio::steady_timer clock{context};
  int frames = 0;       // ended by all games together
  std::mt19937 random;  // not seeded: the same numbers in each run
  ClientConnection::List clients;
  std::thread thread;
};

// Pending reads and writes share ownership, so a seat can outlive its removal from `clients`.
struct FightServer::Impl::Seat final : ClientConnection, std::enable_shared_from_this<Seat> {
  Seat(Impl& where, tcp::socket line) : impl(where), socket(std::move(line)) {}

  void read() {
    socket.async_read_some(asio::buffer(chunk), [self = shared_from_this()](asio::error_code error, size_t count) {
      if (error) return self->impl.gone(*self);
      self->in.append(self->chunk, count);
      self->takeMessages();
      if (self->socket.is_open()) self->read();
    });
  }

  void takeMessages() {
    constexpr uint32_t kFirstType = 3001;
    if (!framing.head) {
      // The protocol can't be told from fewer than four bytes. A first number of 3000 means duels,
      // 3001 means teams.
      if (in.size() < sizeof(uint32_t)) return;
      framing = kDuels.numberAt(in, 0) < kFirstType ? kDuels : kTeams;
    }
    while (socket.is_open()) {  // false after the connection was closed
      auto message = framing.take(in);
      if (!message) return;
      if (message->empty()) return impl.gone(*this);
      received = std::move(*message);
      // An exception that left this handler would also leave `context.run` and end the whole
      // program. Here it costs only one connection.
      try {
        impl.heard(*this);
      } catch (const std::exception& problem) {  // for example because of a damaged save
        std::fprintf(stderr, "error: a message to the fight server: %s\n", problem.what());
        return impl.gone(*this);
      }
    }
  }

  void send(std::string message) override {
    const NetworkConditions conditions = NetworkConditions::getCurrent();
    if (!side || !follows || conditions.isFine()) return sendNow(message);
    constexpr int kHeldUp = 6, kBehind = 2;
    const auto happens = [&](double share) { return std::uniform_real_distribution<>()(impl.random) < share; };
    const uint32_t type = typeOf(message);
    const bool isFrame = type == duel_lobby::HOST_FRAME || type == duel_lobby::DEPUTY_FRAME;
    if (isFrame && isFight(message) && happens(conditions.lose)) return;
    if (happens(conditions.clump)) heldUntil = impl.frames + kHeldUp;
    // With a lag of 2, a message that holds up the connection at frame 100 is due at max(102, 106)
    // = 106. One sent at frame 103 is due at max(105, 106) = 106 too, and the multimap keeps their
    // order. A double of the first would follow at 108.
    const int due = std::max(impl.frames + conditions.lag, heldUntil);
    if (isFrame && happens(conditions.doubled)) delayed.emplace(due + kBehind, message);
    delayed.emplace(due, std::move(message));
  }
  /// Returns whether a frame belongs to a running fight. Frames before the fight aren't repeated, so they must not get
  /// lost.
  static bool isFight(const std::string& message) {
    // A message too short to hold the number counts as outside a fight, so it isn't dropped.
    std::string_view rest = message;
    return take<duel_lobby::Head>(rest) && take<duel_lobby::Sender>(rest) && take<float>(rest).value_or(0) > 0;
  }
  void sendNow(const std::string& message) {
    out += message;
    write();
  }
  void deliver() {
    while (!delayed.empty() && delayed.begin()->first <= impl.frames)
      sendNow(delayed.extract(delayed.begin()).mapped());
  }
  void write() {
    if (isWriting || out.empty()) return;
    isWriting = true;
    // The buffer must stay unchanged until the write has ended. Meanwhile, new messages gather in
    // `out`, and the handler sends them together.
    going = std::exchange(out, {});
    asio::async_write(socket, asio::buffer(going), [self = shared_from_this()](asio::error_code error, size_t) {
      self->isWriting = false;
      if (!error) self->write();  // `read` handles errors
    });
  }
  void hangUp() override { impl.gone(*this); }
  const List& all() const override { return impl.clients; }
  uint16_t getPort() const override { return impl.listener.local_endpoint().port(); }
  double now() const override { return impl.now(); }
  bool isByScript() const override { return impl.isFollowed(); }
  Json::Value findRole(int rid) const override { return impl.findRole ? impl.findRole(rid) : Json::Value(); }

  Impl& impl;
  tcp::socket socket;
  char chunk[4096];
  std::string in, out, going;
  bool isWriting = false;
  bool follows = false, isDone = false;     // ends its frames together with other games; has ended this one
  std::multimap<int, std::string> delayed;  // messages by the frame in which they arrive
  int heldUntil = 0;
};

void FightServer::Impl::accept() {
  listener.async_accept([this](asio::error_code error, tcp::socket line) {
    if (!error) {
      line.set_option(tcp::no_delay(true), error);
      const auto seat = std::make_shared<Seat>(*this, std::move(line));
      clients.push_back(seat);
      seat->read();
    }
    accept();
  });
}

void FightServer::Impl::heard(Seat& client) {
  if (client.received == client.framing.mark()) {
    // The echo goes out at once, without waiting for other games.
    if (!std::exchange(client.follows, true)) return client.sendNow(client.received);  // the first mark only joins
    client.isDone = true;
    return endFrame();
  }
  const uint32_t type = client.typeOf(client.received);
  if (!client.isInTeams() && (type == duel_lobby::HOST_FRAME || type == duel_lobby::DEPUTY_FRAME))
    client.side = type == duel_lobby::HOST_FRAME ? 1 : 2;
  const NetworkConditions conditions = NetworkConditions::getCurrent();
  if (client.side && conditions.cut == client.side) return gone(client);
  // Returning before the reset lets `silence` grow, as if the player had stopped sending.
  if (client.side && conditions.mute == client.side) return;
  client.silence = 0;
  if (Hears::hear(client, type, std::string_view(client.received).substr(client.framing.head)) ||
      type >= Hears::kOwnTypes)
    return;
  for (const auto& other : clients)
    if (other.get() != &client && other->framing.head == client.framing.head) other->send(client.received);
}

/// Ends a frame if all games have ended it. A game that reads the mark has received all messages of this frame.
void FightServer::Impl::endFrame() {
  const auto seatOf = [](const auto& client) -> Seat& { return static_cast<Seat&>(*client); };
  // `all_of` is true for an empty list, so without the first check frames would pass with nobody
  // following.
  if (!isFollowed() ||
      !std::ranges::all_of(clients, [&](const auto& one) { return !seatOf(one).follows || seatOf(one).isDone; }))
    return;
  for (const auto& one : clients)
    if (std::exchange(seatOf(one).isDone, false)) {
      // Due messages must go out before the mark, because the game takes the mark as the end of
      // the frame's messages.
      seatOf(one).deliver();
      seatOf(one).sendNow(one->framing.mark());
    }
  if (++frames % kASecond == 0) passSecond();
}

bool FightServer::Impl::isFollowed() const {
  return std::ranges::any_of(clients, [](const auto& one) { return static_cast<Seat&>(*one).follows; });
}

double FightServer::Impl::now() const {
  // 45 frames give 1.5 seconds. The steady clock below has another origin, so times from the two
  // can't be compared.
  if (isFollowed()) return static_cast<double>(frames) / kASecond;
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void FightServer::Impl::count() {
  clock.expires_after(std::chrono::seconds(1));
  clock.async_wait([this](asio::error_code error) {
    if (error) return;
    // The timer keeps running while games follow, but then `endFrame` counts the seconds.
    if (!isFollowed()) passSecond();
    count();
  });
}

void FightServer::Impl::passSecond() {
  // Handlers may hang up, which erases from `clients`. The copy keeps the loop and the seats
  // valid.
  for (const auto& client : ClientConnection::List(clients)) {
    ++client->silence;
    Hears::hear(*client, Hears::kSecond);
  }
}

void FightServer::Impl::gone(Seat& client) {
  const auto held = client.shared_from_this();
  // Closing the socket makes the pending read fail and call this again. The second call finds
  // nothing to erase, so `kGone` is heard once.
  if (!std::erase_if(clients, [&](const auto& one) { return one == held; })) return;
  asio::error_code ignored;
  client.socket.close(ignored);
  Hears::hear(client, Hears::kGone);
  // The other games may have been waiting for just this one.
  endFrame();
}

FightServer::FightServer(FindRole findRole) : impl_(std::make_unique<Impl>(std::move(findRole))) {}
FightServer::~FightServer() = default;
uint16_t FightServer::getPort() const { return impl_->listener.local_endpoint().port(); }

}  // namespace server
