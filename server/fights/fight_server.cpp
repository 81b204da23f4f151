#include "server/fights/fight_server.h"

#include <algorithm>
#include <asio.hpp>
#include <cstdlib>
#include <random>
#include <thread>

#include "Classes/lib/messages/duel_lobby.h"
#include "Classes/lib/messages/team.h"
#include "server/fights/network_conditions.h"

namespace server {

using asio::ip::tcp;

static std::map<std::pair<size_t, uint32_t>, OnMessage<ClientConnection>>& allHeard() {
  static std::map<std::pair<size_t, uint32_t>, OnMessage<ClientConnection>> entered;
  return entered;
}

Hears::Hears(engine::Framing speech, std::initializer_list<OnMessage<ClientConnection>> own) {
  for (const OnMessage<ClientConnection>& one : own) allHeard().insert_or_assign({speech.head, one.type}, one);
}

bool Hears::hear(ClientConnection& who, uint32_t type, std::string_view body) {
  const auto found = allHeard().find({who.framing.head, type});
  if (found == allHeard().end()) return false;
  found->second.take(who, body);
  return true;
}

constexpr int kASecond = 30;  // frames

/// Puts a random ticket into the environment, which the referees that this program starts inherit. Other connections
/// can't show it. Call it before other threads read the environment.
static void writeTicket() {
  std::random_device chance;
  setenv(team::kTicket, std::to_string(uint64_t{chance()} << 32 | chance()).c_str(), 0);
}

/// The connections and the clock. After the constructor, all of this is used on `thread` alone.
struct FightServer::House {
  struct Seat;

  explicit House(FindRole find) : findRole(std::move(find)) {
    writeTicket(), accept(), count(), thread = std::thread([this] { context.run(); });
  }
  ~House() {
    context.stop();
    thread.join();
  }

  void accept();
  void heard(Seat& who);
  void gone(Seat& who);
  void endFrame();
  void count();
  void passSecond();
  bool isFollowed() const;
  double now() const;

  const FindRole findRole;
  asio::io_context context;
  tcp::acceptor door{context, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
  asio::steady_timer clock{context};
  int frames = 0;       // ended by all games together
  std::mt19937 chance;  // not seeded: the same numbers in each run
  ClientConnection::List guests;
  std::thread thread;
};

struct FightServer::House::Seat final : ClientConnection, std::enable_shared_from_this<Seat> {
  Seat(House& where, tcp::socket line) : house(where), socket(std::move(line)) {}

  void read() {
    socket.async_read_some(asio::buffer(chunk), [self = shared_from_this()](asio::error_code error, size_t count) {
      if (error) return self->house.gone(*self);
      self->in.append(self->chunk, count);
      self->takeMessages();
      if (self->socket.is_open()) self->read();
    });
  }

  void takeMessages() {
    constexpr uint32_t kFirstType = 3001;
    if (!framing.head) {
      if (in.size() < sizeof(uint32_t)) return;
      framing = kDuels.numberAt(in, 0) < kFirstType ? kDuels : kTeams;
    }
    while (socket.is_open()) {  // false after the connection was closed
      auto message = framing.take(in);
      if (!message) return;
      if (message->empty()) return house.gone(*this);
      said = std::move(*message);
      house.heard(*this);
    }
  }

  void send(std::string message) override {
    const NetworkConditions weather = NetworkConditions::getCurrent();
    if (!side || !follows || weather.isFine()) return sendNow(message);
    constexpr int kHeldUp = 6, kBehind = 2;
    const auto happens = [&](double share) { return std::uniform_real_distribution<>()(house.chance) < share; };
    const uint32_t type = typeOf(message);
    const bool isFrame = type == duel_lobby::HOST_FRAME || type == duel_lobby::DEPUTY_FRAME;
    if (isFrame && isFight(message) && happens(weather.lose)) return;
    if (happens(weather.clump)) heldUntil = house.frames + kHeldUp;
    const int due = std::max(house.frames + weather.lag, heldUntil);
    if (isFrame && happens(weather.doubled)) underWay.emplace(due + kBehind, message);
    underWay.emplace(due, std::move(message));
  }
  /// Returns whether a frame belongs to a running fight. Frames before the fight aren't repeated, so they must not get
  /// lost.
  static bool isFight(const std::string& message) {
    std::string_view rest = message;
    return take<duel_lobby::Head>(rest) && take<duel_lobby::Sender>(rest) && take<float>(rest).value_or(0) > 0;
  }
  void sendNow(const std::string& message) {
    out += message;
    write();
  }
  void deliver() {
    while (!underWay.empty() && underWay.begin()->first <= house.frames)
      sendNow(underWay.extract(underWay.begin()).mapped());
  }
  void write() {
    if (isWriting || out.empty()) return;
    isWriting = true;
    going = std::exchange(out, {});
    asio::async_write(socket, asio::buffer(going), [self = shared_from_this()](asio::error_code error, size_t) {
      self->isWriting = false;
      if (!error) self->write();  // `read` handles errors
    });
  }
  void hangUp() override { house.gone(*this); }
  const List& all() const override { return house.guests; }
  uint16_t getPort() const override { return house.door.local_endpoint().port(); }
  double now() const override { return house.now(); }
  bool isByScript() const override { return house.isFollowed(); }
  Json::Value findRole(int rid) const override { return house.findRole ? house.findRole(rid) : Json::Value(); }

