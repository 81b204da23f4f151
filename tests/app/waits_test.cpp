/*
 * Checks who hears the reply to a request, who shows its error, and how long the waiting indicator
 * stays. `Shop` sends the requests from its table to a test server, whose replies `injectFault`
 * delays or replaces. A board made by `board` notes its outcome in `heard`, and `hearsWithin`
 * plays some time and returns these notes, followed by "waits" if the indicator is still there.
 * The `hold` times and the played seconds together form the timeline of each test.
 */
#include "Classes/net/waits.h"

#include "Classes/app/requests/feature.h"
#include "Classes/net/common_fields.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "tests/app/neighbours.h"
#include "tests/app/stage.h"
#include "tests/net/play.h"

namespace {

using G = QZGlobalManager;

/// A manager that sells goods, and requests news in the background.
class Shop final : public Feature<Shop> {
 public:
  static const std::vector<RequestType> kRequests;
  using RequestSender::answer;
  using RequestSender::sendRequest;
  // Does nothing, since the tests watch the boards and not the manager.
  void heard(const Json::Value&) {}
};

constexpr std::string_view BUY = "REQUEST_BUY", PROMOTE = "REQUEST_PROMOTE", MISSION = "REQUEST_MISSION",
                           NEWS = "REQUEST_NEWS";

// Two rows share the tag `MISSION` and differ only in their action; the tag alone selects the
// first of them. `Waits` shows the indicator even if no board asked, and `ErrorTip` lets the
// manager show the error.
const std::vector<RequestType> Shop::kRequests = {
    {QZ_ACTION_SHOP, "REQUEST_LIST", 0, &Shop::heard},
    {QZ_ACTION_BUY_GOODS, BUY, Shop::Waits, &Shop::heard},
    {QZ_ACTION_TASK_ACCEPT, MISSION, 0, &Shop::heard},
    {QZ_ACTION_GUILD_TASK_ACCEPT, MISSION, 0, &Shop::heard},
    {QZ_ACTION_GUILD_PROMOTION, PROMOTE, Shop::Waits | Shop::ErrorTip, &Shop::heard},
    {QZ_ACTION_CHAT_RECEIVE, NEWS, Shop::Background, &Shop::heard},
};

struct WaitsTest : ServerTest, FakeStage, FakeNeighbours {
  WaitsTest() {
    game().observeEvents();
    // The boards need a running scene to be added to.
    go(G::STATE_TO_TOWN);
  }
  // Runs before the destructors of the base classes, so the manager goes while the stage and the
  // server still exist.
  ~WaitsTest() override { Shop::purgeSharedManager(); }

  /// Creates a board that sends these requests. After the replies, `heard` has its name, with "-" for an error or "+".
  void board(const std::string& name, const std::vector<std::string_view>& tags) {
    Node* board = Node::create();
    running()->addChild(board);
    // Refers to the arguments of `board` and is valid only during this call, while the callback
    // below keeps its own copy of `name` for later.
    const auto request = [&] {
      for (const auto tag : tags) Shop::sharedManager()->sendRequest(tag);
      return true;
    };
    ui::ask(*board, request, [this, name](const QZError* error) { heard += name + (error ? "- " : "+ "); });
  }
  std::string hearsWithin(float seconds) {
    play(seconds);
    return std::exchange(heard, {}) + (isWaiting() ? "waits" : "");
  }
  static bool isWaiting() { return QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON); }

  std::string heard;
};

TEST_F(WaitsTest, EachBoardGetsItsOwnReplies) {
  // The replies are due after 1, 2 and 3 seconds, and the checks look at 0.5, 1.5, 2.5 and 3.5.
  // The board "both" stays silent until its slower request is answered, and then hears one result
  // for the two.
  server.injectFault("shop", {.status = 500, .hold = "1"});
  server.injectFault("buygoods", {.reply = json(R"({"code": 1000})"), .hold = "2"});
  server.injectFault("taskaccept", {.hold = "3"});
  board("list", {"REQUEST_LIST"});
  board("goods", {BUY});
  board("both", {"REQUEST_LIST", MISSION});
  EXPECT_EQ(hearsWithin(.5f), "waits");
  // The event that ends other waits must neither remove the indicator of these requests nor pass
  // for a reply.
  events().post(QZ_EVENT_GO_ON);  // from another wait
  EXPECT_EQ(hearsWithin(1), "list- waits");
  EXPECT_EQ(hearsWithin(1), "goods+ waits");
  EXPECT_EQ(hearsWithin(1), "both- ");

  server.injectFault("buygoods", {.reply = json(R"({"code": 1000})"), .hold = "1"});
  Shop::sharedManager()->sendRequest(BUY);
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(hearsWithin(.5f), "waits") << "also without a board";
  EXPECT_EQ(hearsWithin(1), "");
}

