/*
 * Follows requests from a manager's table of rows to the fake server and back to the manager's
 * methods. sendRequest() finds the row by its tag, the row's options decide what is added to the
 * body and who is told, and runFrames() lets the reply arrive. The results are collected as text:
 * the word that a handler got, the events sent to the listener, and the calls made to the saved
 * game. Purged managers are tested too, since a reply or a timer may come after the manager is
 * gone.
 */
#include "Classes/app/requests/feature.h"

#include "Classes/account/hero_stats.h"
#include "Classes/account/role_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_events.h"
#include "Classes/net/common_fields.h"
#include "tests/app/in_place.h"
#include "tests/net/play.h"

namespace {

using server::Fault;

/// The player's progress. Its change number 5 isn't saved yet.
struct Progress : SavedGame {
  Json::Value getUserDataJson() override { return json(R"({"rid":"1001","savedata":{"bag":{"spiritcount":7}}})"); }
  int getCurrentNumRid() const override { return 1001; }
  unsigned getLastChange() const override { return change; }
  void handleSavedataResponse(const Json::Value&) override { settled += "reply "; }
  void clearFlagsAboutSaveData(unsigned last) override { settled += std::to_string(last); }

  unsigned change = 5;
  std::string settled;
};

/// A manager with several kinds of requests.
class TestManager final : public Feature<TestManager> {
 public:
  // A row holds the action, the tag, the options, the method for the reply and, if needed, an
  // error text. The methods may differ in form: some take the object given to sendRequest() as a
  // second argument, and some return whether the reply is usable.
  static const std::vector<RequestType> kRequests;
  using RequestSender::sendRequest;

  void heard(const Json::Value& reply) { last = getStringValueFromJson(reply["word"]); }
  void heardAbout(const Json::Value&, Box<int>* number) { last = std::to_string(number->value); }
  // False turns a reply that was successful as such into an error with the text of its row.
  bool heardPrice(const Json::Value& reply) { return reply.isMember("price"); }
  // Adds 1 only if the request was accepted.
  void poll(float) { polls += sendRequest("BACKGROUND"); }

  // Both are static, so they can still be read after the manager has been purged.
  static inline std::string last;
  static inline int polls = 0;
};

const std::vector<RequestType> TestManager::kRequests = {
    {QZ_ACTION_SHOP, "USUAL", 0, &TestManager::heard},
    {QZ_ACTION_SHOP, "ABOUT", 0, &TestManager::heardAbout},
    {QZ_ACTION_SHOP, "WITHOUT_RID", TestManager::NoRid, &TestManager::heard},
    {QZ_ACTION_SHOP, "USER_DATA", TestManager::UserData | TestManager::Saves, &TestManager::heard},
    {QZ_ACTION_SHOP, "BACKGROUND", TestManager::Background, &TestManager::heard},
    {QZ_ACTION_SHOP, "PRICE", 0, &TestManager::heardPrice, "获取物品价格出错! "},
};

struct FeatureTest : ServerTest {
  FeatureTest() {
    TestManager::last.clear();
    // The event carries the error as its payload, or something else after a success, so `said`
    // shows which of the two ended the request.
    events().observe(listener, QZ_EVENT_GO_ON, [this](Object* payload) {
      const auto* error = dynamic_cast<QZError*>(payload);
      said += error ? "GO_ON with " + error->getDesc() : "GO_ON";
    });
  }
  // The next test must start with a new manager.
  ~FeatureTest() override { TestManager::purgeSharedManager(); }

  Progress saved;
  // Declared after `saved`, so it is destroyed first and never refers to progress that is already
  // gone.
  const InPlace<SavedGame> inPlace{&saved};
  Ref<Object> listener = box(0);
  std::string said;
};

TEST_F(FeatureTest, OptionsOfARowDetermineItsRequest) {
  const struct {
    const char* tag;
    const char* body;
    const char* said = "GO_ON";
    const char* settled = "";
    // By default the progress changes from 5 to 6 while the request is open.
    unsigned changeMeanwhile = 6;
  } cases[] = {
      {"USUAL", R"({"action":"shop","num":3,"rid":1001})"},
      {"ABOUT", R"({"action":"shop","num":3,"rid":1001})"},
      {"WITHOUT_RID", R"({"action":"shop","num":3})"},
      {"USER_DATA", R"({"action":"shop","num":3,"rid":1001,"savedata":{"bag":{"spiritcount":7}}})", "GO_ON", "5"},
      {"USER_DATA", R"({"action":"shop","num":3,"rid":1001,"savedata":{"bag":{"spiritcount":7}}})", "GO_ON", "5reply ",
       5},
      {"BACKGROUND", R"({"action":"shop","num":3,"rid":1001})", ""}};
  // This one reply serves all the rows.
  server.injectFault("shop", {.reply = json(R"({"code":1000,"word":"你好"})")});
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.tag);
    said.clear(), saved.settled.clear(), saved.change = 5;
    EXPECT_TRUE(TestManager::sharedManager()->sendRequest(expected.tag, {{"num", 3}}, box(42)));
    // The request has saved change 5. If the number is now 6, the flags are cleared up to 5 but
    // the reply isn't applied, as it would overwrite newer progress. If it is still 5, the reply
    // is applied as well, which gives "5reply ".
    saved.change = expected.changeMeanwhile;  // while the request is open
    runFrames(1);
    Json::Value body = server.receivedRequests().back();
    Json::Value common;
    // Fields that go with all requests are removed, so that the comparison shows only what the row
    // and the caller have added.
    RequestField::addAllTo(common);
    for (const auto& name : common.getMemberNames()) body.removeMember(name);
    EXPECT_EQ(jsonText(body), expected.body);
    EXPECT_EQ(said, expected.said);
    EXPECT_EQ(saved.settled, expected.settled);
    // heardAbout() writes down the number of the box from sendRequest() and ignores the word in
    // the reply.
    EXPECT_EQ(TestManager::last, expected.tag == std::string("ABOUT") ? "42" : "你好");
  }
}

