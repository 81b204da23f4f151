// Tries transactions with all kinds of faults. The player must have paid and received everything once, or neither.
#include "Classes/app/requests/feature.h"
#include "tests/soak.h"
#include "tests/transactions/traveller.h"

namespace {

using server::Fault;

constexpr int kHeld = 9;  // seconds

const struct Mishap {
  const char* what;
  Fault fault;  // for all requests during the transaction
  void (*meanwhile)(Traveller& he) = [](Traveller&) {};
  int frames = 5;  // until `meanwhile` is called
} kMishaps[] = {
    {"the answer gets lost", {.connectionFault = server::Reply::ConnectionFault::cut}},
    {"the request gets lost", {.reply = json("{}"), .status = 500}},
    {"it is refused", {.reply = json(R"({"code":1001,"errorMsg":"不行"})")}},
    {"the server is busy", {.reply = json(R"({"code":1002,"errorMsg":"服务器繁忙"})")}},
    {"the answer is empty", {.spoil = [](Json::Value& reply) { reply = json(R"({"code":1000})"); }}},
    {"the answer is damaged", {.body = "?"}},
    {"the answer is late", {.hold = std::to_string(kHeld)}, [](Traveller& he) { he.stage.play(kHeld + 1); }},
    {"the answer comes after he has asked again",
     {.hold = std::to_string(kHeld)},
     [](Traveller& he) {
       he.server.clearFaults();
       he.enterTown();
       he.stage.play(kHeld + 1);
     }},
    {"he saves meanwhile",
     {.hold = "1"},
     [](Traveller& he) {
       saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
       saves().sendUserDataToServer({});
       he.stage.play(2);
     }},
    {"he looks at something else",
     {.hold = "1"},
     [](Traveller& he) {
       game().pause();
       game().resume();
       he.stage.play(2);
     }},
    {"the system ends the game",
     {.hold = "forever"},
     [](Traveller& he) {
       game().pause();
       he.goOnWith(he.phone);
     }},
    {"the phone dies", {.hold = "forever"}, [](Traveller& he) { he.goOnWith(he.phone); }},
    {"the phone dies at once", {}, [](Traveller& he) { he.goOnWith(he.phone); }, 0},
    {"the phone dies in the next frame", {}, [](Traveller& he) { he.goOnWith(he.phone); }, 1},
    {"the phone dies when it has just been done", {}, [](Traveller& he) { he.goOnWith(he.phone); }},
    {"he goes on with another phone",
     {.hold = "forever"},
     [](Traveller& he) {
       he.server.clearFaults();
       he.goOnWith("second phone");
       he.enterTown();
       he.goOnWith("first phone");
     }},
};

struct TransactionsSoakTest : Traveller {
  TransactionsSoakTest() {
    constexpr double kTimeout = 60;  // long enough for a busy machine
    httpClient().followFrames(kTimeout);
  }
  void tryWith(const Mishap& mishap, const TransactionCase& deed, const Lines& once) {
    SCOPED_TRACE(mishap.what);
    prepare(deed);
    const Lines before = all();
    server.injectFault("", mishap.fault);
    act(deed, mishap.frames);
    mishap.meanwhile(*this);
    server.clearFaults();
    expectOnceOrNeither(deed, before, once);
  }

  /// Tries a reply that succeeds but leaves out the reward. The request must stay open if there was one.
  void tryWithEmptyAnswer(const TransactionCase& deed, const Lines& once) {
    prepare(deed);
    server.injectFault("", {.spoil = [](Json::Value& reply) { reply = json(R"({"code":1000})"); }});
    const Json::Value last = pendingTransactions().write()["last"];
    act(deed);
    server.clearFaults();
    const bool isAsked = pendingTransactions().write()["last"] != last;  // false if it has only loaded data
    if (isAsked && pendingTransactions().empty()) expect(once, "an empty answer has ended it");
  }

  /// Returns the rows of the transactions that the game has requested lately.
  std::set<const RequestType*> asked() const {
    std::set<const RequestType*> rows;
    for (const Json::Value& request : server.receivedRequests()) {
      for (const Json::Value& open : request["savedata"]["deeds"]["open"])
        rows.insert(RequestSender::findRow(open["tag"].asString(), open["action"].asInt()).row);
      if (request.isMember("deed")) addChatsRow(request["action"], rows);
    }
    return rows;
  }
  /// Adds the row of a request to the chat server. Unlike others, it carries no list of open requests.
  static void addChatsRow(const Json::Value& action, std::set<const RequestType*>& rows) {
    for (const auto& [all, asker] : RequestSender::tables())
      for (const RequestType& row : *all)
        if (row.isTransaction() && row.action.server == ACTION::chatServer && action == row.action.name)
          rows.insert(&row);
  }
};

/// `./test soak` tries each transaction with each fault, or a single one: SOAK_DEED="a skill". Otherwise, each
/// transaction whose request is new to the test gets one fault.
TEST_F(TransactionsSoakTest, PaidAndGivenOnceOrNeither) {
  std::set<const RequestType*> tried;
  size_t next = 0;
  const char* only = std::getenv("SOAK_DEED");
  for (const TransactionCase& deed : Transactions::all()) {
    if (only && deed.what != std::string_view(only)) continue;
    SCOPED_TRACE(deed.what);
    prepare(deed);
    const Lines before = all();
    EXPECT_EQ(act(deed), "");
    const Lines once = all();
    EXPECT_TRUE(once != before);
    const size_t known = tried.size();
    tried.merge(asked());
    if (tried.size() > known) tryWithEmptyAnswer(deed, once);
    if (Soak::isWanted())
      for (const Mishap& mishap : kMishaps) tryWith(mishap, deed, once);
    else if (tried.size() > known)
      tryWith(kMishaps[next++ % std::size(kMishaps)], deed, once);
  }
  for (const auto& [rows, asker] : RequestSender::tables())
    for (const RequestType& row : *rows)
      EXPECT_TRUE(only || !row.isTransaction() || tried.contains(&row))
          << "no deed in tests/transactions/ asks for " << row.tag;
}

}  // namespace
