/*
 * Handles each message of the lobby and the game server through the table `duels` at the end. A
 * connection's `part` tells what it is: null before login, then a `Player` or a `Fighter`. Players
 * sign in, sit down in a room and prepare; the host's start gives out tickets, with which second
 * connections log in as fighters, and their frames pass through `DuelRecords::heard` to the
 * opponent. There is no list of rooms: players and fighters own them jointly, and `roomsOf` finds
 * them through their hosts. Nothing here locks, so the handlers must all run in one thread.
 */
#include <algorithm>
#include <array>
#include <random>
#include <utility>

#include "Classes/lib/messages/duel_lobby.h"
#include "server/fights/duel_records.h"
#include "server/fights/fight_server.h"
#include "server/fights/saved_hp.h"

// Online duels: the lobby, its rooms for two players, and the forwarding of their frames. A player has two connections:
// one to the lobby, and during a fight one to the game server.

namespace server {
namespace {

using namespace duel_lobby;

// The connections aren't owned. `leaveFight` and `leaveRoom` must clear them before a connection
// goes away, or messages would be sent through dangling pointers.
struct Seat {
  QZMsgBodyPlayerInfo info{};
  ClientConnection* player = nullptr;   // connection to the lobby; null: the seat is free
  ClientConnection* fighter = nullptr;  // connection to the game server
  uint32_t ticket = 0;                  // random; good for one login to the game server; 0: none
  bool isPrepared = false;
  int32_t latency = 0;

  // `info.uid` is 0 in a free seat, so use this function where a free seat must read as `kNobody`.
  int32_t uid() const { return player ? info.uid : kNobody; }
};

// If anybody is in the room, seat 0 is taken: the first to sit down gets it, and `leaveRoom` moves
// the other player there when the host goes. `roomsOf` would no longer find the room otherwise.
// `duel` is null until the first start.
struct Room {
  int16_t desk = 0;
  std::array<Seat, 2> seats;  // the host's first
  std::shared_ptr<DuelRecords::Duel> duel;

