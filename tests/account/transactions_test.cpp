// Transactions must take effect exactly once, even if requests or replies get lost.
#include "Classes/app/requests/transactions.h"

#include "Classes/account/player.h"
#include "Classes/items/bag/reward.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/item_ids.h"
#include "server/action.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kPrice = 10, kPony = 503119;

/// The server's actions. "ride" and "draw" cost points, "prize" and "draw" give spirit. The prize can be claimed once.
void takePrice(server::RequestContext& context) { context.pay(kPrice); }
// A repeat that counted as a new claim would be refused here. So the tests with a lost reply get
// their 100 spirit only if the server recognises the transaction and returns its first result.
void givePrize(server::RequestContext& context) {
  if (context.role["claimed"]) return context.refuse(server::refused, "已领取");
  context.role["claimed"] = true;
}
constexpr const char* kGives = R"({"reward": [{"A2": 503031, "A4": 100}]})";
const server::Actions fair{{"ride", "{}", takePrice},
                           {"prize", kGives, givePrize},
                           {"draw", kGives, takePrice},
                           {"hay", "{}"},
                           {"shout", "{}"}};

/// A reward that needs a free stall for each pony.
unsigned stalls = 0, ponies = 0;
// `fits` is asked about the whole amount before anything is taken: with 1 stall and no ponies, 2
// don't fit because 0 + 2 > 1.
const Reward pony({.id = kPony,
                   .take = [](QZItem& item) { return ponies += item.getAmount(), true; },
                   .fits = [](unsigned count) { return ponies + count <= stalls; },
                   .full = "马厩已满"});

/// A manager with each kind of transaction.
class Fair final : public Feature<Fair> {
 public:
  static const std::vector<RequestType> kRequests;
  using RequestSender::buy;

  void ridden(const Json::Value&, Box<int>* horse) { rides += horse->value; }
  // Takes the number from the arguments of the request, not from an object in memory, so the
  // purchase can still be completed after a restart.
  void fed(const Json::Value&, const Json::Value& asked) { bales += asked["number"].asInt(); }
  Outcome given(const Json::Value& reply) { return takeRewards(reply["reward"]); }
  static inline int rides = 0, bales = 0;
};
// The flags decide what happens after a loss. A transaction that only grants is sent again in the
// next town, even if the server never got it. One that also spends is only asked about there, so a
// lost request buys nothing. One that only spends waits until the player tries again.
const std::vector<RequestType> Fair::kRequests = {
    {{9001, "ride"}, "RIDE", Fair::Spends, &Fair::ridden},
    {{9002, "prize"}, "PRIZE", Fair::Grants, &Fair::given},
    {{9003, "draw"}, "DRAW", Fair::Spends | Fair::Grants, &Fair::given},
    {{9004, "hay"}, "HAY", Fair::Spends | Fair::Grants, &Fair::fed},
    {{9005, "shout", ACTION::chatServer}, "SHOUT", Fair::Spends, &Fair::ridden}};

struct TransactionsTest : RoleAtPlay {
  // The counter is static and would carry rides over from an earlier test.
  TransactionsTest() { Fair::rides = 0; }

  void ask(const char* tag) {
    // Compares the text through a string_view, since == on two `const char*` would compare
    // addresses.
    const Cost price{tag == std::string_view("PRIZE") ? 0 : kPrice};
    Fair::sharedManager()->buy(tag, price, {{"number", 1}}, box(1));
    runFrames(3);
  }
  void enterTown() {
    pendingTransactions().fetch();
    pendingTransactions().fetch();  // the player enters it twice before the first reply
    runFrames(9);
  }
  void die() {
    leave();
    comeBack();
  }
  /// Returns what the player has paid and got since the last call.
  std::string change() {
    // Each exchange stores the new value and returns the old one: 1000 points before and 990 now
    // give "paid 10". Rides are added to the spirit and set back to 0, so one completed ride reads
    // as "got 1".
    const long long points = player().getPoints(), spirit = bag().getSpirit();
    const std::string words = "paid " + std::to_string(std::exchange(points_, points) - points) + ", got " +
                              std::to_string(spirit - std::exchange(spirit_, spirit) + std::exchange(Fair::rides, 0));
    return words;
  }

