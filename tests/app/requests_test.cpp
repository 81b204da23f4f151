/*
 * Tests the way of a request from sending to its reply, error or kick-out. The fixture stands in
 * the town, lets the game observe events and logs the events that follow, so said() shows both
 * these and the calls to the fake neighbours in their order. Faults injected into the test server
 * decide how the "point" action is answered, and runFrames or play lets the reply arrive. The
 * later tests cover alerts, save flags, uploads and kick-outs, where the state must wait for the
 * player's tap.
 */
#include "Classes/ui/shields/waiting_layer.h"
#include "Classes/ui/windows/blue_alert_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "tests/app/neighbours.h"
#include "tests/app/stage.h"
#include "tests/net/play.h"

namespace {

using G = QZGlobalManager;
using server::Fault;

struct RequestsTest : ServerTest, FakeStage, FakeNeighbours {
  RequestsTest() {
    go(G::STATE_TO_TOWN);
    game().observeEvents();
    for (auto event : {QZ_EVENT_REQUEST_DATA_GOTTEN.text, QZ_EVENT_GO_ON})
      events().observe(listener, event, [this, event](Object* payload) {
        log += (log.empty() ? "" : ", ") + std::string(event);
        // An error is logged with its code, as in "GO_ON:1001"; another payload leaves just the
        // event's name.
        if (auto* error = dynamic_cast<QZError*>(payload)) log += ":" + std::to_string(error->getActionErrorCode());
      });
    // Drops what entering the town logged on the stage and in the neighbours.
    done();
    said();
  }
  void send(std::string_view tag, QZErrorHandler* handler = nullptr) {
    QZNetWorkManager::sharedManager()->sendJsonValueWithAction(QZ_ACTION_POINT, {}, {}, tag, handler);
  }
  // Sends one request under the given fault and returns what its reply caused. A default fault
  // stands for a normal reply.
  std::string ask(Fault fault) {
    server.injectFault("point", fault);
    send("REQUEST_TEST");
    runFrames(1);
    return said();
  }
  static Fault code(int number) {
    Fault fault;
    fault.reply = Json::Value();
    (*fault.reply)["code"] = number;
    return fault;
  }

  // Members are initialised before the constructor's body, so the listener exists when the events
  // are observed.
  Ref<Object> listener = box(0);
};

// Claims every error by returning true and writes down what it was told: codes from the first
// stage, the chosen option from the second.
struct Handler : Object, QZErrorHandler {
  bool prophaseHandleAllError(const QZError* error) override {
    heard += std::to_string(error->getActionErrorCode()) + " ";
    return true;
  }
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError*) override {
    heard += "option " + std::to_string(option.getOption());
    return true;
  }
  std::string heard;
};

TEST_F(RequestsTest, RepliesReachTheManagersAndErrorsTheirHandler) {
  EXPECT_EQ(ask({}), "REQUEST_DATA_GOTTEN");
  EXPECT_EQ(ask(code(1001)), "GO_ON:1001");
  Ref<Handler> handler(new Handler);
  send("REQUEST_OTHER", handler);
  runFrames(1);
  // The handler took the error, so no GO_ON event follows.
  EXPECT_EQ(said(), "");
  EXPECT_EQ(handler->heard, "1001 ");
}

TEST_F(RequestsTest, WaitingIndicatorEndsWithoutTheSender) {
  server.injectFault("point", code(1001));
  // The temporary reference ends with this statement, before the reply arrives. The error must
  // then take the usual way and post GO_ON, or the indicator would stay.
  send("REQUEST_TEST", Ref<Handler>(new Handler));
  runFrames(1);
  EXPECT_EQ(said(), "GO_ON:1001");
}

TEST_F(RequestsTest, OpenRequestsStillCountAfterANewStartUp) {
  server.injectFault("point", {.hold = "1"});
  send("REQUEST_TEST");
  game().startUp();
  // A new start-up must not reset the count, since the held reply still arrives and lowers it from
  // 1 to 0.
  EXPECT_EQ(game().getRequestWaitingResponeCnt(), 1);
  play(1.5f);
  EXPECT_EQ(game().getRequestWaitingResponeCnt(), 0);
}