  int count() const {
    return static_cast<int>(std::ranges::count_if(seats, [](const Seat& seat) { return seat.player; }));
  }
  // An unused ticket counts too. So the room is already closed to newcomers and to a second start
  // while the games are still connecting.
  bool isFighting() const {
    return std::ranges::any_of(seats, [](const Seat& seat) { return seat.fighter || seat.ticket; });
  }
  /// Returns the latency between both games in seconds. The games report it themselves, so it is limited.
  double latency() const {
    constexpr double kLongest = 2;
    // The seats hold milliseconds: 150 and 250 give 0.4 s. The cast comes before the sum, since
    // two large reported numbers could overflow an int32_t. Negative sums become 0.
    return std::clamp((static_cast<double>(seats[0].latency) + seats[1].latency) / 1000, 0., kLongest);
  }
  // Fighting is checked first. If one player leaves during a fight, the room has a free seat, but
  // it must not be listed as waiting while the other one is still in the game.
  RoomEntry::State state() const {
    return isFighting()                                ? RoomEntry::FIGHTING
           : count() == static_cast<int>(seats.size()) ? RoomEntry::FULL
                                                       : RoomEntry::WAITING;
  }
  // `but` is skipped; handlers pass the sender there if it needs no message or gets a different
  // one.
  void tellAll(const std::string& message, const ClientConnection* but = nullptr) const {
    for (const Seat& seat : seats)
      if (seat.player && seat.player != but) seat.player->send(message);
  }
  void tellFighters(const std::string& message, const ClientConnection* but = nullptr) const {
    for (const Seat& seat : seats)
      if (seat.fighter && seat.fighter != but) seat.fighter->send(message);
  }
};

/// State of a connection to the lobby.
struct Player final : ClientConnection::Part {
  // A copy of what the client sent at login. It outlives the rooms, and `sit` copies it into each
  // new seat.
  QZMsgBodyPlayerInfo info{};
  // Null outside a room. `sit` and `leaveRoom` change it together with the seat's `player`, and
  // other code relies on the two agreeing.
  std::shared_ptr<Room> room;
};

/// State of a connection to the game server.
struct Fighter final : ClientConnection::Part {
  explicit Fighter(std::shared_ptr<Room> where) : room(std::move(where)) {}
  // Keeps the room and its duel alive for the fight, even if no player in the lobby holds the room
  // any more.
  const std::shared_ptr<Room> room;
};

// Goes through all connections, so the result is a snapshot: take it after `leaveRoom`, not
// before, since leaving can empty a room or change its host. The order by desk is needed by
// `createRoom`.
std::vector<std::shared_ptr<Room>> roomsOf(const ClientConnection::List& all) {
  std::vector<std::shared_ptr<Room>> rooms;
  for (const auto& guest : all) {
    const Player* player = guest->as<Player>();
    // Both players point to the same room. Accepting it from the host alone lists it once.
    if (player && player->room && player->room->seats[0].player == guest.get()) rooms.push_back(player->room);
  }
  std::ranges::sort(rooms, {}, &Room::desk);
  return rooms;
}

PlayerInRoom describe(const Room& room, size_t seat) {
  const Seat& own = room.seats[seat];
  PlayerInRoom player{.player = own.info, .seat = static_cast<int16_t>(seat), .unused = 0, .latency = own.latency};
  player.player.uid = own.uid();
  return player;
}

// --- Lobby

void listRooms(ClientConnection& client) {
  // A count of -1 tells a client that it isn't signed in. `signIn` uses this as its refusal, too.
  if (!client.as<Player>()) return client.send(message(ROOMS, int32_t{-1}));
  const auto rooms = roomsOf(client.all());
  std::string entries;
  for (const auto& room : rooms) {
    const QZMsgBodyPlayerInfo& owner = room->seats[0].info;
    RoomEntry entry{.capacity = static_cast<int16_t>(room->seats.size()),
                    .state = room->state(),
                    .desk = room->desk,
                    .levelLimit = 0,
                    .owner = {},
                    .ownerLevel = owner.level};
    setText(entry.owner, textOf(owner.name));
    put(entries, entry);
  }
  client.send(message(ROOMS, static_cast<int32_t>(rooms.size()), std::string_view(entries)));
}

// Ends a fighter's part in the fight, but leaves the connection open and the player in the room.
// Does nothing for other connections.
void leaveFight(ClientConnection& client) {
  const Fighter* fighter = client.as<Fighter>();
  if (!fighter) return;
  // A copy, since clearing `part` below can destroy the fighter and with it the last owner of the
  // room. `fighter` mustn't be used after that.
  const std::shared_ptr<Room> room = fighter->room;
  const auto seat = std::ranges::find(room->seats, &client, &Seat::fighter);
  client.part = nullptr;
  if (seat == room->seats.end()) return;
  seat->fighter = nullptr;
  // `duel` can't be null here: a fighter needs a ticket, and `start` sets the duel before it gives
  // out tickets.
  DuelRecords::gone(*room->duel, static_cast<int>(seat - room->seats.begin()));
  // The seat's `fighter` is already cleared, so this reaches just the opponent. The uid is still
  // there because `leaveRoom` empties the seat later.
  room->tellFighters(message(GAME_LOGOUT, seat->info.uid));
}

// Does nothing if the player is in no room, so the handlers call it before every change of room.
// The player stays signed in.
void leaveRoom(ClientConnection& client) {
  Player* player = client.as<Player>();
  const std::shared_ptr<Room> room = player ? std::exchange(player->room, nullptr) : nullptr;
  if (!room) return;
  const auto seat = std::ranges::find(room->seats, &client, &Seat::player);
  // Must come before the seat is emptied, since `leaveFight` finds the seat by its `fighter` and
  // reads the uid from it.
  if (ClientConnection* fighter = seat->fighter) leaveFight(*fighter);
  *seat = {};
  const bool wasHost = seat == room->seats.begin();
  // The remaining player becomes the host. If there is none, two empty seats are swapped, and the
  // room vanishes with its last owner.
  if (wasHost) std::swap(room->seats[0], room->seats[1]);
  // Whoever remains must prepare again before a fight with somebody else.
  room->seats[0].isPrepared = false;
  // The second number is the new host, if that changed. With host 7 and guest 9, the guest hears
  // {7, 9} when the host leaves, and the host hears {9, kNobody} when the guest leaves.
  room->tellAll(message(QUIT_ROOM, Leaving{player->info.uid, wasHost ? room->seats[0].uid() : kNobody}));
}

/// Signs a player in. Closes an older connection of the same player, since it must be dead.
void signIn(ClientConnection& client, const QZMsgBodyPlayerInfo& info) {
  if (info.uid <= 0 || client.part) return listRooms(client);
  // Loops over a copy, so that the loop stays valid even if hanging up changes the list. The new
  // connection can't match itself, as its `part` is set after the loop.
  for (const auto& other : ClientConnection::List(client.all()))
    if (const Player* player = other->as<Player>(); player && player->info.uid == info.uid) other->hangUp();
  const auto player = std::make_shared<Player>();
  player->info = info;
  // Must be set before `listRooms`, which would answer -1 otherwise.
  client.part = player;
  listRooms(client);
}

// Takes the first free seat. The caller must make sure that the client is signed in, has left its
// former room, and that a seat is free: the result of the search isn't checked.
void sit(ClientConnection& client, const std::shared_ptr<Room>& room) {
  Player& player = *client.as<Player>();
  *std::ranges::find(room->seats, nullptr, &Seat::player) = {.info = player.info, .player = &client};
  player.room = room;
}

// The request is sent back as the answer, with the desk that was assigned, or -1 if the client
// isn't signed in.
void createRoom(ClientConnection& client, NewRoom wanted) {
  wanted.desk = -1;
  if (client.as<Player>()) {
    leaveRoom(client);
    const auto room = std::make_shared<Room>();
    // With desks 0, 1 and 3 taken, the number goes from 0 to 1 to 2, and 3 doesn't match, so the
    // new room gets 2. An unsorted list could skip past a number and then collide with it.
    for (const auto& other : roomsOf(client.all()))
      if (other->desk == room->desk) ++room->desk;  // finds a free one, since rooms are sorted
    sit(client, room);
    wanted.desk = room->desk;
  }
  client.send(message(CREATE_ROOM, wanted));
}

/// Lets a player into a room if it has a free seat. `room` is null if there is none.
void enter(ClientConnection& client, const std::shared_ptr<Room>& room, int32_t uid) {
  // This is the refusal as it stands: no desk, result 0 and empty seats. It is filled in below if
  // the player gets in.
  RoomPlayers players{.uid = uid, .desk = -1, .result = 0, .players = {}};
  for (PlayerInRoom& player : players.players) player.player.uid = kNobody;
  if (room && room->state() == RoomEntry::WAITING) {
    sit(client, room);
    constexpr int kIn = 1, kEach = 100;
    players.desk = room->desk;
    // Counted after sitting down, so a newcomer who joins a waiting host gets 1 + 100 * 2 = 201.
    players.result = static_cast<uint16_t>(kIn + kEach * room->count());
    for (size_t seat = 0; seat < room->seats.size(); ++seat) players.players[seat] = describe(*room, seat);
    // The newcomer is in seat 1, since a listed room has its host in seat 0.
    room->tellAll(message(PLAYER_ENTERED, describe(*room, 1)), &client);
  }
  client.send(message(ROOM, players));
}

void enterRoom(ClientConnection& client, const Wish& wish) {
  if (!client.as<Player>()) return;
  // The old room is left even if the wanted one turns out to be full or missing. A player alone in
  // a room who asks for that same desk is refused, as the room is gone by then.
  leaveRoom(client);
  const auto rooms = roomsOf(client.all());
  const auto room = std::ranges::find(rooms, wish.desk, [](const auto& one) { return one->desk; });
  enter(client, room == rooms.end() ? nullptr : *room, client.as<Player>()->info.uid);
}

void enterAnyRoom(ClientConnection& client) {
  if (!client.as<Player>()) return;
  leaveRoom(client);
  const auto rooms = roomsOf(client.all());
  // Picks the waiting room with the lowest desk. That can be the one just left, if another player
  // is still in it.
  const auto room = std::ranges::find(rooms, RoomEntry::WAITING, [](const auto& one) { return one->state(); });
  if (room == rooms.end()) return enter(client, nullptr, kNobody);
  enter(client, *room, client.as<Player>()->info.uid);
}

// --- Rooms

/// Returns null if the player is in no room.
Seat* seatOf(const ClientConnection& client) {
  // The pointer is valid until somebody leaves the room, which can swap the seats. Connections to
  // the game server get null as well.
  const Player* player = client.as<Player>();
  return player && player->room ? &*std::ranges::find(player->room->seats, &client, &Seat::player) : nullptr;
}

void prepare(ClientConnection& client) {
  Seat* seat = seatOf(client);
  if (!seat) return;
  const Room& room = *client.as<Player>()->room;
  seat->isPrepared = true;
  // The sender gets a confirmation of another type than the message that tells the opponent.
  client.send(message(PREPARE, Wish{seat->info.uid, static_cast<uint16_t>(room.desk), 1}));
  room.tellAll(message(PLAYER_PREPARED, seat->info.uid), &client);
}

void cancel(ClientConnection& client) {
  Seat* seat = seatOf(client);
  if (!seat) return;
  Room& room = *client.as<Player>()->room;
  seat->isPrepared = false;
  // Otherwise `isFighting` would stay true because of an unused ticket, and the room could neither
  // start again nor let anybody in.
  for (Seat& one : room.seats) one.ticket = 0;  // players may not have used their tickets
  room.tellAll(message(CANCEL, Wish{seat->info.uid, static_cast<uint16_t>(room.desk), 1}));
}

/// Starts a fight if the host wants it and both are ready. Each player gets a ticket for the game server.
void start(ClientConnection& client) {
  static std::random_device chance;
  if (!seatOf(client)) return;
  Room& room = *client.as<Player>()->room;
  constexpr uint16_t kUnexpected = 0;
  // The port is the one this client uses already, since the same table of handlers serves the
  // lobby and the game server.
  Start answer{.uid = seatOf(client)->info.uid,
               .desk = static_cast<uint16_t>(room.desk),
               .result = Start::GO,
               .address = {},
               .port = client.getPort(),
               .unused = 0,
               .ticket = 0};
  setText(answer.address, "127.0.0.1");
  // The first check that fails decides the answer. A refusal goes to the asker alone, and the room
  // stays as it was.
  if (room.seats[0].player != &client || room.isFighting())
    answer.result = kUnexpected;
  else if (room.count() < static_cast<int>(room.seats.size()))
    answer.result = Start::TOO_FEW;
  else if (!std::ranges::all_of(room.seats, &Seat::isPrepared))
    answer.result = Start::NOT_PREPARED;
  if (answer.result != Start::GO) return client.send(message(START, answer));
  const auto hpOf = [&](const Seat& seat) { return kHPInDuels * savedHP(client.findRole(seat.info.uid)); };
  // Replaces the room's former duel, which `DuelRecords` keeps by itself until its result is
  // fetched. The order of both lists must be that of the seats, as later calls name a player by
  // the seat's index.
  room.duel =
      DuelRecords::begin({room.seats[0].info.uid, room.seats[1].info.uid}, {hpOf(room.seats[0]), hpOf(room.seats[1])});
  for (Seat& seat : room.seats) {
    answer.uid = seat.info.uid;
    // Setting the lowest bit keeps a random 0 from becoming a ticket, as 0 means none: 0 turns
    // into 1, and 6 into 7.
    answer.ticket = seat.ticket = chance() | 1;
    // The next fight needs both players to prepare again.
    seat.isPrepared = false;
    seat.player->send(message(START, answer));
  }
}

void sendPlayersInGame(ClientConnection& client) {
  if (!seatOf(client)) return;
  const Room& room = *client.as<Player>()->room;
  // The message has room for four players, but a room has two, so the last two entries stay
  // `kNobody`.
  PlayersInGame there{.desk = room.desk, .unused = 0, .uids = {kNobody, kNobody, kNobody, kNobody}};
  for (size_t seat = 0; seat < room.seats.size(); ++seat)
    if (room.seats[seat].fighter) there.uids[seat] = room.seats[seat].info.uid;
  room.tellAll(message(ALL_IN_GAME, there));
}

// Both of a player's connections may report, and both write to the same seat, so the latest report
// counts. The message goes on unchanged to the opponent, on the same kind of connection.
void tellLatency(ClientConnection& client, const Latency& latency) {
  client.send(client.received);
  if (Seat* seat = seatOf(client)) {
    seat->latency = latency.latency;
    client.as<Player>()->room->tellAll(client.received, &client);
  }
  if (const Fighter* fighter = client.as<Fighter>()) {
    for (Seat& seat : fighter->room->seats)
      if (seat.fighter == &client) seat.latency = latency.latency;
    fighter->room->tellFighters(client.received, &client);
  }
}

// --- Game server

void enterFight(ClientConnection& client, GameLogin login) {
  // A connection that is already a player or a fighter gets no answer at all, unlike one with a
  // wrong ticket.
  if (client.part) return;
  login.accepted = 0;
  for (const auto& room : roomsOf(client.all()))
    for (Seat& seat : room->seats)
      if (seat.ticket && seat.ticket == login.ticket && seat.uid() == login.uid) {
        // Makes the ticket good for one login. `fighter` is set right after it, so `isFighting`
        // stays true without a gap.
        seat.ticket = 0;
        seat.fighter = &client;
        client.part = std::make_shared<Fighter>(room);
        login.accepted = 1;
        return client.send(message(GAME_LOGIN, login));
      }
  client.send(message(GAME_LOGIN, login));
}

void forwardFrame(ClientConnection& client, const Sender&, std::string_view frame) {
  const Fighter* fighter = client.as<Fighter>();
  if (!fighter) return;
  const Room& room = *fighter->room;
  // The sender's side comes from its seat, not from the type of the message, so a game can't send
  // frames for its opponent by choosing the other type.
  const auto seat = std::ranges::find(room.seats, &client, &Seat::fighter) - room.seats.begin();
  // A copy, because `DuelRecords::heard` takes the frame by reference and may change it, whereas
  // `frame` is a read-only view.
  std::string heard(frame);
  if (!DuelRecords::heard(*room.duel, static_cast<int>(seat), heard, client.now(), room.latency()))
    return client.hangUp();
  // Puts the original bytes before the frame in front of the frame as `heard` left it. If 40 bytes
  // were received and the frame has 28, the first 12 are kept. This needs the frame to be the last
  // part of the message.
  room.tellFighters(client.received.substr(0, client.received.size() - frame.size()) + heard, &client);
}

// Serves both kinds of connection: a fighter has no room as a player, and a player isn't a
// fighter, so one of the two calls does nothing.
void leave(ClientConnection& client) {
  leaveFight(client);
  leaveRoom(client);
}

/// Called every second. Closes a connection that has been silent for too long. In a fight, games send frames all the
/// time. So the limit is shorter there, and the other player needn't wait long.
void checkEachSecond(ClientConnection& client) {
  constexpr int kInLobby = 20, kInFight = 5;
  if (client.silence >= (client.as<Fighter>() ? kInFight : kInLobby)) client.hangUp();
}

// Ties each message type to its handler, whose parameters say what is read from the message. Both
// frame types share one handler, and logging out of the game server is treated like a lost
// connection.
const Hears duels(ClientConnection::kDuels, {{LOGIN, signIn},
                                             {REFRESH, listRooms},
                                             {CREATE_ROOM, createRoom},
                                             {ENTER_ROOM, enterRoom},
                                             {ENTER_ANY_ROOM, enterAnyRoom},
                                             {QUIT_ROOM, leaveRoom},
                                             {PREPARE, prepare},
                                             {CANCEL, cancel},
                                             {START, start},
                                             {IN_GAME, sendPlayersInGame},
                                             {LATENCY, tellLatency},
                                             {GAME_LOGIN, enterFight},
                                             {GAME_LOGOUT, leave},
                                             {HOST_FRAME, forwardFrame},
                                             {DEPUTY_FRAME, forwardFrame},
                                             {Hears::kGone, leave},
                                             {Hears::kSecond, checkEachSecond}});

}  // namespace
}  // namespace server