 private:
  // The base class has already signed in and created the role when these are initialised, so they
  // start from its real values.
  long long points_ = player().getPoints(), spirit_ = bag().getSpirit();
};

TEST_F(TransactionsTest, TakesEffectOnceDespiteLostMessages) {
  // In the first fault the server does its work and only the answer is lost. In the second the
  // action never takes place. The others are answers that reach the game: only the refusal with
  // 1001 settles the matter, while 1002, 1104 or a missing code leave the prize open for the next
  // town.
  const server::Fault lostAnswer{.connectionFault = server::Reply::ConnectionFault::cut, .times = 1},
      lostRequest{.reply = json("{}"), .status = 500, .times = 1},
      busy{.reply = json(R"({"code": 1002, "errorMsg": "服务器繁忙"})"), .times = 1},
      tooDear{.reply = json(R"({"code": 1104, "errorMsg": "点券不足"})"), .times = 1},
      refusal{.reply = json(R"({"code": 1001, "errorMsg": "已领取"})"), .times = 1},
      withoutCode{.reply = json(R"({"servicetime": 1433120400})"), .times = 1};
  const auto again = [](TransactionsTest& test, const char* tag) { test.ask(tag); };
  const auto town = [](TransactionsTest& test, const char*) { test.enterTown(); };
  const auto death = [](TransactionsTest& test, const char*) { test.die(), test.enterTown(); };
  const struct {
    const char *tag, *what;
    const server::Fault& lost;
    void (*then)(TransactionsTest& test, const char* tag);
    const char* change;
  } cases[] = {{"RIDE", "the reply; the player tries again", lostAnswer, again, "paid 10, got 1"},
               {"RIDE", "the request; the player tries again", lostRequest, again, "paid 10, got 1"},
               {"RIDE", "the request; entering a town buys nothing", lostRequest, town, "paid 0, got 0"},
               {"PRIZE", "the reply; then the player enters a town", lostAnswer, town, "paid 0, got 100"},
               {"PRIZE", "the request; then the player enters a town", lostRequest, town, "paid 0, got 100"},
               {"PRIZE", "the reply; the game is killed", lostAnswer, death, "paid 0, got 100"},
               {"PRIZE", "nothing; the server is busy, then the player enters a town", busy, town, "paid 0, got 100"},
               {"PRIZE", "nothing; a better prize is too expensive, then the player enters a town", tooDear, town,
                "paid 0, got 100"},
               {"PRIZE", "the reply's code; then the player enters a town", withoutCode, town, "paid 0, got 100"},
               {"PRIZE", "nothing; the server refuses", refusal, town, "paid 0, got 0"},
               {"DRAW", "the reply; then the player enters a town", lostAnswer, town, "paid 10, got 100"},
               {"DRAW", "the reply; the game is killed", lostAnswer, death, "paid 10, got 100"},
               {"DRAW", "the request; entering a town buys nothing", lostRequest, town, "paid 0, got 0"}};
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.tag) + ", lost: " + one.what);
    server.clearFaults();
    // A new role has not claimed the prize yet and has no transactions left from the previous
    // case.
    login().createNewRole(1, "青云");
    runFrames(5);
    // Discards the difference between the old role and the new one.
    change();
    // Injected only after the role was created, since the fault strikes once and must hit the
    // request below.
    server.injectFault("", one.lost);
    ask(one.tag);
    EXPECT_EQ(Fair::rides, 0);
    one.then(*this, one.tag);
    EXPECT_EQ(change(), one.change);
    // Whatever could still be open gets three more chances, with a restart between them, to take
    // effect a second time.
    enterTown(), die(), enterTown();
    EXPECT_EQ(change(), "paid 0, got 0");
  }
}

