// Players meet for online duels: one manager with the stand-in server's lobby, and simulated other players.
#include <memory>
#include <random>
#include <set>

#include "Classes/features/duels/online/olpk_manager.h"
#include "Classes/lib/messages/duel_frames.h"
#include "Classes/lib/messages/duel_lobby.h"
#include "Classes/net/waits.h"
#include "engine/net/link.h"
#include "server/fights/duel_records.h"
#include "server/fights/fight_server.h"
#include "tests/account/role_at_play.h"
#include "tests/soak.h"

namespace {

using namespace duel_lobby;

// Types for these tests alone; the handlers below make the lobby understand them.
constexpr auto kRelay = static_cast<Type>(99), kFailing = static_cast<Type>(98);

/// Forwards a message to all others, as if the lobby had sent it.
void relay(server::ClientConnection& who, std::string_view said) {
  // What was said is itself a whole message with its own head, so it goes out unchanged. The
  // sender is left out.
  for (const auto& other : who.all())
    if (other.get() != &who) other->send(std::string(said));
}
void fail(server::ClientConnection&, std::string_view) { throw std::runtime_error("damaged"); }
// Made before the tests start, so that the lobby knows both types in each of them.
const server::Hears relays(server::ClientConnection::kDuels, {{kRelay, relay}, {kFailing, fail}});

/// Another player.
struct Peer {
  // Doesn't wait for the connection: tests speak right after this, and the frames that they run
  // next carry the messages.
  Peer(int uid, uint16_t port) : uid(uid), link(make<Link>(server::ClientConnection::kDuels)) {
    link->onMessage = [this](std::string_view message) { heard.emplace_back(message); };
    link->open("127.0.0.1", port);
  }
  // Closing tells the lobby that this player has gone, so a test makes somebody vanish by dropping
  // or replacing the Peer.
  ~Peer() { link->close(); }
  void login() {
    QZMsgBodyPlayerInfo info{.uid = uid, .roleId = 2, .level = 44, .point = 999};
    setText(info.name, "水滴");
    say(LOGIN, info);
  }
  template <class... Records>
  void say(Type type, const Records&... records) {
    link->send(message(type, records...));
  }
  Wish wish(int desk) const { return {uid, static_cast<uint16_t>(desk), 1}; }
  /// Returns the last message of that type.
  template <class Record>
  std::optional<Record> last(Type type) const {
    // Goes backwards, so the newest message of the type counts. `take` removes the head, and the
    // record is read from what follows. A record may cover just the beginning, as an `int32_t`
    // does for the number of rooms. If the body is too short, the result is empty, and older
    // messages aren't tried.
    for (auto at = heard.rbegin(); at != heard.rend(); ++at) {
      std::string_view bytes = *at;
      if (take<Head>(bytes)->type == type) return take<Record>(bytes);
    }
    return {};
  }

  const int uid;
  const Ref<Link> link;
  std::vector<std::string> heard;
};

// The game under test is one player, and Peers are the others. Errors and timeouts are collected
// from events, so a test can check at its end that nothing unexpected was reported.
struct MeetingTest : RoleAtPlay {
  MeetingTest() {
    Link::followFrames();
    observe(ear.get(), QZ_EVENT_OLPK_ERROR, [this](QZError* error) { errors.push_back(error->getActionErrorCode()); });
    observe(ear.get(), QZ_EVENT_OLPK_MSG_TIMEOUT, [this](Object*) { ++timeOuts; });
  }
  ~MeetingTest() override { Link::followFrames(0); }

  // The game's time at 30 frames a second, cut to whole frames: .3 seconds are 9 frames.
  static void goOn(float seconds = .3f) { runFrames(static_cast<int>(seconds * 30)); }
  uint16_t port() const { return login().getFightServer().port; }
  const QZOLPKRoomInfo& room() const { return olpks().getRoom(); }
  // Logs in and becomes the host of a new room, with frames after each step for the lobby's
  // answer. A failed assertion leaves this function but not the test that has called it.
  void openRoom() {
    olpks().loginToLobby(), goOn();
    olpks().sendCreateNewRoomMsg(), goOn();
    ASSERT_TRUE(room().isAvailable());
  }

