// Daily and weekly limits, and the letters at the end of a day or a week.
#include "server/orders.h"
#include "tests/net/role_on_server.h"

namespace {

// The tests move now by hand and claim for a day by naming it in the request, so the time of the
// server and the day of a claim can differ.
struct DaysTest : RoleOnServer {
  std::string today() const { return std::to_string(server::RequestContext::dayOf(now)); }
};

/// A request from the day before may arrive after five in the morning, when the new day has begun.
TEST_F(DaysTest, ALateClaimLeavesTodaysRewardAlone) {
  // Each claim lacks its closing brace, because gives() appends the day and the brace. The second
  // text names the field of the reply that must hold the reward.
  const std::pair<const char*, const char*> claims[] = {
      {R"({"action": "rolesigninfo")", "rewards"},
      {R"({"action": "receivereward", "type": 20, "eid": 401)", "reward"},   // a campaign for signing in
      {R"({"action": "receivereward", "type": 20, "eid": 402)", "reward"},   // a campaign for online duels
      {R"({"action": "receivereward", "type": 18, "eid": 801)", "rewards"},  // a mission
      {R"({"action": "receivereward", "type": 19, "eid": 820)", "rewards"},  // a bounty
      {R"({"action": "receivereward", "type": 33, "eid": 830)", "rewards"},  // a mission with a time limit
      {R"({"action": "receivereward", "type": 17, "eid": 60001)", "reward"},
      {R"({"action": "receivereward", "type": 23, "eid": 51001)", "reward"},
      {R"({"action": "receivereward", "type": 41)", "point"}};
  // Both orders are tried, each with a new role, so that what was claimed in the first pass can't
  // affect the second.
  for (const auto& [first, second] : {std::pair(now - kDay, now), {now, now - kDay}}) {
    SCOPED_TRACE(first < second ? "the late claim first" : "today's claim first");
    const int rid = createRole();
    give(R"({"newcards": 1, "online": {"day": )" + today() + R"(}, "day": )" + today() +
         R"(, "savedata": {"firstpass": [700049, 700074]}})");
    for (const auto& [claim, reward] : claims) {
      // The init captures copy the two pointers, since C++17 doesn't let a lambda capture
      // structured bindings by name.
      const auto gives = [&, claim = claim, reward = reward](long day) {
        ask(std::string(claim) + R"(, "day": )" + std::to_string(day) + "}", rid);
        // Code 1000 alone isn't enough. A missing field reads as null, so a reply that agrees but
        // hands out nothing counts as a refusal.
        return reply["code"] == 1000 && !reply[reward].isNull();
      };
      EXPECT_TRUE(gives(first)) << claim;
      EXPECT_TRUE(gives(second)) << claim << jsonText(reply);
      // In the second order today's claim came before the late one. If the late claim overwrote
      // the record of today, this third request would be paid again.
      EXPECT_FALSE(gives(now)) << claim;
    }
  }
}

/// The stars were paid for, and the mission was complete in time.
TEST_F(DaysTest, ALateClaimOfAMissionStillHasItsStars) {
  createRole();
  const auto claim = [&](int type, int mission, long day) {
    const Json::Value rewards = ask(R"({"action": "receivereward", "type": )" + std::to_string(type) + R"(, "eid": )" +
                                    std::to_string(mission) + R"(, "day": )" + std::to_string(day) + "}")["rewards"];
    // A refused claim has no rewards. The null value that stands in their place is empty too, so
    // it becomes 0.
    return rewards.empty() ? 0 : rewards[0]["A4"].asInt();
  };
  for (const auto& [type, mission] : {std::pair(18, 801), {19, 820}, {33, 830}}) {
    SCOPED_TRACE(mission);
    ask(R"({"action": "tasklist"})");
    for (int payment = 0; payment < 2; ++payment)
      ask(R"({"action": "taskupgrade2", "eid": )" + std::to_string(mission) + "}");
    EXPECT_EQ(reply["starlv"], 4);
    now += kDay;
    ask(R"({"action": "tasklist"})");
    // Declarators are evaluated from left to right, so late holds the first claim for yesterday
    // and again the repeated one.
    const int late = claim(type, mission, now - kDay), again = claim(type, mission, now - kDay);
    EXPECT_EQ(again, 0);
    // Nothing was paid for the new day's mission, so it gives the plain amount. The late claim has
    // the four stars from the two payments and must give eight times as much.
    EXPECT_EQ(late, 8 * claim(type, mission, now));
    // Both days are used up now. The next mission starts on a fresh day, so no two missions share
    // one.
    now += kDay;
  }
}

/// Alternating between two days must not count as more days.
TEST_F(DaysTest, SigningInCountsEachDayOnce) {
  createRole();
  // Two days are sent twice each. If the server only compared a day with that of the previous
  // request, all four would look new and the count would be 4.
  for (const long day : {now - kDay, now, now - kDay, now})
    ask(R"({"action": "rolesigninfo", "day": )" + std::to_string(day) + "}");
  EXPECT_EQ(reply["signcount"], 2);
}

TEST_F(DaysTest, RewardsAreInTheMailWhenThePlayerSignsIn) {
  const auto signIn = [&] { return ask(R"({"action": "roledata"})")["mailmark"]; };
  createRole(R"({"mails": []})");
  EXPECT_EQ(signIn(), 0);
  ask(R"({"action": "snatchend", "island_id": 1, "iswin": true})");
  now += 13 * kHour;
  EXPECT_EQ(signIn(), 1);
  EXPECT_EQ(letters(), 1u) << "letter about the island";
  ask(R"({"action": "lvvictory", "levelid": 700114, "round": 2, "bosshp": 0.5})");
  now += kDay;
  signIn();
  EXPECT_EQ(letters(), 2u) << "letter about the wheel";
  // Setting the record to week 1 makes the tower's week a past one without moving the clock.
  give(R"({"tower": {"week": 1, "floors": 40}})");
  signIn();
  EXPECT_EQ(letters(), 3u) << "letter about the tower";
}

TEST_F(DaysTest, TheWheelsPrizeWaitsForAPlayerWhoStaysAwayForDays) {
  createRole(R"({"mails": []})");
  ask(R"({"action": "roledata"})");
  ask(R"({"action": "lvvictory", "levelid": 700114, "round": 2, "bosshp": 0.5})");
  now += 3 * kDay;
  // The first start must find the prize although three days have passed, and the second must not
  // bring it again.
  for (int start = 0; start < 2; ++start) {
    ask(R"({"action": "roledata"})");
    EXPECT_EQ(letters(), 1u);
  }
}

TEST_F(DaysTest, TheMonthCardsLastDayCanBeClaimedLate) {
  constexpr int kDays = 30;
  const auto claim = [&](long day) {
    return ask(R"({"action": "receivereward", "type": 41, "day": )" + std::to_string(day) + "}")["code"] == 1000;
  };
  createRole(R"({"newcards": 1})");
  ask(R"({"action": "rechargeinfo"})");
  // The first day counts as one of the thirty. After 29 days 30 - 29 = 1 day is left, and after 30
  // days none.
  now += (kDays - 1) * kDay;
  EXPECT_EQ(ask(R"({"action": "rechargeinfo"})")["monthcardlefttime"], 1);
  now += kDay;
  EXPECT_EQ(ask(R"({"action": "rechargeinfo"})")["monthcardlefttime"], 0);
  EXPECT_FALSE(claim(now));
  // Yesterday was the thirtieth day, so it can still be claimed, but only once.
  EXPECT_TRUE(claim(now - kDay));
  EXPECT_FALSE(claim(now - kDay));
  now += kDay;
  ask(R"({"action": "rechargeinfo"})");
  EXPECT_FALSE(claim(now - kDay)) << "the card was over by then";
}

TEST_F(DaysTest, AnOldRunDoesntCountForANewWeekOfTheTower) {
  createRole();
  ask(R"({"action": "levelenter", "levelid": 700097, "mode": 1})");
  // This text continues a request that leave() has begun, and its last brace closes that request.
  const std::string run =
      R"(, "lvdata": {"700097": {"canenter": 1, "spotdata": {"flooridx": 19, "floorsskipped": 0}}}})";
  const auto leave = [&](int floor) {
    ask(R"({"action": "lvvictory", "levelid": 700097, "battleresult": 3, "levelnum": )" + std::to_string(floor) + run);
  };
  const auto floors = [&] { return ask(R"({"action": "leveldata", "levelid": 700097})")["my_endless_info"]["lv_num"]; };
  leave(19);
  EXPECT_EQ(floors(), 18);
  now += kWeek;
  ask(R"({"action": "levelenter", "levelid": 700097, "mode": 4})");
  // The same report gave 18 floors in the first week. Now the run was resumed at floor 19, so 19 -
  // 19 = 0 floors belong to the new week, and leaving at floor 22 makes it 22 - 19 = 3.
  leave(19);
  EXPECT_EQ(floors(), 0);
  leave(22);
  EXPECT_EQ(floors(), 3);
}

TEST_F(DaysTest, PointsForDuelsAreResetEachWeek) {
  const int first = createRole(), second = createRole();
  const auto points = [&](int rid) { return ask(R"({"action": "pklist"})", rid)["userdata"]["point"].asInt(); };
  ask(R"({"action": "pkwin", "enemyrid": 900003, "iswin": 1})", first);
  const int won = points(first);
  EXPECT_GT(won, 0);
  now += kWeek;
  // Only the second player sends requests in the new week. The first one's points must therefore
  // disappear from the ranking without any request of their own.
  EXPECT_EQ(points(second), 0);
  for (const Json::Value& row : ask(R"({"action": "roletop"})", second)["top"]["rolearenaranking"])
    if (row[0] == std::to_string(first)) EXPECT_EQ(row[1], 0) << "although that player hasn't signed in again";
}

/// Points from earlier weeks don't count.
TEST_F(DaysTest, EachWeekHasItsOwnRechargeCampaign) {
  enum State { unmet, claimable, claimed };
  createRole();
  const auto buy = [&](int points) {
    ask(R"({"action": "order", "amount": 600, "point": )" + std::to_string(points) + "}");
    server::payOrder(world, reply["orderId"].asString());
  };
  // The answer to this request stays in reply, which is why the points can be read from there
  // after a call.
  const auto state = [&] { return ask(R"({"action": "pointevent"})")["reward"][0]["state"].asInt(); };
  for (int week = 0; week < 2; ++week, now += kWeek) {
    EXPECT_EQ(state(), unmet);
    buy(200);
    // The campaign needs more than 200 points and at most 300, so the first purchase falls short
    // and the second one, with 200 + 100, is enough.
    EXPECT_EQ(state(), unmet);
    buy(100);
    EXPECT_EQ(state(), claimable);
    EXPECT_EQ(reply["point"], 300);
    ask(R"({"action": "receivereward", "type": 0, "eid": 901})");
    EXPECT_EQ(state(), claimed);
  }
  // These points are earned but not claimed before the week ends, which leaves a reward for the
  // late claim below.
  buy(300);
  now += kWeek;
  EXPECT_EQ(state(), unmet);
  const std::string lastWeek =
      R"({"action": "receivereward", "type": 0, "eid": 901, "day": )" + std::to_string(now - kWeek);
  EXPECT_FALSE(ask(lastWeek + "}")["rewardarr"].empty()) << "the claim has been lost, and is heard late";
  EXPECT_NE(ask(lastWeek + "}")["code"], 1000);
  // The late claim was booked for last week, so the state of the new week must not change to
  // claimed.
  EXPECT_EQ(state(), unmet);
}

}  // namespace
