/*
 * Runs the HTTP client against a local server and checks that answers arrive during frames of the
 * director, on the main thread. A request's path selects the reply in replyTo(). HttpTest::send()
 * registers a handler that files the answer under its URL and appends the URL to `order`, and
 * runUntilAnswered() runs frames until enough URLs have an answer. Later tests switch the client
 * to followFrames(), where the frame in which an answer arrives is fixed.
 */
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <future>
#include <thread>

#include "engine/core/make.h"
#include "engine/files/disk.h"
#include "engine/net/http_client.h"
#include "engine/stage/director.h"
#include "server/http_server.h"

namespace engine {
namespace {

using server::Reply;

// The length is given because the text contains a zero byte, at which a plain C string would end.
const std::string kBytes("\x1f\x8b\0\r\n\xff", 6);  // starts like gzip data

/// Each path gets another kind of reply.
Reply replyTo(const server::Request& request) {
  const std::map<std::string, Reply> replies{
      {"/held", {.headers = {"X-Hold: 2.5"}}},
      {"/lost", {.headers = {"X-Hold: forever"}}},
      {"/slow", {.delay = .05}},
      {"/silent", {.delay = Reply::kNever}},
      {"/wrong", {.status = 404, .body = "none here"}},
      {"/cut", {.body = "half of it", .connectionFault = Reply::ConnectionFault::cut}},
      {"/nonsense", {.connectionFault = Reply::ConnectionFault::nonsense}},
  };
  // The query is dropped before the lookup, so "/silent?" gets the same reply as "/silent" but
  // remains a separate key in `answers`. Paths that aren't in the table, such as "/", get "good".
  const auto at = replies.find(request.path.substr(0, request.path.find('?')));
  return at == replies.end() ? Reply{.body = "good"} : at->second;
}

/// An address that never accepts connections.
class DeafHost {
 public:
  // The port is left at 0, so the system picks a free one and getsockname() reads it back for the
  // URL. With a backlog of 0, the one connection made here occupies the queue, and further callers
  // get no reply until their own timeout ends the attempt.
  DeafHost() {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    bind(listener_, plain, size);
    listen(listener_, 0);
    getsockname(listener_, plain, &size);
    connect(caller_, plain, size);  // fills the queue of the listening socket
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  }
  ~DeafHost() {
    close(caller_);
    close(listener_);
  }
  std::string url;

 private:
  const int listener_ = socket(AF_INET, SOCK_STREAM, 0), caller_ = socket(AF_INET, SOCK_STREAM, 0);
};

struct HttpTest : testing::Test {
  ~HttpTest() override { endFrame(); }

  // A URL that starts with "/" goes to the test's server, any other is used as it is. It must not
  // be empty, because front() is called on it. Sending the same URL twice overwrites the first
  // answer and counts once in runUntilAnswered().
  HttpRequest* send(const std::string& url, HttpRequest::Timeouts timeouts = {}) {
    auto* request = make<HttpRequest>(url.front() == '/' ? server.getUrl() + url : url);
    request->timeouts = timeouts;
    // `url` is captured by copy, as the handler runs in a later frame, when the caller's string
    // may be gone.
    request->onAnswer = [this, url](HttpRequest*, const HttpResponse& response) {
      answers[url] = response;
      order += url;
    };
    client->send(request);
    return request;
  }

  // `count` is the total since the start of the test, not the number of further answers. The
  // frames last 0 seconds, so no game time passes, and yield() lets other threads work. The loop
  // has no limit: if too few URLs are answered, the test hangs.
  void runUntilAnswered(size_t count) {
    while (answers.size() < count) {
      director().runFrame(0);
      std::this_thread::yield();
    }
  }

