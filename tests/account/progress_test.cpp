#include <filesystem>

#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/windows/alert_layer.h"
#include "engine/platform/shell.h"
#include "tests/account/role_at_play.h"

namespace {

using G = QZGlobalManager;

constexpr int kPouch = 503101, kLevel = 700001;  // a new hero has one pouch

struct ProgressTest : RoleAtPlay {
  ProgressTest() {
    server.injectFault("lvlottery", {.reply = json(R"({"code":1000,"reward":[{"A2":503031,"A4":200}]})")});
  }

  void newHero() {
    login().createNewRole(1, "青云");
    runFrames(3);
  }
  /// Starts the game again without saving. Only data on the disk and on the server remains.
  void startAgain() {
    QZSaveLoadManager::purgeSharedManager();
    game().setStateForcely(G::STATE_LOGIN);
    leave();
    comeBack();
    runFrames(3);
  }
};

TEST_F(ProgressTest, CrashLosesTwentySecondsAtMost) {
  bag().addSpirit(70);
  stage.play(21);
  startAgain();
  EXPECT_EQ(bag().getSpirit(), 1070);
}

TEST_F(ProgressTest, VictoryIsKeptWithoutAReply) {
  server.injectFault("lvvictory", {.reply = json("{}"), .status = 500});
  levels().passSubLevel(kLevel, 2);
  levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON});
  runFrames(1);
  startAgain();
  EXPECT_EQ(levels().getSubLevelStarsCount(kLevel), 2u);
}

/// An app in which another account is signed in.
struct OtherAccount : Shell {
  OtherAccount() { Shell::use(this); }
  ~OtherAccount() override { Shell::use(nullptr); }
  std::optional<ShellValue> call(const ShellMethod& method, const ShellValues&) override {
    return method.name == "getSDKUserID" ? ShellValue("another") : ShellValue();
  }
};

TEST_F(ProgressTest, ProgressSurvivesMaintenanceAndAnotherAccountsSignIn) {
  stage.go(G::STATE_TO_TOWN);
  bag().addItemToBag(kPouch, 3u);
  const auto items = bag().getOwnedItems().size();
  server.injectFault("", {.reply = json(R"({"code":1101,"errorMsg":"服务器维护中"})")});
  saves().sendUserDataToServer({});
  runFrames(1);
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));  // the last upload is refused, too
  runFrames(2);
  EXPECT_EQ(game().getState(), G::STATE_START_UP_AGAIN);

  server.clearFaults();
  game().setState(G::STATE_LOGIN);
  {
    const OtherAccount shell;
    login().signInWithPlatform();
    events().post("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL");
    runFrames(3);
    EXPECT_EQ(login().getAccountId(), "another");
    newHero();
    bag().addSpirit(5);
    natives().call("nativeOrwenUserAccountLogout");  // in the platform's own window
    runFrames(1);
    EXPECT_EQ(game().getState(), G::STATE_LOGIN);
    EXPECT_FALSE(login().isSignedIn());
  }
  login().signInAsGuest();
  runFrames(5);
  EXPECT_EQ(bag().getOwnedItems().size(), items);
  EXPECT_EQ(bag().anyItemByDataID(kPouch)->getAmount(), 4u);
  EXPECT_EQ(bag().getSpirit(), 1000);
}

TEST_F(ProgressTest, OkInTheAlertRepeatsARefusedUpload) {
  stage.go(G::STATE_TO_TOWN);
  bag().addSpirit(70);
  server.injectFault("savedata", {.reply = json(R"({"code":1001,"errorMsg":"服务器繁忙"})"), .times = 2});
  events().observe(stage.running(), "SAVED", [](Object* error) {
    if (error) game().showErrorAlert(static_cast<QZError*>(error), true, G::ALERT_OK_CANCEL);
  });
  saves().sendUserDataToServer("SAVED");
  runFrames(2);
  for (const bool saved : {false, true}) {
    EXPECT_NE(saves().getSaveFlag(), 0);
    EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
    runFrames(3);
    EXPECT_EQ(saves().getSaveFlag() == 0, saved);
  }
  EXPECT_EQ(server.receivedRequests("savedata").back()["savedata"]["bag"]["spiritcount"], 1070);
}