TEST_F(FeatureTest, EveryErrorEndsTheWaitingIndicator) {
  // The rows fail at different steps: the server refuses, the body can't be read, the handler
  // rejects the reply, and the server itself fails. The last is a background request, so nobody is
  // told.
  const struct {
    const char* tag;
    Fault fault;
    const char* said;
  } cases[] = {{"USUAL", {.reply = json(R"({"code":1001,"errorMsg":"已领取"})")}, "GO_ON with 已领取"},
               {"ABOUT", {.body = "?"}, "GO_ON with 网络传输数据出现错误"},
               {"PRICE", {.reply = json(R"({"code":1000})")}, "GO_ON with 获取物品价格出错! "},
               {"BACKGROUND", {.status = 500}, ""}};
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.tag);
    said.clear();
    server.injectFault("shop", expected.fault);
    TestManager::sharedManager()->sendRequest(expected.tag);
    runFrames(1);
    EXPECT_EQ(said, expected.said);
    EXPECT_EQ(TestManager::last, "");
  }
}

TEST_F(FeatureTest, LateRepliesAreIgnoredAfterAPurge) {
  // Only a weak reference is kept here, so the last check shows that the finished request has let
  // go of its object.
  const Weak<Object> about = box(42);
  TestManager::sharedManager()->sendRequest("ABOUT", {}, about);
  TestManager::purgeSharedManager();
  // A second purge finds no manager and must do nothing. The new manager created after it must not
  // get the reply meant for the old one.
  TestManager::purgeSharedManager();
  TestManager::sharedManager();
  // The purge doesn't end the open request. It still counts until its reply arrives, and then the
  // count must go back to 0.
  EXPECT_EQ(game().getRequestWaitingResponeCnt(), 1);
  runFrames(2);
  EXPECT_EQ(game().getRequestWaitingResponeCnt(), 0);
  EXPECT_EQ(TestManager::last, "");
  EXPECT_EQ(said, "");
  EXPECT_FALSE(about);
}

TEST_F(FeatureTest, PurgedManagerSendsNoRequests) {
  const Weak<TestManager> manager = TestManager::sharedManager();
  director().getScheduler()->schedule(manager.get(), &TestManager::poll);
  runFrames(3);
  // One request for each frame proves that polling worked before the purge; std::exchange also
  // resets the count for the check at the end.
  EXPECT_EQ(std::exchange(TestManager::polls, 0), 3);
  {
    const Ref<TestManager> running = manager.get();  // like a caller that holds the manager
    GameManager::purgeAll(GameManager::Until::newRole);
    // Only `running` is left, so the purge has also made the scheduler let go of the manager.
    EXPECT_EQ(running->holders(), 1u);
    // Scheduling a purged manager must have no effect: it neither keeps the manager alive after
    // this block nor lets it poll.
    director().getScheduler()->schedule(running.get(), &TestManager::poll);
  }
  runFrames(3);
  EXPECT_FALSE(manager);
  EXPECT_EQ(TestManager::polls, 0);
}

TEST_F(FeatureTest, PowerAndPopularityOfARoleAreRequested) {
  struct Role final : RankedRole {
    int getRid() const override { return rid; }
    void setPower(int value) override { power = value; }
    void setPopularity(int value) override { popularity = value; }
    int rid = 0, power = 0, popularity = 0;
  };
  const Ref<Role> role = new Role;
  auto* manager = QZRoleManager::sharedManager();
  EXPECT_FALSE(manager->requestRolePowerAndPopularity(nullptr));
  // The role's rid is still 0, so it is refused just like a null role.
  EXPECT_FALSE(manager->requestRolePowerAndPopularity(role));
  role->rid = 900001;
  EXPECT_TRUE(manager->requestRolePowerAndPopularity(role));
  runFrames(1);
  // The first request received is the one for 900001, so the two refused calls sent nothing. The
  // rid is sent as text.
  EXPECT_EQ(server.receivedRequests("roleinfo").at(0)["rid"], "900001");
  EXPECT_GT(role->power, 1000);
  EXPECT_EQ(role->popularity, 264);
  QZRoleManager::purgeSharedManager();
}

}  // namespace
