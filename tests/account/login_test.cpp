/*
 * Plays the way from the title screen into the town against a test server: signing in, creating or
 * choosing a role, uploading kept progress and loading the role. Requests are only answered while
 * frames run, so each step is followed by some frames before its result is checked. Restarts drop
 * the managers and load again from the same folder, so only what was written there survives.
 * Injected faults replace single replies of the server to test the ways that lead back to the
 * title.
 */
#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/heroes/hero.h"
#include "engine/files/files.h"
#include "tests/app/stage.h"
#include "tests/folder.h"
#include "tests/net/play.h"

namespace {

using G = QZGlobalManager;

/// Starts on a new device, without any account.
struct LoginTest : ServerTest {
  // The path is set before anything is loaded, so the managers find an empty folder and not the
  // data of an earlier test.
  LoginTest() {
    files().setWritablePath(folder.folder);
    saves().loadBaseData();
    game().setState(G::STATE_LOGIN);
  }
  // The managers are shared by all tests, so they must not outlive this one. The folder and the
  // stage still exist here, as members are destroyed after this body.
  ~LoginTest() override {
    G::purgeSharedManager();
    QZSaveLoadManager::purgeSharedManager();
  }

  void makeHero() {
    login().signInAsGuest();
    runFrames(5);
    EXPECT_EQ(game().getState(), G::STATE_CREATE_ROLE);
    login().createNewRole(2, "青云");
    runFrames(5);
    EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
  }
  /// Starts the game again, as after a crash.
  void restart() {
    // Without the managers, all that is known about the account and the role has to come from the
    // folder.
    game().setState(G::STATE_LOGIN);
    QZSaveLoadManager::purgeSharedManager();
    QZLoginManager::purgeSharedManager();
    saves().loadBaseData();
  }
  Folder folder;
  FakeStage stage;
};

TEST_F(LoginTest, GuestGetsTheSameRoleAfterARestart) {
  makeHero();
  EXPECT_EQ(login().getCurrentRoleDataID(), 2);
  restart();
  EXPECT_TRUE(login().ifLocalVaildGuestLoginRecordExist());
  login().start(false);
  runFrames(5);
  EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
  EXPECT_EQ(login().getCurrentRoleName(), "青云");
  EXPECT_EQ(saves().getCurrentNumRid(), login().getRoles().at(0)->rid);
}

/// The title screen must show how the role has changed during the game.
TEST_F(LoginTest, TitleShowsTheCurrentRole) {
  makeHero();
  player().getHero()->setLevel(13);
  player().setCurrentRoleName("云游者");
  // Level, name and expiry are changed only in the running game; the title has to pick them up
  // without a new reply.
  login().setRoleExpiredTime(7);
  game().setState(G::STATE_LOGIN);
  login().start(true);
  runFrames(1);
  const RoleInfo& role = *login().findRoleOf(2);
  EXPECT_EQ(role.level, 13);
  EXPECT_EQ(role.name, "云游者");
  EXPECT_EQ(role.expire, 7);

  // Fails just once, so the second attempt below can load the role.
  server.injectFault("roledata", {.status = 500, .times = 1});
  login().enterWithRole(role.rid, G::STATE_TO_WORLD_MAP);
  runFrames(5);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  login().start(false);
  runFrames(5);
  EXPECT_EQ(game().getState(), G::STATE_TO_TOWN) << "the map was only the destination of the first attempt";
}

TEST_F(LoginTest, EachServerHasItsOwnLastRole) {
  makeHero();
  login().createNewRole(3, "晚钟");
  runFrames(5);
  const int first = login().getRoles().at(0)->rid, last = login().getRoles().at(1)->rid;
  EXPECT_EQ(login().getLastRole()->rid, last);
  login().chooseServer(2);
  EXPECT_EQ(login().getLastRole()->rid, first) << "no role was played on that server yet";
  saves().remember("rid", last);  // slot of earlier versions
  EXPECT_EQ(login().getLastRole()->rid, last);
}

TEST_F(LoginTest, UnsentProgressIsUploadedFirst) {
  // Progress is uploaded if the role wasn't played elsewhere since, or if it was kept in the newer
  // form. Older progress is dropped once another device has played the role.
  const struct {
    const char* device;  // on which the role was played last
    bool isOlder;        // kept by a version that counted all changes of a role in one number
    size_t uploads;
  } cases[] = {{"", true, 1}, {"another", true, 0}, {"another", false, 1}};
  makeHero();
  const int rid = saves().getCurrentNumRid();
  for (const auto& [device, isOlder, uploads] : cases) {
    SCOPED_TRACE(std::string(device) + (isOlder ? ", older" : ""));
    saves().setSaveFlag(SavedGame::SAVE_ROLE);
    saves().keepUnsentUserData();
    Json::Value kept = saves().getKeptUserData(rid);
    // This number is what marks the kept data as the older form.
    if (isOlder) kept["savedata"]["revision"] = 7;
    saves().remember("unsent/0/" + std::to_string(rid), kept);
    restart();
    // The reply is made by hand to choose the device that the server names as the last one.
    Json::Value reply = json(R"({"code":1000,"session":"s","roles":[{}]})");
    reply["roles"][0]["rid"] = rid;
    reply["roles"][0]["device"] = device;
    server.injectFault("register", {.reply = reply, .times = 1});
    // The server's list goes on through all cases, so only the difference counts.
    const size_t before = server.receivedRequests("savedata").size();
    login().start(false);
    // Takes more frames than a plain sign-in, as the upload comes before the role is loaded.
    runFrames(8);
    EXPECT_EQ(server.receivedRequests("savedata").size() - before, uploads);
    // Kept data is gone in each case, whether it was uploaded or dropped.
    EXPECT_TRUE(saves().getKeptUserData(rid).isNull());
    EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
  }
}

TEST_F(LoginTest, RefusedProgressIsKeptForTheNextSignIn) {
  makeHero();
  saves().setSaveFlag(SavedGame::SAVE_ROLE);
  saves().keepUnsentUserData();
  restart();
  // The server answers, but with an error code. That must not count as a successful upload.
  server.injectFault("savedata", {.reply = json(R"({"code":1001,"errorMsg":"服务器繁忙"})"), .times = 1});
  login().start(false);
  runFrames(6);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  // 1001 is the rid of the first role on a new server.
  EXPECT_FALSE(saves().getKeptUserData(1001).isNull());
  login().start(false);
  runFrames(8);
  EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
  EXPECT_TRUE(saves().getKeptUserData(1001).isNull());
  // The refused upload and the repeated one.
  EXPECT_EQ(server.receivedRequests("savedata").size(), 2u);
}

TEST_F(LoginTest, SigningOutWhileLoadingStaysAtTheTitle) {
  makeHero();
  saves().setSaveFlag(SavedGame::SAVE_ROLE);
  saves().keepUnsentUserData();
  // Each round signs out one frame later, so that every step of the sign-in is interrupted once.
  for (int frames = 0; frames < 7; ++frames) {  // at most until the role has loaded
    SCOPED_TRACE(frames);
    restart();
    login().start(false);
    runFrames(frames);
    // Noted before signing out: a player who is already in the town stays there, while a sign-in
    // under way must not bring him there afterwards.
    const bool arrived = game().getState() == G::STATE_TO_TOWN;
    login().logout();
    runFrames(5);
    EXPECT_EQ(game().getState(), arrived ? G::STATE_TO_TOWN : G::STATE_LOGIN);
    EXPECT_FALSE(login().isSignedIn());
    EXPECT_EQ(saves().getCurrentNumRid(), 0);
  }
}

TEST_F(LoginTest, DamagedRoleIsNeitherPlayedNorUploaded) {
  makeHero();
  restart();
  // Without `times` the fault lasts until it is cleared.
  server.injectFault("roledata", {.reply = json(R"({"code":1000,"savedata":{"player":"?"}})")});
  login().start(false);
  runFrames(5);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  // Even a request to upload everything must send nothing now, or the damaged role would replace
  // the good one on the server.
  saves().commitUserDataByTag(-1);
  runFrames(2);
  EXPECT_TRUE(server.receivedRequests("savedata").empty());
  server.clearFaults();
  login().start(false);
  runFrames(5);
  EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
}

TEST_F(LoginTest, InvalidRepliesLeadBackToTheTitle) {
  makeHero();
  // Both replies are valid JSON with a successful code, but have text where an object is expected.
  const struct {
    const char *action, *reply;
  } cases[] = {{"register", R"({"code":1000,"session":"s","roles":["?"]})"},
               {"roledata", R"({"code":1000,"savedata":{"player":{"drops":"?"}}})"}};
  for (const auto& [action, reply] : cases) {
    SCOPED_TRACE(reply);
    restart();
    server.injectFault(action, {.reply = json(reply)});
    login().start(false);
    runFrames(5);
    EXPECT_EQ(game().getState(), G::STATE_LOGIN);
    EXPECT_EQ(saves().getCurrentNumRid(), 0);
    server.clearFaults();
  }
}

TEST_F(LoginTest, UnknownHeroesAreSkipped) {
  // Heroes 51 and -3 are unknown. In the second list, hero 5 and the role without a `roleid`
  // remain, which makes two.
  const struct {
    const char* roles;
    size_t known;
  } cases[] = {{R"([{"rid":7,"roleid":51},{"rid":8,"roleid":-3}])", 0},
               {R"([{"rid":7,"roleid":51},{"rid":8,"roleid":5},{"rid":9}])", 2}};
  for (const auto& [roles, known] : cases) {
    Json::Value reply = json(R"({"code":1000,"session":"s"})");
    reply["roles"] = json(roles);
    server.injectFault("register", {.reply = reply});
    // Keeps the roles from being loaded, as only the list matters here.
    server.injectFault("roledata", {.status = 500});
    login().signInAsGuest();
    runFrames(3);
    EXPECT_EQ(login().getRoles().size(), known);
  }
}

TEST_F(LoginTest, ServersWithoutHttpsAreSkipped) {
  // Server 7 is dropped for its plain address. Server 8 has no address at all and stays, so it
  // becomes the first of the two.
  server.injectFault("serverinfo", {.reply = json(R"({"code":1000,"servers":[{"service":7,"url":"http://example.org"},
      {"service":8},{"service":9,"url":"https://example.org"}]})")});
  login().requestServerInfo();
  runFrames(2);
  ASSERT_EQ(login().getServers().size(), 2u);
  EXPECT_EQ(login().getServer()->service, 8);
}

TEST_F(LoginTest, GuestAccountCanBeBoundOnce) {
  int reason = 0;
  EXPECT_FALSE(login().requestToBindGuest("", "", reason));
  // The reasons are bits, so one call can report several at once.
  EXPECT_EQ(reason, 1 | 2 | 4);
  makeHero();
  // The delegate is a local object, so the reply has to arrive while it still exists.
  struct : QZGuestBindDelegate {
    void guestBindDone(const std::string& message) override { said = message; }
    std::string said;
  } board;
  login().setDelegateGusetBind(&board);
  EXPECT_TRUE(login().requestToBindGuest("c1", "云游者", reason));
  runFrames(2);
  EXPECT_EQ(board.said, "绑定成功");
  EXPECT_EQ(login().getAccountName(), "云游者");
  // The same call is refused now, with just one of the three reasons left.
  EXPECT_FALSE(login().requestToBindGuest("c1", "云游者", reason));
  EXPECT_EQ(reason, 1);
}

}  // namespace
