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
  void (*meanwhile)(Traveller& test) = [](Traveller&) {};
  int frames = 5;  // until `meanwhile` is called
} kMishaps[] = {
    {"the reply gets lost", {.connectionFault = server::Reply::ConnectionFault::cut}},
    {"the request gets lost", {.reply = json("{}"), .status = 500}},
    {"the server refuses", {.reply = json(R"({"code":1001,"errorMsg":"不行"})")}},
    {"the server is busy", {.reply = json(R"({"code":1002,"errorMsg":"服务器繁忙"})")}},
    {"the reply is empty", {.spoil = [](Json::Value& reply) { reply = json(R"({"code":1000})"); }}},
    {"the reply is damaged", {.body = "?"}},
    {"the reply is late", {.hold = std::to_string(kHeld)}, [](Traveller& test) { test.stage.play(kHeld + 1); }},
    {"the reply comes after a second request",
     {.hold = std::to_string(kHeld)},
     [](Traveller& test) {
       test.server.clearFaults();
       test.enterTown();
       test.stage.play(kHeld + 1);
     }},
    {"the game saves meanwhile",
     {.hold = "1"},
     [](Traveller& test) {
       saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
       saves().sendUserDataToServer({});
       test.stage.play(2);
     }},
    {"the player opens another app",
     {.hold = "1"},
     [](Traveller& test) {
       game().pause();
       game().resume();
       test.stage.play(2);
     }},
    {"the system ends the game",
     {.hold = "forever"},
     [](Traveller& test) {
       game().pause();
       test.restartOn(test.phone);
     }},
    {"the phone dies", {.hold = "forever"}, [](Traveller& test) { test.restartOn(test.phone); }},
    {"the phone dies at once", {}, [](Traveller& test) { test.restartOn(test.phone); }, 0},
    {"the phone dies in the next frame", {}, [](Traveller& test) { test.restartOn(test.phone); }, 1},
    {"the phone dies when it has just been done", {}, [](Traveller& test) { test.restartOn(test.phone); }},
    {"the player changes phones",
     {.hold = "forever"},
     [](Traveller& test) {
       test.server.clearFaults();
       test.restartOn("second phone");
       test.enterTown();
       test.restartOn("first phone");
     }},
};

struct TransactionsSoakTest : Traveller {
  TransactionsSoakTest() {
    constexpr double kTimeout = 60;  // long enough for a busy machine
    httpClient().followFrames(kTimeout);
  }
  void tryWith(const Mishap& mishap, const TransactionCase& transaction, const Lines& once) {
    SCOPED_TRACE(mishap.what);
    prepare(transaction);
    const Lines before = all();
    server.injectFault("", mishap.fault);
    act(transaction, mishap.frames);
    mishap.meanwhile(*this);
    server.clearFaults();
    expectOnceOrNeither(transaction, before, once);
  }

  /// Tries a reply that succeeds but leaves out the reward. The request must stay open if there was one.
  void tryWithEmptyAnswer(const TransactionCase& transaction, const Lines& once) {
    prepare(transaction);
    server.injectFault("", {.spoil = [](Json::Value& reply) { reply = json(R"({"code":1000})"); }});
    const Json::Value last = pendingTransactions().write()["last"];
    act(transaction);
    server.clearFaults();
    const bool isAsked = pendingTransactions().write()["last"] != last;  // false if no transaction was sent
    if (isAsked && pendingTransactions().empty()) expect(once, "an empty reply has ended it");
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
TEST_F(TransactionsSoakTest, TransactionHappensOnceOrNotAtAll) {
  std::set<const RequestType*> tried;
  size_t next = 0;
  const char* only = std::getenv("SOAK_DEED");
  for (const TransactionCase& transaction : Transactions::all()) {
    if (only && transaction.what != std::string_view(only)) continue;
    SCOPED_TRACE(transaction.what);
    prepare(transaction);
    const Lines before = all();
    EXPECT_EQ(act(transaction), "");
    const Lines once = all();
    EXPECT_TRUE(once != before);
    const size_t known = tried.size();
    tried.merge(asked());
    if (tried.size() > known) tryWithEmptyAnswer(transaction, once);
    if (Soak::isWanted())
      for (const Mishap& mishap : kMishaps) tryWith(mishap, transaction, once);
    else if (tried.size() > known)
      tryWith(kMishaps[next++ % std::size(kMishaps)], transaction, once);
  }
  for (const auto& [rows, asker] : RequestSender::tables())
    for (const RequestType& row : *rows)
      EXPECT_TRUE(only || !row.isTransaction() || tried.contains(&row))
          << "no case in tests/transactions/ sends " << row.tag;
}

}  // namespace
