// A level that a player has paid for can be entered until the player has left it, whatever happens in between.
#include "tests/folder.h"
#include "tests/net/role_on_server.h"

namespace {

struct EntriesTest : RoleOnServer {
  // The role gets enough points and contribution to pay for every level in these tests, and a
  // hired hero, whose use is checked along with the entries.
  EntriesTest() {
    createRole(R"({"point": 9000, "entryprices": {"700001": 30}, "guild": {"gname": "青云盟", "levels": {"601005": 4},
        "contribution": 1000}})");
    hire(900010);
  }
  void hire(int rid) {
    // Resets the number of hirings, so that a test can hire as often as it needs to.
    give(R"({"hirings": {"times": 0}})");
    EXPECT_EQ(ask(R"({"action": "hireconfirm", "hirerid": )" + std::to_string(rid) + "}")["code"], 1000);
  }
  Json::Value hired() { return ask(R"({"action": "hire"})")["hirerole"]["rid"]; }
  // Begins with a comma because enter() puts it behind the number of the level. It is the usual
  // way to start a level from the beginning.
  static constexpr const char* kAnew = R"(, "mode": 2)";
  /// Returns whether the server lets the player into the level. The request has the additional fields `more`.
  bool enter(int level, const char* more = kAnew, bool withHired = true) {
    constexpr int kFirstOfGuild = 700141;
    const std::string entry = R"(, "levelid": )" + std::to_string(level) + more + "}";
    // Levels from 700141 on belong to the guild. They are paid for with a request of their own,
    // and only then can the level itself be entered.
    if (level >= kFirstOfGuild && ask(R"({"action": "gdungeonenter")" + entry)["code"] != 1000) return false;
    ask(R"({"action": "levelenter", "isusehire": )" + std::string(withHired ? "true" : "false") + entry);
    return reply["code"] == 1000 && reply["state"] == 0 && !reply.isMember("errorMsg");
  }
  // The values are sent as battleresult, so their order matters: won is 1 and goesOn is 4.
  enum Result { won = 1, lost, aborted, goesOn };
  void leave(int level, Result result) {
    ask(R"({"action": "lvvictory", "levelid": )" + std::to_string(level) + R"(, "battleresult": )" +
        std::to_string(result) + "}");
  }
  // Puts both currencies into one text, so that a single comparison notices a payment in either of
  // them.
  std::string wealth() {
    const Json::Value role = ask(R"({"action": "roledata"})");
    return role["point"].asString() + " points, " + role["ginfo"]["contribution"].asString() + " contribution";
  }
};

TEST_F(EntriesTest, APaidLevelIsFreeUntilThePlayerHasLeftIt) {
  constexpr int kOther = 700002;
  const struct {
    int level;
    int entriesADay;  // 0: any number, but each has a price
    // Most levels are entered again as they were at first. The two with their own text continue a
    // saved run with mode 4 and its lvdata.
    const char *first = kAnew, *again = kAnew;
  } cases[] = {{700001, 0, kAnew, R"(, "mode": 4, "lvdata": {"700001": {"canenter": 1, "spotdata": {}}})"},
               {700097, 0, R"(, "mode": 2, "levelnum": 41, "price": {"A2": 503037, "A4": 82})",
                R"(, "mode": 4, "lvdata": {"700097": {"canenter": 1, "spotdata": {"flooridx": 41}}})"},
               {700114, 3},
               {700115, 3},
               {700135, 3},
               {700120, 3},
               {700121, 3},
               {700141, 2},
               {700142, 2}};
  for (const auto& [level, entriesADay, first, again] : cases) {
    SCOPED_TRACE(level);
    ASSERT_TRUE(enter(level, first)) << jsonText(reply);
    const std::string paid = wealth();
    for (int time = 0; time < 4; ++time) {  // each time, the game ends in the middle of the level
      // Another level is played without the hired hero in between. Neither the paid entry nor the
      // hero may be lost through it.
      EXPECT_TRUE(enter(kOther, kAnew, false)) << jsonText(reply);
      leave(kOther, won);
      EXPECT_TRUE(enter(level, again)) << jsonText(reply);
      EXPECT_EQ(reply["hirerole"]["rid"], 900010);
      leave(level, goesOn);
    }
    EXPECT_EQ(wealth(), paid);
    // The entry above was the first of the day. With 3 entries a day this loop uses the second and
    // the third, and with 0 it doesn't run.
    for (int entry = 1; entry < entriesADay; ++entry) {
      leave(level, aborted);
      EXPECT_TRUE(enter(level, first)) << jsonText(reply);
    }
    leave(level, aborted);
    EXPECT_EQ(hired(), Json::Value());
    // The entry may be refused, where the day's entries are used up, or cost something, where
    // there is a price. Only a success that leaves the wealth unchanged is wrong.
    EXPECT_FALSE(enter(level, first) && wealth() == paid) << "the next entry isn't free";
    leave(level, aborted);
    // Leaving has used up the hero, and the next level expects the same one again.
    hire(900010);
  }
}

TEST_F(EntriesTest, HiredHeroIsOnlyUsedUpByALevelThatItHasEntered) {
  // Level 700003 is entered with the hero and not left. The victory in 700002, which was entered
  // without the hero, must not use it up.
  enter(700003), enter(700002, kAnew, false), leave(700002, won);
  EXPECT_EQ(hired(), 900010);
  enter(700004), leave(700004, won);
  EXPECT_EQ(hired(), Json::Value());
  hire(900011);
  leave(700003, won);
  EXPECT_EQ(hired(), 900011) << "the late report is about the previous hero";
}

TEST_F(EntriesTest, EntriesOfAnEarlierVersionAreStillRead) {
  Folder folder;
  // The old data has four places for an open entry: entered, isIn of the wheel, isIn of a level in
  // ghosttown, and inside of a guild's member. Reading must gather all four in the role's inside.
  // The day and renewals beside the levels in ghosttown are no levels and must not appear.
  server::World old{folder.write("server.json", R"({"roles": {"1001": {"rid": 1001, "gid": 7, "entered": 700120,
      "wheel": {"day": 1, "isIn": true}, "ghosttown": {"day": 1, "700115": {"entries": 3, "isIn": true}, "renewals": 1}}},
      "shared": {"guilds": {"7": {"gid": 7, "members": {"900001": {}, "1001": {"inside": 700141}}}}}})")};
  EXPECT_EQ((*old.findRole(1001))["inside"].getMemberNames(),
            (std::vector<std::string>{"700114", "700115", "700120", "700141"}));
}

}  // namespace