TEST_F(WaitsTest, ErrorIsShownOnce) {
  constexpr int kReset = 1999;
  // This handler shows its own tip and passes the error on with the event, yet no second tip may
  // appear. Being static, it is created once even if the test is repeated.
  static const ReplyCode reset(kReset, [](QZError* error) {
    game().showGameTip("重置了");
    events().post(QZ_EVENT_GO_ON, error);
    return true;
  });
  Node* board = Node::create();
  running()->addChild(board);
  const auto tipsAfter = [&](std::string_view tag) {
    ui::askThen(
        *board, [&] { return Shop::sharedManager()->sendRequest(tag); }, [this] { heard += '+'; });
    play(.1f);
    const size_t count = tips().size();
    // Lets the tip vanish, or the next count would include it.
    play(5);
    return count;
  };
  server.injectFault("buygoods", {.reply = json(R"({"code": 1001, "errorMsg": "卖完了"})")});
  server.injectFault("gpromotion", {.reply = json(R"({"code": 1001, "errorMsg": "没有权限"})")});
  server.injectFault("taskaccept", {.reply = json(R"({"code": 1999, "errorMsg": "已重置"})")});
  EXPECT_EQ(tipsAfter(BUY), 1u) << "shown by the board";
  EXPECT_EQ(tipsAfter(PROMOTE), 1u) << "shown by the manager";
  EXPECT_EQ(tipsAfter(MISSION), 1u) << "shown by the handler of this code";
  // The step after `askThen` must not run for a failed request.
  EXPECT_EQ(heard, "");
}

TEST_F(WaitsTest, KickOutOrPurgeEndsAllWaitingIndicators) {
  server.injectFault("buygoods", {.hold = "2"});
  board("goods", {BUY});
  Shop::purgeSharedManager();
  // Three seconds exceed the hold of two, so the late reply must not reach the board either.
  EXPECT_EQ(hearsWithin(3), "") << "the manager was purged";

  server.injectFault("shop", {.reply = json(R"({"code":1010})")});
  // Still unanswered when the other reply kicks the player out, and also at the end of the test,
  // about 3 seconds later. An indicator tied to it would cover the alert or the title.
  server.injectFault("buygoods", {.hold = "9"});
  board("goods", {BUY});
  board("list", {"REQUEST_LIST"});
  EXPECT_EQ(hearsWithin(1), "") << "the player must reach the alert";
  EXPECT_TRUE(game().isGoingToBeKickedOut());

  EXPECT_TRUE(game()._checkAndTryKickOutToDestination());
  play(2);
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  EXPECT_EQ(hearsWithin(.1f), "waits");
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(hearsWithin(.1f), "") << "the title doesn't wait for old requests";
}

TEST_F(WaitsTest, RowsWithTheSameTagDifferByAction) {
  auto* shop = Shop::sharedManager();
  shop->sendRequest(MISSION);
  shop->sendRequest({MISSION, QZ_ACTION_GUILD_TASK_ACCEPT});
  // The tag exists, but not with this action, so nothing is sent; the same holds for an unknown
  // tag. Only the two requests above reach the server.
  EXPECT_FALSE(shop->sendRequest({MISSION, QZ_ACTION_SHOP}));
  EXPECT_FALSE(shop->sendRequest("REQUEST_OF_ANOTHER"));
  play(.1f);
  EXPECT_EQ(server.receivedRequests().size(), 2u);
  EXPECT_EQ(server.receivedRequests("gtaskaccept").size(), 1u);
}

TEST_F(WaitsTest, ManagerCanCreateAReplyItself) {
  Node* board = Node::create();
  running()->addChild(board);
  ui::ask(
      *board, [] { return Shop::sharedManager()->answer(BUY, json(R"({"code":1000})")), true; },
      [this](const QZError* error) { heard += error ? '-' : '+'; });
  // Zero seconds play no frame, so the reply must have arrived within `ask`.
  EXPECT_EQ(hearsWithin(0), "+");
}

TEST_F(WaitsTest, WaitingIndicatorStaysDuringAPayment) {
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  // While this object exists, the indicator outlasts its usual time limit. Once it is gone, the
  // indicator has to end within 35 seconds, although the request for news is held for 50.
  Ref<Waiting> payment = make<Waiting>();
  EXPECT_EQ(hearsWithin(40), "waits");
  payment = nullptr;
  server.injectFault("chatreceive", {.hold = "50"});
  Shop::sharedManager()->sendRequest(NEWS);
  EXPECT_EQ(hearsWithin(35), "") << "requests in the background extend no wait";
}

}  // namespace