  const Ref<Object> ear{new Object};
  std::vector<int> errors;
  int timeOuts = 0;
};

TEST_F(MeetingTest, FailingMessageEndsOnlyTheConnectionOfItsSender) {
  Peer bad(901, port()), good(902, port());
  // The handler throws. The lobby has to drop this one connection and go on answering the other.
  bad.say(kFailing), goOn();
  EXPECT_FALSE(bad.link->isOpen());
  good.login(), goOn();
  EXPECT_FALSE(good.heard.empty());
}

TEST_F(MeetingTest, TwoPlayersMeetInARoomAndAThirdIsRefused) {
  openRoom();
  EXPECT_TRUE(olpks().getIsHost());
  Peer peer(901, port()), third(902, port());
  peer.login(), third.login(), goOn();
  ASSERT_EQ(peer.last<int32_t>(ROOMS), 1);
  peer.say(ENTER_ROOM, peer.wish(0)), goOn();
  third.say(ENTER_ANY_ROOM, third.wish(0)), goOn();
  // A refused player gets the same kind of message as an admitted one, but with nobody in the
  // first seat.
  EXPECT_EQ(third.last<RoomPlayers>(ROOM)->uid, kNobody);
  ASSERT_TRUE(olpks().getRival());
  EXPECT_EQ(olpks().getRival()->name, "水滴");

  EXPECT_FALSE(room().areAllDeputiesGotPrepared());
  // Too early, as the rival isn't prepared: this gives the one error -4 and no fight.
  olpks().sendPKStartMsg(), goOn();
  EXPECT_EQ(errors, std::vector{-4});
  peer.say(PREPARE, peer.wish(0)), goOn();
  EXPECT_TRUE(room().areAllDeputiesGotPrepared());
  olpks().sendPKStartMsg(), goOn();
  const auto start = peer.last<Start>(START);
  ASSERT_TRUE(start && start->result == Start::GO);
  EXPECT_TRUE(olpks().getIsLoggedInPKGame());

  // Fights use a connection of their own beside the one to the lobby, so the same player appears
  // again with another link. The ticket from START admits him: one that is off by 1 is refused,
  // though the uid is right.
  Peer thief(901, port()), fighter(901, port());
  thief.say(GAME_LOGIN, GameLogin{901, start->ticket + 1, 0}), goOn();
  EXPECT_EQ(thief.last<GameLogin>(GAME_LOGIN)->accepted, 0);
  fighter.say(GAME_LOGIN, GameLogin{901, start->ticket, 0}), goOn();
  EXPECT_EQ(fighter.last<GameLogin>(GAME_LOGIN)->accepted, 1);
  // Said on the connection to the lobby, not on that of the fight: the room learns from it that
  // the rival has arrived.
  peer.say(IN_GAME, peer.wish(0)), goOn();
  EXPECT_TRUE(room().areAllInGame());
  EXPECT_TRUE(fighter.last<Sender>(HOST_FRAME)) << "the first frame names its sender";

  // Closing the fight's connection alone brings the rival back to the room, because his link to
  // the lobby stays open. His preparation is used up, and a second fight needs a new one.
  fighter.link->close(), goOn();
  EXPECT_FALSE(olpks().getRival()->isInGame);
  EXPECT_FALSE(room().areAllDeputiesGotPrepared()) << "that was for this fight";
  // The rival prepares while this player is still in the fight. Logging out of the game afterwards
  // mustn't wipe that out, or the second start would fail.
  peer.say(PREPARE, peer.wish(0)), goOn();
  olpks().logoutFromGame(), goOn();
  EXPECT_TRUE(room().isAvailable());
  EXPECT_TRUE(room().areAllDeputiesGotPrepared()) << "the rival was back first, and waits";
  olpks().sendPKStartMsg(), goOn();
  EXPECT_TRUE(olpks().getIsLoggedInPKGame());
}

TEST_F(MeetingTest, RemainingPlayerBecomesTheHost) {
  Peer peer(901, port());
  // The 15 seconds pass without a word from the peer, and the room must still be there.
  peer.login(), peer.say(CREATE_ROOM, NewRoom{.uid = 901}), goOn(15);
  olpks().loginToLobby(), goOn();
  ASSERT_EQ(olpks().getRooms().size(), 1u) << "a slow phone says nothing for seconds while it loads";
  olpks().sendEnterRoomMsg(0), goOn();
  ASSERT_TRUE(room().isAvailable());
  EXPECT_FALSE(olpks().getIsHost());
  olpks().sendPKPrepareMsg(), goOn();
  EXPECT_TRUE(room().areAllDeputiesGotPrepared());
  // The room outlives the host who made it: the one who stays takes over, and the preparation that
  // he gave as a guest is void.
  peer.link->close(), goOn();
  EXPECT_TRUE(olpks().getIsHost());
  EXPECT_FALSE(room().areAllDeputiesGotPrepared()) << "nobody else is there";
  olpks().sendEnterRoomMsg(7), goOn();
  EXPECT_FALSE(room().isAvailable()) << "there is no such room";
}

/// Only the lobby may report that a player has left or was refused.
TEST_F(MeetingTest, PlayersCantSendTheLobbysMessages) {
  openRoom();
  Peer peer(901, port()), liar(902, port());
  peer.login(), peer.say(ENTER_ROOM, peer.wish(0)), liar.login(), goOn();
  constexpr int32_t kLobbyForbids = -14;
  // Both are sent by a client in its own name, once as a refusal and once as news that the rival
  // has left. The lobby mustn't pass them on, so neither an error nor a missing rival may follow.
  liar.say(REFUSED, QZMsgBodyError{1, 1, kLobbyForbids});
  liar.say(QUIT_ROOM_TOO, Leaving{901, kNobody}), goOn();
  EXPECT_TRUE(errors.empty());
  EXPECT_TRUE(olpks().getRival());

  int gone = 0;
  for (const auto& event : {QZ_EVENT_OLPK_SOMEONE_QUIT_ROOM, QZ_EVENT_OLPK_RIVAL_LOSE_CONNECT})
    observe(ear.get(), event, [&](Object*) { ++gone; });
  // The relay makes this look like the lobby's own message, which the game does believe. It names
  // 902, who isn't the rival, so no event may follow; the real departure of 901 below gives
  // exactly one.
  liar.say(kRelay, std::string_view(message(QUIT_ROOM, Leaving{902, kNobody}))), goOn();
  EXPECT_EQ(gone, 0) << "somebody else has left, so the fight continues";
  peer.say(QUIT_ROOM, Leaving{901, 0}), goOn();
  EXPECT_EQ(gone, 1);
  // The observers hold a reference to the local `gone`, so they must go before it does.
  events().forget(ear.get());
}

/// A phone that has lost its network doesn't close the connection.
TEST_F(MeetingTest, EachWaitHasATimeout) {
  openRoom();
  Peer mute(901, port());
  mute.login(), mute.say(ENTER_ROOM, mute.wish(0)), mute.say(PREPARE, mute.wish(0)), goOn();
  // The peer has prepared but never logs in to the fight, and the game waits for him. After 1
  // second the wait is still on; after 25 in all it must have ended.
  olpks().sendPKStartMsg(), goOn(1);
  EXPECT_TRUE(Waiting::isAny()) << "the rival isn't on the game server";
  goOn(24);
  EXPECT_FALSE(Waiting::isAny());
  EXPECT_TRUE(timeOuts == 1 || !olpks().getRival()) << "or the lobby has removed the rival";
}

/// The other player is in the room, but never connects to the game server.
TEST_F(MeetingTest, MissingPlayerDoesntKeepTheRoomClosed) {
  openRoom();
  Peer idle(901, port());
  // Keeps the lobby from removing the peer for his silence during the long waits, so that the
  // missing login to the fight is all that is wrong.
  idle.link->keepAlive(message(HEARTBEAT), 1, 1e5);
  idle.login(), idle.say(ENTER_ROOM, idle.wish(0)), goOn();
  // The second round shows that the failed start has left the room usable: he can prepare, and the
  // host can start again.
  for (int times = 0; times < 2; ++times) {
    idle.say(PREPARE, idle.wish(0)), goOn();
    EXPECT_TRUE(olpks().sendPKStartMsg());
    goOn();
    EXPECT_TRUE(olpks().getIsLoggedInPKGame()) << times;
    goOn(25);
    olpks().logoutFromGame(), olpks().sendCancelPKPreparationMsg(), goOn();  // as the room's board does
  }
  EXPECT_TRUE(errors.empty());
}

/// The player's phone fails during the fight. Later the player requests the statistics.
TEST_F(MeetingTest, DisconnectedPlayerLoses) {
  const int uid = QZOLPKManager::getUserID();
  // The records are fed directly, without any connection. This player has the second seat, so 1
  // below means him and 0 his rival.
  const auto fight = server::DuelRecords::begin({901, uid});
  std::string entered, seed;
  put(entered, duel::Frame{.clock = 0, .type = duel::ENTERED});
  put(seed, duel::Frame{.clock = 0, .type = duel::SEED}), put(seed, duel::Seed{5});
  server::DuelRecords::heard(*fight, 1, entered, 1), server::DuelRecords::heard(*fight, 0, seed, 1);
  // He drops out after both have been heard, and so the fight counts as lost for him.
  server::DuelRecords::gone(*fight, 1);
  // Fetching the statistics again mustn't count the same loss twice.
  for (int times = 0; times < 2; ++times) {
    olpks().fetchPKInformationFromServer(), goOn();
    EXPECT_EQ(olpks().describeSelf().lost, 1);
    EXPECT_EQ(olpks().describeSelf().won, 0);
  }
}

TEST_F(MeetingTest, LeavingLeadsBackToWhereThePlayerCameFrom) {
  for (const auto& [from, back] : {std::pair{GameStates::STATE_GUILD_TOWN, GameStates::STATE_TO_GUILD_TOWN},
                                   std::pair{GameStates::STATE_TOWN, GameStates::STATE_TO_TOWN}}) {
    game().assumeState(from);
    olpks().enterPKLobbySceneFromTown();
    EXPECT_EQ(game().getState(), GameStates::STATE_ONLINE_PK_LOBBY);
    olpks().returnToSceneWhereFrom();
    EXPECT_EQ(game().getState(), back);
  }
}

/// The other players continue, and this game leaves the room.
TEST_F(MeetingTest, GoingToTheBackgroundLeavesTheRoom) {
  openRoom();
  game().setStateForcely(GameStates::STATE_ONLINE_PK_ROOM);
  game().pause();
  // Checked right after the pause, without a frame between: a game in the background may get no
  // more of them. The way back to town follows after it has resumed.
  EXPECT_FALSE(olpks().getIsLoggedInLobby());
  game().resume();
  goOn(1);
  EXPECT_EQ(game().getState(), GameStates::STATE_TO_TOWN);
}

TEST_F(MeetingTest, MissingLobbyIsReported) {
  // The address of the lobby comes with the answer to signing in, so the port is spoilt there, and
  // the player signs in again to receive it.
  server.injectFault("register", {.spoil = [](Json::Value& reply) { reply["pkservice"]["port"] = 1; }});
  login().signInAsGuest(), goOn();
  olpks().loginToLobby();
  // Up to about 30 seconds of the game's time, left as soon as an error is reported.
  for (int i = 0; i < 99 && errors.empty(); ++i) goOn();
  EXPECT_EQ(errors, std::vector<int>{QZOLPKManager::NO_LOBBY});
  EXPECT_FALSE(Waiting::isAny());
  EXPECT_FALSE(olpks().getIsLoggedInLobby());
}

// --- Boards for duels and teams

const auto& ownScenes = FakeStage::real = {GameStates::SCENE_ONLINE_PK_LOBBY, GameStates::SCENE_ONLINE_PK_ROOM,
                                           GameStates::SCENE_TEAM_LOBBY, GameStates::SCENE_TEAM_ROOM};

struct MeetingBoardsTest : MeetingTest {
  static constexpr Point kRefresh{120, 40}, kCreate{240, 40}, kJoinAny{360, 40}, kClose{467, 305}, kFirstRoom{215, 231},
      kFace{32, 290}, kCloseFigures{398, 217};

