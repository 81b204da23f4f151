// Entering and leaving levels, and the player's progress on the next day.
#include "Classes/account/player.h"
#include "Classes/data/items/item_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/normal_spot_info.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/item_ids.h"
#include "Classes/paying/prices.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/objects/game_obj.h"
#include "server/action.h"
#include "server/tables.h"
#include "tests/account/role_at_play.h"

namespace {

using G = QZGlobalManager;
using server::Fault;

// Takes the player through entering, leaving and winning levels, and checks what is paid, kept or
// reported when the server refuses, fails or stays silent. A typical test calls enterLevel(), runs
// frames until the reply has been handled, and reads the game state, the last tip or the bag;
// leaveLevel() then sends the report. Faults are injected per action, and leave() with comeBack()
// shows what the server has really saved. Two tests also question the server's code directly
// through answerTo(), with a time of their own.
constexpr int kTicket = 599999;

struct LevelTest : RoleAtPlay {
  LevelTest() {
    addItem(kTicket);
    stage.go(G::STATE_TO_WORLD_MAP);
    // Counts the events that tell waiting code to continue. Tests reset `ends` before the step
    // they want to watch.
    events().observe(ear, QZ_EVENT_GO_ON, [this](Object*) { ++ends; });
  }

  /// Adds an item, which may open that level.
  static void addItem(int id, int level = 0) {
    // This only extends the game's tables; the bag gets the item by addItemToBag(). Use type 8
    // together with the level id makes it an item that opens a level.
    const Ref<QZItemData> item(new QZItemData);
    item->id = static_cast<unsigned>(id), item->type = ITEM_DATA, item->name = "令牌", item->stackable = true;
    if (level) item->use_type = 8, item->enter_level_id = {level};
    gameData().addNewData(item);
  }
  /// Adds a level with the sections of the first one, changed by `change`.
  template <class Change>
  static void addLevel(int id, Change change) {
    const auto* first = gameData().getData<QZSubLevelData>(700001);
    const Ref<QZSubLevelData> level(new QZSubLevelData);
    level->type = SUBLEVEL_DATA;
    level->id = static_cast<unsigned>(id);
    // The sections are copied before `change` runs, so a test can replace them too, and the level
    // is registered only when it is complete.
    level->sections = first->sections;
    change(*level);
    gameData().addNewData(level);
  }
  std::string tip() { return stage.tips().empty() ? "" : stage.labelOf(stage.tips().back())->getString(); }

