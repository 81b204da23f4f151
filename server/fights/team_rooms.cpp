/*
 * Keeps the rooms of team fights and passes messages between the players and the referee of their
 * fight. A connection that signs in gets a Member or a Referee as its part, from which the
 * handlers tell who is speaking. These parts share ownership of their Meeting, and there is no
 * separate list of rooms: meetingsOf collects them from the connections. A room goes from open to
 * LOADING to FIGHTS, and endFight opens it again. Input of players goes to the referee alone,
 * whose frames go back to all seats.
 */
#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <utility>

#include "Classes/lib/json_values.h"
#include "Classes/lib/messages/team.h"
#include "host/process.h"
#include "server/action.h"
#include "server/fights/fight_server.h"
#include "server/people.h"
#include "server/road.h"

// Team fights: up to four players meet to fight a boss. The server runs their fight in a referee, which is the game
// itself without a screen, and sends the referee's frames to all players. A real lobby must also check that players are
// signed in with the role that they name.

namespace server {
namespace {

using namespace team;

// Codes that clients get in an ERROR message. NO_GAME covers both a referee that stops before it
// has connected and one whose connection ends later.
enum Refusal : uint32_t {
  NO_PLAYER = 1001,
  NO_ROOM_WAITS = 3003001,
  NO_SUCH_ROOM = 3004001,
  ROOM_FULL = 3004002,
  NOT_HOST = 3006001,
  NOBODY_THERE = 3006002,
  TOO_FEW = 3008001,
  NOT_ALL_READY = 3008002,
  NO_GAME = 3009001,
};

// Holds its own copy of the player, made in sit. Readiness, loading progress and latency change
// only in this copy, so they are gone once the seat is cleared. A null guest marks an empty seat.
// The guest isn't owned, so leaveRoom must clear the seat when a connection ends.
struct Seat {
  ClientConnection* guest = nullptr;
  Player player{};
  Looks looks{};
};

// While anybody is seated, `host` must be the index of an occupied seat, since the room takes its
// name from there. The creator gets seat 0, and leaveRoom passes the role on.
struct Meeting {
  Room room{};
  // Number of the current fight in this room: 0 for the first, 1 after endFight has run once. It
  // goes out with the room's description and with the input for the referee.
  uint32_t battle = 0;
  std::array<Seat, kSeats> seats;
  size_t host = 0;

  /// Marks the host as ready, since there is no button for it.
  void markHostReady() {
    // Once loading has begun, the state tells how far the host has loaded, and READY would
    // overwrite that.
    if (!isFighting()) seats[host].player.state = Player::READY;
  }

  // The current fight
  std::unique_ptr<host::Helper> process;
  // Null until the started program has connected, so during loading there can be a process without
  // a referee.
  ClientConnection* referee = nullptr;
  double startedAt = 0;

  // Null finds the first empty seat. For a guest who isn't seated here the result is the end, so
  // callers may only dereference it if the guest's Member points to this meeting.
  auto findSeat(const ClientConnection* guest) { return std::ranges::find(seats, guest, &Seat::guest); }
  int count() const {
    return static_cast<int>(std::ranges::count_if(seats, [](const Seat& seat) { return seat.guest; }));
  }
  // Relies on the order of the statuses. LOADING already counts as fighting, so nobody can join or
  // be kicked out once the referee has been called.
  bool isFighting() const { return room.status >= Room::LOADING; }
  bool isOpen() const { return count() < kSeats && !isFighting(); }
  // A later state includes the earlier ones, and empty seats hold nobody up: with two READY guests
  // and the other seats empty, areAll(READY) is true.
  bool areAll(Player::State state) const {
    return std::ranges::all_of(seats, [&](const Seat& seat) { return !seat.guest || seat.player.state >= state; });
  }

