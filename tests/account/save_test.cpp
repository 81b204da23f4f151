/*
 * Checks how changed parts of a role's data travel between the game, a local file and a fake
 * server. Small stand-alone members register readers and writers for their parts, and the fixture
 * loads a role through them before each test. A test then changes a value, sets its save flag and
 * starts an upload, whose reply arrives only when frames run. The flags, the events in `said` and
 * the requests the server has received show the result. Tests of the local file drop the manager
 * and load it again, as a restart would.
 */
#include "Classes/account/player.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/game_events.h"
#include "Classes/net/common_fields.h"
#include "Classes/paying/prices.h"
#include "Classes/paying/store_manager.h"
#include "engine/files/files.h"
#include "tests/folder.h"
#include "tests/net/play.h"

namespace {

using server::Fault;

/// A fake manager's part of the saved data.
int coins = 0;
// The reader refuses text and negative numbers, which makes loading the whole role fail. The type
// is tested first, so "none" leaves `coins` as it was, but -1 would be stored before it is
// refused.
const RoleMember purse({.key = "purse",
                        .flag = SavedGame::SAVE_BAG,
                        .read = [](const Json::Value& json) { return json.isInt() && (coins = json.asInt()) >= 0; },
                        .write = [] { return Json::Value(coins); }});

/// A part that can also come with the reply to an upload.
int stars = 0;
// `renewed` lets the reply to an upload change this part too, so the reader runs again after each
// upload whose reply contains "stars".
const RoleMember progress({.key = "stars",
                           .flag = SavedGame::SAVE_LEVELS,
                           .read = [](const Json::Value& json) { return stars = json.asInt(), true; },
                           .write = [] { return Json::Value(stars); },
                           .renewed = true});
/// A part within another one.
Json::Value missions;
const RoleMember accepted({.key = "errands",
                           .within = "player",
                           .read = [](const Json::Value& json) { return missions = json, true; },
                           .write = [] { return missions; }});

struct SaveTest : ServerTest {
  SaveTest() {
    files().setWritablePath(folder.folder);
    // Uploads succeed by default. A test that needs another answer injects its own for "savedata".
    server.injectFault("savedata", {.reply = json(R"({"code":1000})")});
    for (const std::string event : {"A", "B", "ROLEDATA_UPLOADED"})
      events().observe(listener, event, [this, event](Object* payload) {
        // An event that carries an error is noted with "!", so "A! " means that the upload asked
        // for with event "A" has failed.
        const auto* error = dynamic_cast<QZError*>(payload);
        said += (error ? event + "!" : event) + " ";
      });
    // The test data has a part with a reader here ("purse") and others without one ("pet" and
    // "new").
    saves().analyzeAndApplyDataToGame(1001, json(R"({"savedata":{"purse":5,"pet":[{"dataid":210}],"new":7}})"));
  }
  ~SaveTest() override { QZSaveLoadManager::purgeSharedManager(); }

  /// Returns the data of the last upload, without the parts that `ofThisTest` removes.
  std::string sent() { return ofThisTest(server.receivedRequests("savedata").back()["savedata"]); }
  // Takes a copy, so the recorded request stays whole. The removed parts would otherwise get into
  // the exact comparisons of text.
  static std::string ofThisTest(Json::Value parts) {
    for (const char* others : {"player", "bag", "level", "stars", "deeds", "revision"}) parts.removeMember(others);
    return jsonText(parts);
  }