TEST_F(RequestsTest, WaitingIndicatorTimesOutWithoutOpenRequests) {
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  // An open request holds the timeout back: nothing happens in 45 s. Once the count is 0, the
  // event comes between 25 and 35 s later, with error code 0 and only once.
  game().setRequestWaitingResponeCnt(1);
  play(45);
  EXPECT_EQ(said(), "");
  game().setRequestWaitingResponeCnt(0);
  play(25);
  EXPECT_EQ(said(), "");
  play(10);
  EXPECT_EQ(said(), "GO_ON:0");
  EXPECT_FALSE(QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON));
  play(45);
  EXPECT_EQ(said(), "");
}

TEST_F(RequestsTest, LastRequestIsStoredUntilItsReply) {
  server.injectFault("point", {.status = 500});
  send("REQUEST_CLAIM");
  runFrames(1);
  // A reply to another request must leave the stored one alone.
  post(QZ_EVENT_REQUEST_DATA_HANDLED, make<QZNetWorkResponse>(true, "REQUEST_OTHER"));
  EXPECT_EQ(cache["requesttag"], "REQUEST_CLAIM");
  server.clearFaults();
  // The stored request is sent again; its successful reply empties the cache, so the next call has
  // nothing to send.
  EXPECT_TRUE(game().trySendCache(false));
  runFrames(1);
  EXPECT_TRUE(cache.isNull());
  EXPECT_FALSE(game().trySendCache(false));

  send("REQUEST_CLAIM");
  go(G::STATE_TO_BATTLE);
  send("REQUEST_CLAIM");
  // In a battle the stored request is held back unless the argument is true.
  EXPECT_FALSE(game().trySendCache(false));
  EXPECT_TRUE(game().trySendCache(true));
}

TEST_F(RequestsTest, ErrorHandlersGetThePlayersChoice) {
  // Confirming gives option 1, cancelling option 2. Closing an alert that has only an OK button
  // counts as cancelling. In the login state the buttons have the tags of the blue alert.
  const struct {
    G::GLOBAL_STATE state;
    G::ErrorAlertType type;
    int button;
    const char* heard;
  } cases[] = {{G::STATE_TOWN, G::ALERT_OK_CANCEL, QZAlertLayer::TAG_OK, "option 1"},
               {G::STATE_TOWN, G::ALERT_OK_CANCEL, QZAlertLayer::TAG_CANCEL, "option 2"},
               {G::STATE_TOWN, G::ALERT_OK, QZAlertLayer::TAG_CLOSE, "option 2"},
               {G::STATE_LOGIN, G::ALERT_OK_CANCEL, QZBlueAlertLayer::kConfirmTag, "option 1"},
               {G::STATE_LOGIN, G::ALERT_OK_CANCEL, QZBlueAlertLayer::kCancelTag, "option 2"}};
  Ref<Handler> handler(new Handler);
  game().registerErrorHandler("REQUEST_TEST", handler);
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.heard);
    game().setState(expected.state);
    play(1.5f);
    handler->heard.clear();
    game().showErrorAlert(make<QZError>(QZError::ERROR_ACTION, "REQUEST_TEST", "失败"), true, expected.type);
    EXPECT_TRUE(tapButton(expected.button));
    play(.5f);
    EXPECT_EQ(handler->heard, expected.heard);
  }
}

TEST_F(RequestsTest, ChangesAreMarkedToBeSaved) {
  const std::pair<Event<>, int> cases[] = {{QZ_EVENT_ITEM_ADDED, SAVE_BAG},
                                           {QZ_EVENT_EQUIP_UNLOADING, SAVE_BAG},
                                           {QZ_EVENT_ROLE_SKILL_CHANGED, SAVE_ROLE},
                                           {QZ_EVENT_PET_INFO_CHANGED, SAVE_PETS}};
  for (auto [event, flag] : cases) {
    // Flags are only ever added, so a flag left by the previous event would hide a missing one.
    flags = 0;
    post(event);
    EXPECT_EQ(flags, flag) << event.text;
  }
}