  House& house;
  tcp::socket socket;
  char chunk[4096];
  std::string in, out, going;
  bool isWriting = false;
  bool follows = false, isDone = false;      // ends its frames together with other games; has ended this one
  std::multimap<int, std::string> underWay;  // messages by the frame in which they arrive
  int heldUntil = 0;
};

void FightServer::House::accept() {
  door.async_accept([this](asio::error_code error, tcp::socket line) {
    if (!error) {
      line.set_option(tcp::no_delay(true), error);
      const auto seat = std::make_shared<Seat>(*this, std::move(line));
      guests.push_back(seat);
      seat->read();
    }
    accept();
  });
}

void FightServer::House::heard(Seat& who) {
  if (who.said == who.framing.mark()) {
    if (!std::exchange(who.follows, true)) return who.sendNow(who.said);  // the first mark only joins
    who.isDone = true;
    return endFrame();
  }
  const uint32_t type = who.typeOf(who.said);
  if (!who.isInTeams() && (type == duel_lobby::HOST_FRAME || type == duel_lobby::DEPUTY_FRAME))
    who.side = type == duel_lobby::HOST_FRAME ? 1 : 2;
  const NetworkConditions weather = NetworkConditions::getCurrent();
  if (who.side && weather.cut == who.side) return gone(who);
  if (who.side && weather.mute == who.side) return;
  who.silence = 0;
  if (Hears::hear(who, type, std::string_view(who.said).substr(who.framing.head)) || type >= Hears::kOwnTypes) return;
  for (const auto& other : guests)
    if (other.get() != &who && other->framing.head == who.framing.head) other->send(who.said);
}

/// Ends a frame if all games have ended it. A game that reads the mark has received all messages of this frame.
void FightServer::House::endFrame() {
  const auto seatOf = [](const auto& guest) -> Seat& { return static_cast<Seat&>(*guest); };
  if (!isFollowed() ||
      !std::ranges::all_of(guests, [&](const auto& one) { return !seatOf(one).follows || seatOf(one).isDone; }))
    return;
  for (const auto& one : guests)
    if (std::exchange(seatOf(one).isDone, false)) {
      seatOf(one).deliver();
      seatOf(one).sendNow(one->framing.mark());
    }
  if (++frames % kASecond == 0) passSecond();
}

bool FightServer::House::isFollowed() const {
  return std::ranges::any_of(guests, [](const auto& one) { return static_cast<Seat&>(*one).follows; });
}

double FightServer::House::now() const {
  if (isFollowed()) return static_cast<double>(frames) / kASecond;
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void FightServer::House::count() {
  clock.expires_after(std::chrono::seconds(1));
  clock.async_wait([this](asio::error_code error) {
    if (error) return;
    if (!isFollowed()) passSecond();
    count();
  });
}

void FightServer::House::passSecond() {
  for (const auto& guest : ClientConnection::List(guests)) {
    ++guest->silence;
    Hears::hear(*guest, Hears::kSecond);
  }
}

void FightServer::House::gone(Seat& who) {
  const auto held = who.shared_from_this();
  if (!std::erase_if(guests, [&](const auto& one) { return one == held; })) return;
  asio::error_code ignored;
  who.socket.close(ignored);
  Hears::hear(who, Hears::kGone);
  endFrame();
}

FightServer::FightServer(FindRole findRole) : house_(std::make_unique<House>(std::move(findRole))) {}
FightServer::~FightServer() = default;
uint16_t FightServer::getPort() const { return house_->door.local_endpoint().port(); }

}  // namespace server