  Room describe() const {
    // Number of players, name, and OPEN or FULL are worked out in this copy. The stored status
    // stays OPEN even when the last seat is taken.
    Room one = room;
    one.players = static_cast<uint16_t>(count());
    if (!isFighting()) one.status = isOpen() ? Room::OPEN : Room::FULL;
    setText(one.name, textOf(seats[host].player.name));
    return one;
  }
  /// Describes the room and its players, without those whose state is below `least`.
  std::string describeAll(Player::State least = Player::UNREADY) const {
    std::string players, looks;
    // Both counts start at 0 and grow in the loop, because they must match the entries that
    // follow. With three players seated and two of them PREPARED, describeAll(PREPARED) announces
    // 2 players and 2 looks.
    RoomInfo info{describe(), seats[host].player.rid, battle, 0};
    info.room.players = 0;
    for (const Seat& seat : seats)
      if (seat.guest && seat.player.state >= least)
        put(players, seat.player), put(looks, seat.looks), ++info.room.players, ++info.looks;
    std::string all;
    put(all, info);
    // Players and looks are in the same order of seats, so the second looks belong to the second
    // player.
    return all + players + looks;
  }
  void tellAll(const std::string& what) const {
    for (const Seat& seat : seats)
      if (seat.guest) seat.guest->send(what);
  }
  void tellRoom() const { tellAll(message(ROOM, Time{}, std::string_view(describeAll()))); }
  void refuseAll(uint32_t code) const { tellAll(message(ERROR, Time{}, code)); }
};

// What was read from the saved role at sign-in. `meeting` is null outside a room; otherwise one
// seat there has this connection as its guest. sit sets up both sides, and leaveRoom undoes both.
struct Member final : ClientConnection::Part {
  Player player{};
  Looks looks{};
  int messages = 0;  // number of them in the current second
  std::shared_ptr<Meeting> meeting;
};

// Shares ownership of the meeting, which points back with a plain pointer, so the two don't keep
// each other alive.
struct Referee final : ClientConnection::Part {
  std::shared_ptr<Meeting> meeting;
  bool leads = false;  // false while it loads, during which it sends nothing
};

void refuse(ClientConnection& client, uint32_t code) { client.send(message(ERROR, Time{}, code)); }

std::vector<std::shared_ptr<Meeting>> meetingsOf(const ClientConnection::List& all) {
  std::vector<std::shared_ptr<Meeting>> found;
  // Players in one room share a Meeting, so it is only added for the first of them.
  for (const auto& guest : all)
    if (const Member* member = guest->as<Member>();
        member && member->meeting && std::ranges::find(found, member->meeting) == found.end())
      found.push_back(member->meeting);
  std::ranges::sort(found, {}, [](const auto& one) { return one->room.id; });
  return found;
}

/// Returns a player's data from the saved role, or null if there is none.
std::shared_ptr<Member> describe(const ClientConnection& client, uint32_t rid) {
  const Json::Value role = client.findRole(static_cast<int>(rid));
  if (!role.isObject()) return nullptr;
  const auto number = [&](const char* word) {
    // Without the limit, a saved -1 would turn into 4294967295.
    return static_cast<uint32_t>(std::max(0, getIntValueFromJson(profileValue(role, word), 0)));
  };
  const auto member = std::make_shared<Member>();
  member->player = {.rid = rid,
                    .hero = number("roleid"),
                    .level = number("rolelv"),
                    .power = number("power"),
                    .room = 0,
                    .latency = 0,
                    .seat = 0,
                    .state = Player::UNREADY,
                    .name = {}};
  setText(member->player.name, getStringValueFromJson(profileValue(role, "username")));
  member->looks = {rid, number("weaponid"), number("suitid"), number("wingid"), number("magicweaponid")};
  return member;
}

// --- Lobby

std::string listRooms(Type type, const ClientConnection::List& all) {
  const auto meetings = meetingsOf(all);
  std::string rooms;
  for (const auto& one : meetings) put(rooms, one->describe());
  return message(type, Time{}, static_cast<uint32_t>(meetings.size()), std::string_view(rooms));
}

void endFight(Meeting& meeting) {
  // The part is removed before hanging up, so that `leave` finds no Referee on this connection and
  // doesn't end the fight a second time.
  if (ClientConnection* referee = std::exchange(meeting.referee, nullptr)) referee->part = nullptr, referee->hangUp();
  if (meeting.process) meeting.process->kill();
  meeting.process = nullptr;
  meeting.room.status = Room::OPEN;
  ++meeting.battle;
  // Guests must declare themselves ready again for the next fight. The status has to be OPEN by
  // now, or markHostReady would do nothing.
  for (Seat& seat : meeting.seats) seat.player.state = Player::UNREADY;
  meeting.markHostReady();
}

void leaveRoom(ClientConnection& client) {
  Member* member = client.as<Member>();
  // Taking the meeting out makes a second call harmless, for example when a player quits the room
  // and then disconnects. The local pointer keeps the meeting alive until the function ends, even
  // if its last player leaves.
  const auto meeting = member ? std::exchange(member->meeting, nullptr) : nullptr;
  if (!meeting) return;
  const auto seat = meeting->findSeat(&client);
  const bool wasHost = seat == meeting->seats.begin() + static_cast<ptrdiff_t>(meeting->host);
  *seat = {};
  if (meeting->count() == 0) return endFight(*meeting);
  // The first occupied seat takes over: if the host leaves seat 0 and seat 1 is empty, seat 2 is
  // next. This must precede endFight and markHostReady, which use the new host.
  if (wasHost)
    meeting->host = static_cast<size_t>(
        std::ranges::find_if(meeting->seats, [](const Seat& one) { return one.guest; }) - meeting->seats.begin());
  if (meeting->isFighting() && meeting->count() < 2) endFight(*meeting);
  meeting->markHostReady();
  meeting->tellRoom();
}

/// Returns the player, after signing in if necessary. If that fails, sends an error and returns null.
Member* memberOf(ClientConnection& client, const Sender& sender) {
  // A connection signs in once. Afterwards the role that later messages name is ignored.
  if (Member* known = client.as<Member>()) return known;
  // A connection that already has another part, such as a referee's, can't become a player.
  const auto member = client.part ? nullptr : describe(client, sender.rid);
  if (!member) return refuse(client, NO_PLAYER), nullptr;
  // The new part is set after this loop; otherwise the connection would find its own role and
  // close itself.
  for (const auto& other : ClientConnection::List(client.all()))  // closes the player's older connection
    if (const Member* one = other->as<Member>(); one && one->player.rid == sender.rid) other->hangUp();
  client.part = member;
  return member.get();
}

void enterLobby(ClientConnection& client, const Sender& sender) {
  // Leaving comes first, so that the list no longer shows a room in which this player was alone.
  leaveRoom(client);
  if (memberOf(client, sender)) client.send(listRooms(LOBBY, client.all()));
}

void sit(ClientConnection& client, const std::shared_ptr<Meeting>& meeting) {
  Member& member = *client.as<Member>();
  // Needs an empty seat: createRoom passes a new room, and the other callers check isOpen before.
  const auto seat = meeting->findSeat(nullptr);
  *seat = {&client, member.player, member.looks};
  seat->player.room = meeting->room.id;
  seat->player.seat = static_cast<uint16_t>(seat - meeting->seats.begin());
  member.meeting = meeting;
  client.side = 1 + seat->player.seat;
  meeting->markHostReady();
  meeting->tellRoom();
}

void createRoom(ClientConnection& client, const Sender& sender, uint32_t map) {
  if (!memberOf(client, sender)) return;
  leaveRoom(client);
  const auto meeting = std::make_shared<Meeting>();
  meeting->room = {.id = 1, .map = map, .players = 0, .status = Room::OPEN, .name = {}};
  // With rooms 1, 2 and 4, the id goes from 1 to 2 to 3; then 4 doesn't match, and the new room
  // gets 3.
  for (const auto& other : meetingsOf(client.all()))
    if (other->room.id == meeting->room.id) ++meeting->room.id;  // finds a free id, since rooms are sorted
  sit(client, meeting);
}

void enterAnyRoom(ClientConnection& client, const Sender& sender) {
  if (!memberOf(client, sender)) return;
  leaveRoom(client);
  const auto meetings = meetingsOf(client.all());
  const auto found = std::ranges::find_if(meetings, [](const auto& one) { return one->isOpen(); });
  found == meetings.end() ? refuse(client, NO_ROOM_WAITS) : sit(client, *found);
}

void enterRoom(ClientConnection& client, const Sender& sender, const Place& place) {
  if (!memberOf(client, sender)) return;
  // The old room is left before the new one is checked, so a refused player is in no room. Asking
  // for a room in which one was alone gives NO_SUCH_ROOM.
  leaveRoom(client);
  const auto meetings = meetingsOf(client.all());
  const uint32_t room = place.room;
  const auto found = std::ranges::find(meetings, room, [](const auto& one) { return one->room.id; });
  if (found == meetings.end()) return refuse(client, NO_SUCH_ROOM);
  (*found)->isOpen() ? sit(client, *found) : refuse(client, ROOM_FULL);
}

// --- Rooms

/// Returns null if the player is in no room.
Meeting* meetingOf(const ClientConnection& client) {
  const Member* member = client.as<Member>();
  return member ? member->meeting.get() : nullptr;
}

void kickOut(ClientConnection& client, const Sender&, const Kicked& whom) {
  Meeting* meeting = meetingOf(client);
  if (!meeting) return;
  if (meeting->seats[meeting->host].guest != &client) return refuse(client, NOT_HOST);
  ClientConnection* gone = whom.seat < kSeats ? meeting->seats[whom.seat].guest : nullptr;
  // The seat alone isn't enough, because another player may have taken it since the host chose
  // whom to kick out.
  const bool isMeant = gone && gone != &client && meeting->seats[whom.seat].player.rid == whom.rid;
  if (!isMeant || meeting->isFighting()) return refuse(client, NOBODY_THERE);
  // leaveRoom only tells those who are still seated, so the player who is kicked out gets a
  // separate message.
  leaveRoom(*gone);
  gone->send(listRooms(KICKED_OUT, client.all()));
}

/// Sets a player's state: before the fight whether they are ready, from its start on how far they have loaded.
void setState(ClientConnection& client, Player::State state) {
  Meeting* meeting = meetingOf(client);
  // Drops states that don't fit the phase. Otherwise a late PREPARE could throw a player who is
  // loading back to READY.
  if (!meeting || meeting->isFighting() != (state >= Player::LOADING)) return;
  meeting->findSeat(&client)->player.state = state;
  meeting->tellRoom();
}

void prepare(ClientConnection& client, const Sender&, uint8_t ready) {
  setState(client, ready ? Player::READY : Player::UNREADY);
}

void takeLatency(ClientConnection& client, const Sender&, uint32_t latency) {
  Meeting* meeting = meetingOf(client);
  if (!meeting) return;
  meeting->findSeat(&client)->player.latency = latency;
  meeting->tellRoom();
}

/// Starts the referee: the program `game` in the folder of this program.
void callReferee(ClientConnection& host, Meeting& meeting) {
  const auto game = std::filesystem::read_symlink("/proc/self/exe").replace_filename("game");
  ::host::Words command{game, "--referee",
                        "127.0.0.1:" + std::to_string(host.getPort()) + "/" + std::to_string(meeting.room.id)};
  if (host.isByScript()) command.insert(command.end(), {"--time", "0"});
  // From here until endFight the process is set, which is how refereeComes knows that this room
  // expects a referee.
  meeting.process = std::make_unique<::host::Helper>(command, ::host::Helper::toAll);
}

void startGame(ClientConnection& client) {
  Meeting* meeting = meetingOf(client);
  if (!meeting || meeting->isFighting()) return;
  Seat& host = meeting->seats[meeting->host];
  if (host.guest != &client) return refuse(client, NOT_HOST);
  if (meeting->count() < 2) return refuse(client, TOO_FEW);
  // A host can have sent PREPARE with 0, so the state is set again before the check.
  meeting->markHostReady();
  if (!meeting->areAll(Player::READY)) return refuse(client, NOT_ALL_READY);
  // From now on, setState accepts loading states instead of readiness, and nobody can enter.
  meeting->room.status = Room::LOADING;
  meeting->startedAt = client.now();
  callReferee(client, *meeting);
  meeting->tellRoom();
}

// --- Fights

/// Begins the fight as soon as all players have loaded. After a timeout, it begins without the others.
void tryToBegin(Meeting& meeting, double now) {
  constexpr double kTimeout = 20;
  // Several events lead here: a loaded player, the arriving referee and the host's tick each
  // second. Only the first that meets all conditions begins the fight.
  if (meeting.room.status != Room::LOADING) return;
  // The program has ended before it connected. The room would otherwise stay in LOADING, since
  // nothing else notices this.
  if (!meeting.referee && !meeting.process->isRunning()) {
    endFight(meeting);
    return meeting.refuseAll(NO_GAME);
  }
  const bool isAnyPrepared =
      std::ranges::any_of(meeting.seats, [](const Seat& seat) { return seat.player.state == Player::PREPARED; });
  // If two of three players are PREPARED after 8 seconds, the room waits; after 20 seconds it
  // begins with these two. With nobody PREPARED it goes on waiting even then.
  const bool waits = now - meeting.startedAt < kTimeout && !meeting.areAll(Player::PREPARED);
  if (!meeting.referee || !isAnyPrepared || waits) return;
  meeting.room.status = Room::FIGHTS;
  meeting.referee->send(message(REFEREE, Time{}, std::string_view(meeting.describeAll(Player::PREPARED))));
  meeting.tellRoom();
}

void loadingBegins(ClientConnection& client) { setState(client, Player::LOADING); }
void loadingEnds(ClientConnection& client) {
  setState(client, Player::PREPARED);
  if (Meeting* meeting = meetingOf(client)) tryToBegin(*meeting, client.now());
}

void refereeComes(ClientConnection& client, const Sender&, const Leads& wish) {
  const char* ticket = std::getenv(kTicket);
  // The ticket must equal the one in the environment variable. If that isn't set, every referee is
  // turned away.
  if (!ticket || std::to_string(wish.ticket) != ticket) return client.hangUp();
  const uint32_t room = wish.room;
  const auto meetings = meetingsOf(client.all());
  const auto found = std::ranges::find(meetings, room, [](const auto& one) { return one->room.id; });
  // A room takes one referee, and only while it has a process for its fight.
  if (client.part || found == meetings.end() || (*found)->referee || !(*found)->process) return client.hangUp();
  const auto referee = std::make_shared<Referee>();
  referee->meeting = *found;
  client.part = referee;
  (*found)->referee = &client;
  // The players may have loaded before the referee connected; then the fight begins here.
  tryToBegin(**found, client.now());
}

/// Forwards a player's input to the referee. Players can only control their own hero.
void forwardInput(ClientConnection& client, const Sender&, const Frames&, std::string_view input) {
  Meeting* meeting = meetingOf(client);
  if (!meeting || !meeting->referee) return;
  constexpr int kMax = 200;  // more messages a second than a player can cause
  // checkEachSecond sets the count back to 0. Message 200 still passes, and the next one closes
  // the connection.
  if (++client.as<Member>()->messages > kMax) return client.hangUp();
  const auto seat = static_cast<uint32_t>(meeting->findSeat(&client) - meeting->seats.begin());
  std::string frames;
  // Reads a single frame and lets two kinds through. For anything else `frames` stays empty, and
  // the referee gets a size of 0.
  if (auto frame = take<Frame>(input); frame && (frame->kind == Frame::ENTERED || frame->kind == Frame::WANTS)) {
    // Overwrites whatever object the game named. From seat 2, ENTERED gets 2, and WANTS gets
    // Frame::HERO + 2.
    frame->object = frame->kind == Frame::ENTERED ? seat : Frame::HERO + seat;
    put(frames, *frame);
  }
  meeting->referee->send(
      message(FRAMES, Time{}, Frames{meeting->battle, static_cast<uint32_t>(frames.size())}, std::string_view(frames)));
}

void forwardFrames(ClientConnection& client) {
  Referee* referee = client.as<Referee>();
  if (!referee) return;
  // From its first frames on, the referee falls under the limit for silence in checkEachSecond.
  referee->leads = true;
  referee->meeting->tellAll(client.received);
}

void gameEnds(ClientConnection& client, const Time&, uint32_t result) {
  const Referee* referee = client.as<Referee>();
  if (!referee) return;
  // A copy, because endFight removes this connection's part, and `referee` must not be used after
  // that.
  const auto meeting = referee->meeting;
  endFight(*meeting);
  meeting->tellAll(message(GAME_ENDS, Time{}, result, std::string_view(meeting->describeAll())));
}

void leave(ClientConnection& client) {
  leaveRoom(client);
  const Referee* referee = client.as<Referee>();
  if (!referee) return;
  const auto meeting = referee->meeting;  // the fight can't go on without its referee
  // Cleared first, so that endFight doesn't hang up on a connection that is already gone.
  meeting->referee = nullptr;
  endFight(*meeting);
  meeting->refuseAll(NO_GAME);
}

/// Called every second. Closes silent connections, and begins a fight after its timeout.
void checkEachSecond(ClientConnection& client) {
  constexpr int kSilence = 15;
  const Referee* referee = client.as<Referee>();
  if (client.silence >= kSilence && (!referee || referee->leads)) return client.hangUp();
  if (Member* member = client.as<Member>()) member->messages = 0;
  Meeting* meeting = meetingOf(client);
  // Only the host's connection does this, so that a room is checked once a second and not once for
  // each player.
  if (meeting && meeting->seats[meeting->host].guest == &client) tryToBegin(*meeting, client.now());
}

const Greeting isOpen([](RequestContext& context) {
  context.reply["events"]["teamdungeon"] = levelOf(context) >= 30 ? 1 : 0;
});

// Handlers check the part of the connection, so FRAMES from a player and GAME_FRAMES from a
// referee have no effect.
const Hears teams(ClientConnection::kTeams, {{ENTER_LOBBY, enterLobby},
                                             {CREATE_ROOM, createRoom},
                                             {QUICK_ENTER, enterAnyRoom},
                                             {ENTER_ROOM, enterRoom},
                                             {QUIT_ROOM, leaveRoom},
                                             {KICK_OUT, kickOut},
                                             {PREPARE, prepare},
                                             {START_GAME, startGame},
                                             {LOADING_BEGINS, loadingBegins},
                                             {LOADING_ENDS, loadingEnds},
                                             {LATENCY, takeLatency},
                                             {GAME_FRAMES, forwardInput},
                                             {REFEREE, refereeComes},
                                             {FRAMES, forwardFrames},
                                             {GAME_ENDS, gameEnds},
                                             {Hears::kGone, leave},
                                             {Hears::kSecond, checkEachSecond}});

}  // namespace
}  // namespace server
