/*
 * Sends requests through the game's network manager to a test server and checks what the game
 * makes of the replies. The fixture's ask() sends one request, runs frames until the event for its
 * end has delivered the response, and has the manager turn that into an error or none. Faults are
 * set on the server beforehand, either directly or over HTTP. The manager counts failed
 * connections from one request to the next, so the order of the requests within a test matters.
 */
#include "Classes/lib/game_events.h"
#include "Classes/lib/json.h"
#include "Classes/net/common_fields.h"
#include "tests/net/play.h"

namespace {

using server::Fault;
using server::Reply;

std::string session = "first";
// Creating these objects is enough to add the fields to requests; nothing has to refer to them.
// The function is called to get the value, so it reads session at that time.
const RequestField ownSession("session", [] { return Json::Value(session); });
const RequestField channel("cuid", [] { return Json::Value("mine"); });
// Returning true marks the error as dealt with, which the case with code 1100 sees as handled.
const ReplyCode onlyHere(1100, [](QZError*) { return true; });

/// Returns only the fields that these tests check.
std::string fields(const Json::Value& body) {
  Json::Value some;
  // Fields that are missing are left out instead of being written as null, so the expected texts
  // also show which fields weren't sent.
  for (const char* key : {"action", "cuid", "rid", "session"})
    if (body.isMember(key)) some[key] = body[key];
  return jsonText(some);
}

struct ExchangeTest : ServerTest {
  struct Outcome {
    QZError* error;
    bool handled;
    Json::Value reply;
  };

  ExchangeTest() {
    observe(listener, QZ_EVENT_REQUEST_DONE, [this](QZNetWorkResponse* done) { response = done; });
  }

  Outcome ask(const ACTION& action, const char* body = "{}", bool quiet = false) {
    // The loop below waits until there is a response, so the one from the previous request must be
    // gone first.
    response = nullptr;
    net->sendJsonValueWithAction(action, json(body), {}, "REQUEST_TEST", nullptr);
    while (!response) runFrames(1);
    Outcome outcome{};
    outcome.error = net->commonResponseAnalysis(response, outcome.reply, quiet, &outcome.handled);
    return outcome;
  }

  QZNetWorkManager* net = QZNetWorkManager::sharedManager();
  Ref<Object> listener = box(0);
  Ref<QZNetWorkResponse> response;
};

TEST_F(ExchangeTest, SendersCanReplaceCommonFields) {
  ask(QZ_ACTION_BIND_GUEST, R"({"cuid": "another", "rid": 7})");
  ask(QZ_ACTION_NONE);
  const auto heard = server.receivedRequests();
  ASSERT_EQ(heard.size(), 2u);
  // The sender's cuid wins over the common one, while session is still added. The second request
  // has no action and no field of its own, so only the common fields remain.
  EXPECT_EQ(fields(heard[0]), R"({"action":"bindguest","cuid":"another","rid":7,"session":"first"})");
  EXPECT_EQ(fields(heard[1]), R"({"cuid":"mine","session":"first"})");
}

TEST_F(ExchangeTest, EachReplyBecomesTheRightError) {
  // The rows rely on the defaults for whatever they don't name. In the texts about the connection
  // the number is the HTTP status: 500 for a failure, 200 for a reply that was cut off, and 0 for
  // one that made no sense.
  const struct {
    const char* what;
    Fault fault;
    int type;  // type of the error; -1: none
    int code = 0;
    const char* text = "";
    bool handled = false;
  } cases[] = {
      {"agreed", {}, -1},
      {"packed", {.gzip = true}, -1},
      {"refused", {.reply = json(R"({"code":1001,"errorMsg":"已领取"})")}, QZError::ERROR_ACTION, 1001, "已领取"},
      {"refused without a text",
       {.reply = json(R"({"code":1003})")},
       QZError::ERROR_ACTION,
       1003,
       "服务器拒绝了请求(1003)"},
      {"code in a text", {.reply = json(R"({"code":"1000"})")}, -1},
      {"no code", {.reply = json("{}")}, QZError::ERROR_ACTION, 0, "服务器拒绝了请求(0)"},
      {"dealt with", {.reply = json(R"({"code":1100})")}, QZError::ERROR_ACTION, 1100, "服务器拒绝了请求(1100)", true},
      {"a list", {.reply = json("[1000]")}, QZError::ERROR_TRANSPONSE, 0, "网络传输数据出现错误"},
      {"garbled", {.body = "?"}, QZError::ERROR_TRANSPONSE, 0, "网络传输数据出现错误"},
      {"packed and garbled", {.body = "?", .gzip = true}, QZError::ERROR_TRANSPONSE, 0, "网络传输数据出现错误"},
      {"no success", {.status = 500}, QZError::ERROR_LINK, 0, "网络连接出错(500),请检查网络链接是否正常 "},
      {"cut",
       {.connectionFault = Reply::ConnectionFault::cut},
       QZError::ERROR_LINK,
       0,
       "网络连接出错(200),请检查网络链接是否正常 "},
      {"nonsense",
       {.connectionFault = Reply::ConnectionFault::nonsense},
       QZError::ERROR_LINK,
       0,
       "网络连接出错(0),请检查网络链接是否正常 "},
  };
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.what);
    server.clearFaults();
    ask(QZ_ACTION_POINT);  // a success resets the number of failures in a row
    server.injectFault("point", expected.fault);
    const Outcome outcome = ask(QZ_ACTION_POINT);
    // This has to stop the test, because the checks below are chosen by whether there is an error.
    ASSERT_EQ(outcome.error ? outcome.error->getErrorType() : -1, expected.type);
    EXPECT_EQ(outcome.handled, expected.handled);
    if (!outcome.error) continue;
    EXPECT_EQ(outcome.error->getErrorTag(), "REQUEST_TEST");
    EXPECT_EQ(outcome.error->getActionErrorCode(), expected.code);
    EXPECT_EQ(outcome.error->getDesc(), expected.text);
    // A code that is already part of the text must not be shown again. With 1001 and a text from
    // the server the result code is 1001; with 1003 and no text the description ends in (1003) and
    // the result code is 0.
    const bool isInText = std::string_view(expected.text).find('(') != std::string_view::npos;
    EXPECT_EQ(outcome.error->getResultCode(), isInText ? 0 : expected.code) << "the code is shown only once";
  }
}

