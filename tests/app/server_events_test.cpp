/*
 * Tests how the game takes over the extra data of server replies: events, the activity entry and
 * the play time. read() parses a JSON text and hands it to the game, and the tests then look at
 * the game's getters or the fake player record. The last two tests cover the addresses of hint
 * pages and some number helpers.
 */
#include <gtest/gtest.h>

#include "Classes/lib/json.h"
#include "Classes/lib/role_ids.h"
#include "Classes/lib/rounding.h"
#include "Classes/lib/server_time.h"
#include "tests/app/neighbours.h"
#include "tests/app/stage.h"

namespace {

struct ServerEventsTest : testing::Test, FakeStage, FakeNeighbours {
  void read(const char* reply) { game().handleEventListRefresh(*parseJson(reply)); }
};

TEST_F(ServerEventsTest, KnownEventsBecomeABitMask) {
  // Event n sets bit n - 1, so 1 and 3 give 1 + 4 = 5. The text "4" and the number 8 are ignored,
  // and a list that is no array counts as empty.
  const std::pair<const char*, int> cases[] = {
      {R"({"eventlist": [1, 3, "4", 8]})", 5}, {R"({"eventlist": []})", 0}, {R"({"eventlist": 1})", 0}, {"{}", 0}};
  for (auto [reply, expected] : cases) {
    read(reply);
    EXPECT_EQ(pointEvents, expected) << reply;
  }
}

TEST_F(ServerEventsTest, ActivityKeepsItsAddressUntilItIsReplaced) {
  read(R"({"activityentry": {"url": "u", "urlname": "n", "title": "t", "desc": "d"}})");
  // The address and its name survive a reply without them, while the missing description becomes
  // empty: "u" + "n" + "T" + "".
  read(R"({"activityentry": {"title": "T"}})");
  EXPECT_EQ(
      game().getActivityEntryURL() + game().getActivityURLName() + game().getActivityTitle() + game().getActivityDesc(),
      "unT");
}

TEST_F(ServerEventsTest, PlayTimeIsOnlyMeasuredOnDemand) {
  read(R"({"opendetecttime": 1, "servicetime": 1700000000})");
  play(1);
  EXPECT_NEAR(game().getDetectTime(), 1, .05);
  EXPECT_EQ(game().getLastRecordServiceTime(), 1700000000);
  // The clock runs on from the time in the reply, hence the tolerance.
  EXPECT_NEAR(qzGetServerNow(), 1700000000, 5);
  read(R"({"opendetecttime": 1})");
  EXPECT_EQ(game().getLastRecordServiceTime(), 1700000000) << "a reply without a time changes nothing";
  read(R"({"opendetecttime": 0})");
  play(1);
  EXPECT_EQ(game().getDetectTime(), 0);
  EXPECT_EQ(game().getLastRecordServiceTime(), 0);
}

TEST_F(ServerEventsTest, HintPagesHaveTheRightAddresses) {
  setenv("GAME_GUIDE_PAGES", "BASE", 1);
  // Type 6 names the role only if the id is 0, and type 1 takes the id as the role. In the row for
  // type 2 the role is 0, so the current role 3 of the fake record is used.
  const struct {
    int type, id, role;
    const char* url;
  } cases[] = {{6, 0, 7, "BASE?type=6&roleid=7"},
               {6, 9, 7, "BASE?type=6"},
               {1, 2, 7, "BASE?type=1&roleid=2"},
               {2, 210, 0, "BASE?type=2&petid=210&roleid=3"},
               {3, 5, 1, "BASE?type=3&levelid=5&roleid=1"},
               {5, 601000, 1, "BASE?type=5&bid=601000"},
               {4, 8, 1, "BASE?type=4&roleid=1"}};
  for (const auto& expected : cases)
    EXPECT_EQ(game().getGuideUrl(expected.type, expected.id, expected.role), expected.url);
}

TEST(Values, AreRoundedAndCheckedAgainstTheirRange) {
  EXPECT_FLOAT_EQ(FLOAT_TRUNCATION(1.237f, 2), 1.24f);
  // Halves are rounded away from zero. With 0 digits the fraction is cut off instead, so -1.7
  // becomes -1 and not -2.
  EXPECT_FLOAT_EQ(FLOAT_TRUNCATION(-1.25f, 1), -1.3f);
  EXPECT_FLOAT_EQ(FLOAT_TRUNCATION(-1.7f, 0), -1);
  // 3e9 doesn't fit into a 32-bit int, yet it must come back unchanged.
  EXPECT_FLOAT_EQ(FLOAT_TRUNCATION_2(3e9f), 3e9f);
  EXPECT_TRUE(isIntelligentRoleIDValid(3) && isIntelligentRoleIDValid(33));
  EXPECT_FALSE(isIntelligentRoleIDValid(6) || isIntelligentRoleIDValid(30));
}

}  // namespace