  Ref<Object> ear = box(0);
  int ends = 0;
};

/// A level that costs points would end the game for a player without points.
TEST_F(LevelTest, FirstFourPlacesNeedNoPoints) {
  // The server and the client both keep the points, so both are set to 0.
  server.give(json(R"({"point": 0})"));
  player().setPoints(0);
  player().getHero()->setLevel(20);
  std::set<int> places;
  // Follows `nextlevelid` from level to level. Several levels can belong to one place, and the set
  // counts a place once, so the loop may take more than four levels.
  for (int level = 700001; places.size() < 4;) {
    SCOPED_TRACE(level);
    levels().enterLevel(level, 1, levels().getPreferredLevelEnterMode(level));
    runFrames(3);
    // Must be an ASSERT: after a refused entry the rest of the loop would report a victory in a
    // level that never opened.
    ASSERT_EQ(game().getState(), G::STATE_TO_BATTLE) << tip();
    levels().levelWon(level, level);
    levels().leaveLevel({.levelID = level, .mode = LEAVE_WON, .destState = G::STATE_TO_WORLD_MAP, .entryTime = level});
    runFrames(3);
    const auto* data = gameData().getData<QZSubLevelData>(level);
    places.insert(static_cast<int>(data->level_id));
    level = static_cast<int>(data->nextlevelid);
  }
  EXPECT_EQ(player().getPoints(), 0);
}

TEST_F(LevelTest, WonLevelIsSaved) {
  EXPECT_TRUE(levels().isSubLevelLocked(700002));
  levels().enterLevel(700001, 1, levels().getPreferredLevelEnterMode(700001));
  runFrames(2);
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
  EXPECT_EQ(game().getCurrentLevelId(), 700001u);

  levels().passSubLevel(700001, 2);
  // A later victory with fewer stars must not lower the result; two stars are expected at the end.
  levels().passSubLevel(700001, 1);
  levels().leaveLevel({.levelID = 700001, .mode = LEAVE_WON, .destState = G::STATE_TO_WORLD_MAP});
  runFrames(2);
  EXPECT_EQ(game().getState(), G::STATE_TO_WORLD_MAP);
  EXPECT_EQ(saves().getSaveFlag(), SavedGame::SAVE_DEEDS) << "the report has brought all else along";
  EXPECT_GT(levels().getCountOfCurrentLevelPassedGiftItem(), 1);

  leave();
  // After leaving, the client knows nothing of the victory, so what is found after comeBack() was
  // saved by the server.
  EXPECT_FALSE(levels().isSubLevelPassed(700001));
  comeBack();
  EXPECT_EQ(levels().getSubLevelStarsCount(700001), 2u);
  EXPECT_FALSE(levels().isSubLevelLocked(700002));
  EXPECT_EQ(levels().popIDOfAnySuperLevelRequireUnlocking(), 100002);
  // Taking the id removes it, so that an unlocked place is announced once.
  EXPECT_EQ(levels().popIDOfAnySuperLevelRequireUnlocking(), 0);
}

TEST_F(LevelTest, RefusedEntryShowsTheReason) {
  constexpr int kInPurgatory = 700901;
  addLevel(kInPurgatory, [](QZSubLevelData& level) { level.world_map_in = 1; });
  const struct {
    int level;
    const char* reply;
    const char* tip;
  } cases[] = {
      {700002, "{}", "此关卡尚未解锁."},
      {kInPurgatory, "{}", "上仙等级达到75后方能前往"},
      {700001, R"({"code":1001,"errorMsg":"今天关门了"})", "今天关门了"},
      {700001, R"({"code":1000,"state":8})", "关卡已重置，请重新进入"},
      {700001, R"({"code":1000,"state":12})", "关卡进入失败(state:12) "},
      {700001, R"({"code":1000,"state":2,"message":"人太多"})", "人太多"},
      {700001, R"({"code":1103,"errorMsg":"重新开始了"})", "重新开始了"},
      {700001, R"({"code":1102,"errorMsg":"价格变了","priceversion":2,"prices":{"20005":{"orignprice":9}}})",
       "价格变了"},
  };
  // Neither the tip nor the event may be missing, whichever way the entry is refused. `ends`
  // starts at 0 in each case, so that an earlier event can't hide a missing one.
  for (const auto& [level, reply, text] : cases) {
    SCOPED_TRACE(text);
    ends = 0;
    server.injectFault("levelenter", {.reply = json(reply)});
    levels().enterLevel(level, 1, ENTER_GO_ON);
    runFrames(2);
    EXPECT_EQ(tip(), text);
    EXPECT_GT(ends, 0) << "whoever waits must hear of it";
    EXPECT_EQ(game().getState(), G::STATE_WORLD_MAP);
  }
  // The refusal with code 1102 carried the new price, and the client has to adopt it from there.
  EXPECT_EQ(priceOf(20005), 9) << "the next time the price is known";
}

TEST_F(LevelTest, TicketIsOnlyUsedUpIfTheLevelOpens) {
  // One entry costs two tickets. The first attempt is made with none, the others start with three.
  addLevel(700900, [](QZSubLevelData& level) { level.enter_cost_id = kTicket, level.enter_cost_num = 2; });
  const auto held = [] {
    const QZItem* item = bag().anyItemByDataID(kTicket);
    return item ? item->getAmount() : 0;
  };
  levels().enterLevel(700900, 1, ENTER_GO_ON);
  EXPECT_EQ(tip(), "进入关卡所需的\"令牌\"数量不足！");
  bag().addItemToBag(kTicket, 3);

  const struct {
    const char* action;
    Fault fault;
    unsigned left;
  } cases[] = {{"savedata", {.status = 500, .times = 1}, 3},
               {"levelenter", {.reply = json(R"({"code":1001,"errorMsg":"今天关门了"})"), .times = 1}, 3},
               {"levelenter", {.times = 1}, 1}};
  for (const auto& [action, fault, left] : cases) {
    SCOPED_TRACE(action);
    server.injectFault(action, fault);
    levels().enterLevel(700900, 1, ENTER_GO_ON);
    EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
    runFrames(20);
    EXPECT_EQ(held(), left) << tip() << server.receivedRequests("savedata").size()
                            << server.receivedRequests("levelenter").size();
  }
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
}

TEST_F(LevelTest, FreeEntryIsOnlyUsedUpIfTheLevelOpens) {
  // The key "?" is no level id and must not disturb the entry beside it.
  levels().refreshLevelFreeInfo(json(R"({"700001": 1, "?": 5})"));
  const auto enter = [&](int button) {
    levels().enterLevel(700001, 1, ENTER_GO_ON);
    EXPECT_TRUE(stage.tapButton(button));
    runFrames(20);
    return levels().getFreeEntries(700001);
  };
  ends = 0;
  EXPECT_EQ(enter(QZAlertLayer::TAG_CANCEL), 1);
  EXPECT_EQ(ends, 1) << "whoever waits must hear of it";
  // Code 1000 and state 0 would open the level, but the error message makes it a refusal, so the
  // free entry is kept.
  server.injectFault("levelenter", {.reply = json(R"({"code":1000,"state":0,"errorMsg":"今天关门了"})"), .times = 1});
  EXPECT_EQ(enter(QZAlertLayer::TAG_OK), 1);
  EXPECT_EQ(tip(), "今天关门了");
  EXPECT_EQ(enter(QZAlertLayer::TAG_OK), 0);
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
}

/// A player who has paid and left the level in the middle continues without paying, also on another device.
TEST_F(LevelTest, EachRunIsPaidOnce) {
  // The server asks 10 points for this level. From 1000 points, the first paid run leaves 990 and
  // the second 980.
  server.give(json(R"({"entryprices": {"700003": 10}})"));
  for (const int won : {700001, 700002}) levels().passSubLevel(won, 1);
  // Returns whether there was a question to answer. No question means that the run continues
  // without payment.
  const auto enter = [&](int button) {
    levels().enterLevel(700003, 1, levels().getPreferredLevelEnterMode(700003));
    runFrames(2);
    const bool asked = stage.tapButton(button);
    runFrames(20);
    return asked;
  };
  // Hides the fixture's leave() within this test. LEAVE_ABORTED keeps the run open, LEAVE_LOST
  // ends it.
  const auto leave = [&](LEAVE_LEVEL_MODE mode) {
    levels().leaveLevel({.levelID = 700003, .mode = mode, .destState = G::STATE_TO_WORLD_MAP});
    runFrames(2);
    stage.next()->tell(100);
    stage.play(1.5f);
  };
  const auto points = [] { return player().getPoints(); };

  EXPECT_TRUE(enter(QZAlertLayer::TAG_CANCEL));
  EXPECT_EQ(points(), 1000);
  EXPECT_TRUE(enter(QZAlertLayer::TAG_OK));
  EXPECT_EQ(points(), 990);
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
  leave(LEAVE_ABORTED);

  EXPECT_FALSE(enter(QZAlertLayer::TAG_OK)) << "the server remembers";
  leave(LEAVE_ABORTED);
  // Fetches the place's data from the server, so the decision no longer rests on what the client
  // remembers, as on another device.
  EXPECT_TRUE(levels().requestLevelData(100002));
  runFrames(2);
  EXPECT_TRUE(levels().canGoOnFightingInLevel(700003));
  EXPECT_FALSE(enter(QZAlertLayer::TAG_OK));
  EXPECT_EQ(points(), 990);
  // A lost run is over, so the next entry has to ask for payment again.
  leave(LEAVE_LOST);

  EXPECT_TRUE(enter(QZAlertLayer::TAG_OK));
  EXPECT_EQ(points(), 980);
}

TEST_F(LevelTest, VictoryIsKeptUntilTheServerHasIt) {
  levels().passSubLevel(700001, 3);
  // The server's list of passed levels is empty, because it hasn't heard of the victory. Taking
  // over that list as it is would delete the three stars.
  server.injectFault("levelenter", {.reply = json(R"({"code":1000,"state":0,"level":{"psl":[]}})")});
  levels().enterLevel(700002, 1, ENTER_GO_ON);
  runFrames(2);
  EXPECT_EQ(levels().getSubLevelStarsCount(700001), 3u);
}

TEST_F(LevelTest, ChangesDuringAnUploadAreSentWithTheNextOne) {
  // Names the levels in the last upload, each followed by a space. The JSON library returns the
  // names in sorted order, so the text can be compared.
  const auto sent = [&] {
    std::string all;
    for (const auto& id : server.receivedRequests("savedata").back()["lvdata"].getMemberNames()) all += id + " ";
    return all;
  };
  levels().setNeedToUploadSpotInfo(700001, true);
  saves().sendUserDataToServer("");
  // Marked while the first upload is still on its way. The reply to that upload must not clear
  // this mark, or the change would never be sent.
  levels().setNeedToUploadSpotInfo(700002, true);
  runFrames(2);
  EXPECT_EQ(sent(), "700001 ");
  saves().sendUserDataToServer("");
  runFrames(2);
  EXPECT_EQ(sent(), "700001 700002 ");
  EXPECT_EQ(saves().getSaveFlag(), 0);
}

TEST_F(LevelTest, ReportDescribesTheFight) {
  auto* record = QZBattleRecordManager::sharedManager();
  const Ref<QZGameObj> boss = make<QZGameObj>(gameData().getData(ENEMY_DATA, 310), nullptr, nullptr);
  boss->setIsMainBattleTarget(true);
  // Plays one lost run and returns the part of its report that describes the fight. The defence is
  // recorded between entering and leaving, since the reply to the entry decides whether such
  // values are wanted.
  const auto heardOf = [&] {
    levels().enterLevel(700001, 1, ENTER_GO_ON);
    runFrames(2);
    record->recordBossMinDef(boss, 7);
    levels().leaveLevel({.levelID = 700001, .mode = LEAVE_LOST});
    runFrames(2);
    return server.receivedRequests("lvvictory").back()["sensitive_info"];
  };
  EXPECT_EQ(heardOf()["boss_min_def_310"].asInt(), 7);
  // This reply opens the level without asking for any values, so the report has to come without
  // them.
  server.injectFault("levelenter", {.reply = json(R"({"code":1000,"state":0})")});
  EXPECT_TRUE(heardOf().empty()) << "it didn't want to know";
}

TEST_F(LevelTest, ItemOpensItsLevelAndIsUsedUpThere) {
  constexpr int kDoor = 599998;
  addItem(kDoor, 700900);
  addLevel(700900, [](QZSubLevelData& level) { level.enter_cost_id = kTicket, level.enter_cost_num = 1; });
  bag().addItemToBag(kDoor, 1);
  EXPECT_TRUE(bag().useItemInBag(bag().anyItemByDataID(kDoor), nullptr));
  // Declining must leave the item in the bag, because it is used again below.
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_CANCEL));
  runFrames(20);
  // The item waives the ticket only for the entry it starts. Entering without it afterwards must
  // ask for the ticket, so the declined attempt may leave nothing behind.
  levels().enterLevel(700900, 1, ENTER_GO_ON);
  EXPECT_EQ(tip(), "进入关卡所需的\"令牌\"数量不足！") << "on the usual way the usual price counts";
  EXPECT_TRUE(bag().useItemInBag(bag().anyItemByDataID(kDoor), nullptr));
  EXPECT_TRUE(bag().containsItem(kDoor)) << "the player can still decline";
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(20);
  EXPECT_FALSE(bag().containsItem(kDoor));
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
}