TEST_F(RequestsTest, RequestedUploadHappensOnce) {
  flags = SAVE_BAG;
  // Unsaved data alone isn't enough. The upload must be requested first, and the first successful
  // call uses the request up.
  EXPECT_FALSE(game().tryCommitUserDataOnScene(running(), "X"));
  game().needCommitUserData(true);
  EXPECT_TRUE(game().tryCommitUserDataOnScene(running(), "X"));
  EXPECT_FALSE(game().tryCommitUserDataOnScene(running(), "X"));
  EXPECT_EQ(said(), "upload");
  EXPECT_TRUE(QZWaitingLayer::isWaitingFor("X"));
}

// --- Kick-outs

TEST_F(RequestsTest, KickOutEndsAllWaitingIndicators) {
  // The error reply ends both indicators at once, then the state waits for the tap on OK. 1010 and
  // 1105 log out to the login scene, even with unsaved data. 1101 starts the game again, after an
  // upload if there is something to save.
  const struct {
    int code, flags;
    G::GLOBAL_STATE end;
    const char *first, *then;
  } cases[] = {
      {1010, SAVE_BAG, G::STATE_LOGIN, "BOARD, GO_ON:1010", "GO_ON, logout"},
      {1105, 0, G::STATE_LOGIN, "BOARD, GO_ON:1105", "GO_ON, logout"},
      {1101, 0, G::STATE_START_UP_AGAIN, "BOARD, GO_ON:1101", "GO_ON"},
      {1101, SAVE_BAG, G::STATE_START_UP_AGAIN, "BOARD, GO_ON:1101", "upload, GO_ON"},
  };
  // Adds no separator, so the expected texts rely on BOARD being the first word in the log.
  events().observe(listener, "BOARD", [this](Object*) { log += "BOARD"; });
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.code);
    go(G::STATE_TO_TOWN);
    flags = expected.flags;
    waitingEvent = "BOARD";
    for (const char* event : {"BOARD", "GO_ON"}) game().startWaitingUntilEventCome(event);
    EXPECT_EQ(ask(code(expected.code)), expected.first);
    EXPECT_TRUE(game().isGoingToBeKickedOut());
    EXPECT_EQ(game().getState(), G::STATE_TOWN);
    EXPECT_TRUE(tapButton(QZAlertLayer::TAG_OK)) << "a waiting indicator blocks the alert";
    // With unsaved data the restart waits for the end of the upload, which the test has to report
    // itself.
    if (expected.code == 1101 && flags) events().post(QZ_EVENT_ROLEDATA_UPLOADED);
    EXPECT_EQ(said(), expected.then);
    EXPECT_EQ(game().getState(), expected.end);
    EXPECT_FALSE(game().isGoingToBeKickedOut());
  }
}

TEST_F(RequestsTest, NoSceneChangeDuringTheKickOutAlert) {
  game().setState(G::STATE_TO_WORLD_MAP);
  play(1.5f);
  ask(code(1010));
  // The map has finished loading, but the open alert must keep it off the stage. Pausing and
  // resuming must not get round that either.
  next()->tell(100);
  EXPECT_EQ(game().getState(), G::STATE_TO_WORLD_MAP);
  game().pause();
  game().resume();
  EXPECT_EQ(game().getState(), G::STATE_TO_WORLD_MAP);
  tapButton(QZAlertLayer::TAG_OK);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
}

TEST_F(RequestsTest, KickOutAlertIsShownOnceForTwoReplies) {
  const std::pair<int, G::GLOBAL_STATE> cases[] = {{1105, G::STATE_LOGIN}, {1101, G::STATE_START_UP_AGAIN}};
  for (const auto& [why, end] : cases) {
    SCOPED_TRACE(why);
    go(G::STATE_TO_TOWN);
    flags = SAVE_BAG;
    ask(code(why)), ask(code(why));
    EXPECT_TRUE(game().isGoingToBeKickedOut()) << "the alert is still open";
    tapButton(QZAlertLayer::TAG_OK);
    // After the tap only 1101 is still under way, as it waits for its upload. Another error reply
    // in that time must not disturb the ending.
    if (game().isGoingToBeKickedOut()) ask(code(why)), events().post(QZ_EVENT_ROLEDATA_UPLOADED);
    EXPECT_EQ(game().getState(), end);
  }
}

}  // namespace
