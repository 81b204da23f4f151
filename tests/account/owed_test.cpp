// Paid once, given once: whatever becomes of the answer.
#include "Classes/app/requests/owed.h"

#include "Classes/account/player.h"
#include "Classes/account/store_manager.h"
#include "Classes/items/bag/take_rewards.h"
#include "server/action.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kPrice = 10;

/// The server's part: rides and draws cost points, prizes and draws give spirit. There is one prize.
void takePrice(server::Visit& visit) {
  if (visit.pay(kPrice)) visit.reply["point"] = visit.role["point"];
}
void givePrize(server::Visit& visit) {
  if (visit.role["claimed"]) return visit.refuse(server::refused, "已领取");
  visit.role["claimed"] = true;
}
constexpr const char* kGives = R"({"reward": [{"A2": 503031, "A4": 100}]})";
const server::Actions fair{{"ride", "{}", takePrice}, {"prize", kGives, givePrize}, {"draw", kGives, takePrice}};

/// Has a request of each way.
class Fair final : public Feature<Fair> {
 public:
  static const std::vector<Ask> kAsks;
  using Asker::ask;
  using Asker::owe;

  void ridden(const Json::Value& reply, Box<int>* horse) {
    QZStoreManager::pointsTaken(reply, kPrice);
    rides += horse->value;
  }
  bool given(const Json::Value& reply) {
    if (!takeRewards(reply["reward"])) return false;
    QZStoreManager::pointsTaken(reply, 0);
    return true;
  }
  static inline int rides = 0;
};
const std::vector<Ask> Fair::kAsks = {{{9001, "ride"}, "RIDE", Fair::Pays, &Fair::ridden},
                                      {{9002, "prize"}, "PRIZE", Fair::Owed, &Fair::given},
                                      {{9003, "draw"}, "DRAW", Fair::Pays | Fair::Owed, &Fair::given}};

struct OwedTest : RoleAtPlay {
  OwedTest() { Fair::rides = 0; }

  void ask(const char* tag) {
    Fair::sharedManager()->ask(tag, {{"number", 1}}, box(1));
    runFrames(3);
  }
  void enterTown() {
    openDeeds().fetch();
    openDeeds().fetch();  // he looks in twice before the first answer
    runFrames(9);
  }
  void die() {
    leave();
    comeBack();
  }
  /// What he has paid, and got of it, since the last call.
  std::string change() {
    const long long points = QZPlayer::player()->getPoints(), spirit = bag().getSpirit();
    const std::string words = "paid " + std::to_string(std::exchange(points_, points) - points) + ", got " +
                              std::to_string(spirit - std::exchange(spirit_, spirit) + std::exchange(Fair::rides, 0));
    return words;
  }

 private:
  long long points_ = QZPlayer::player()->getPoints(), spirit_ = bag().getSpirit();
};

TEST_F(OwedTest, OnceWhateverGetsLost) {
  const server::Twist lostAnswer{.manners = server::Reply::Manners::cut, .times = 1},
      lostRequest{.reply = json("{}"), .status = 500, .times = 1};
  const auto again = [](OwedTest& he, const char* tag) { he.ask(tag); };
  const auto town = [](OwedTest& he, const char*) { he.enterTown(); };
  const auto death = [](OwedTest& he, const char*) { he.die(), he.enterTown(); };
  const struct {
    const char *tag, *what;
    const server::Twist& lost;
    void (*then)(OwedTest& he, const char* tag);
    const char* change;
  } cases[] = {{"RIDE", "its answer, and he asks again", lostAnswer, again, "paid 10, got 1"},
               {"RIDE", "the request, and he asks again", lostRequest, again, "paid 10, got 1"},
               {"RIDE", "the request: a town buys nothing", lostRequest, town, "paid 0, got 0"},
               {"PRIZE", "its answer, then a town", lostAnswer, town, "paid 0, got 100"},
               {"PRIZE", "the request, then a town", lostRequest, town, "paid 0, got 100"},
               {"PRIZE", "its answer, and the game is killed", lostAnswer, death, "paid 0, got 100"},
               {"DRAW", "its answer, then a town", lostAnswer, town, "paid 10, got 100"},
               {"DRAW", "its answer, and the game is killed", lostAnswer, death, "paid 10, got 100"},
               {"DRAW", "the request: a town buys nothing", lostRequest, town, "paid 0, got 0"}};
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.tag) + ": what gets lost is " + one.what);
    server.behave();
    login().createNewRole(1, "青云");
    runFrames(5);
    change();
    server.twist("", one.lost);
    ask(one.tag);
    EXPECT_EQ(Fair::rides, 0);
    one.then(*this, one.tag);
    EXPECT_EQ(change(), one.change);
    enterTown(), die(), enterTown();
    EXPECT_EQ(change(), "paid 0, got 0");
  }
}

/// He has already heard that nothing has come of it.
TEST_F(OwedTest, ARequestThatComesTooLateBuysNothing) {
  server::World world("");
  Json::Value draw = json(R"({"action": "draw", "deed": 7})"), again = draw;
  Json::Value& role = world.createRole("");
  role["point"] = 1000;
  draw["rid"] = again["rid"] = role["rid"];
  again["again"] = true;
  EXPECT_EQ(server::answerTo(again, 0, world)["code"], server::refused);
  EXPECT_EQ(server::answerTo(draw, 0, world)["code"], server::refused);
  EXPECT_EQ(role["point"], 1000);
}

}  // namespace
