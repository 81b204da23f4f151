// Players meet for online duels: one manager against the stand-in's lobby, and somebody else who speaks its language.
#include <random>

#include "Classes/app/requests/waits.h"
#include "Classes/features/duels/online/olpk_manager.h"
#include "Classes/lib/messages/duel_lobby.h"
#include "engine/net/link.h"
#include "server/fights/fight_server.h"
#include "tests/account/role_at_play.h"

namespace {

using namespace duel_lobby;

constexpr auto kRelay = static_cast<Type>(99);

/// What he says behind such a head, all others hear as if the lobby had said it.
void relay(server::Guest& who, const std::string& said, const server::Hears::Guests& all) {
  for (const auto& other : all)
    if (other.get() != &who) other->send(said.substr(sizeof(Head)));
}
const server::Hears relays(server::Guest::kDuels, {{kRelay, relay}});

/// Another player.
struct Peer {
  Peer(int uid, uint16_t port) : uid(uid), link(make<Link>(server::Guest::kDuels)) {
    link->onMessage = [this](std::string_view message) { heard.emplace_back(message); };
    link->open("127.0.0.1", port);
  }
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
  /// The last message of that type.
  template <class Record>
  std::optional<Record> last(Type type) const {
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

struct MeetingTest : RoleAtPlay {
  MeetingTest() {
    Link::followFrames();
    events().observe(ear.get(), QZ_EVENT_OLPK_ERROR.text,
                     [this](Object* error) { errors.push_back(static_cast<QZError*>(error)->getActionErrorCode()); });
    events().observe(ear.get(), QZ_EVENT_OLPK_MSG_TIMEOUT.text, [this](Object*) { ++timeOuts; });
  }
  ~MeetingTest() override { Link::followFrames(0); }

  static void goOn(float seconds = .3f) { runFrames(static_cast<int>(seconds * 30)); }
  uint16_t port() const { return login().getFightServer().port; }
  const QZOLPKRoomInfo& room() const { return olpks().getRoom(); }
  void openRoom() {
    olpks().loginToLobby(), goOn();
    olpks().sendCreateNewRoomMsg(), goOn();
    ASSERT_TRUE(room().isAvailable());
  }

  const Ref<Object> ear{new Object};
  std::vector<int> errors;
  int timeOuts = 0;
};

TEST_F(MeetingTest, TwoMeetInARoomAndAThirdCannot) {
  openRoom();
  EXPECT_TRUE(olpks().getIsHost());
  Peer peer(901, port()), third(902, port());
  peer.login(), third.login(), goOn();
  ASSERT_EQ(peer.last<int32_t>(ROOMS), 1);
  peer.say(ENTER_ROOM, peer.wish(0)), goOn();
  third.say(ENTER_ANY_ROOM, third.wish(0)), goOn();
  EXPECT_EQ(third.last<RoomPlayers>(ROOM)->uid, kNobody);
  ASSERT_TRUE(olpks().getRival());
  EXPECT_EQ(olpks().getRival()->name, "水滴");

  EXPECT_FALSE(room().areAllDeputiesGotPrepared());
  olpks().sendPKStartMsg(), goOn();
  EXPECT_EQ(errors, std::vector{-4});
  peer.say(PREPARE, peer.wish(0)), goOn();
  EXPECT_TRUE(room().areAllDeputiesGotPrepared());
  olpks().sendPKStartMsg(), goOn();
  const auto start = peer.last<Start>(START);
  ASSERT_TRUE(start && start->result == Start::GO);
  EXPECT_TRUE(olpks().getIsLoggedInPKGame());

  Peer thief(901, port()), fighter(901, port());
  thief.say(GAME_LOGIN, GameLogin{901, start->ticket + 1, 0}), goOn();
  EXPECT_EQ(thief.last<GameLogin>(GAME_LOGIN)->accepted, 0);
  fighter.say(GAME_LOGIN, GameLogin{901, start->ticket, 0}), goOn();
  EXPECT_EQ(fighter.last<GameLogin>(GAME_LOGIN)->accepted, 1);
  peer.say(IN_GAME, peer.wish(0)), goOn();
  EXPECT_TRUE(room().areAllInGame());
  EXPECT_TRUE(fighter.last<Sender>(HOST_FRAME)) << "he tells who he is";

  fighter.link->close(), goOn();
  EXPECT_FALSE(olpks().getRival()->isInGame);
  olpks().logoutFromGame(), goOn();
  EXPECT_TRUE(room().isAvailable());
  EXPECT_FALSE(room().areAllDeputiesGotPrepared());
}

TEST_F(MeetingTest, WhoStaysIsTheHost) {
  Peer peer(901, port());
  peer.login(), peer.say(CREATE_ROOM, NewRoom{.uid = 901}), goOn();
  olpks().loginToLobby(), goOn();
  ASSERT_EQ(olpks().getRooms().size(), 1u);
  olpks().sendEnterRoomMsg(0), goOn();
  ASSERT_TRUE(room().isAvailable());
  EXPECT_FALSE(olpks().getIsHost());
  olpks().sendPKPrepareMsg(), goOn();
  EXPECT_TRUE(room().areAllDeputiesGotPrepared());
  peer.link->close(), goOn();
  EXPECT_TRUE(olpks().getIsHost());
  EXPECT_FALSE(room().areAllDeputiesGotPrepared()) << "nobody else is there";
  olpks().sendEnterRoomMsg(7), goOn();
  EXPECT_FALSE(room().isAvailable()) << "there is no such room";
}

/// A phone that has lost its network hangs up on nobody.
TEST_F(MeetingTest, NoWaitOutlastsItsPatience) {
  openRoom();
  Peer mute(901, port());
  mute.login(), mute.say(ENTER_ROOM, mute.wish(0)), mute.say(PREPARE, mute.wish(0)), goOn();
  olpks().sendPKStartMsg(), goOn(1);
  EXPECT_TRUE(Waiting::isAny()) << "his rival isn't on the game server";
  goOn(24);
  EXPECT_FALSE(Waiting::isAny());
  EXPECT_TRUE(timeOuts == 1 || !olpks().getRival()) << "or the lobby has taken him for gone";
}

TEST_F(MeetingTest, WithoutALobbyHeReadsSo) {
  server.twist("register", {.spoil = [](Json::Value& reply) { reply["pkservice"]["port"] = 1; }});
  login().signInAsGuest(), goOn();
  olpks().loginToLobby();
  for (int i = 0; i < 99 && errors.empty(); ++i) goOn();
  EXPECT_EQ(errors, std::vector<int>{QZOLPKManager::NO_LOBBY});
  EXPECT_FALSE(Waiting::isAny());
  EXPECT_FALSE(olpks().getIsLoggedInLobby());
}

/// Good messages with a few bytes changed, too short or too long, whatever he is doing.
TEST_F(MeetingTest, BrokenMessagesHarmNobody) {
  std::mt19937 chance(7);
  const auto any = [&](size_t below) { return chance() % below; };
  const auto player = olpks().describeSelf();
  Peer liar(901, port());
  liar.login();
  for (int type = LOGIN; type <= LATENCY + 2; ++type) {
    openRoom();
    for (int i = 0; i < 200; ++i) {
      const int32_t uid = any(2) ? player.uid : static_cast<int32_t>(chance());
      std::string body;
      put(body, uid);
      put(body, PlayerInRoom{player, static_cast<int16_t>(any(9)), 0, static_cast<int32_t>(chance())});
      for (size_t extra = any(400); extra > 0; --extra) body += static_cast<char>(any(3) ? 0 : chance());
      for (size_t changed = any(5); changed > 0; --changed) body[any(body.size())] = static_cast<char>(chance());
      body.resize(any(body.size()));
      liar.say(kRelay, std::string_view(message(static_cast<Type>(type), std::string_view(body))));
      if (i % 4 == 0) olpks().sendPKPrepareMsg();
      if (i % 9 == 0) olpks().sendPKStartMsg();
      if (i % 5 == 0) runFrames(1);
    }
    if (type % 8 == 0) {
      olpks().logoutFromGame();
      goOn(11);
      EXPECT_FALSE(Waiting::isAny()) << type;
    }
    olpks().logoutFromLobby();
  }
}

}  // namespace