  MeetingBoardsTest() {
    stage.go(GameStates::STATE_TO_TOWN);
    olpks().enterPKLobbySceneFromTown();
    goOn(2);
  }
  // A frame lies between touching and letting go, so that the boards see two separate events. The
  // frames afterwards let them react.
  void tap(Point place) {
    director().touches().began(1, place);
    runFrames(1);
    director().touches().ended(1, place);
    goOn(.1f);
  }
  int state() const { return game().getState(); }
};

TEST_F(MeetingBoardsTest, PlayerCanOnlyJoinRoomsWithAFreeSeat) {
  std::vector<std::unique_ptr<Peer>> others;
  for (int uid = 901; uid < 911; ++uid) {
    others.push_back(std::make_unique<Peer>(uid, port()));
    others.back()->login();
    // 901 opens the first room and 902 takes its free seat, which makes it full. The others, up to
    // 910, open one room each, so the second one has a seat left.
    uid == 902 ? others.back()->say(ENTER_ROOM, others.back()->wish(0)) : others.back()->say(CREATE_ROOM, NewRoom{uid});
    goOn(.1f);
  }
  tap(kRefresh), tap(kFirstRoom);
  EXPECT_EQ(state(), GameStates::STATE_ONLINE_PK_LOBBY) << "it is full";
  tap(kFirstRoom + Point{192, 0}), goOn(1);
  EXPECT_EQ(state(), GameStates::STATE_ONLINE_PK_ROOM);
  EXPECT_FALSE(olpks().getIsHost());
}

struct MeetingSoakTest : MeetingBoardsTest {};

/// Valid messages with some changed bytes, too short or too long, in every state.
TEST_F(MeetingSoakTest, DamagedMessagesDoNoHarm) {
  Soak soak("duel_messages", 1);
  std::mt19937 chance(soak.seed());
  // A number from 0 up to but not including `below`, which mustn't be 0.
  const auto any = [&](size_t below) { return chance() % below; };
  const auto player = olpks().describeSelf();
  Peer liar(901, port());
  liar.login();
  // Goes two types beyond LATENCY, to include numbers just past that type.
  for (int type = LOGIN; type <= LATENCY + 2; ++type) {
    if (state() == GameStates::STATE_TO_TOWN) olpks().enterPKLobbySceneFromTown(), goOn(1);
    openRoom();
    for (int i = 0; i < 200; ++i) {
      // Half of the messages name the player himself, so that they concern him and get further
      // than those about a random stranger.
      const int32_t uid = any(2) ? player.uid : static_cast<int32_t>(chance());
      std::string body;
      put(body, uid);
      put(body, PlayerInRoom{player, static_cast<int16_t>(any(9)), 0, static_cast<int32_t>(chance())});
      // Adds up to 399 bytes, about two thirds of them zeros, which leaves many numbers small and
      // plausible. Then up to four bytes are changed anywhere.
      for (size_t extra = any(400); extra > 0; --extra) body += static_cast<char>(any(3) ? 0 : chance());
      for (size_t changed = any(5); changed > 0; --changed) body[any(body.size())] = static_cast<char>(chance());
      // The new size is below the old one, so at least one byte is cut off, and possibly the whole
      // body.
      body.resize(any(body.size()));
      liar.say(kRelay, std::string_view(message(static_cast<Type>(type), std::string_view(body))));
      if (i % 4 == 0) olpks().sendPKPrepareMsg();
      if (i % 9 == 0) olpks().sendPKStartMsg();
      // A frame after each fifth message, so that several arrive together and meet the player's
      // own requests.
      if (i % 5 == 0) runFrames(1);
    }
    // Now and then the player leaves the fight, and 11 seconds later no damaged message may have
    // left him waiting.
    if (type % 8 == 0) {
      olpks().logoutFromGame();
      goOn(11);
      EXPECT_FALSE(Waiting::isAny()) << type;
    }
    olpks().logoutFromLobby();
  }
}

/// Two players do random things. Afterwards no player waits forever, and this one can return home.
TEST_F(MeetingSoakTest, NoPlayerGetsStuck) {
  Soak soak("duel_meetings", 1);
  std::mt19937 chance(soak.seed());
  const auto any = [&](size_t below) { return chance() % below; };
  auto peer = std::make_unique<Peer>(901, port());
  std::unique_ptr<Peer> fighter;
  peer->login();
  std::set<int> seen;
  for (int i = 0; i < 700; ++i) {
    constexpr Point kPlaces[] = {kRefresh, kCreate, kJoinAny, kCreate, kFirstRoom, kFace, kClose, kCloseFigures};
    // Three of four taps choose among the first six places, so the closing ones stay rare:
    // `kClose` gets 1/4 of 1/8, one tap in 32. Otherwise he would hardly stay in a room. `kCreate`
    // stands there twice to be chosen more often.
    if (any(2)) tap(kPlaces[any(any(4) ? 6 : std::size(kPlaces))]);
    // The latest start that this peer has heard of, perhaps one of an earlier fight, so tickets
    // can be out of date.
    const auto start = peer->last<Start>(START);
    switch (any(12)) {
      case 0:
        // The new link is made before the old one is closed by the assignment, and the login
        // follows after both. To the lobby it is a player who comes back.
        peer = std::make_unique<Peer>(901, port());
        peer->login();
        break;
      case 1:
        peer->say(CREATE_ROOM, NewRoom{901});
        break;
      case 2:
      case 3:
        peer->say(ENTER_ANY_ROOM, peer->wish(0));
        break;
      case 4:
      case 5:
      case 6:
        peer->say(PREPARE, peer->wish(0));
        break;
      case 7:
        peer->say(any(2) ? CANCEL : START, peer->wish(0), Start{});
        break;
      case 8:
        if (any(3) == 0) peer->say(QUIT_ROOM, Leaving{901, 0});
        break;
      case 9:
      case 10:
        // Connects to the fight even if none has started; then no ticket is sent, but the room
        // still hears that he is in the game.
        fighter = std::make_unique<Peer>(901, port());
        if (start) fighter->say(GAME_LOGIN, GameLogin{901, start->ticket, 0});
        peer->say(IN_GAME, peer->wish(0));
        break;
      default:
        // Drops the fight's connection while the one to the lobby stays.
        fighter = nullptr;
    }
    goOn(static_cast<float>(any(10)) / 10);
    seen.insert(state());
    if (state() == GameStates::STATE_TO_TOWN || state() == GameStates::STATE_TOWN) olpks().enterPKLobbySceneFromTown();
  }
  // Proves that the random steps have reached both places; otherwise the checks below would mean
  // little.
  for (const int place : {GameStates::STATE_ONLINE_PK_LOBBY, GameStates::STATE_ONLINE_PK_ROOM})
    EXPECT_TRUE(seen.contains(place)) << place;
  peer = nullptr, fighter = nullptr;
  // With the others gone, 30 seconds are more than the 25 after which a wait for a missing rival
  // has ended in the tests above.
  goOn(30);
  EXPECT_FALSE(Waiting::isAny());
  // Several rounds, since he may have to close the figures, then the room, then the lobby.
  for (int i = 0; i < 4 && state() != GameStates::STATE_TO_TOWN; ++i) {
    tap(kCloseFigures), goOn(1);
    tap(kClose), goOn(2);
  }
  EXPECT_EQ(state(), GameStates::STATE_TO_TOWN);
}

}  // namespace
