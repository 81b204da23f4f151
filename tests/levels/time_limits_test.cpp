// Levels that are only open at certain times.
#include "Classes/levels/time_limits.h"

#include <ctime>

#include "Classes/account/player.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/levels/eggs/easter_egg_helper.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/windows/alert_layer.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"

namespace {

// Checks when time-limited levels open and how their entries are counted. A table first tests
// stateAt alone, with fixed times. The fixture then replaces the wall clock by its member now, so
// a test can move to another day, ask the server again and see what the player is told. The later
// tests enter the level, lose a reply or break an egg, and compare the entries, tickets and
// reports with what the server keeps.
constexpr int kPool = 100045, kByDay = 700120, kInTheEvening = 700121;

/// Returns a time in June 2015; the first was a Monday.
time_t june(int day, int hour, int minute = 0, int second = 0) {
  // tm counts months from 0 and years from 1900, so 5 and 115 are June 2015.
  tm parts{.tm_sec = second, .tm_min = minute, .tm_hour = hour, .tm_mday = day, .tm_mon = 5, .tm_year = 115};
  // Lets mktime find out itself whether summer time applies; 0 would shift the hour where it does.
  parts.tm_isdst = -1;
  return std::mktime(&parts);
}

TEST(OpeningTimesTest, OpenOnceOrOnDaysOfTheWeek) {
  constexpr time_t kNever = QZTimeLimitLevelInfo::kNever;
  // These are a Wednesday, the Thursday after it and the Wednesday of the following week.
  const time_t noon = june(3, 12), evening = june(3, 20), nextNoon = june(4, 12), weekLater = june(10, 12);
  // Days count from 0 for Sunday and begin at five in the morning. The start belongs to the
  // opening and the end doesn't. With {6, 0}, Saturday runs on into Sunday, so the next change is
  // Monday the 8th at five. With {3}, the 10th would last until five the next morning, but the end
  // at noon comes first.
  const struct {
    const char* when;
    time_t start, end;
    std::vector<QZCookedNum<int>> days;
    time_t now;
    bool isOpen;
    time_t nextChange;
  } cases[] = {
      {"at 04:59 on a Monday it is still Sunday", 0, 0, {1}, june(1, 4, 59, 59), false, june(1, 5)},
      {"from five on it is Monday", 0, 0, {1}, june(1, 5), true, june(2, 5)},
      {"until five on Tuesday", 0, 0, {1}, june(2, 4, 59, 59), true, june(2, 5)},
      {"and then not for six days", 0, 0, {1}, june(2, 5), false, june(8, 5)},
      {"Saturday and Sunday are one time", 0, 0, {6, 0}, june(6, 9), true, june(8, 5)},
      {"each day is always", 0, 0, {0, 1, 2, 3, 4, 5, 6}, noon, true, kNever},
      {"no day is never", 0, 0, {}, noon, false, kNever},
      {"before its first second", noon, evening, {}, noon - 1, false, noon},
      {"in its first second", noon, evening, {}, noon, true, evening},
      {"in its last second", noon, evening, {}, evening - 1, true, evening},
      {"after it", noon, evening, {}, evening, false, kNever},
      {"a day long needs no days", noon, nextNoon, {}, noon, true, nextNoon},
      {"a longer one does, from its very start", noon, weekLater, {5}, noon, false, june(5, 5)},
      {"and is open on them", noon, weekLater, {5}, june(5, 9), true, june(6, 5)},
      {"but not beyond its end", noon, weekLater, {3}, june(10, 9), true, weekLater},
  };
  for (const auto& [when, start, end, days, now, isOpen, nextChange] : cases) {
    QZTimeLimitLevelInfo time;
    time.startTime = start, time.endTime = end, time.days = days;
    const auto state = time.stateAt(now);
    EXPECT_EQ(state.isOpen, isOpen) << when;
    EXPECT_EQ(state.nextChange, nextChange) << when;
  }
}

struct TimeLimitsTest : RoleAtPlay {
  TimeLimitsTest() {
    // The lambda reads now on each call, so assigning to it is enough to move the time. It also
    // captures this, which is why the destructor has to take it out again.
    engine::setWallClock([this] { return static_cast<double>(now); });
    observe(ear, QZ_EVENT_TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE, [this](Object*) { ++changes; });
    // Follows requirelv from level to level and passes each one, until a level requires nothing or
    // has no record.
    for (const auto* level = recordOf(kInTheEvening); level && level->requirelv; level = recordOf(level->requirelv))
      levels().passSubLevel(static_cast<int>(level->requirelv), 1);
    player().getHero()->setLevel(40);
    stage.go(QZGlobalManager::STATE_TO_WORLD_MAP);
  }
  ~TimeLimitsTest() override { engine::setWallClock(nullptr); }