  Folder folder;
  Ref<Object> listener = box(0);
  std::string said;
};

TEST_F(SaveTest, UploadsChangedPartsAndUnknownOnes) {
  const struct {
    int flags;
    const char* sent;
  } cases[] = {
      {2, R"({"purse":5})"}, {4, R"({"pet":[{"dataid":210}]})"}, {-1, R"({"new":7,"pet":[{"dataid":210}],"purse":5})"}};
  // Flag 2 sends only the purse and 4 only the pets. "new" belongs to neither, so it goes along
  // only when -1 sets every bit.
  for (const auto& [flags, expected] : cases) {
    saves().commitUserDataByTag(flags);
    runFrames(1);
    EXPECT_EQ(sent(), expected);
    EXPECT_EQ(saves().getSaveFlag(), 0);
  }
}

TEST_F(SaveTest, ReplyDoesntRevertNewerProgress) {
  server.injectFault("savedata", {.reply = json(R"({"code":1000,"stars":7})")});
  for (const bool changesMeanwhile : {false, true}) {
    stars = 8;
    saves().commitUserDataByTag(SavedGame::SAVE_LEVELS);
    // The upload has left with 8 stars. Its reply says 7, which may replace the 8, but not the 9
    // earned since then. The flag set here is what marks the part as changed again.
    if (changesMeanwhile) stars = 9, saves().setSaveFlag(SavedGame::SAVE_LEVELS);
    runFrames(1);
    EXPECT_EQ(stars, changesMeanwhile ? 9 : 7);
    runFrames(1);
  }
}

TEST_F(SaveTest, DataOfANewerVersionIsSentBackUnchanged) {
  const Json::Value saved =
      json(R"({"player":{"guide":[900000],"wings":{"id":5},"errands":{"dali":[1]}}, "purse":5, "newest":[1,2]})");
  Json::Value reply;
  reply["savedata"] = saved;
  ASSERT_TRUE(saves().analyzeAndApplyDataToGame(1001, reply));
  EXPECT_EQ(jsonText(missions), R"({"dali":[1]})");
  // Only the part that has a writer may differ from what was loaded. Its neighbour "wings" within
  // "player" must survive the rewriting of "errands".
  missions = json(R"({"dali":[1,2]})");
  saves().commitUserDataByTag(-1);
  runFrames(1);
  const Json::Value sent = server.receivedRequests("savedata").back()["savedata"];
  EXPECT_EQ(sent["newest"], saved["newest"]);
  EXPECT_EQ(sent["player"]["wings"], saved["player"]["wings"]);
  EXPECT_EQ(sent["player"]["errands"], missions);
}

TEST_F(SaveTest, PricesAreOnlyReadWithTheirVersion) {
  const struct {
    const char* reply;
    int version, price;
  } cases[] = {{R"({"priceversion":3,"prices":{"20005":{"orignprice":90}}})", 3, 90},
               {R"({"priceversion":4})", 3, 90},
               {R"({"prices":{"20005":{"orignprice":95}}})", 3, 90},
               {R"({"priceversion":5,"prices":{"20005":{"orignprice":99,"currentprice":80}}})", 5, 80}};
  // The cases build on each other. Version 4 without prices leaves 3 and 90 in place, and so do
  // prices without a version. Only the last reply has both, and there the current price of 80 goes
  // before the original 99.
  for (const auto& [reply, version, price] : cases) {
    ReplyField::readAllOf(json(reply));
    EXPECT_EQ(getPriceVersion(), version) << reply;
    EXPECT_EQ(priceOf(20005), price) << reply;
  }
}

TEST_F(SaveTest, ChangesDuringAnUploadGoWithTheNextOne) {
  saves().setSaveFlagCluster(2 | 4);
  EXPECT_TRUE(saves().sendUserDataToServer("A"));
  coins = 6;
  saves().setSaveFlag(SavedGame::SAVE_BAG);
  // This is accepted while "A" is still on its way, but has to wait: the first frame finishes only
  // "A" and leaves flag 2 set for the new coins. The second frame sends them, with "B" as the
  // event.
  EXPECT_TRUE(saves().sendUserDataToServer("B"));
  runFrames(1);
  EXPECT_EQ(said, "A ROLEDATA_UPLOADED ");
  EXPECT_EQ(saves().getSaveFlag(), 2);
  runFrames(1);
  EXPECT_EQ(said, "A ROLEDATA_UPLOADED B ROLEDATA_UPLOADED ");
  EXPECT_EQ(sent(), R"({"purse":6})");
}

/// A slow upload may reach the server after a request with newer data.
TEST_F(SaveTest, DataOfASlowUploadIsSentAgain) {
  server.injectFault("savedata", {.reply = json(R"({"code":1000})"), .hold = "1", .times = 1});
  saves().commitUserDataByTag(SavedGame::SAVE_BAG);
  coins = 6;
  saves().setSaveFlag(SavedGame::SAVE_BAG);
  server.injectFault("buypurview", {.reply = json(R"({"code":1000})")});
  player().setPoints(100);
  store().requestToPurchase(QZStoreManager::RESET_SKILLS);
  runFrames(3);
  // The purchase carries the newer purse of 6 while the upload with 5 is still held back. Its
  // success must not clear the flag, because the older data could arrive last and overwrite the 6.
  EXPECT_EQ(server.receivedRequests("buypurview").back()["savedata"]["purse"], 6);
  EXPECT_TRUE(saves().getSaveFlag() & SavedGame::SAVE_BAG);
  runFrames(40);
  EXPECT_TRUE(saves().getSaveFlag() & SavedGame::SAVE_BAG) << "the server may have 5";
  // Only an upload that starts after the slow one has ended can prove that the server has the 6,
  // so only this one clears the flag.
  saves().sendUserDataToServer("A");
  runFrames(2);
  EXPECT_EQ(saves().getSaveFlag(), 0);
}

TEST_F(SaveTest, EveryUploadEndsWithItsEvent) {
  const struct {
    const char* what;
    Fault fault;
    const char* said;
    int left;  // save flags
  } cases[] = {{"well", {}, "A ROLEDATA_UPLOADED ", 0},
               {"refused", {.reply = json(R"({"code":1001})")}, "A! B! ROLEDATA_UPLOADED! ", 2},
               {"no answer", {.status = 500}, "A! B! ROLEDATA_UPLOADED! ", 2}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    said.clear();
    if (one.left) server.injectFault("savedata", one.fault);
    saves().setSaveFlag(SavedGame::SAVE_BAG);
    saves().sendUserDataToServer("A");
    // "B" is waiting for the upload of "A" when that fails. Both must hear of the error, followed
    // by a single ROLEDATA_UPLOADED, and flag 2 comes back so that the coins can be sent later.
    if (one.left) saves().sendUserDataToServer("B");
    runFrames(1);
    EXPECT_EQ(said, one.said);
    EXPECT_EQ(saves().getSaveFlag(), one.left);
  }
  saves().setSaveFlagCluster(0);
  said.clear();
  EXPECT_FALSE(saves().sendUserDataToServer("A")) << "nothing has changed";
  // Without changes there is no request to wait for. The caller's event comes at once, before any
  // frame has run, and without ROLEDATA_UPLOADED.
  EXPECT_EQ(said, "A ");
}

TEST_F(SaveTest, DamagedDataIsNeverUploaded) {
  EXPECT_FALSE(saves().analyzeAndApplyDataToGame(1002, json(R"({"savedata":{"purse":"none"}})")));
  // With no current role, even a commit of all parts has nothing to send. Otherwise the half-read
  // data could replace the good data on the server.
  EXPECT_EQ(saves().getCurrentNumRid(), 0);
  saves().commitUserDataByTag(-1);
  runFrames(1);
  EXPECT_TRUE(server.receivedRequests("savedata").empty());
}

TEST_F(SaveTest, ChangesStayOnTheDeviceUntilTheServerHasThem) {
  // Dropping the manager loses everything in memory, so what is found afterwards was read from the
  // file.
  const auto restart = [] {
    QZSaveLoadManager::purgeSharedManager();
    EXPECT_TRUE(saves().loadBaseData());
  };
  saves().loadBaseData();
  server.injectFault("savedata", {.status = 500});
  coins = 8;
  saves().setSaveFlag(SavedGame::SAVE_BAG);
  saves().sendUserDataToServer("A");
  restart();
  EXPECT_EQ(ofThisTest(saves().getKeptUserData(1001)["savedata"]), R"({"purse":8})");
  EXPECT_TRUE(saves().getKeptUserData(1002).isNull());
  saves().setServerID(2);
  EXPECT_TRUE(saves().getKeptUserData(1001).isNull()) << "a role with the same id on another server";
  saves().setServerID(0);

  server.clearFaults();
  // The restart has left the manager without a role. Loading it again makes the upload possible,
  // and the success of that upload removes the kept copy.
  saves().analyzeAndApplyDataToGame(1001, json(R"({"savedata":{"purse":8}})"));
  saves().commitUserDataByTag(2);
  runFrames(1);
  restart();
  EXPECT_TRUE(saves().getKeptUserData(1001).isNull());
}

TEST_F(SaveTest, InvalidLocalDataIsDropped) {
  const char* kText = R"({"account": 5, "unsent": [1], "cache": "?", "orders": {}, "rid": 1001})";
  std::ofstream(folder.folder + "savedata.dat", std::ios::binary) << *qzDesEncrypt(qzGetSK(), kText, DES_TEXT);
  EXPECT_TRUE(saves().loadBaseData());
  // Each of these slots holds a value of the wrong type and is dropped alone. Loading still
  // succeeds, and the valid "rid" next to them survives.
  for (const char* slot : {"account", "unsent", "cache", "orders"}) EXPECT_TRUE(saves().recall(slot).isNull()) << slot;
  EXPECT_EQ(saves().recall("rid"), 1001);
  EXPECT_TRUE(saves().getKeptUserData(1001).isNull());
}

TEST_F(SaveTest, UnsentDataOfAnEarlierVersionIsRead) {
  // The entry has no "savedata" and its "rid" is text, yet it must be returned as it is.
  const char* kText = R"({"unsent": {"0/1001": {"rid": "1001"}}})";
  std::ofstream(folder.folder + "savedata.dat", std::ios::binary) << *qzDesEncrypt(qzGetSK(), kText, DES_TEXT);
  EXPECT_TRUE(saves().loadBaseData());
  EXPECT_EQ(saves().getKeptUserData(1001)["rid"], "1001");
}

TEST_F(SaveTest, DamagedFileIsRenamedAndKept) {
  saves().saveToCache("request");
  saves().flush();
  QZSaveLoadManager::purgeSharedManager();
  // Replaces the valid file that `flush` has just written with one that can't be decrypted.
  std::ofstream(folder.folder + "savedata.dat") << "cut";
  EXPECT_FALSE(saves().loadBaseData());
  EXPECT_TRUE(saves().getCache().isNull());
  EXPECT_TRUE(std::filesystem::exists(folder.folder + "savedata.dat.damaged"));
}

}  // namespace