/// The server has bound the guest's role to an account of the channel platform, but the reply got lost.
TEST_F(ProgressTest, RoleIsFoundAfterALostReplyToTheBinding) {
  struct Channel : Shell {
    Channel() { Shell::use(this); }
    ~Channel() override { Shell::use(nullptr); }
    std::optional<ShellValue> call(const ShellMethod& method, const ShellValues&) override {
      if (method.name == "getCorpUDID") return std::nullopt;
      return method.name == "getSDKUserID" ? ShellValue("c1") : ShellValue();
    }
  } const channel;
  const int rid = saves().getCurrentNumRid();
  int reason = 0;
  server.injectFault("bindguest", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  EXPECT_TRUE(login().requestToBindGuest("c1", "云游者", reason));
  runFrames(3);
  startAgain();
  events().post("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL");
  runFrames(5);
  EXPECT_EQ(saves().getCurrentNumRid(), rid);
}

/// Different servers use the same role ids. So progress must not reach another server's role with the same id.
TEST_F(ProgressTest, ProgressOnlyGoesToTheRolesServer) {
  saves().sendUserDataToServer({});
  runFrames(3);
  const size_t saved = server.receivedRequests("savedata").size();
  game().setStateForcely(G::STATE_LOGIN);  // after an error, without signing out
  bag().addSpirit(70);
  login().chooseServer(2);
  login().signInAsGuest();
  runFrames(5);
  EXPECT_EQ(server.receivedRequests("savedata").size(), saved);
  login().chooseServer(0);
  login().signInAsGuest();
  runFrames(5);
  EXPECT_EQ(bag().getSpirit(), 1070);
}

/// The server's reply is older than the last change.
TEST_F(ProgressTest, LateReplyRevertsNothing) {
  levels().passSubLevel(kLevel, 1);
  Json::Value late = json(R"({"code":1000,"itemlimit":[]})");
  late["level"] = levels().serializedJsonValue();
  server.injectFault("savedata", {.reply = late, .hold = "1", .times = 1});
  saves().sendUserDataToServer({});
  runFrames(2);
  levels().passSubLevel(kLevel + 1, 2);
  const Ref<QZItem> lent = createItemByJson(json(R"({"A2":511201,"A5":1000000001,"AU":4000000000})"));
  EXPECT_TRUE(bag().addItemToBagForcely(lent));
  QZBagManager::sharedManager()->openGiftPacks(502400, 1);  // this request contains all changes
  runFrames(60);
  EXPECT_EQ(levels().getSubLevelStarsCount(kLevel + 1), 2u);
  EXPECT_TRUE(bag().containsItem(lent));
}

/// A device can have old data that it has already sent, if its disk was full or a backup was restored.
TEST_F(ProgressTest, OldUnsentDataNeverReplacesNewerProgress) {
  const auto file = folder.folder + "savedata.dat", kept = folder.folder + "kept";
  bag().addSpirit(5);
  saves().keepUnsentUserData();
  std::filesystem::copy_file(file, kept);
  bag().addSpirit(100);
  saves().sendUserDataToServer({});
  runFrames(3);
  QZSaveLoadManager::purgeSharedManager();
  std::filesystem::rename(kept, file);
  startAgain();
  EXPECT_EQ(bag().getSpirit(), 1105);
}

/// The player can try again, and the damaged data is never saved.
TEST_F(ProgressTest, IncompleteRoleDataIsNotPlayed) {
  bag().addSpirit(70);
  levels().passSubLevel(kLevel, 2);
  const auto items = bag().getOwnedItems().size();
  saves().setSaveFlagCluster(-1);
  saves().sendUserDataToServer({});
  runFrames(3);
  const std::pair<const char*, const char*> faults[] = {
      {"bag", "null"},          {"bag", "[]"},        {"role", "null"},         {"player", "{}"},
      {"pet", "null"},          {"level", "{}"},      {"level", "null"},        {"bag.spiritcount", "{}"},
      {"bag.bagsize", "\"?\""}, {"bag.item", "null"}, {"role.rolelv", "\"?\""}, {"role.roleskill", "null"}};
  for (const auto& [part, comes] : faults) {
    SCOPED_TRACE(std::string(part) + ": " + comes);
    server.injectFault("roledata", {.spoil =
                                        [part = std::string(part), comes = json(comes)](Json::Value& reply) {
                                          Json::Value& data = reply["savedata"];
                                          const size_t point = part.find('.');
                                          Json::Value& within = point == part.npos ? data : data[part.substr(0, point)];
                                          const std::string name = part.substr(point + 1);
                                          comes.isNull() ? void(within.removeMember(name)) : void(within[name] = comes);
                                        },
                                    .times = 1});
    startAgain();
    EXPECT_EQ(game().getState(), G::STATE_LOGIN);
    comeBack();
    EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
    EXPECT_EQ(bag().getSpirit(), 1070);
    EXPECT_EQ(bag().getOwnedItems().size(), items);
    EXPECT_EQ(levels().getSubLevelStarsCount(kLevel), 2u);
  }
}

/// The next upload gives the data the newer kind of revision. From then on, missing members count as damage.
TEST_F(ProgressTest, NextUploadCompletesDataOfAnEarlierVersion) {
  server.injectFault("roledata", {.spoil =
                                      [](Json::Value& reply) {
                                        reply["savedata"]["revision"] = 5;
                                        reply["savedata"]["role"].removeMember("roleskill");
                                      },
                                  .times = 1});
  startAgain();
  EXPECT_EQ(game().getState(), G::STATE_TO_TOWN);
  bag().addSpirit(70);
  saves().sendUserDataToServer({});
  runFrames(3);
  EXPECT_TRUE(server.receivedRequests("savedata").back()["savedata"]["role"]["roleskill"].isObject());
}

TEST_F(ProgressTest, DataMissingInAReplyIsKept) {
  levels().passSubLevel(kLevel, 2);
  bag().setBagSize(120);
  server.injectFault("savedata", {.reply = json(R"({"code": 1000, "level": {}})"), .times = 1});
  saves().setSaveFlagCluster(-1);
  saves().sendUserDataToServer({});
  runFrames(3);
  EXPECT_TRUE(levels().isSubLevelPassed(kLevel));
  saves().setSaveFlagCluster(-1);
  saves().sendUserDataToServer({});
  runFrames(3);
  server.injectFault("roledata", {.spoil = [](Json::Value& reply) { reply.removeMember("saveversion"); }});
  startAgain();
  EXPECT_TRUE(levels().isSubLevelPassed(kLevel));
  EXPECT_EQ(bag().getBagSize(), 120u);
}

/// During a maintenance with a full disk, nothing can be saved. Then the progress stays in memory until the next
/// sign-in.
TEST_F(ProgressTest, DataThatCouldntBeSavedStaysInMemory) {
  std::filesystem::remove(folder.folder + "savedata.dat");
  std::filesystem::create_directory(folder.folder + "savedata.dat");
  bag().addSpirit(77);
  saves().clearUserdata(true);
  EXPECT_TRUE(saves().loadBaseData());
  login().start(false);
  runFrames(9);
  EXPECT_EQ(bag().getSpirit(), 1077);
}

/// The game is interrupted while the player chooses a prize card.
TEST_F(ProgressTest, PrizeIsGivenAfterAnInterruption) {
  const auto has = [] { return bag().getSpirit() + bag().getAura() + player().getPoints(); };
  const auto had = has();
  server.clearFaults();
  levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON, .entryTime = 7});
  runFrames(3);
  EXPECT_GT(levels().getCountOfCurrentLevelPassedGiftItem(), 0);
  game().pause();
  startAgain();
  EXPECT_EQ(has(), had);
  for (int visit = 0; visit < 2; ++visit) {
    pendingTransactions().fetch();
    runFrames(3);
    EXPECT_EQ(server.receivedRequests("lvlottery").size(), 1u);
  }
  EXPECT_TRUE(has() > had || bag().containsItem(515026));
}

