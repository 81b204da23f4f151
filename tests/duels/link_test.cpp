// Two games exchange messages through the stand-in server's lobby.
#include "engine/net/link.h"

#include <gtest/gtest.h>

#include <thread>

#include "Classes/lib/json.h"
#include "Classes/lib/messages/duel_lobby.h"
#include "Classes/lib/messages/take.h"
#include "engine/stage/director.h"
#include "host/process.h"
#include "server/fights/fight_server.h"
#include "server/fights/network_conditions.h"

namespace {

using namespace engine;
using server::ClientConnection;

/// Records the messages of one side in order.
struct Ear {
  // The callbacks are set before the link opens, so that no message or failure goes unheard. They
  // hold `this`, so an Ear must stay where it was made.
  explicit Ear(Framing framing, uint16_t port) : link(make<Link>(framing)) {
    link->onMessage = [this](std::string_view message) { heard.push_back(std::string(message)); };
    link->onClosed = [this](std::string_view why) { closed = "closed: " + std::string(why); };
    link->open("127.0.0.1", port);
  }
  const Ref<Link> link;
  std::vector<std::string> heard;
  std::string closed;
};

// Builds a message as the lobby frames it: the length in the first four bytes, the type in the
// next four, and the words behind the head. The length counts the head too, so "hello" gives the
// size of the head plus 5.
std::string say(uint32_t type, std::string_view words) {
  std::string message(ClientConnection::kDuels.head, '\0');
  const auto length = static_cast<uint32_t>(message.size() + words.size());
  std::memcpy(message.data(), &length, sizeof length);
  std::memcpy(message.data() + sizeof length, &type, sizeof type);
  return message.append(words);
}

// Runs frames until `done` holds, at most 9000, and returns whether it holds at the end. Without a
// pace the frames follow each other at once; with 3 ms the limit is at least 27 seconds, enough
// for things that happen outside the frames.
template <class Done>
bool framesUntil(Done done, std::chrono::milliseconds pace = {}) {
  constexpr int kMax = 9000;
  for (int frames = 0; frames < kMax && !done(); ++frames) {
    director().runFrame(1.f / 30);
    std::this_thread::sleep_for(pace);
  }
  return done();
}
constexpr std::chrono::milliseconds kInRealTime{3};

struct LinkTest : testing::Test {
  // The setting is static and so shared by all tests of the process, which is why the destructor
  // sets it to 0 again.
  LinkTest() { Link::followFrames(); }
  ~LinkTest() override { Link::followFrames(0); }
};

constexpr uint32_t kWord = 77, kHeartbeat = 3021;

/// The other process: it answers one message and ends.
TEST_F(LinkTest, DISABLED_Answers) {
  // Disabled, so that an ordinary run skips it: it needs the port in the environment, which the
  // next test sets before it starts this one as a process.
  Ear other(ClientConnection::kDuels, static_cast<uint16_t>(std::atoi(getenv("FIGHT_PORT"))));
  other.link->send(say(kWord, "here"));
  ASSERT_TRUE(framesUntil([&] { return !other.heard.empty(); }));
  other.link->send(say(kWord, "you said " + other.heard[0].substr(ClientConnection::kDuels.head)));
  // Frames must go on until the link has closed, or the process could end before the answer has
  // left.
  other.link->closeWhenSent();
  framesUntil([&] { return !other.link->isOpen(); });
}

// The own link is open before the other process starts, so that it hears the first "here". The
// answer to "hello" is then the second message.
TEST_F(LinkTest, TwoProcessesTalkThroughTheLobby) {
  const server::FightServer lobby;
  Ear own(ClientConnection::kDuels, lobby.getPort());
  ASSERT_TRUE(framesUntil([&] { return own.link->isOpen(); }));
  // Before the start below, because the child process inherits the environment as it is at that
  // moment.
  setenv("FIGHT_PORT", std::to_string(lobby.getPort()).c_str(), 1);
  // The test program starts itself again and picks the disabled test by its name.
  host::Helper other({"/proc/self/exe", "--gtest_filter=*Answers", "--gtest_also_run_disabled_tests"},
                     host::Helper::toAll);
  ASSERT_TRUE(framesUntil([&] { return !own.heard.empty(); }, kInRealTime));
  own.link->send(say(kWord, "hello"));
  ASSERT_TRUE(framesUntil([&] { return own.heard.size() == 2; }));
  EXPECT_EQ(own.heard[1], say(kWord, "you said hello"));
  EXPECT_EQ(other.finish(), 0);
}

/// When a frame ends, the messages sent in it have arrived everywhere.
TEST_F(LinkTest, MessageArrivesInTheNextFrame) {
  const server::FightServer lobby;
  Ear one(ClientConnection::kDuels, lobby.getPort()), other(ClientConnection::kDuels, lobby.getPort());
  ASSERT_TRUE(framesUntil([&] { return one.link->isOpen() && other.link->isOpen(); }));
  // Much longer than its neighbours, to show that the messages stay whole and in order when they
  // have to be put together from pieces.
  const std::string large = say(kWord, std::string(60'000, 'x'));
  for (const std::string& message : {say(kWord, "a"), large, say(kWord, "b")}) one.link->send(message);
  director().runFrame(1.f / 30);
  EXPECT_EQ(other.heard, (std::vector{say(kWord, "a"), large, say(kWord, "b")})) << other.closed << one.closed;
  EXPECT_TRUE(one.heard.empty());
}

TEST_F(LinkTest, LatencyLongerThanTheHeartbeatIsMeasured) {
  const server::FightServer lobby;
  Ear far(ClientConnection::kDuels, lobby.getPort());
  server::NetworkConditions::change(*parseJson(R"({"lag": 45})"));
  far.link->send(say(duel_lobby::HOST_FRAME, ""));  // the stand-in server delays connections of fights
  // One beat a second, while an answer takes one and a half, so a new beat leaves before the last
  // has come back. The huge last number keeps the link from closing for silence.
  far.link->keepAlive(say(kHeartbeat, ""), 1, 1e5);
  for (int frame = 0; frame < 150; ++frame) director().runFrame(1.f / 30);
  server::NetworkConditions::change({});
  // A lag of 45 frames at 30 frames a second is 1500 ms. The 150 frames above last five seconds,
  // enough for several answers.
  EXPECT_NEAR(far.link->getLatency(), 1500, 50);
}

TEST_F(LinkTest, ClosesWithAReason) {
  Link::followFrames(0);
  const server::FightServer lobby;
  {
    Ear silent(ClientConnection::kDuels, lobby.getPort()), alive(ClientConnection::kDuels, lobby.getPort());
    ASSERT_TRUE(framesUntil([&] { return alive.link->isOpen() && silent.link->isOpen(); }, kInRealTime));
    // A beat every 100 seconds but only 10 seconds of patience: nothing comes back in time, and
    // the link closes itself. At .1 second a frame that is about 100 frames, counted in the game's
    // time and not by the clock.
    silent.link->keepAlive(say(kHeartbeat, ""), 100, 10);
    alive.link->keepAlive(say(kHeartbeat, ""), 1, 1e5);
    int slowFrames = 0;
    for (; silent.closed.empty() && slowFrames < 200; ++slowFrames) director().runFrame(.1f);
    EXPECT_EQ(silent.closed, "closed: silence");
    EXPECT_GT(slowFrames, 99) << "ten seconds, on a slow phone, too";
    EXPECT_LT(slowFrames, 105);
    EXPECT_TRUE(alive.link->isOpen());
    EXPECT_EQ(alive.heard, std::vector<std::string>()) << "its beats come back, but are no news";
  }
  Ear damaged(ClientConnection::kDuels, lobby.getPort());
  // The length says 3, less than the four bytes of the length itself. The size 8 is given because
  // the text contains zeros, at which it would otherwise end.
  damaged.link->send(std::string("\x03\0\0\0????", 8));
  EXPECT_TRUE(framesUntil([&] { return !damaged.closed.empty(); }, kInRealTime));
  EXPECT_EQ(damaged.closed, "closed: ") << "the lobby has hung up";
  Ear nobody(ClientConnection::kDuels, 1);
  EXPECT_TRUE(framesUntil([&] { return !nobody.closed.empty(); }, kInRealTime));
}

TEST(MessageTest, DamagedDataIsReadUpToTheFault) {
  struct Step {
    int32_t x, y;
  };
  std::string bytes;
  put(bytes, Step{3, -4}), put(bytes, uint16_t{9});
  std::string_view rest = bytes;
  const auto step = take<Step>(rest);
  ASSERT_TRUE(step);
  EXPECT_EQ(step->y, -4);
  // A record that doesn't fit takes nothing from the rest, so the two bytes can still be read as a
  // smaller one below.
  EXPECT_FALSE(take<Step>(rest)) << "only two bytes are left";
  EXPECT_EQ(take<uint16_t>(rest), 9);
  EXPECT_TRUE(rest.empty());
}

}  // namespace
