// Players meet for team fights: one manager with the stand-in server's lobby, and simulated other players.
#include <random>
#include <thread>

#include "Classes/features/teams/world_boss_war_manager.h"
#include "Classes/net/waits.h"
#include "engine/net/link.h"
#include "host/find.h"
#include "server/fights/fight_server.h"
#include "tests/account/role_at_play.h"
#include "tests/battle/level_run.h"

namespace {

using namespace team;

// A type with a meaning in this test only: `relays` binds it to relay().
constexpr auto kRelay = static_cast<Type>(4000);

/// Forwards a message to all others, as if the lobby had sent it.
void relay(server::ClientConnection& who, const Sender&, std::string_view said) {
  // What is sent on is the bare content, so it must be a complete message with its own head. The
  // sender is left out and doesn't hear itself.
  for (const auto& other : who.all())
    if (other.get() != &who) other->send(std::string(said));
}
// Not used by name again: constructing it, before the tests begin, is what tells the server about
// relay().
const server::Hears relays(server::ClientConnection::kTeams, {{kRelay, relay}});

/// Runs frames until `done`. Connections need real time.
template <class Done>
void goOnUntil(Done done) {
  // 200 rounds of at least 5 ms, so it gives up after a second or somewhat more. It doesn't report
  // that, so callers have to check the outcome themselves.
  constexpr int kMax = 200;
  for (int i = 0; i < kMax && !done(); ++i)
    ServerTest::runFrames(1), std::this_thread::sleep_for(std::chrono::milliseconds(5));
}

/// One of the server's players, or a referee.
struct Peer {
  // Returns when the link is open or goOnUntil() has given up. The callback holds `this`, so a
  // Peer must stay where it was built.
  Peer(uint32_t rid, uint16_t port) : rid(rid), link(make<Link>(server::ClientConnection::kTeams)) {
    link->onMessage = [this](std::string_view message) { heard.emplace_back(message); };
    link->open("127.0.0.1", port);
    link->keepAlive(message(HEARTBEAT), 3, 1e5);
    goOnUntil([this] { return link->isOpen(); });
  }
  template <class... Records>
  void say(Type type, const Records&... records) {
    // Players' messages begin with a Sender. What the tests send in the name of the referee or the
    // lobby has a Time in that place.
    link->send(message(type, Sender{0, 0, 1, rid}, records...));
  }
  /// Returns the last message of that type.
  template <class Record>
  std::optional<Record> last(Type type) const {
    // Starts with the newest message. Each take() cuts its record off the front, so head, time and
    // record must be read in this order. Only the beginning of the content is read: a RoomInfo can
    // be taken though more data follows it. The result is empty if there is no such message or if
    // it is too short.
    for (auto at = heard.rbegin(); at != heard.rend(); ++at) {
      std::string_view bytes = *at;
      if (take<Head>(bytes)->type == type && take<Time>(bytes)) return take<Record>(bytes);
    }
    return {};
  }

  const uint32_t rid;
  const Ref<Link> link;
  std::vector<std::string> heard;
};

struct TeamMeetingTest : RoleAtPlay {
  // A setting shared by all links, so the destructor has to put it back to 0 for the tests that
  // follow.
  TeamMeetingTest() { Link::followFrames(); }
  ~TeamMeetingTest() override {
    // The manager is shared, too. Without this, the next test would start with this one's room and
    // callbacks.
    QZWorldBossWarManager::purgeSharedManager();
    Link::followFrames(0);
  }