TEST_F(ProgressTest, PrizeIsGivenWithoutTheResultScreen) {
  levels().levelWon(kLevel, 7);
  game().pause();
  startAgain();
  EXPECT_TRUE(levels().isSubLevelPassed(kLevel));
  pendingTransactions().fetch();
  runFrames(9);
  EXPECT_EQ(bag().getSpirit(), 1200);
  EXPECT_TRUE(pendingTransactions().empty());
}

/// Replaces the prize in a reply with 100 spirit.
const server::Fault kSpirit{.spoil = [](Json::Value& reply) {
  if (reply.isMember("reward")) reply["reward"] = json(R"([{"A2":503031,"A4":100}])");
}};
const server::Fault kAnswerLost{.connectionFault = server::Reply::ConnectionFault::cut, .times = 1};

/// The reply to the victory gets lost, or the reply to the prize card.
TEST_F(ProgressTest, PrizeIsGivenOnceDespiteLostReplies) {
  long entry = 7;
  for (const char* request : {"lvvictory", "lvlottery"})
    for (const bool dies : {false, true}) {
      SCOPED_TRACE(std::string(request) + (dies ? ", then the game ends" : ""));
      const long long had = bag().getSpirit();
      server.clearFaults();
      server.injectFault(request, kAnswerLost);
      levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON, .entryTime = entry++});
      runFrames(3);
      if (levels().getCountOfCurrentLevelPassedGiftItem()) levels().requestToLotteryLevelPassedCard(kLevel);
      runFrames(3);
      EXPECT_EQ(bag().getSpirit(), had);
      server.injectFault("lvlottery", kSpirit);
      if (dies) startAgain();
      pendingTransactions().fetch();
      pendingTransactions().fetch();  // the player enters a town twice before the first reply
      runFrames(9);
      EXPECT_EQ(bag().getSpirit(), had + 100);
      saves().sendUserDataToServer({});
      runFrames(3);
      startAgain();
      EXPECT_EQ(bag().getSpirit(), had + 100);
    }
}

