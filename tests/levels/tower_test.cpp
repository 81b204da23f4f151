// Entering the endless tower: prices, rewards, and resets by the server.
#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/tower_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/worldmap/entrances/jump_level_select_layer.h"
#include "tests/account/role_at_play.h"

namespace {

using G = QZGlobalManager;
using server::Fault;

constexpr int kConfirm = 1, kCancel = 2;  // buttons of the jump window

struct TowerEntranceTest : RoleAtPlay {
  // Points are given to the server and to the client alike, so that both start from the same
  // balance. The results checked below are based on these amounts, such as 50,000 - 31,000 =
  // 19,000 spirit.
  TowerEntranceTest() {
    server.give(json(R"({"point": 5000})"));
    player().setPoints(5000);
    bag().setSpirit(50'000);
    comeSoFar();
  }
  void comeSoFar() {
    stage.go(G::STATE_TO_WORLD_MAP);
    levels().passSubLevel(700041, 1);
  }
  /// Asks to enter on the highest possible floor.
  void askToJump() {
    // The server is asked for the price first; the callback opens the jump window once the answer
    // is there, and `answer()` then taps one of its buttons.
    levels().enterLevel(
        kEndlessTower, TowerManager::getJumpableFloor(), ENTER_ASK_PRICE, 0,
        [this](EnterLevelQueryInfo* query) { ui::showOver(*stage.running(), QZJumpLevelSelectLayer::create(query)); });
    runFrames(3);
  }
  void answer(int button) {
    stage.play(3);  // until the last message has disappeared
    EXPECT_TRUE(stage.tapButton(button));
    runFrames(3);
  }
  /// The system ends the game, and the player starts it again.
  void die() {
    game().pause();
    leave(), comeBack();
    // The faults last through the restart, so a reply held back can't arrive early. The fetch
    // after it finds a server that answers and settles what the killed game left open.
    server.clearFaults();
    pendingTransactions().fetch();  // the town does this, too
    runFrames(9);
  }
  void fight() { stage.go(G::STATE_TO_BATTLE); }
  void fall() {
    fight();
    levels().leaveLevel({.levelID = kEndlessTower, .mode = LEAVE_LOST, .destState = G::STATE_TO_WORLD_MAP});
    runFrames(3);
    stage.next()->tell(100);
    stage.play(1.5f);
  }
  std::string tip() { return stage.tips().empty() ? "" : stage.labelOf(stage.tips().back())->getString(); }
  // Both currencies in one string, so that one comparison shows a change in either.
  // `JumpIsPaidOnceIfItsReplyIsLost` relies on this exact form.
  static std::string wealth() {
    return std::to_string(player().getPoints()) + " points, " + std::to_string(bag().getSpirit()) + " spirit";
  }
};

TEST_F(TowerEntranceTest, HighestJumpAndItsPrice) {
  // For each full 20 floors passed, the jump goes 10 floors higher, starting at 1: 83 / 20 = 4, so
  // 4 * 10 + 1 = 41.
  const std::pair<int, int> jumps[] = {{0, 1}, {19, 1}, {20, 11}, {39, 11}, {83, 41}, {200, 101}};
  for (const auto& [highest, floor] : jumps) {
    levels().floorPassed(highest);
    EXPECT_EQ(TowerManager::getJumpableFloor(), floor) << highest;
  }
  levels().floorPassed(3);
  EXPECT_EQ(levels().getHighestFloorIndex(), 200);

  // Floors 31 and 40 cost 1,000 spirit per floor, floor 41 costs 2 points per floor: 41 * 2 = 82.
  // A reset adds 500 points, giving 582. For floor 31 it's 500 alone, since the price is a single
  // item and can't hold spirit and points together.
  const struct {
    int floor;
    bool reset;
    int currency;
    unsigned amount;
  } prices[] = {{31, false, ID_REWARD_SPIRIT_, 31'000},
                {40, false, ID_REWARD_SPIRIT_, 40'000},
                {41, false, ID_POINT_, 82},
                {31, true, ID_POINT_, 500},
                {41, true, ID_POINT_, 582}};
  for (const auto& [floor, reset, currency, amount] : prices) {
    const Ref<QZItem> price = TowerManager::getJumpFloorCost(floor, reset);
    ASSERT_TRUE(price);
    EXPECT_EQ(price->getIdentify(), currency) << floor;
    EXPECT_EQ(price->getAmount(), amount) << floor;
  }
}

TEST_F(TowerEntranceTest, TopTenOfTheWeekGetTheirRewardOnce) {
  // Asks for the tower's state before the mail, so each call gives the server another chance to
  // send the reward. That's why the second of two equal calls below proves that it's sent once.
  const auto letters = [] {
    tower().requestEndlessLevelData();
    runFrames(3);
    mails().requestMailList();
    runFrames(3);
    return mails().getMails().size();
  };
  const size_t before = letters();
  server.give(json(R"({"tower": {"week": 1, "floors": 9}})"));
  EXPECT_EQ(letters(), before) << "others were better";
  server.give(json(R"({"tower": {"week": 1, "floors": 20}})"));
  EXPECT_EQ(letters(), before + 1);
  EXPECT_EQ(letters(), before + 1);
  const auto& things = mails().getMails().back().attachments;
  ASSERT_EQ(things.size(), 2u);
  for (const auto& piece : things) EXPECT_EQ(piece->getAttribute(DEGREE), 1) << piece->getName();
}

/// An unknown price is stored as a very large number, and multiplying it would overflow.
TEST_F(TowerEntranceTest, NoJumpWithoutAKnownPrice) {
  levels().floorPassed(82);
  const std::string before = wealth();
  // A new price version with an empty table replaces the known prices, so the client has no price
  // left for the jump.
  server.injectFault("savedata", {.spoil = [](Json::Value& reply) {
                       reply["priceversion"] = 9, reply["prices"] = Json::objectValue;
                     }});
  saves().sendUserDataToServer({});
  runFrames(3);
  EXPECT_FALSE(TowerManager::getJumpFloorCost(41, false));
  askToJump(), answer(kConfirm);
  EXPECT_EQ(tip(), "暂时无法购买");
  // `askToJump()` has sent this one request; the tap on the button must not send another.
  EXPECT_EQ(server.receivedRequests("levelenter").size(), 1u) << "only the price was requested";
  EXPECT_EQ(wealth(), before);
}

TEST_F(TowerEntranceTest, JumpIsPaidOnceIfItsReplyIsLost) {
  // The rows build on each other and can't be reordered: the first jump costs 31,000 of 50,000
  // spirit, the second 82 of 5,000 points, so the spirit stays at 19,000.
  const struct {
    int highest, floor;
    const char* left;
  } cases[] = {{62, 31, "5000 points, 19000 spirit"}, {82, 41, "4918 points, 19000 spirit"}};
  for (const auto& [highest, floor, left] : cases) {
    SCOPED_TRACE(floor);
    levels().floorPassed(highest);
    askToJump(), answer(kCancel);
    EXPECT_EQ(game().getState(), G::STATE_WORLD_MAP);
    const std::string before = wealth();
    askToJump();
    // Set after the window is open, because asking for the price sends `levelenter` too and would
    // use up the single fault.
    server.injectFault("levelenter", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
    answer(kConfirm);
    EXPECT_EQ(game().getState(), G::STATE_WORLD_MAP);
    EXPECT_EQ(wealth(), before);
    // The server may have booked the first try although its reply was lost. The repeated one must
    // lead to the battle with the price taken once.
    askToJump(), answer(kConfirm);
    EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE) << tip();
    EXPECT_EQ(wealth(), left);
    ASSERT_TRUE(towerRun());
    EXPECT_EQ(towerRun()->getCurFloorIndex(), floor);
    EXPECT_TRUE(pendingTransactions().empty());
    levels().resetLevelState(kEndlessTower);
    levels().setNeedToUploadSpotInfo(kEndlessTower, true);
    stage.go(G::STATE_TO_WORLD_MAP);
  }
}

TEST_F(TowerEntranceTest, JumpWithALostReplyCanBeContinued) {
  levels().floorPassed(82);
  askToJump();
  // The reply never comes, so the client is killed without knowing whether it has paid. After the
  // restart it shows 5000 - 82 = 4918 points, and going on with the run must not change that.
  server.injectFault("levelenter", {.hold = "forever"});
  answer(kConfirm);
  die();
  EXPECT_EQ(player().getPoints(), 4918);
  comeSoFar();
  EXPECT_TRUE(tower().requestEndlessLevelData());
  runFrames(3);
  ASSERT_TRUE(levels().canGoOnFightingInLevel(kEndlessTower));
  EXPECT_EQ(TowerManager::getLastFightingFloorInEndlessLevel(), 41);
  levels().enterLevel(kEndlessTower, 41, levels().getPreferredLevelEnterMode(kEndlessTower));
  runFrames(3);
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
  EXPECT_EQ(player().getPoints(), 4918);
}

/// After a defeat, the next run on the same day costs points.
TEST_F(TowerEntranceTest, OneRunADayIsFree) {
  // Tells whether the game asked before letting the player in: without a window there is no button
  // to tap, and `tapButton()` gives false.
  const auto enter = [&](int button) {
    levels().enterLevel(kEndlessTower, 1, levels().getPreferredLevelEnterMode(kEndlessTower));
    runFrames(3);
    const bool asked = stage.tapButton(button);
    runFrames(3);
    return asked;
  };
  EXPECT_FALSE(enter(QZAlertLayer::TAG_OK));
  towerRun()->setCurFloorIndex(8);
  fall();
  EXPECT_FALSE(levels().canGoOnFightingInLevel(kEndlessTower));
  EXPECT_TRUE(enter(QZAlertLayer::TAG_OK));
  EXPECT_EQ(player().getPoints(), 4500);
  EXPECT_EQ(game().getState(), G::STATE_TO_BATTLE);
}

/// The defeat is reported twice, and only on the next day.
TEST_F(TowerEntranceTest, DefeatCountsOnceAndForTheDayOfTheFight) {
  const auto enter = [] {
    levels().enterLevel(kEndlessTower, 1, levels().getPreferredLevelEnterMode(kEndlessTower));
    runFrames(3);
  };
  enter();
  towerRun()->setCurFloorIndex(8);
  fight();
  // The first report gets an error and the second an answer, as when the client repeats a report
  // that failed.
  server.injectFault("lvvictory", {.reply = {}, .status = 500, .times = 1});
  // The fight began a day ago, so the defeat must use up yesterday's run and not today's.
  const long yesterday = qzGetServerNow() - 24 * 3600;
  for (int report = 0; report < 2; ++report) {
    levels().leaveLevel({.levelID = kEndlessTower, .mode = LEAVE_LOST, .entryTime = yesterday});
    runFrames(3);
  }
  const auto heard = server.receivedRequests("lvvictory");
  ASSERT_EQ(heard.size(), 2u);
  EXPECT_EQ(heard[0]["deed"], heard[1]["deed"]);
  EXPECT_EQ(heard[1]["levelnum"], 8);
  stage.go(G::STATE_TO_WORLD_MAP);
  enter();
  EXPECT_TRUE(towerRun()) << "today's run is free";
}

// --- The hall of the guards, entered directly and from the tower

TEST_F(TowerEntranceTest, HallHasSeparateCheckpointsInsideAndOutsideTheTower) {
  levels().enterLevel(kGuardsHall, 1, levels().getPreferredLevelEnterMode(kGuardsHall));
  runFrames(3);
  const Ref<QZLevelSpotInfo> alone = levels().getLevelSpotInfo(kGuardsHall);
  ASSERT_TRUE(alone) << tip();
  // Thing 1 marks the checkpoint of the hall entered directly, thing 2 the one inside the tower,
  // so that each can be recognised after both have been saved and read again.
  alone->markThingGone(1);
  fight();
  levels().leaveLevel({.levelID = kGuardsHall, .destState = G::STATE_TO_WORLD_MAP});
  runFrames(3);
  stage.go(G::STATE_TO_WORLD_MAP);

  levels().enterLevel(kEndlessTower, 1, ENTER_ASK_PRICE);
  runFrames(3);
  const Ref<QZLevelSpotInfo> hall = QZLevelSpotInfo::create(kGuardsHall);
  ASSERT_TRUE(hall->initLevelSpotInfo());
  // The hall's checkpoint belongs to the tower's run from here on. After `goInside()`, the level
  // manager gives out this one for the hall instead of the one left behind outside.
  towerRun()->setLevel98SpotInfo(hall);
  levels().goInside(kGuardsHall, kEndlessTower);
  EXPECT_EQ(levels().getLevelSpotInfo(kGuardsHall), hall);
  hall->markThingGone(2);
  fight();
  levels().leaveLevel({.levelID = kEndlessTower, .destState = G::STATE_TO_WORLD_MAP});
  runFrames(3);

  stage.go(G::STATE_TO_WORLD_MAP);
  EXPECT_TRUE(tower().requestEndlessLevelData());
  runFrames(3);
  const QZLevelSpotInfo* again = levels().getLevelSpotInfo(kGuardsHall);
  ASSERT_TRUE(again);
  EXPECT_TRUE(again->isThingGone(1) && !again->isThingGone(2));
  const QZLevelSpotInfo* inside = towerRun()->inside(kGuardsHall);
  ASSERT_TRUE(inside);
  EXPECT_TRUE(inside->isThingGone(2) && !inside->isThingGone(1));
}

// --- Resets by the server

TEST_F(TowerEntranceTest, ResetMakesThePlayerLeave) {
  const struct {
    int level;
    bool fromTower = false, stillLoads = false;
  } places[] = {{kEndlessTower},   {kEndlessTower, false, true}, {kGuardsHall, true},        {kGuardsHall},
                {kTreasury, true}, {kRunningLevel, true},        {kRunningLevel, true, true}};
  for (const auto& [level, fromTower, stillLoads] : places) {
    SCOPED_TRACE(std::to_string(level) + (fromTower ? " from the tower" : "") + (stillLoads ? ", loading" : ""));
    // Inside the tower it's the tower's run that is reset, so that is the level checked at the
    // end, not the one the player stands in.
    const int entered = fromTower ? kEndlessTower : level;
    levels().enterLevel(entered, 1, levels().getPreferredLevelEnterMode(entered));
    runFrames(3);
    if (fromTower) levels().goInside(level, kEndlessTower), game().gotoPlayLevel(static_cast<unsigned>(level));
    // Without this step the game is still loading when the reset arrives, and the message isn't
    // checked then.
    if (!stillLoads) fight();
    bag().addSpirit(7);  // just picked up
    const long long spirit = bag().getSpirit();
    server.injectFault("savedata", {.reply = json(R"({"code": 1100})"), .times = 1});
    saves().sendUserDataToServer({});
    runFrames(3);
    if (!stillLoads) EXPECT_EQ(tip(), "夺回昆仑山已重置");
    stage.play(3);
    runFrames(5);
    EXPECT_EQ(game().getState(), G::STATE_TO_WORLD_MAP);
    EXPECT_FALSE(levels().canGoOnFightingInLevel(entered));
    EXPECT_EQ(bag().getSpirit(), spirit);
    stage.go(G::STATE_TO_WORLD_MAP);
    EXPECT_TRUE(tower().requestEndlessLevelData());
    runFrames(3);
    EXPECT_FALSE(levels().canGoOnFightingInLevel(entered)) << "the server doesn't know of it any more";
  }
}

/// The player keeps everything, and can resume the run unless the hero was defeated.
TEST_F(TowerEntranceTest, LostConnectionWhileLeavingLosesNothing) {
  // The order matters: after the defeat the second run has to be confirmed, and the third one goes
  // on with the run aborted before it, without a question.
  for (const auto mode : {LEAVE_LOST, LEAVE_ABORTED, LEAVE_TO_NEXT_FLOOR}) {
    SCOPED_TRACE(mode);
    levels().enterLevel(kEndlessTower, 1, levels().getPreferredLevelEnterMode(kEndlessTower));
    runFrames(3);
    if (mode == LEAVE_ABORTED) answer(QZAlertLayer::TAG_OK);  // another run on the day of the defeat
    ASSERT_TRUE(towerRun()) << tip();
    towerRun()->setCurFloorIndex(11);
    fight();
    bag().addSpirit(7);
    // Taken after the entry, so the price of the second run isn't part of the comparison.
    const std::string before = wealth();
    // Without `times` the fault lasts until `die()` clears it, so the end of the fight can't be
    // confirmed by the server before the restart.
    server.injectFault("lvvictory", {.connectionFault = server::Reply::ConnectionFault::cut});
    levels().leaveLevel({.levelID = kEndlessTower,
                         .mode = mode,
                         .destState = G::STATE_TO_WORLD_MAP,
                         .nextLevel = mode == LEAVE_TO_NEXT_FLOOR ? unsigned{kEndlessTower} : 0});
    runFrames(2);
    die();
    EXPECT_EQ(wealth(), before);
    comeSoFar();
    EXPECT_TRUE(tower().requestEndlessLevelData());
    runFrames(3);
    EXPECT_EQ(levels().canGoOnFightingInLevel(kEndlessTower), mode != LEAVE_LOST);
    EXPECT_EQ(TowerManager::getLastFightingFloorInEndlessLevel(), mode == LEAVE_LOST ? 1 : 11);
  }
}

}  // namespace
