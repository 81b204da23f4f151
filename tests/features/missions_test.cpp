/*
 * Drives the missions through kills, victories, payments and claims, and checks their state
 * against the test server. The fixture loads the lists first, and requests take effect after a few
 * frames. Many tests change one reply with an injected fault, or move the clock to reach the next
 * day. Others leave and come back to see that saved progress and the server's lists, which carry
 * no progress, are merged correctly. Daily, time-limited, story, bounty and guild missions share
 * the manager, though their numbers may coincide.
 */
#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/boards/missions/mission_page.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "engine/time/clock.h"
#include "server/wins.h"
#include "tests/account/role_at_play.h"

namespace {

using S = MissionState;
constexpr int kFirstStory = 905001, kKills = 905004, kInTime = 905006, kUnhurt = 905008;
const int kReward = server::convertWins(.7, ID_REWARD_SPIRIT_, 1);  // reward of the first daily mission

struct MissionsTest : RoleAtPlay {
  MissionsTest() {
    player().markGuideSequenceComplete(900037);  // the lesson that unlocks the stories
    fetch();
  }
  // Stands in the destructor so that the real clock returns even if an ASSERT ends a test early.
  ~MissionsTest() override { setWallClock(nullptr); }

  static void fetch() { missions().fetchMissionListsFromServer(), runFrames(3); }
  // The id must be in a loaded list, because the result is dereferenced without a check.
  static QZMissionItem& mission(int id) { return *missions().getMissionItemById(id); }
  static int stateOf(int id) { return mission(id).getState(); }
  // Looks at the first target only, and the mission must have one.
  static int doneOf(int id) { return mission(id).getMissionTarget().front().done; }
  /// Unlocks a story without the ones before it.
  static void unlock(int id) { mission(id).setState(S::ACCEPTED); }
  // Reports a won level directly to the missions, without a fight.
  static void win(int level, float seconds, bool unhurt = false) {
    missions().levelEnded({.subLevelId = level, .battleSeconds = seconds, .won = true, .unhurt = unhurt});
  }
};

TEST_F(MissionsTest, ResetsProgressAtFiveInTheMorning) {
  const auto at = [](int hour, int minute) {
    tm time{.tm_min = minute, .tm_hour = hour, .tm_mday = 2, .tm_mon = 5, .tm_year = 120, .tm_isdst = -1};
    const auto now = static_cast<double>(std::mktime(&time));
    setWallClock([now] { return now; });
    // The missions go by the server's time, so it has to move along with the wall clock.
    qzUpdateServerTimeStamp(static_cast<time_t>(now));
  };
  at(4, 58);
  // Targets and progress are pairs of id and number: 4 of the 5 kills of enemy 301 are done. One
  // minute before five they must still be there, and at five they are gone.
  missions().deserializeFromJsonValue(
      json(R"({"dali": [{"tid": 9, "state": 2, "target": [301, 5], "targetprogress": [301, 4]}]})"));
  at(4, 59);
  missions().checkAllMissionCondition();
  EXPECT_EQ(doneOf(9), 4);
  at(5, 0);
  missions().checkAllMissionCondition();
  EXPECT_EQ(doneOf(9), 0);
  EXPECT_EQ(stateOf(9), S::ACCEPTED) << "without a request";
}

/// The claim button stands beside the rewards. Below them, it would be out of sight.
TEST_F(MissionsTest, ThreeRewardsAndTheirButtonAreVisibleWithoutScrolling) {
  constexpr int kDaily = 801;
  // `spoil` edits the server's real reply, so everything but the rewards of the first daily
  // mission stays as it was.
  server.injectFault("tasklist", {.spoil = [](Json::Value& reply) {
                       reply["dailytask"][0]["rewards"] =
                           json(R"([{"A2": 503031, "A4": 800}, {"A2": 503102, "A4": 2}])");  // and aura
                     }});
  fetch();
  EXPECT_EQ(mission(kDaily).getMissionGiftArr().size(), 2u);
  EXPECT_GT(mission(kDaily).getAuraMax(), 0);
  // Two items and the aura make three rewards. If the content is exactly as high as the view,
  // there is nothing to scroll.
  EXPECT_EQ(QZMissionContentLayer::heightFor(&mission(kDaily)), QZMissionContentLayer::kView.height);
}

TEST_F(MissionsTest, StoriesCanRequireFastOrUnhurtVictories) {
  unlock(kInTime), unlock(kUnhurt);
  // The limit lies between the two times: 301 seconds are too slow, 299 are fast enough. Below,
  // the same 60 seconds count only once the hero stays unhurt.
  win(700010, 301);
  EXPECT_EQ(stateOf(kInTime), S::ACCEPTED);
  win(700010, 299);
  EXPECT_EQ(stateOf(kInTime), S::COMPLETED);
  win(700001, 60);
  EXPECT_EQ(stateOf(kUnhurt), S::ACCEPTED);
  win(700001, 60, true);
  EXPECT_EQ(stateOf(kUnhurt), S::COMPLETED);
}

/// Lists from the server contain no progress. They must not undo what the player has done, even after a restart.
TEST_F(MissionsTest, KeepsProgressWhenTheListIsLoaded) {
  EXPECT_EQ(stateOf(kFirstStory), S::ACCEPTED);
  EXPECT_EQ(stateOf(kInTime), S::LOCKED);
  mission(801).updateTargetProgress(MissionTarget::KILLS, 301, 3);
  unlock(kKills);
  mission(kKills).updateTargetProgress(MissionTarget::KILLS, 301, 3);
  // Marks everything for saving, so that the progress is written before the restart.
  saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
  fetch();
  leave(), comeBack();
  // The first round checks what came back from the save, the second what is left after the
  // server's list was loaded over it.
  for (const bool looked : {false, true}) {
    EXPECT_EQ(doneOf(801), 3) << looked;
    EXPECT_EQ(doneOf(kKills), 3) << looked;
    fetch();
  }
}

TEST_F(MissionsTest, SkipsDamagedMissions) {
  // Of the daily entries, the bare 3 and the one without a number are dropped, which leaves two.
  // In mission 1, 99 stars are cut to 5, the target 302 without an amount is ignored, and the
  // unknown reward is left out. The bounty names an enemy that doesn't exist, so it has no target
  // data.
  server.injectFault(
      "tasklist", {.reply = json(R"({"code": 1000, "boss": {"tid": 821, "set": [999999]}, "timelimit": 7, "dailytask": [
      3, {"title": "?"}, {"tid": 2, "rewards": [[7]]}, {"tid": 1, "starlv": 99, "target": [301, 5, 302], "rewards": [{"A2": 1}, {"A2": 503101}]}]})")});
  fetch();
  ASSERT_EQ(missions().getMissions(MissionKind::DAILY).size(), 2u);
  const QZMissionItem& last = mission(1);
  EXPECT_EQ(last.getLevel(), 5);
  EXPECT_EQ(last.getMissionTarget().size(), 1u);
  EXPECT_EQ(last.getMissionGiftArr().size(), 1u);
  EXPECT_FALSE(missions().getWantedMission()->getCurrentTargetData());
  // The page stays open for 60 frames. Without a limit, a bounty that has no target could be
  // requested again and again in that time.
  const auto asked = server.receivedRequests().size();
  const Ref<QZWantedMissionLayer> page(QZWantedMissionLayer::create());
  page->updateContent(), runFrames(60);
  EXPECT_EQ(server.receivedRequests().size(), asked) << "a damaged bounty isn't requested again";
  // The progress is already the largest int. One more kill mustn't wrap it round to a negative
  // number, which would be below the goal of 5.
  missions().deserializeFromJsonValue(
      json(R"({"dali": [{"tid": 9, "state": 2, "target": [301, 5], "targetprogress": [301, 2147483647]}]})"));
  mission(9).updateTargetProgress(MissionTarget::KILLS, 301, 1);
  EXPECT_EQ(stateOf(9), S::COMPLETED);
}

TEST_F(MissionsTest, TakesStarsAndRewardsFromTheServer) {
  const auto points = player().getPoints(), spirit = bag().getSpirit();
  // Nothing has been killed yet, so the claim is refused at once.
  EXPECT_FALSE(missions().acquireMissionReward(&mission(801)));
  // The mission starts with one star. The payments cost 20 at one star, 40 at two and 160 at four,
  // which is the sum checked below. The jump from two to four counts as the one critical upgrade.
  for (const int stars : {2, 4, 5}) {  // the second payment gives two stars
    missions().upgradeMissionLevel(&mission(801)), runFrames(3);
    EXPECT_EQ(mission(801).getLevel(), stars);
    EXPECT_EQ(missions().getCriticalAniCnt(), stars == 4 ? 1 : 0);
  }
  EXPECT_EQ(player().getPoints(), points - 20 - 40 - 160);
  // Five stars are the most, so a further payment is refused.
  EXPECT_FALSE(missions().upgradeMissionLevel(&mission(801)));
  mission(801).updateTargetProgress(MissionTarget::KILLS, 301, 5);
  EXPECT_TRUE(missions().acquireMissionReward(&mission(801)));
  runFrames(3);
  // With five stars the reward is 16 times that of one star.
  EXPECT_EQ(bag().getSpirit(), spirit + kReward * 16);
  EXPECT_EQ(stateOf(801), S::CLAIMED);
  fetch();
  EXPECT_EQ(stateOf(801), S::CLAIMED);
}

TEST_F(MissionsTest, RefusedAcceptanceLeavesTheMissionOpen) {
  constexpr int kLimited = 830;
  server.injectFault("taskaccept", {.reply = json(R"({"code": 1001, "errorMsg": "无法接受"})"), .times = 1});
  // True means only that the request was sent. The refusal arrives during the frames below and
  // must leave the state as it was.
  ASSERT_TRUE(missions().requestToAcceptMission(&mission(kLimited)));
  runFrames(3);
  EXPECT_EQ(stateOf(kLimited), S::ACCEPTABLE);
}

/// Yesterday's claim got lost: once its reply, once the request. It must not use up today's reward.
TEST_F(MissionsTest, LateClaimOfYesterdayKeepsTodaysReward) {
  // The clock is still set when the test's local variables are gone, until the fixture's
  // destructor resets it. Being static, this outlives them, and the lambda reads each new value.
  static double now = 0;
  now = 1433120400;
  setWallClock([] { return now; });
  for (const auto& lost : {server::Fault{.connectionFault = server::Reply::ConnectionFault::cut, .times = 1},
                           server::Fault{.reply = json("{}"), .status = 500, .times = 1}}) {
    fetch();
    const auto spirit = bag().getSpirit();
    mission(801).updateTargetProgress(MissionTarget::KILLS, 301, 5);
    server.injectFault("receivereward", lost);
    missions().acquireMissionReward(&mission(801)), runFrames(3);
    now += 24 * 3600;
    // A day later the list brings the mission back as new. The pending claim of yesterday is then
    // paid, which must add one reward and leave today's mission ACCEPTED. Today's own claim adds
    // the second.
    fetch();
    pendingTransactions().fetch(), runFrames(9);
    EXPECT_EQ(bag().getSpirit(), spirit + kReward);
    EXPECT_EQ(stateOf(801), S::ACCEPTED);
    mission(801).updateTargetProgress(MissionTarget::KILLS, 301, 5);
    missions().acquireMissionReward(&mission(801)), runFrames(3);
    EXPECT_EQ(bag().getSpirit(), spirit + 2 * kReward);
    // Moves on one more day, so that the second kind of loss starts with a mission that hasn't
    // been claimed.
    now += 24 * 3600;
  }
}

TEST_F(MissionsTest, AcceptedMissionAddsItsEnemyToTheLevel) {
  constexpr int kStranger = 498;
  // Gives the daily mission the number of the time-limited one. The limited one is therefore taken
  // from its own list below, since a search by number finds the daily one.
  server.injectFault("tasklist", {.spoil = [](Json::Value& reply) { reply["dailytask"][0]["tid"] = 830; }});
  fetch();
  QZMissionItem& limited = *missions().getMissions(MissionKind::TIME_LIMITED).at(0);
  EXPECT_TRUE(missions().getMissionEnemies(700001).empty());
  EXPECT_TRUE(missions().requestToAcceptMission(&limited));
  runFrames(3);
  EXPECT_EQ(mission(830).getMissionTitle(), "清理谷口小径") << "one of the day, with the same number";
  qzUpdateServerTimeStamp(qzGetServerNow() - 60);  // the server's clock was wrong, and is set back
  missions().checkAllMissionCondition();
  EXPECT_EQ(limited.getState(), S::ACCEPTED);
  EXPECT_EQ(missions().getMissionEnemies(700001), std::vector<int>{kStranger});
  EXPECT_TRUE(missions().getMissionEnemies(700004).empty());
  // The extra enemy counts for the mission that brought it: a single kill completes it.
  missions().updateMissionsProgresses(MissionTarget::KILLS, kStranger, 1);
  EXPECT_TRUE(missions().isAnyTownMissionComplete());
}

TEST_F(MissionsTest, RewardedBountyLosesItsStars) {
  QZWantedMissionItem* wanted = missions().getWantedMission();
  missions().upgradeMissionLevel(wanted), runFrames(3);
  EXPECT_EQ(wanted->getLevel(), 2);
  // One kill of the boss completes the bounty. After the claim it must be back at one star, both
  // at once and after the list is loaded again.
  wanted->updateTargetProgress(MissionTarget::KILLS, wanted->getBoss(), 1);
  missions().acquireMissionReward(wanted), runFrames(3);
  for (const bool looked : {false, true}) {
    EXPECT_EQ(wanted->getLevel(), 1) << looked;
    fetch();
  }
}

/// The next bounty comes half an hour later.
TEST_F(MissionsTest, SkippedBountyIsReplacedLater) {
  QZWantedMissionItem* wanted = missions().getWantedMission();
  ASSERT_EQ(wanted->getState(), S::ACCEPTED);
  EXPECT_TRUE(wanted->getCurrentTargetData());
  // The reply carries a new aura value, which the bounty has to take over when it is skipped.
  server.injectFault("receivereward", {.spoil = [](Json::Value& reply) { reply["aurareset"] = 77; }});
  missions().passWantedMission(wanted);
  runFrames(3);
  EXPECT_EQ(wanted->getAuraMax(), 77);
  EXPECT_EQ(wanted->getState(), S::CLAIMED);
  // The wait is 1800 seconds, and the margin allows for the time the test itself takes.
  EXPECT_GT(wanted->getSecsTillNextRefresh(), 1700);
  missions().updateWantedMissionCountdown(), runFrames(3);
  EXPECT_EQ(wanted->getState(), S::CLAIMED);
  // Moves the last refresh back by half an hour instead of waiting. The same countdown call that
  // did nothing before now fetches the next bounty.
  wanted->setLastRefreshTime(wanted->getLastRefreshTime() - 1800);
  missions().updateWantedMissionCountdown(), runFrames(3);
  EXPECT_EQ(wanted->getState(), S::ACCEPTED);
}

/// A guild's missions come with the data of its building. Their ids are independent of other missions. They are gone
/// when the player leaves the guild.
TEST_F(MissionsTest, GuildMissionsAreSeparate) {
  // Puts the missions into building 601002 of guild 5 and reads the result as the player's own
  // guild.
  const auto tell = [](const char* tasks) {
    Json::Value info = json(R"({"ginfo": {"gid": 5, "gname": "青云盟", "buildinglist": {"601002": {"state": 2}}}})");
    info["ginfo"]["buildinglist"]["601002"]["tasklist"] = json(tasks);
    guilds().readOwnGuild(info);
  };
  // Looks the mission up anew at each call, because reading a guild or a list may replace the
  // items.
  const auto firstOf = [](MissionKind::Type type) -> QZMissionItem& { return *missions().getMissions(type).at(0); };
  tell(R"({"dailytask": [{"tid": 801, "title": "除妖", "target": [301, 2]}],
           "timetask": [{"tid": 7, "state": 1, "target": [302, 1], "starttime": 1, "endtime": 4000000000}]})");
  QZMissionItem& daily = firstOf(MissionKind::GUILD_DAILY);
  EXPECT_EQ(daily.getState(), S::ACCEPTED);
  // Two kills meet the guild's goal of 2, while the town's mission 801 needs 5 and stays open.
  missions().updateMissionsProgresses(MissionTarget::KILLS, 301, 2);
  EXPECT_TRUE(missions().isAnyGuildMissionComplete());
  EXPECT_FALSE(missions().isAnyTownMissionComplete());
  saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
  fetch();
  leave(), comeBack();
  // This time the data has neither state nor progress, so a completed mission can only come from
  // the save.
  tell(R"({"dailytask": [{"tid": 801, "target": [301, 2]}], "timetask": [{"tid": 7, "target": [302, 1],
           "starttime": 1, "endtime": 4000000000}]})");
  EXPECT_EQ(firstOf(MissionKind::GUILD_DAILY).getState(), S::COMPLETED) << "completed before the restart";

  server.injectFault("gtaskaccept", {.reply = json(R"({"code": 1000})")});
  missions().requestToAcceptMission(&firstOf(MissionKind::GUILD_TIME_LIMITED)), runFrames(3);
  EXPECT_EQ(server.receivedRequests("gtaskaccept").back()["gid"], 5);
  EXPECT_EQ(firstOf(MissionKind::GUILD_TIME_LIMITED).getState(), S::ACCEPTED);
  server.injectFault("receivereward", {.reply = json(R"({"code": 1000, "rewards": [{"A2": 503101, "A4": 1}]})")});
  // Loading the town's lists in between must not remove the guild's missions or their progress.
  fetch();
  missions().acquireMissionReward(&firstOf(MissionKind::GUILD_DAILY)), runFrames(3);
  EXPECT_EQ(server.receivedRequests("receivereward").back()["type"], 38);
  EXPECT_EQ(firstOf(MissionKind::GUILD_DAILY).getState(), S::CLAIMED);
  EXPECT_EQ(firstOf(MissionKind::DAILY).getState(), S::ACCEPTED) << "the town's, which has the same number";

  // Without a guild its missions disappear, and those of the town stay.
  guilds().setGuild(nullptr);
  EXPECT_TRUE(missions().getMissions(MissionKind::GUILD_DAILY).empty());
  EXPECT_FALSE(missions().getMissions(MissionKind::DAILY).empty());
}

}  // namespace