TEST_F(LevelTest, TicketIsReturnedIfTheLevelNeverStarts) {
  constexpr int kDoor = 599998;
  addItem(kDoor, 700900);
  addLevel(700900, [](QZSubLevelData& level) { level.enter_cost_num = 1; });
  bag().addItemToBag(kDoor, 1);
  // The order matters: the item that comes back after the unanswered entry is the one used up in
  // the second round.
  for (const bool arrives : {false, true}) {
    // The reply never comes, so the player has paid with the item but the level doesn't start.
    if (!arrives) server.injectFault("levelenter", {.hold = "forever"});
    EXPECT_TRUE(bag().useItemInBag(bag().anyItemByDataID(kDoor), nullptr));
    EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
    runFrames(20);
    EXPECT_FALSE(bag().containsItem(kDoor));
    server.clearFaults();
    // Comes back twice, as the item must be returned once and not again at the next start: 1 both
    // times, or 0 if the level did open.
    for (int start = 0; start < 2; ++start) {
      leave(), comeBack();
      EXPECT_EQ(getAmountInBag(kDoor), arrives ? 0u : 1u);
    }
    stage.go(G::STATE_TO_WORLD_MAP);
  }
}

/// The list of levels marks those that the player hasn't won today.
TEST_F(LevelTest, DailyVictoryCountsUntilFiveInTheMorning) {
  // The victory has to count from the report alone, before a card is drawn, and must still count
  // after the draw and after coming back.
  levels().leaveLevel({.levelID = 700001, .mode = LEAVE_WON, .entryTime = 1});
  runFrames(2);
  EXPECT_TRUE(levels().isSubLevelPassedToday(700001)) << "even if the player never draws a card";
  EXPECT_TRUE(levels().requestToLotteryLevelPassedCard(700001));
  runFrames(2);
  EXPECT_TRUE(levels().isSubLevelPassedToday(700001));
  leave(), comeBack();
  EXPECT_TRUE(levels().isSubLevelPassedToday(700001));
  // The time is captured once, so this clock stands still one day ahead until it is reset below.
  setWallClock([tomorrow = wallClock() + 24 * 3600] { return tomorrow; });
  EXPECT_FALSE(levels().isSubLevelPassedToday(700001));
  setWallClock(nullptr);

  // From here on the server is asked directly, because answerTo() takes the time as an argument.
  server::World world("");
  Json::Value win = json(R"({"action": "lvvictory", "result": true})"), draw = json(R"({"action": "lvlottery"})");
  win["rid"] = draw["rid"] = world.createRole("")["rid"];
  constexpr long kHour = 3600;
  tm day{.tm_hour = 12, .tm_mday = 1, .tm_mon = 5, .tm_year = 115};
  const long noon = mktime(&day);
  const struct {
    // `hour` counts from noon. At 12:00 one level is won and at 13:00 a second. At midnight the
    // first is won again on the same game day, so it stays at 2. At 6:00 a new day has begun, and
    // the count is 1.
    int hour, level;
    Json::ArrayIndex today;
  } wins[] = {{0, 700001, 1}, {1, 700002, 2}, {12, 700001, 2}, {18, 700001, 1}};
  for (const auto& [hour, level, today] : wins) {
    SCOPED_TRACE(hour);
    // The draw carries the same entry time as its victory, and each of the four fights has another
    // one.
    win["levelid"] = draw["levelid"] = level, win["entrytime"] = draw["entrytime"] = hour + 1;
    const long now = noon + hour * kHour;
    // The victory must be reported first, as the draw belongs to it.
    server::answerTo(win, now, world);
    EXPECT_EQ(server::answerTo(draw, now, world)["firstpass"].size(), today);
  }
}