  static const QZSubLevelData* recordOf(unsigned id) { return gameData().getData<QZSubLevelData>(id); }
  void ask(time_t when) {
    // The time is set before the request, so that the reply belongs to the new time.
    now = when;
    EXPECT_TRUE(levels().requestLevelData(kPool));
    runFrames(3);
  }
  static std::string refusal(int level) {
    std::string why;
    // Also checks that a level is open exactly when no reason is given.
    EXPECT_EQ(timeLimits().isTimeLimitLevelFitEnterCondition(level, &why), why.empty());
    return why;
  }
  std::string tip() { return stage.tips().empty() ? "" : stage.labelOf(stage.tips().back())->getString(); }

  time_t now = june(1, 9);
  int changes = 0;
  const Ref<Object> ear = box(0);
};

TEST_F(TimeLimitsTest, OpeningDuringTheGameIsReported) {
  ask(june(1, 18, 59, 58));
  EXPECT_EQ(refusal(kByDay), "");
  EXPECT_EQ(refusal(kInTheEvening), "暂未开放");
  const auto top = [] { return timeLimits().getTimeLimitLevels(kPool).front().level->id; };
  EXPECT_EQ(top(), static_cast<unsigned>(kByDay));
  // The request itself may have reported changes; only those from here on count.
  changes = 0;
  // The clock reaches 19:00 without another request, so the game has to notice the opening by
  // itself.
  now += 2;
  runFrames(40);
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(refusal(kInTheEvening), "");
  EXPECT_EQ(timeLimits().getTimeLimitLevels(kPool).size(), 2u);
  player().getHero()->setLevel(1);
  EXPECT_EQ(refusal(kInTheEvening), "角色等级不足");

  // spoil edits the real reply instead of replacing it, so the rest of the role's data arrives as
  // usual.
  server.injectFault("roledata", {.spoil = [](Json::Value& reply) {
                       reply["gdrop"] = json(R"({"gdropversion": 3, "list": [{"item": {"A2": 502000}, "prob": 9}]})");
                     }});
  leave(), comeBack();
  EXPECT_FALSE(timeLimits().isTimeLimitSuperLevelEmpty(kPool)) << "the role's own reply tells as well";
  EXPECT_EQ(levels().getGlobalDropList().size(), 1u) << "and what foes may leave today";
  // The first entry has a start but no end or days, and the second has a text in place of its
  // levels. Both are dropped, which leaves the pool empty.
  server.injectFault("leveldata",
                     {.reply = json(R"({"code": 1000, "timelimitlevel": [{"start": 100, "levels": {"700120":
      {"remaintimes": 1}}}, {"days": [1], "levels": "?"}]})")});
  ask(june(1, 9));
  EXPECT_TRUE(timeLimits().isTimeLimitSuperLevelEmpty(kPool)) << "neither of them makes sense";
}