TEST_F(TransactionsTest, RewardArrivesWhileAnOlderRequestFails) {
  server.injectFault("draw", {.reply = json("{}"), .status = 500});
  server.injectFault("prize", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  // The draw keeps failing with status 500, also when the town asks about it. The younger prize
  // must not wait for it.
  ask("DRAW"), ask("PRIZE");
  EXPECT_EQ(change(), "paid 0, got 0");
  enterTown();
  EXPECT_EQ(change(), "paid 0, got 100");
}

/// The server takes points. Other currencies are taken by the game, after the reply.
TEST_F(TransactionsTest, OtherCurrenciesArePaidInTheNextTown) {
  bag().addGhostCoin(30);
  server.injectFault("hay", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  Fair::sharedManager()->buy("HAY", {10, ID_GHOST_COIN_}, {{"number", 2}});
  runFrames(3);
  // The reply was cut, so the game hasn't taken its price yet.
  EXPECT_EQ(bag().getGhostCoin(), 30);
  // The town completes the purchase: the 2 bales come from the kept arguments, and 10 of the 30
  // coins are taken now.
  die(), enterTown();
  EXPECT_EQ(Fair::bales, 2);
  EXPECT_EQ(bag().getGhostCoin(), 20);
}

TEST_F(TransactionsTest, RewardWithoutRoomStaysOpen) {
  // Adds two ponies to the 100 spirit, so that one part of the prize fits and the other may not.
  server.injectFault("prize", {.spoil = [](Json::Value& reply) {
                       Json::Value& prize = reply["reward"].append({});
                       prize["A2"] = kPony, prize["A4"] = 2;
                     }});
  std::string why;
  const Ref<Object> listener = box(0);
  events().observe(listener, QZ_EVENT_GO_ON, [&](Object* error) {
    if (error) why = static_cast<QZError*>(error)->getDesc();
  });
  stalls = 1, ponies = 0;
  change();
  ask("PRIZE");
  EXPECT_EQ(why, "马厩已满");
  die(), enterTown();
  // The spirit alone would have had room, but a reward is taken as a whole or not at all.
  // Otherwise the next attempt would give the spirit again.
  EXPECT_EQ(change(), "paid 0, got 0");
  stalls = 2;
  // The first visit delivers the prize and the second must find nothing open, or there would be 4
  // ponies.
  enterTown(), enterTown();
  EXPECT_EQ(ponies, 2u);
  EXPECT_EQ(change(), "paid 0, got 100");
}

/// Only the game server stores progress. So a success of another server must not count as a save.
TEST_F(TransactionsTest, OtherServersGetNoUnsavedData) {
  // Leaves a change in the bag that isn't saved yet. It is also half of the "got 2" below, and the
  // ride is the other half.
  bag().addSpirit(1);
  ask("SHOUT");
  EXPECT_EQ(change(), "paid 10, got 2");
  EXPECT_TRUE(server.receivedRequests("shout").back()["deed"]);
  EXPECT_FALSE(server.receivedRequests("shout").back().isMember("savedata"));
  // The flag must still be set, or the added spirit would never be uploaded.
  EXPECT_NE(saves().getSaveFlag() & SavedGame::SAVE_BAG, 0);
}

/// The game has already asked for the result, and was told that nothing was bought.
TEST_F(TransactionsTest, LateRequestBuysNothing) {
  server::World world("");
  Json::Value draw = json(R"({"action": "draw", "deed": 7})"), again = draw;
  Json::Value& role = world.createRole("");
  role["point"] = 1000;
  draw["rid"] = again["rid"] = role["rid"];
  // Both messages have the same "deed", but this one only asks for its result. It comes first, so
  // the server has to remember its refusal and turn down the real request too, though the role
  // could pay for it.
  again["again"] = true;
  EXPECT_EQ(server::answerTo(again, 0, world)["code"], server::refused);
  EXPECT_EQ(server::answerTo(draw, 0, world)["code"], server::refused);
  EXPECT_EQ(role["point"], 1000);
}

}  // namespace