TEST_F(LevelTest, EachLevelCanTeachARecipe) {
  server::World world("");
  Json::Value win = json(R"({"action": "lvvictory", "result": true, "entrytime": 1})");
  win["rid"] = world.createRole("")["rid"];
  for (const int level : {700001, 700056}) {  // the first and the last level
    win["levelid"] = level;
    const Json::Value cards = server::answerTo(win, 0, world)["list"];
    // One card whose item has a row in the `forge` table is enough.
    EXPECT_TRUE(std::any_of(cards.begin(), cards.end(), [](const Json::Value& card) {
      return !server::rowOf("forge", card["A2"].asInt()).isNull();
    })) << level;
  }
}

TEST_F(LevelTest, RewardIsKeptIfTheReportIsLost) {
  // The report fails once, so there are no cards until the player confirms the question and it is
  // sent again.
  server.injectFault("lvvictory", {.status = 500, .times = 1});
  levels().leaveLevel({.levelID = 700001, .mode = LEAVE_WON, .destState = G::STATE_TO_WORLD_MAP});
  runFrames(2);
  EXPECT_EQ(levels().getCountOfCurrentLevelPassedGiftItem(), 0);
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(20);
  const int cards = levels().getCountOfCurrentLevelPassedGiftItem();
  ASSERT_GT(cards, 1);

  // Removes all cards except one, and draws that.
  for (int card = 0; card < cards; ++card) levels().discardCard(card);
  // The loop tries to discard all cards, but the last one has to remain.
  EXPECT_EQ(levels().getCountOfDiscardedCard(), cards - 1);
  // Cards 0 to `cards` - 2 are gone, so the index drawn can only be the last.
  EXPECT_EQ(levels().randomPickupOneCardFromRestCards(), cards - 1);
  // The price starts at 40 and doubles with each card. With five cards, four are discarded: 40 +
  // 80 + 160 + 320 = 40 * (16 - 1) = 600.
  EXPECT_EQ(levels().getDiscardCost(), 40 * ((1 << (cards - 1)) - 1));
  EXPECT_TRUE(levels().requestToLotteryLevelPassedCard(700001));
  runFrames(2);
  EXPECT_EQ(levels().popPrizeItem()->getIdentify(), ID_POINT_);
  // 600 went for the discarded cards, and the prize itself was 5 points, which leaves 405.
  EXPECT_EQ(player().getPoints(), 1000 - 600 + 5);
}