  // 30 frames are one second of the game; the default of .3 makes 9 frames, without waiting in
  // real time.
  static void goOn(float seconds = .3f) { runFrames(static_cast<int>(seconds * 30)); }
  uint16_t port() const { return login().getFightServer().port; }
  // Only while the player is in a room: the pointer isn't checked.
  static const TeamRoom& room() { return *teams().getCurrentRoom(); }
  // The lobby must have answered before a room can be requested, hence the wait between the two
  // requests. A failed ASSERT leaves only this function, and the calling test goes on.
  void openRoom() {
    ASSERT_TRUE(teams().requestLobby());
    goOnUntil([] { return !Waiting::isAny(); });
    ASSERT_TRUE(teams().requestCreateRoom());
    goOn();
    ASSERT_TRUE(teams().getCurrentRoom()) << Folder::said;
  }
};

constexpr uint32_t kMap = 700118, kFirst = 900001;

/// The lobby runs in this process.
uint64_t ticket() { return std::strtoull(std::getenv(kTicket), nullptr, 10); }

TEST_F(TeamMeetingTest, FourPlayersMeetAndTheHostDecides) {
  openRoom();
  EXPECT_TRUE(teams().isHost());
  EXPECT_EQ(room().getPlayerInfoBySeatIndex(0)->desc->getRoleName(), "青云");
  // With the player, these are five for a room of four.
  Peer second(kFirst, port()), third(kFirst + 1, port()), fourth(kFirst + 2, port()), fifth(kFirst + 3, port());
  // Frames run after each request, so the players enter in this order: `second` sits on seat 1,
  // `third` on seat 2, and `fifth` finds no seat.
  for (Peer* one : {&second, &third, &fourth, &fifth}) one->say(ENTER_ROOM, Place{kMap, room().id}), goOn();
  EXPECT_EQ(room().countPlayers(), 4);
  EXPECT_EQ(fifth.last<uint32_t>(ERROR), 3004002u) << "the room is full";
  fifth.say(ENTER_ROOM, Place{kMap, 77}), goOn();
  EXPECT_EQ(fifth.last<uint32_t>(ERROR), 3004001u) << "there is none";

  // Names the right player and the right seat, so that the sender is the only reason for a
  // refusal.
  second.say(KICK_OUT, team::Kicked{kMap, kFirst + 1, 2}), goOn();
  EXPECT_EQ(second.last<uint32_t>(ERROR), 3006001u) << "this player isn't the host";
  // There is no seat 7, and the request is turned down at once, without an answer from the server.
  EXPECT_FALSE(teams().requestKickOut(7));
  EXPECT_TRUE(teams().requestKickOut(2));
  goOn();
  EXPECT_TRUE(third.last<uint32_t>(KICKED_OUT));
  EXPECT_EQ(room().countPlayers(), 3);

  second.say(START_GAME), goOn();
  EXPECT_EQ(second.last<uint32_t>(ERROR), 3006001u);
  // True only says that the request went out. The lobby then leaves the room as it is, because
  // nobody has sent PREPARE.
  EXPECT_TRUE(teams().requestStartGame());
  goOn();
  EXPECT_LT(room().status, Room::LOADING) << "nobody is ready";
  // No frames run between this and leaving, so the room's news about it can arrive when the player
  // is already gone.
  second.say(PREPARE, uint8_t{1});
  teams().returnToTeamDungeonLobbyFromRoom(), goOn();
  EXPECT_FALSE(teams().getCurrentRoom()) << "late messages don't bring the player back into the room";
  EXPECT_TRUE(second.last<RoomInfo>(ROOM)->host == kFirst) << "who stays is the host";
  EXPECT_TRUE(teams().getRooms().empty());
  // The list was empty a line ago. The failed attempt to enter room 77 must bring the one room
  // that `second` and `fourth` still share.
  EXPECT_TRUE(teams().requestEnterRoom(77, kMap));
  goOn();
  EXPECT_EQ(teams().getRooms().size(), 1u) << "after a refusal, the list of rooms is updated";
  EXPECT_FALSE(Waiting::isAny());
}

/// Uses the game's real boards.
TEST_F(TeamMeetingTest, FightWithoutOtherPlayersReturnsToTheRoom) {
  stage.go(GameStates::STATE_TO_TOWN);
  teams().enterTeamDungeonLobbyFromTown(), goOn(2);
  openRoom(), goOn(2);
  EXPECT_EQ(game().getState(), GameStates::STATE_TEAM_ROOM);
  Peer second(kFirst, port());
  // QUICK_ENTER names only the map and leaves the choice of the room to the lobby.
  second.say(QUICK_ENTER, kMap), second.say(PREPARE, uint8_t{1}), goOn();
  EXPECT_TRUE(teams().requestStartGame());
  goOn(2);
  EXPECT_EQ(game().getState(), GameStates::STATE_TO_WORLD_BOSS_WAR);
  // The only other player goes while the fight is being prepared, which must lead back to the room
  // and not into a fight alone.
  second.link->close(), goOn(2);
  EXPECT_EQ(game().getState(), GameStates::STATE_TEAM_ROOM);
}

/// The lobby may remove a player from the room during a fight.
TEST_F(TeamMeetingTest, AFightLeadsToTheLobbyIfTheRoomIsGone) {
  openRoom();
  game().assumeState(GameStates::STATE_WORLD_BOSS_WAR);
  Peer peer(kFirst, port());
  // A complete LOBBY message packed into a kRelay message: relay() unpacks it, and the game takes
  // it for the lobby's own word that it is in no room.
  peer.say(kRelay, std::string_view(message(LOBBY, Time{}, uint32_t{0}))), goOn();
  EXPECT_FALSE(teams().getCurrentRoom());
  teams().returnToTeamDungeonRoomFromGame();
  EXPECT_EQ(game().getState(), GameStates::STATE_TEAM_LOBBY);
}

/// Uses the real scenes. The test sends the referee's messages: the player's hero is defeated, the other one fights on.
TEST(TeamSceneTest, AFallenPlayerCanLeaveTheFight) {
  // Declared before `run`, which uses its path, and so destroyed after it.
  const Folder folder;
  LevelRun run{700001, folder.folder};
  game().setState(GameStates::STATE_TEAM_LOBBY), run.wait(2);
  teams().requestCreateRoom();
  ASSERT_TRUE(run.waitFor(GameStates::STATE_TEAM_ROOM)) << Folder::said;
  Peer other(kFirst, login().getFightServer().port), referee(0, login().getFightServer().port);
  other.say(QUICK_ENTER, kMap), other.say(PREPARE, uint8_t{1}), run.wait(1);
  teams().requestStartGame(), run.wait(.3f);
  // Read after the start, because each Frames record sent below has to name this battle.
  const uint32_t battle = teams().getCurrentRoom()->battle;
  referee.say(REFEREE, Leads{teams().getCurrentRoom()->id, ticket()}), other.say(LOADING_ENDS);
  ASSERT_TRUE(run.waitFor(GameStates::STATE_WORLD_BOSS_WAR)) << Folder::said;

  const auto tell = [&](const Frame& frame) {
    // The Frames record gives the size in bytes of what follows it, here a single frame.
    referee.link->send(message(FRAMES, Time{}, Frames{battle, sizeof frame}, frame)), run.wait(.3f);
  };
  tell({.kind = Frame::BEGINS, .seats = {2, 2}});
  // HERO without an offset is the hero on seat 0, the player's own. With no HP left it is
  // defeated.
  tell({.kind = Frame::MOVES, .index = 10, .object = Frame::HERO, .hp = 0, .event = JOYSTICK_NONE});
  // Each tell() runs about 9 frames and dates its message 10 frames later, so the news keeps pace
  // with the game, which would otherwise stop to wait for the referee.
  for (uint32_t index = 20; index < 100; index += 10) tell({.kind = Frame::ALIVE, .index = index});
  ASSERT_TRUE(run.getScene().getCurRole()->isDead());
  run.getGame().key("pause", true), run.wait(1);
  const auto confirm = host::findPicture("btn_text_confirm.png");
  ASSERT_FALSE(confirm.empty()) << "the pause button doesn't answer";
  // Press and release at the same point make a click on the button.
  run.getGame().press(1, confirm[0]), run.getGame().release(1, confirm[0]);
  EXPECT_TRUE(run.waitFor(GameStates::STATE_TEAM_LOBBY));
}

/// Data that arrives with the player's last message must not add the player again.
TEST_F(TeamMeetingTest, DisconnectedPlayerIsRemoved) {
  openRoom();
  Peer ghost(kFirst, port());
  const Sender sender{0, 0, 1, kFirst};
  // One send carries both messages, so they arrive together. The first claims to lead a fight in
  // room 77, which doesn't exist, and costs the ghost its connection; the second must then not be
  // obeyed.
  ghost.link->send(message(REFEREE, sender, Leads{77, ticket()}) + message(QUICK_ENTER, sender, kMap)), goOn();
  EXPECT_EQ(room().countPlayers(), 1);
  Peer second(kFirst + 1, port());
  // The same request works for a connected player. A count of 3 would mean that the ghost had come
  // in after all.
  second.say(QUICK_ENTER, kMap), goOn();
  EXPECT_EQ(room().countPlayers(), 2);
}

/// The test takes the place of the referee.
TEST_F(TeamMeetingTest, MissingPlayerDoesntDelayTheOthers) {
  openRoom();
  Peer ready(kFirst, port()), slow(kFirst + 1, port()), liar(0, port()), referee(0, port());
  // The order gives `ready` seat 1 and `slow` seat 2, on which the checks below rely.
  for (Peer* one : {&ready, &slow}) one->say(QUICK_ENTER, kMap), one->say(PREPARE, uint8_t{1}), goOn();
  EXPECT_TRUE(teams().requestStartGame());
  goOn();
  ASSERT_EQ(room().status, Room::LOADING);
  // The room is the right one, so only the wrong ticket can be the reason for closing the link.
  liar.say(REFEREE, Leads{room().id, 1}), goOn();
  EXPECT_FALSE(liar.link->isOpen()) << "no referee was started with this ticket";
  referee.say(REFEREE, Leads{room().id, ticket()});
  // The player and `ready` finish loading, while `slow` only begins.
  teams().requestNoticeGameLoadingStart(), teams().requestNoticeGameLoadingFinished();
  ready.say(LOADING_ENDS), slow.say(LOADING_BEGINS), goOn();
  constexpr float kTimeout = 20;
  // After some 17 of the 20 seconds the lobby must still be waiting for `slow`, and the referee
  // must not have been told to begin.
  goOn(kTimeout - 3);
  EXPECT_EQ(room().status, Room::LOADING);
  EXPECT_FALSE(referee.last<RoomInfo>(REFEREE));
  // Allows up to 15 more seconds, in steps of .3, and stops as soon as the fight is on.
  for (int i = 0; i < 50 && room().status != Room::FIGHTS; ++i) goOn();
  EXPECT_EQ(room().status, Room::FIGHTS);
  ASSERT_TRUE(referee.last<RoomInfo>(REFEREE));
  EXPECT_TRUE(referee.last<RoomInfo>(REFEREE)->room.players == 2) << "without the slow one";

  // Messages about other players are treated as messages about the sender.
  const Frame lie{.kind = Frame::WANTS, .object = Frame::HERO};
  // `ready` speaks for the hero on seat 0, but sits on seat 1. The lobby must replace the object
  // by HERO + 1 before the referee gets the frame.
  ready.say(GAME_FRAMES, Frames{room().battle, sizeof lie}, lie), goOn();
  std::string_view told = referee.heard.back();
  ASSERT_TRUE(take<Head>(told) && take<Time>(told) && take<Frames>(told));
  EXPECT_EQ(take<Frame>(told)->object, Frame::HERO + 1);

  uint32_t hp = 0;
  teams().onFrame = [&](const Frame& frame) { hp = static_cast<uint32_t>(frame.hp); };
  const Frame news{.kind = Frame::MOVES, .hp = 12};
  referee.link->send(message(FRAMES, Time{}, Frames{room().battle, sizeof news}, news)), goOn();
  EXPECT_EQ(hp, 12u);
  // The end of the fight takes the room back to a state before loading, with all three players,
  // including the slow one that missed the fight.
  referee.link->send(message(GAME_ENDS, Time{}, uint32_t{1})), goOn();
  EXPECT_LT(room().status, Room::LOADING);
  EXPECT_EQ(room().countPlayers(), 3);

  // The next referee stops answering.
  for (Peer* one : {&ready, &slow}) one->say(PREPARE, uint8_t{1}), goOn();
  EXPECT_TRUE(teams().requestStartGame());
  goOn();
  Peer silent(0, port());
  silent.say(REFEREE, Leads{room().id, ticket()});
  teams().requestNoticeGameLoadingStart(), teams().requestNoticeGameLoadingFinished();
  ready.say(LOADING_ENDS), slow.say(LOADING_ENDS), goOn();
  EXPECT_EQ(room().status, Room::FIGHTS);
  // Puts 1e5 in place of the 3 that Peer's constructor gave, so that in effect no more heartbeats
  // go out.
  silent.link->keepAlive(message(HEARTBEAT), 1e5, 1e5);
  silent.link->send(message(FRAMES, Time{}, Frames{room().battle, sizeof news}, news)), goOn(10);
  EXPECT_EQ(room().status, Room::FIGHTS);
  // These frames are the referee's last sign of life. Ten seconds of silence are accepted, about
  // 17 are not.
  goOn(7);
  EXPECT_FALSE(teams().getCurrentRoom()) << "the player has read that there is no fight";
}

/// Valid messages with some changed bytes, too short or too long, in every state.
TEST_F(TeamMeetingTest, DamagedMessagesDoNoHarm) {
  // The fixed seed makes each run send the same messages.
  std::mt19937 chance(7);
  const auto any = [&](size_t below) { return chance() % below; };
  Peer liar(kFirst, port());
  for (const Type type :
       {LOBBY, ROOM, KICKED_OUT, FRAMES, GAME_ENDS, ERROR, LATENCY, HEARTBEAT, static_cast<Type>(1)}) {
    openRoom();
    int frames = 0;
    teams().onFrame = [&](const Frame&) { ++frames; };
    for (int i = 0; i < 200; ++i) {
      std::string body;
      // Builds the content in the order of a genuine message: time, what is special to the type,
      // the room, its players, their looks. Types without a room get the rest as surplus data.
      put(body, Time{});
      if (type == GAME_ENDS) put(body, uint32_t{1});
      if (type == LOBBY || type == KICKED_OUT) put(body, static_cast<uint32_t>(any(4)));
      if (type == ERROR) put(body, any(2) ? 3001001u : static_cast<uint32_t>(chance()));
      // 0 to 5, one more than a room can hold.
      const auto players = static_cast<uint16_t>(any(6));
      put(body, RoomInfo{{1, kMap, players, static_cast<uint8_t>(any(5)), {}}, kFirst, 1, players});
      for (uint16_t seat = 0; seat < players; ++seat)
        put(body, Player{any(2) ? kFirst + seat : QZWorldBossWarManager::getOwnRid(),
                         static_cast<uint32_t>(any(7)),
                         static_cast<uint32_t>(chance()),
                         static_cast<uint32_t>(chance()),
                         1,
                         1,
                         seat,
                         seat,
                         {}});
      for (uint16_t seat = 0; seat < players; ++seat)
        put(body, Looks{kFirst + seat, static_cast<uint32_t>(any(2) ? 511001 : chance()), 511101, 0, 500000});
      // Changes up to four bytes; about one message in five keeps them all. A third of the
      // messages is then cut at a random place, perhaps down to nothing. The body holds at least a
      // time here, so any() gets no zero.
      for (size_t changed = any(5); changed > 0; --changed) body[any(body.size())] = static_cast<char>(chance());
      if (any(3) == 0) body.resize(any(body.size()));
      // The head is added after the damage, so the type stays right and the game's reader for that
      // type gets the broken content.
      liar.say(kRelay, std::string_view(message(type, std::string_view(body))));
      if (i % 4 == 0) teams().requestGetReadyForGame(true);
      if (i % 9 == 0) teams().requestKickOut(static_cast<int>(any(5)));
      // Several messages come together in one frame, mixed with the player's own requests, whose
      // rhythm of 4 and 9 differs from this one.
      if (i % 5 == 0) runFrames(1);
    }
    goOn(11);
    EXPECT_FALSE(Waiting::isAny()) << type;
    // The next type begins with a new connection, which openRoom() sets up.
    teams().closeSocket();
  }
}

}  // namespace