  server::HttpServer server{replyTo};
  Ref<HttpClient> client{new HttpClient};
  std::map<std::string, HttpResponse> answers;
  std::string order;
};

// The reply claims to be gzip but carries the 1,100,006 bytes of the request unchanged, so a
// client that unpacked it would fail or deliver something else. Some HTTP clients add an Expect
// header to bodies of this size, hence the check for it.
TEST_F(HttpTest, SendsAndReceivesAllParts) {
  server::Request got;
  server::HttpServer echo([&](const server::Request& request) {
    got = request;
    return Reply{.headers = {"Content-Encoding: gzip", "X-Empty: "}, .body = request.body};
  });
  // The extra field shows that the handler receives the very object that was sent, and not a copy
  // cut down to HttpRequest.
  struct Ask : HttpRequest {
    int errorCode = 7;
  };
  Ref<Ask> ask(make<Ask>(echo.getUrl() + "/game?a=1"));
  ask->method = HttpRequest::Method::post;
  ask->headers = {"Content-Type:application/json"};
  ask->body = kBytes + std::string(1'100'000, 'x');
  HttpResponse answer;
  const auto mainThread = std::this_thread::get_id();
  ask->onAnswer = [&](HttpRequest* request, const HttpResponse& response) {
    EXPECT_EQ(std::this_thread::get_id(), mainThread);
    EXPECT_EQ(static_cast<Ask*>(request)->errorCode, 7);
    answer = response;
  };
  client->send(ask);
  EXPECT_EQ(answer.status, 0) << "never inside the call";
  while (!answer.status) director().runFrame(0);

  EXPECT_EQ(got.method, "POST");
  EXPECT_EQ(got.path, "/game?a=1");
  EXPECT_EQ(got.headers["content-type"], "application/json");
  EXPECT_EQ(got.headers.count("accept-encoding") + got.headers.count("expect"), 0u);
  EXPECT_TRUE(got.body == ask->body);
  EXPECT_TRUE(answer.succeeded);
  EXPECT_EQ(answer.header("content-encoding"), "gzip");
  EXPECT_EQ(answer.header("X-Empty"), "");
  EXPECT_TRUE(answer.body == ask->body) << "as received";
}

// All requests are open at the same time. The URLs must differ, since the loop waits for as many
// keys in `answers` as there are cases. "/cut" delivers "half ", the first 5 of 10 characters, and
// still counts as failed although its status is 200.
TEST_F(HttpTest, EveryRequestEndsWithACall) {
  DeafHost deaf;
  struct {
    std::string url;
    bool succeeded;
    long status;
    std::string body;
    HttpRequest::Timeouts timeouts{};
  } cases[] = {{"/", true, 200, "good"},
               {"/slow", true, 200, ""},
               {"/wrong", false, 404, "none here"},
               {"/cut", false, 200, "half "},
               {"/nonsense", false, 0, ""},
               {"/silent", false, 0, "", {.read = .05}},
               {"/silent?", false, 0, "", {.total = .05}},
               {deaf.url, false, 0, "", {.connect = .05}},
               {"http://127.0.0.1:1/", false, 0, ""},
               {"file:///etc/hostname", false, 0, ""},
               {"http://", false, 0, ""}};
  for (auto& expected : cases) send(expected.url, expected.timeouts);
  runUntilAnswered(std::size(cases));
  for (auto& expected : cases) {
    const HttpResponse& answer = answers[expected.url];
    EXPECT_EQ(answer.succeeded, expected.succeeded) << expected.url;
    EXPECT_EQ(answer.status, expected.status) << expected.url;
    EXPECT_EQ(answer.body, expected.body) << expected.url;
    // A 404 is a failure with a complete answer, so `error` stays empty. It is filled only where
    // the transfer itself failed.
    EXPECT_EQ(answer.error.empty(), expected.succeeded || expected.status == 404) << expected.url;
  }
}

TEST_F(HttpTest, ClientHoldsARequestUntilItEnds) {
  // Weak references don't keep the requests alive. After endFrame() the client is what holds them,
  // until the answer was handled or close() is called.
  const Weak<HttpRequest> silent = send("/silent"), quick = send("/");
  endFrame();
  ASSERT_TRUE(silent && quick);
  runUntilAnswered(1);  // a slow request doesn't delay others
  EXPECT_TRUE(silent);
  EXPECT_FALSE(quick);
  client->close();
  EXPECT_FALSE(silent);
  director().runFrame(0);
  EXPECT_EQ(order, "/") << "what was open is dropped without a word";
}

TEST_F(HttpTest, RequestWaitsForTheDiskWriteItDependsOn) {
  // The write below waits for a promise that this same thread fulfils later, so it must not run
  // inside the call to write().
  disk().writeAtOnce(false);
  std::promise<void> diskIsReady;
  disk().write("payment", [&] { diskIsReady.get_future().wait(); });
  auto* purchase = make<HttpRequest>(server.getUrl());
  purchase->onAnswer = [&](HttpRequest*, const HttpResponse&) { answers["purchase"], order += "purchase"; };
  // getNewest() has to be called after the write was queued, as it then stands for "payment". The
  // request stays back until that write is done.
  client->send(purchase, disk().getNewest());
  send("/");
  runUntilAnswered(1);
  EXPECT_EQ(order, "/") << "others needn't wait";
  diskIsReady.set_value();
  runUntilAnswered(2);
  EXPECT_EQ(order, "/purchase");
  // The disk is shared with other tests, so the setting is put back.
  disk().writeAtOnce(true);
}

// The request that releases the client is sent first and therefore handled first. The second reply
// is due in the same frame but must not reach its handler any more, so `order` stays empty.
TEST_F(HttpTest, HandlerMayReleaseTheClient) {
  client->followFrames();  // both replies are then handled in the same frame
  auto* last = make<HttpRequest>(server.getUrl());
  last->onAnswer = [&](HttpRequest*, const HttpResponse&) { client = nullptr; };
  client->send(last);
  send("/");
  director().runFrame(0);
  director().runFrame(0);
  EXPECT_FALSE(client);
  EXPECT_EQ(order, "");
}

// Replies without an X-Hold header arrive in frame 1, however long the server takes. "/held" asks
// for 2.5 seconds, which are 2.5 × 30 = 75 frames. Requests that get no usable reply fail in frame
// 600, after 20 seconds of game time.
TEST_F(HttpTest, ScriptedRunsAreRepeatable) {
  struct {
    std::string url;
    int frame;
    bool succeeded;
    double patience = 5;
  } cases[] = {
      {"/", 1, true},      {"/slow", 1, true},    {"/wrong", 1, false},        {"http://127.0.0.1:1/", 1, false},
      {"/held", 75, true}, {"/lost", 600, false}, {"/silent", 600, false, .02}};
  for (auto& expected : cases) {
    // Set anew before each request, so that only "/silent" gets .02 instead of 5.
    client->followFrames(expected.patience);
    send(expected.url);
  }
  std::map<std::string, int> frames;
  for (int frame = 1; frame <= 600; ++frame) {
    director().runFrame(1.f / 30);
    // emplace() keeps an existing entry, so the first frame with the answer is recorded. A URL
    // that was never answered shows up as frame 0 below.
    for (auto& [url, answer] : answers) frames.emplace(url, frame);
  }
  for (auto& expected : cases) {
    EXPECT_EQ(frames[expected.url], expected.frame) << expected.url;
    EXPECT_EQ(answers[expected.url].succeeded, expected.succeeded) << expected.url;
  }
  EXPECT_EQ(order, "//slow/wronghttp://127.0.0.1:1//held/lost/silent") << "in order of sending";
}

}  // namespace
}  // namespace engine