constexpr int kMansion = 700901, kCellar = 700902;

/// A level with a door to another one, whose checkpoint it contains.
struct Mansion : QZLevelNormalSpotInfo {
  // The pointer belongs to this object and is valid as long as it lives. Other levels give null.
  QZLevelSpotInfo* inside(int level) const override { return level == kCellar ? cellar.get() : nullptr; }
  // The test looks for these `rooms` in the victory report.
  Json::Value getReport() const override { return json(R"({"rooms": 3})"); }
  Ref<QZLevelSpotInfo> cellar = make<QZLevelNormalSpotInfo>(kCellar);
};
// Registers the kind during static initialization, before a test can ask for a checkpoint of this
// level.
const SpotKind mansions({.firstLevel = kMansion, .create = createSpot<Mansion>, .reported = true});

TEST_F(LevelTest, ResumingBehindADoorKeepsEverything) {
  for (const int level : {kMansion, kCellar}) addLevel(level, [](QZSubLevelData&) {});
  const auto sent = [&](const char* key) { return server.receivedRequests("lvvictory").back()[key]; };
  const std::string spot = std::to_string(kMansion);
  levels().enterLevel(kMansion, 1, ENTER_GO_ON);
  runFrames(2);
  ASSERT_EQ(game().getCurrentLevelId(), static_cast<unsigned>(kMansion));
  // Holding the run keeps its address in use, so the comparison further down can't match a new
  // object by accident.
  const Ref<QZLevelSpotInfo> run = levels().getLevelSpotInfo(kMansion);
  ASSERT_TRUE(run);

  // While the player is inside, the manager answers for the cellar with the checkpoint that the
  // mansion contains.
  levels().goInside(kCellar, kMansion);
  EXPECT_EQ(levels().getLevelSpotInfo(kCellar), run->inside(kCellar));
  // The cellar's checkpoint is part of the mansion's, so a change in it has to mark the mansion
  // for upload.
  levels().setNeedToUploadSpotInfo(kCellar, true);
  EXPECT_TRUE(levels().getNeedToUploadSpotInfo(kMansion));
  levels().comeOut();
  EXPECT_FALSE(levels().getLevelSpotInfo(kCellar)) << "by itself it has none";

  game().setState(G::STATE_BATTLE);
  // Going to the next floor is reported like leaving and changes the current level, but must not
  // end the mansion's run.
  levels().leaveLevel({.levelID = kMansion, .mode = LEAVE_TO_NEXT_FLOOR, .nextLevel = kCellar});
  runFrames(2);
  EXPECT_EQ(sent("battleresult"), LEAVE_TO_NEXT_FLOOR);
  EXPECT_EQ(game().getCurrentLevelId(), static_cast<unsigned>(kCellar));
  EXPECT_EQ(levels().getLevelSpotInfo(kMansion), run) << "the run continues";

  // Losing ends the run. Its last report still has to carry the checkpoint and the mansion's own
  // values, although it can't be continued afterwards.
  levels().leaveLevel({.levelID = kMansion, .mode = LEAVE_LOST, .destState = G::STATE_TO_WORLD_MAP});
  runFrames(2);
  EXPECT_EQ(sent("rooms"), 3);
  EXPECT_TRUE(sent("lvdata")[spot].isMember("spotdata")) << "the report contains the checkpoint";
  EXPECT_FALSE(levels().canGoOnFightingInLevel(kMansion));
}

TEST_F(LevelTest, ReplyAboutOnePlaceKeepsTheCheckpointsOfOthers) {
  levels().setLevelSpotInfo(make<QZLevelNormalSpotInfo>(700900));
  levels().setLevelSpotInfo(make<QZLevelNormalSpotInfo>(700901));
  // The empty reply speaks only for the levels listed in the second argument. So 700901 loses its
  // checkpoint, and 700900, which wasn't asked about, keeps its own.
  levels().readLevelSpotInfos(json("{}"), {700901});
  EXPECT_TRUE(levels().getLevelSpotInfo(700900));
  EXPECT_FALSE(levels().getLevelSpotInfo(700901)) << "the server has nothing of it";
}

}  // namespace