/// The server would refuse the prize, since it doesn't know of the victory yet.
TEST_F(ProgressTest, PrizeWaitsForTheReportOfItsVictory) {
  server.clearFaults();
  server.injectFault("lvlottery", kSpirit);
  server.injectFault("lvvictory", {.reply = json("{}"), .status = 500, .times = 1});
  levels().levelWon(kLevel, 7);
  for (const int got : {0, 100}) {
    pendingTransactions().fetch();
    runFrames(9);
    EXPECT_EQ(bag().getSpirit(), 1000 + got);
  }
}

/// Two victories get no reply. The server has only received one of them.
TEST_F(ProgressTest, TwoOpenPrizesAreBothGiven) {
  server.clearFaults();
  server.injectFault("lvlottery", kSpirit);
  long entry = 7;
  for (const auto& lost : {kAnswerLost, server::Fault{.reply = json("{}"), .status = 500, .times = 1}}) {
    server.injectFault("lvvictory", lost);
    levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON, .entryTime = entry++});
    runFrames(3);
    EXPECT_EQ(levels().getCountOfCurrentLevelPassedGiftItem(), 0);
  }
  for (int visit = 0; visit < 2; ++visit) {
    pendingTransactions().fetch();
    runFrames(12);
    EXPECT_EQ(bag().getSpirit(), 1200);
    EXPECT_TRUE(pendingTransactions().empty());
    startAgain();
  }
}

TEST_F(ProgressTest, ChangesDuringAFailedUploadAreKept) {
  bag().addSpirit(1);
  server.injectFault("savedata", {.status = 500, .hold = "0.5", .times = 1});
  saves().sendUserDataToServer({});
  runFrames(3);
  bag().addGhostCoin(5);
  runFrames(20);
  startAgain();
  EXPECT_EQ(bag().getSpirit(), 1001);
  EXPECT_EQ(bag().getGhostCoin(), 5);
}

/// The server stores the points, including those from prize cards.
TEST_F(ProgressTest, PointsFromAPrizeAreKept) {
  server.clearFaults();
  levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON, .entryTime = 7});
  runFrames(3);
  for (int card = 0; card < 4; ++card) levels().discardCard(card);
  levels().requestToLotteryLevelPassedCard(kLevel);
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 1000 - 600 + 5);
  startAgain();
  EXPECT_EQ(player().getPoints(), 1000 - 600 + 5);
}

TEST_F(ProgressTest, LevelEntryIsPaidOnceDespiteALostReply) {
  constexpr int kDear = 700003;
  server.give(json(R"({"entryprices": {"700003": 10}})"));
  stage.go(G::STATE_TO_TOWN);
  levels().passSubLevel(kDear - 1, 1);
  const auto enter = [&] {
    levels().enterLevel(kDear, 1, levels().getPreferredLevelEnterMode(kDear));
    runFrames(3);
  };
  enter();
  server.injectFault("levelenter", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(3);
  EXPECT_EQ(game().getState(), G::STATE_TOWN);
  enter();
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(3);
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
  startAgain();
  EXPECT_EQ(player().getPoints(), 990);
}

TEST_F(ProgressTest, PaidLevelEntryStaysValidAfterARestart) {
  constexpr int kDear = 700003;
  server.give(json(R"({"entryprices": {"700003": 10}})"));
  stage.go(G::STATE_TO_TOWN);
  levels().passSubLevel(kDear - 1, 1);
  const auto enter = [] {
    levels().enterLevel(kDear, 1, levels().getPreferredLevelEnterMode(kDear));
    runFrames(3);
  };
  enter();
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(3);
  const long left = player().getPoints();
  EXPECT_LT(left, 1000);
  game().pause();
  startAgain();
  stage.go(G::STATE_TO_TOWN);
  enter();
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
  EXPECT_EQ(player().getPoints(), left);
}

}  // namespace