TEST_F(TimeLimitsTest, NoPaymentIfNoEntriesAreLeft) {
  constexpr int kTicket = 503126;
  // Sets a price of one ticket in the shared record. The last line of the test sets it back to 0
  // for those that follow.
  auto* level = const_cast<QZSubLevelData*>(recordOf(kByDay));
  level->enter_cost_id = kTicket, level->enter_cost_num = 1;
  bag().addItemToBag(kTicket, 9);
  ask(june(1, 9));
  // Starts from the world map each time, confirms the alert and tells whether the battle was
  // reached.
  const auto enter = [&] {
    stage.go(QZGlobalManager::STATE_TO_WORLD_MAP);
    levels().enterLevel(kByDay, 1, levels().getPreferredLevelEnterMode(kByDay));
    EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
    runFrames(20);
    return game().getState() == QZGlobalManager::STATE_TO_BATTLE;
  };
  // Three entries leave 2, 1 and 0. They cost three of the nine tickets, and the refused fourth
  // attempt costs none, so 6 remain.
  for (int left = 2; left >= 0; --left) {
    EXPECT_FALSE(timeLimits().isTimeLimitSuperLevelLocked(kPool));
    EXPECT_TRUE(enter()) << tip();
    EXPECT_EQ(timeLimits().getTimeLimitLevelRemainTimes(kByDay), left);
    levels().leaveLevel({.levelID = kByDay, .mode = LEAVE_LOST});
    runFrames(3);
  }
  EXPECT_TRUE(timeLimits().isTimeLimitSuperLevelLocked(kPool)) << "its clouds are closed";
  EXPECT_EQ(refusal(kByDay), "挑战次数已用完");
  EXPECT_FALSE(enter()) << "on another way";
  EXPECT_EQ(tip(), "挑战次数已用完");
  EXPECT_EQ(getAmountInBag(kTicket), 6u);
  // At 04:59 on Tuesday it is still Monday for the game, so the entries remain used up.
  ask(june(2, 4, 59));
  EXPECT_EQ(refusal(kByDay), "挑战次数已用完");
  ask(june(3, 5));
  EXPECT_EQ(refusal(kByDay), "") << "a new day";
  level->enter_cost_num = 0;
}

/// If the reply was lost, the next attempt uses the same entry.
TEST_F(TimeLimitsTest, LostReplyCostsNoEntry) {
  ask(june(1, 9));
  // The first attempt loses its reply and the second gets it. Two of three entries must remain,
  // not one.
  for (const bool arrives : {false, true}) {
    if (!arrives)
      server.injectFault("levelenter", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
    levels().enterLevel(kByDay, 1, levels().getPreferredLevelEnterMode(kByDay));
    runFrames(5);
  }
  EXPECT_EQ(game().getState(), QZGlobalManager::STATE_TO_BATTLE);
  EXPECT_EQ(timeLimits().getTimeLimitLevelRemainTimes(kByDay), 2);
}

/// An egg hidden in the pool today.
TEST_F(TimeLimitsTest, BrokenEggIsRemovedWithTheNextReport) {
  // The eggs are read after entering, and the time passed in decides which day's eggs they are.
  const auto eggs = [&](time_t when) {
    ask(when);
    stage.go(QZGlobalManager::STATE_TO_WORLD_MAP);
    levels().enterLevel(kByDay, 1, levels().getPreferredLevelEnterMode(kByDay));
    runFrames(5);
    return easterEggs().getLevelEasterEggs(kByDay);
  };
  const auto hidden = eggs(june(1, 9));
  ASSERT_EQ(hidden.size(), 1u);
  // The key of the map identifies the egg. Breaking it is only noted here; leaving the level
  // reports it.
  easterEggs().markLevelEasterEggBroken(kByDay, hidden.begin()->first);
  levels().leaveLevel({.levelID = kByDay, .mode = LEAVE_LOST});
  runFrames(3);
  EXPECT_TRUE(easterEggs().getLastBrokenEggsJson().isNull()) << "the report has taken it along";
  // An hour later it is the same day, so the server must still know that the egg is broken.
  EXPECT_TRUE(eggs(june(1, 10)).empty());
  EXPECT_EQ(eggs(june(3, 9)).size(), 1u) << "another day, another egg";
}

}  // namespace
