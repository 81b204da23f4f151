// Islands and guilds that players defend against each other.
#include "tests/net/role_on_server.h"

namespace {

struct DefendersTest : RoleOnServer {
  /// Begins or ends a fight for an island.
  Json::Value attack(const char* action, int rid, int occupant, int island = 1) {
    // The occupant is the holder whom the attacker expects to face, with 0 for a monster. The
    // server can compare it with the present holder when the fight ends.
    return ask(R"({"action": ")" + std::string(action) + R"(", "iswin": true, "island_id": )" + std::to_string(island) +
                   R"(, "occupant_id": )" + std::to_string(occupant) + "}",
               rid);
  }
  Json::Value island() { return ask(R"({"action": "islandinfo", "island_id": 1})"); }
};

TEST_F(DefendersTest, TheFirstVictoryOverAMonsterTakesTheIsland) {
  const int first = createRole(), second = createRole();
  // Both fights begin before either ends, so both players face the same monster and only the order
  // of the reports below decides.
  for (const int rid : {first, second}) EXPECT_EQ(attack("snatchisland", rid, 0)["result"], 1);
  EXPECT_FALSE(attack("snatchend", first, 0).isMember("errorMsg"));
  EXPECT_EQ(attack("snatchend", second, 0)["errorMsg"], "仙岛刚刚易主，请重新查看");
  EXPECT_EQ(reply["left_snatch_count"], 3) << "that fight doesn't count";
  EXPECT_EQ(island()["occupant_id"], first);
  for (const Json::Value& entry : ask(R"({"action": "defenselog"})", first)["log"])
    EXPECT_NE(entry["occupant_id"], second);
}

/// When the holder's time ends, a character of the server may take the island at once.
TEST_F(DefendersTest, AnIslandWhoseTimeEndsDuringTheFightGoesToTheWinner) {
  constexpr int kForAnybody = 1, kWithSettler = 3;
  const int first = createRole(), second = createRole();
  const auto holderOf = [&](int island) {
    return ask(R"({"action": "islandinfo", "island_id": )" + std::to_string(island) + "}")["occupant_id"].asInt();
  };
  for (const int which : {kForAnybody, kWithSettler}) {
    // The island may already have a holder at the start, so the request names whoever is there
    // instead of assuming 0.
    attack("snatchend", first, holderOf(which), which);
    EXPECT_EQ(attack("snatchisland", second, first, which)["result"], 1);
    now += 12 * kHour;
    EXPECT_NE(holderOf(which), first);
    // The request still names the first player, who is no longer the holder. Unlike in the test
    // above, no other player has taken the island in between, so the victory must count.
    EXPECT_FALSE(attack("snatchend", second, first, which).isMember("errorMsg"));
    EXPECT_EQ(holderOf(which), second);
  }
}

TEST_F(DefendersTest, APlayersOwnLevelAndGearDefendAnIsland) {
  const int strong = createRole(R"({"savedata": {"power": 47238, "role": {"rolelv": 90},
      "bag": {"item": [{"A2": 511101, "A5": 6001, "A6": 1, "A7": 20000, "A9": 9000}]}}})");
  const int weak = createRole();
  attack("snatchend", strong, 0);
  EXPECT_EQ(ask(R"({"action": "islandinfo", "island_id": 1})", weak)["occupant_power"], 47238);
  // Adds up A9 over the equipment of the rival, so that two defenders can be compared by one
  // number.
  const auto strengthOf = [](const Json::Value& rival) {
    double strength = 0;
    for (const Json::Value& piece : rival["eqlist"]) strength += piece["A9"].asDouble();
    return strength;
  };
  const Json::Value defender = attack("snatchisland", weak, strong)["occupant"];
  EXPECT_EQ(defender["rolelv"], 90);
  // The strong player's only item has an A9 of 9000 and the weak one has a new role's gear. The
  // limits of 5000 and 100 lie far enough apart to show whose gear was used.
  EXPECT_GT(strengthOf(defender), 5000);
  attack("snatchend", weak, strong);
  EXPECT_LT(strengthOf(attack("snatchisland", strong, weak)["occupant"]), 100);
}

/// An island is harder to defend each time that the same player takes it again, until another player takes it.
TEST_F(DefendersTest, AnIslandTakenAgainIsHarderToDefend) {
  const int first = createRole(), second = createRole();
  const auto give = [&] { return ask(R"({"action": "receivereward", "type": 42})", first); };
  // The request in give() brings the number back to 0, but the island remembers who took it. The
  // next victory of the same player therefore shows one more than the last: 0, 1, 2.
  for (const int times : {0, 1, 2}) {
    attack("snatchend", first, 0);
    EXPECT_EQ(island()["wastage_num"], times);
    give();
    EXPECT_EQ(island()["wastage_num"], 0);
  }
  // The second player's victory breaks the row, so the first player starts again from 0 and not
  // from 3.
  attack("snatchend", second, 0), attack("snatchend", first, second);
  EXPECT_EQ(island()["wastage_num"], 0);
}

/// Two members of a guild attack the same opponent.
TEST_F(DefendersTest, OpponentInAWarFightsOnce) {
  const int first = createRole(), second = createRole();
  give(R"({"guild": {"gname": "青云盟", "joined": [1001], "war": {"against": 3, "in": 10}}})");
  const std::string gid = ask(R"({"action": "ginfo"})", second)["ginfo"]["gid"].asString();
  // The war begins in 10 seconds, so after 20 it is under way and reports are accepted.
  now += 20;
  const auto report = [&](int rid, bool won) {
    ask(R"({"action": "gexitdeclarewar", "target_rid": 900002, "iswin": )" + std::string(won ? "true}" : "false}"),
        rid);
  };
  // The second report comes when the opponent has already been beaten. It must neither turn the
  // result into a victory of the opponent nor use up the second member's own fight.
  report(first, true), report(second, false);
  const Json::Value& fought = world.shared("guilds")[gid]["war"]["fought"];
  EXPECT_EQ(fought["900002"], 2) << "lost";
  EXPECT_EQ(fought[std::to_string(second)], Json::Value()) << "may still fight somebody else";
}

}  // namespace