TEST_F(ExchangeTest, FaultsCanBeInjectedOverHttp) {
  const struct {
    const char *fault, *error;  // null: none
  } cases[] = {{R"({"reply":{"code":1001,"errorMsg":"已领取"},"gzip":true})", "已领取"},
               {R"({"status":404})", "网络连接出错(404),请检查网络链接是否正常 "},
               {R"({"connection":"cut","times":1})", "保持网络连接畅通，防止出现存档丢失！！"},
               {nullptr, nullptr},  // the fault was for one request only
               {R"({"body":"?"})", "网络传输数据出现错误"},
               {R"({"hold":"forever"})", "网络连接出错(0),请检查网络链接是否正常 "},
               {"{}", nullptr}};
  for (const auto& [fault, error] : cases) {
    // A row without a fault posts nothing and shows what the earlier ones have left behind.
    if (fault) {
      auto* request = make<HttpRequest>(server.getUrl() + "/fault/point");
      request->method = HttpRequest::Method::post;
      request->body = fault;
      httpClient().send(request);
      runFrames(1);
    }
    const Outcome outcome = ask(QZ_ACTION_POINT);
    EXPECT_EQ(outcome.error ? outcome.error->getDesc() : "", error ? error : "") << fault;
  }
}

TEST_F(ExchangeTest, ThirdFailureInARowKicksThePlayerOut) {
  const struct {
    bool works, quiet;
    int code;
    // Failures that aren't quiet are counted until a request succeeds: the first gives the plain
    // text, the second a warning, and from the third on the code is 1010. A quiet failure always
    // gives the plain text and leaves the count alone, so in the second series the loud failures
    // around the quiet ones are the first, second and third.
    const char* text;
  } cases[] = {{false, false, 0, "网络连接出错(500),请检查网络链接是否正常 "},
               {false, false, 0, "保持网络连接畅通，防止出现存档丢失！！"},
               {true, false, 0, nullptr},
               {false, false, 0, "网络连接出错(500),请检查网络链接是否正常 "},
               {false, true, 0, "网络连接出错(500),请检查网络链接是否正常 "},
               {false, false, 0, "保持网络连接畅通，防止出现存档丢失！！"},
               {false, true, 0, "网络连接出错(500),请检查网络链接是否正常 "},
               {false, false, 1010, "请恢复网络连接，并重新进入游戏。 "},
               {false, false, 1010, "请恢复网络连接，并重新进入游戏。 "},
               {true, false, 0, nullptr},
               {false, false, 0, "网络连接出错(500),请检查网络链接是否正常 "}};
  for (const auto& expected : cases) {
    // A status of 200 replaces the failing fault of an earlier row, so that the request succeeds.
    server.injectFault("", {.status = expected.works ? 200 : 500});
    const Outcome outcome = ask(QZ_ACTION_POINT, "{}", expected.quiet);
    ASSERT_EQ(outcome.error != nullptr, expected.text != nullptr);
    if (!expected.text) continue;
    EXPECT_EQ(outcome.error->getDesc(), expected.text);
    EXPECT_EQ(outcome.error->getActionErrorCode(), expected.code);
  }
}

}  // namespace
