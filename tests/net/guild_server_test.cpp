/*
 * Plays the guild part of the server without a network: requests go straight to server::answerTo,
 * together with the time and the world. Roles are created by request, give() puts them into the
 * situation that a test needs, and now is moved by hand, so buildings, invasions and wars proceed
 * without waiting. Several tests depend on the order of requests, since some news is only told
 * once and some requests are refused when they are repeated. Members, buildings, payments,
 * invasions, prayers, chat and both kinds of war are covered.
 */
#include "server/people.h"
#include "tests/net/role_on_server.h"

namespace {

struct GuildServerTest : ServerWorld {
  /// Creates a role and returns its id: 1001, 1002 and so on.
  int createRole(const char* name) {
    return ask(0, "rolecreate",
               json(R"({"uuid": "phone", "roleid": 1, "rolename": ")" + std::string(name) + "\"}"))["rid"]
        .asInt();
  }
  // The fields are a copy, so a caller can send the same object again or use a reply as the next
  // request.
  Json::Value ask(int rid, const char* action, Json::Value fields = {}) {
    fields["action"] = action;
    // A role that is yet to be created has no id, so 0 leaves the field out.
    if (rid) fields["rid"] = rid;
    return server::answerTo(fields, now, world);
  }
  Json::Value ask(int rid, const char* action, const std::string& fields) { return ask(rid, action, json(fields)); }
  // Without this overload a plain text would fit both the string and the Json::Value version, and
  // the call would be ambiguous.
  Json::Value ask(int rid, const char* action, const char* fields) { return ask(rid, action, json(fields)); }

  /// Returns the members with their ranks, such as "孤峰 1, 南柯 2".
  static std::string namesOf(const Json::Value& members) {
    std::string names;
    for (const Json::Value& one : members)
      names += (names.empty() ? "" : ", ") + one["username"].asString() + " " + one["position"].asString();
    return names;
  }
};

TEST_F(GuildServerTest, FounderAcceptsAndDismissesMembers) {
  const int founder = createRole("青云");
  EXPECT_EQ(ask(founder, "ginfo")["list"].size(), 10u);
  EXPECT_EQ(ask(founder, "gcreate", R"({"gname": "青云盟", "currency": 503037})")["code"], 1104) << "too expensive";
  // The founding costs 5000 of these 6000 points, which leaves the 1000 checked below.
  give(R"({"point": 6000})");
  const Json::Value created = ask(founder, "gcreate", R"({"gname": "青云盟", "currency": 503037})");
  EXPECT_EQ(created["point"], 1000);
  EXPECT_EQ(created["price"], json(R"({"A2": 503037, "A4": 5000})"));
  EXPECT_EQ(created["ginfo"]["position"], 1);
  EXPECT_EQ(created["permission"].size(), 5u);
  EXPECT_EQ(created["ginfo"]["buildinglist"]["601000"]["level"], 1);
  EXPECT_EQ(ask(founder, "roledata")["ginfo"]["gname"], "青云盟");

  const Json::Value applicants = ask(founder, "gapplylist")["list"];
  ASSERT_EQ(applicants.size(), 2u);
  const std::string friendly = applicants[0]["rid"].asString(), other = applicants[1]["rid"].asString();
  // The reply lists the applicants who are still waiting: one after the first decision and none
  // after the second, whether the answer was yes or no.
  const Json::Value examined = ask(founder, "gexamine", R"({"isapprove": 1, "proposerrid": )" + friendly + "}");
  EXPECT_EQ(examined["list"].size(), 1u);
  const std::string name = applicants[0]["username"].asString();
  EXPECT_EQ(namesOf(examined["members"]), "青云 1, " + name + " 3");
  EXPECT_EQ(ask(founder, "gexamine", R"({"isapprove": 0, "proposerrid": )" + other + "}")["list"].size(), 0u);
  const Json::Value town = ask(founder, "ghomeland", R"({"gid": )" + created["ginfo"]["gid"].asString() + "}");
  EXPECT_EQ(town["rolelist"].size(), 6u);
  EXPECT_EQ(town["rolelist"][0][4], applicants[0]["username"]) << "a member, then the guests";
  EXPECT_EQ(ask(founder, "gquit")["code"], 1001) << "a president with members left";

  Json::Value members;
  // A new member has rank 3. Promotions lead from 3 to 8, 2 and 7, so a smaller number isn't
  // always a higher rank. A fourth promotion is refused, and a demotion goes back from 7 to 2.
  for (const char* rank : {"8", "2", "7"}) {
    members = ask(founder, "gpromotion", R"({"ispromotion": 1, "prid": )" + friendly + "}")["members"];
    EXPECT_EQ(namesOf(members), "青云 1, " + name + " " + rank);
  }
  EXPECT_EQ(ask(founder, "gpromotion", R"({"ispromotion": 1, "prid": )" + friendly + "}")["code"], 1001);
  members = ask(founder, "gpromotion", R"({"ispromotion": 2, "prid": )" + friendly + "}")["members"];
  EXPECT_EQ(namesOf(members), "青云 1, " + name + " 2");
  EXPECT_EQ(namesOf(ask(founder, "gkickout", R"({"firerid": )" + friendly + "}")["list"]), "青云 1");
  // With the last member gone the president may leave, and the guild ends with that.
  EXPECT_EQ(ask(founder, "gquit")["list"].size(), 10u);
  EXPECT_FALSE(ask(founder, "ginfo").isMember("ginfo"));
  EXPECT_EQ(ask(founder, "gsearch", R"({"gname": "青云"})")["list"].size(), 0u) << "the guild has ended";
}

TEST_F(GuildServerTest, EachGuildHasItsOwnConditionsForMembers) {
  const int first = createRole("青云"), second = createRole("白云");
  const Json::Value guilds = ask(first, "glist", R"({"offset": 0, "count": 20})")["list"];
  ASSERT_EQ(guilds.size(), 12u);
  EXPECT_EQ(ask(first, "gapply", R"({"gid": 3})")["code"], 1001) << "the hero is too weak";
  EXPECT_EQ(ask(first, "gapply", R"({"gid": 1})")["ginfo"]["position"], 3);
  EXPECT_EQ(ask(first, "gapply", R"({"gid": 2})")["code"], 1001) << "already a member of a guild";
  // This guild doesn't accept at once: the reply only marks the application in the list. The next
  // request then finds the player accepted.
  EXPECT_EQ(ask(second, "gapply", R"({"gid": 2})")["list"][1]["isapply"], 1);
  EXPECT_EQ(ask(second, "ginfo")["ginfo"]["gid"], 2);
  ask(second, "gquit");
  EXPECT_EQ(ask(second, "gapply", R"({"gid": 1})")["code"], 1001) << "on the day of leaving";
  now += 24 * 3600;
  // The first player is still in this guild, so the fourth member is the second player.
  EXPECT_EQ(ask(second, "gapply", R"({"gid": 1})")["ginfo"]["gmember"], 4);

  // In another player's guild, its president decides.
  const int third = createRole("红云");
  give(R"({"guild": {"gname": "红云盟"}})");
  const std::string gid = ask(third, "ginfo")["ginfo"]["gid"].asString();
  ask(first, "gquit");
  // The first player has just left a guild and must wait a day before applying again.
  now += 24 * 3600;
  ask(first, "gapply", R"({"gid": )" + gid + "}");
  // The application alone doesn't make a member. It waits until the president has examined it.
  EXPECT_FALSE(ask(first, "ginfo").isMember("ginfo"));
  EXPECT_EQ(ask(third, "gexamine", R"({"isapprove": 1, "proposerrid": 1001})")["members"].size(), 2u);
  EXPECT_EQ(ask(first, "ginfo")["ginfo"]["gname"], "红云盟");
  ask(third, "gkickout", R"({"firerid": 1001})");
  EXPECT_FALSE(ask(first, "ginfo").isMember("ginfo"));
}

TEST_F(GuildServerTest, BuildingsNeedTimeAndMaterials) {
  const int rid = createRole("青云");
  give(R"({"point": 500, "guild": {"gname": "青云盟"}})");
  // The state of the building runs through the whole test: 0 before it exists, 1 under
  // construction, 2 built, 3 ready for an upgrade and 4 while the upgrade is going on.
  const auto warehouse = [&] { return ask(rid, "gbuildinginfo", R"({"buildingid": 601004})"); };
  EXPECT_EQ(warehouse()["state"], 0);
  EXPECT_EQ(ask(rid, "gstoragedonate", R"({"itemid": 502000, "num": 5})")["code"], 1001) << "no warehouse yet";
  const Json::Value begun = ask(rid, "gconstruction", R"({"buildingid": 601004})");
  EXPECT_EQ(begun["state"], 1);
  EXPECT_EQ(begun["completetime"].asInt64(), now + 20);
  EXPECT_TRUE(begun["price"].isMember("A4"));
  EXPECT_EQ(ask(rid, "gconstruction", R"({"buildingid": 601004})")["type"], 2) << "already under construction";
  now += 20;
  // The first request after the end of the construction reports the change and the second no
  // longer does, so these two lines can't be swapped.
  EXPECT_EQ(warehouse()["type"], 2) << "changed since the last request";
  EXPECT_EQ(warehouse()["type"], 1);
  EXPECT_EQ(warehouse()["state"], 2);

  // Sends the stock that the player sees. The server compares it with its own numbers, so that
  // nobody starts an upgrade on the basis of an old display.
  const auto upgrade = [&](int copper, int iron) {
    Json::Value known;
    known["bid"] = 601004, known["upgradematerial"]["502000"] = copper, known["upgradematerial"]["502001"] = iron;
    return ask(rid, "gbup", known);
  };
  EXPECT_EQ(ask(rid, "gbupinfo", R"({"bid": 601004})")["upgradeable"], 0);
  EXPECT_EQ(upgrade(0, 0)["code"], 1001);
  // One piece of 502000 is still missing on purpose. The donation raises it from 9 to 10, and only
  // then does the state become 3.
  give(R"({"guild": {"stock": {"502000": 9, "502001": 5}, "levels": {"601000": 2}}})");
  EXPECT_EQ(ask(rid, "gstoragedonate", R"({"itemid": 502000, "num": 1})")["goodsinfo"]["currentamount"], 10);
  EXPECT_EQ(warehouse()["state"], 3);
  EXPECT_EQ(upgrade(9, 5)["type"], 3) << "the request has an outdated number";
  EXPECT_EQ(upgrade(10, 5)["state"], 4);
  EXPECT_EQ(ask(rid, "gbdoneinfo", R"({"bid": 601004})")["price"]["A4"], 10);
  const Json::Value ended = ask(rid, "gbdone", R"({"bid": 601004})");
  EXPECT_EQ(ended["level"], 2);
  // Completing the upgrade at once costs 10 points, and 500 - 10 = 490.
  EXPECT_EQ(ended["point"], 490);
  EXPECT_EQ(ask(rid, "gbdone", R"({"bid": 601004})")["type"], 2);
}

TEST_F(GuildServerTest, RepeatedDealsTakeEffectOnce) {
  const int rid = createRole("青云");
  give(
      R"({"point": 500, "guild": {"gname": "青云盟", "levels": {"601001": 1, "601002": 3, "601003": 1, "601004": 1, "601005": 1}}})");
  // Contribution adds up from row to row: 0 + 20 = 20, + 200 = 220, - 50 = 170, - 60 = 110, + 14 =
  // 124, - 40 = 84. A row that is moved or changed alters the numbers of all rows after it.
  const struct {
    const char *action, *fields;
    const char* price;  // the price that the game must take
    int contribution;   // the player's contribution after the deal
    const char* reward;
  } deals[] = {{"gbuild", R"({"blevel": 1})", R"({"A2": 503031, "A4": 750})", 20, R"({"A2": 503063, "A4": 20})"},
               {"gbuild", R"({"blevel": 3})", R"({"A2": 503037, "A4": 50})", 220, R"({"A2": 503063, "A4": 200})"},
               {"gbless", R"({"type": 1})", R"({"A2": 503063, "A4": 50})", 170,
                R"([{"A2": 503031, "A4": 720}, {"A2": 503101, "A4": 1}])"},
               {"gshopbuy", R"({"goodsid": 502000, "num": 2})", R"({"A2": 503063, "A4": 60})", 110,
                R"([{"A2": 502000, "A4": 20}])"},
               {"gstoragedonate", R"({"itemid": 502000, "num": 7})", R"({"A2": 502000, "A4": 7})", 124,
                R"([{"A2": 503063, "A4": 14}])"},
               {"gdungeonenter", R"({"levelid": 700141})", R"({"A2": 503063, "A4": 40})", 84, "null"}};
  int deed = 0;
  for (const auto& [action, fields, price, contribution, reward] : deals) {
    Json::Value asked = json(fields);
    // Both requests of a deal have the same number, by which the server recognizes the repetition.
    // It then gives the same answer but takes and gives nothing more.
    asked["deed"] = ++deed;
    for (const char* time : {"once", "twice"}) {
      const Json::Value reply = ask(rid, action, asked);
      EXPECT_EQ(reply["code"], 1000) << action << time << reply["errorMsg"].asString();
      EXPECT_EQ(reply["price"], json(price)) << action << time;
      EXPECT_EQ(reply["contribution"], contribution) << action << time;
      EXPECT_EQ(reply["reward"], json(reward)) << action << time;
    }
  }
  // The first deal is repeated after all the others. It is still recognized, but the reply shows
  // 84 and not the 20 of that time, so an old answer can't set back the game's display.
  Json::Value first = json(deals[0].fields);
  first["deed"] = 1;
  EXPECT_EQ(ask(rid, deals[0].action, first)["contribution"], 84) << "the present contribution";
  const Json::Value guild = ask(rid, "ginfo")["ginfo"];
  EXPECT_EQ(guild["contribution"], 84);
  // The total only grows: 20 + 200 + 14 = 234. What the player has spent isn't subtracted.
  EXPECT_EQ(guild["members"][0]["contributiontotal"], 234);
  // Only the second deal was paid in points, so 500 - 50 = 450 are left.
  EXPECT_EQ(ask(rid, "roledata")["point"], 450);
  const char* mission = R"({"type": 38, "eid": 841})";
  // The mission adds 80 to the 84 from before.
  EXPECT_EQ(ask(rid, "receivereward", mission)["contribution"], 164) << "doubled by a building of level 3";
  EXPECT_EQ(ask(rid, "receivereward", mission)["code"], 1001) << "once a day";
  // This takes 60 of the 450 points.
  EXPECT_EQ(ask(rid, "receivereward", R"({"type": 41, "eid": 842})")["point"], 390) << "done at once, for points";
  EXPECT_EQ(ask(rid, "gbless", R"({"type": 2})")["code"], 1001) << "the level of the altar is too low";
  EXPECT_EQ(ask(rid, "gshopbuy", R"({"goodsid": 503102, "num": 7})")["code"], 1001) << "too expensive";

  EXPECT_EQ(ask(rid, "gdungeonenter", R"({"levelid": 700141})")["price"]["A4"], 0)
      << "the player has paid, and not left the dungeon yet";
  const auto board = [&] { return ask(rid, "gbuildinginfo", R"({"buildingid": 601005})"); };
  for (const char* time : {"once", "twice"})
    EXPECT_EQ(ask(rid, "lvvictory", R"({"levelid": 700141, "result": 1})")["ginfo"]["gid"], guild["gid"]) << time;
  // The victory was reported twice, but only the first report found the player inside the dungeon.
  // The gain is also told only once, as the next line shows.
  EXPECT_EQ(board()["deltaprosperity"], 20) << "for one victory";
  EXPECT_FALSE(board().isMember("deltaprosperity"));
  // The report of the victory has ended the paid entry, so the price is due again.
  EXPECT_EQ(ask(rid, "gdungeonenter", R"({"levelid": 700141})")["price"]["A4"], 40);
}

TEST_F(GuildServerTest, MonstersInvadeUntilTheyAreDefeated) {
  const int rid = createRole("青云");
  // The invasion begins 60 seconds from now. Until then the hall only announces it, and there is
  // nothing to fight.
  give(R"({"point": 500, "guild": {"gname": "青云盟", "invasion": 60}})");
  const auto hall = [&] { return ask(rid, "ginfo")["ginfo"]["buildinglist"]["601000"]; };
  EXPECT_EQ(hall()["is_next_invasion"], 1);
  EXPECT_EQ(ask(rid, "gmidefinfo", R"({"bid": 601000})")["type"], 2);
  now += 60;
  EXPECT_EQ(hall()["extrastate"], 1);
  // The protection costs 100 of the 500 points.
  EXPECT_EQ(ask(rid, "gbuyprotected", R"({"bid": 601000})")["point"], 400);
  EXPECT_EQ(hall()["extrastate"], 3);
  EXPECT_EQ(hall()["shield_num"], 1) << "one shield was used at once";

  const Json::Value offer = ask(rid, "gmidefinfo", R"({"bid": 601000, "rolelv": 30})");
  Json::Value fight = ask(rid, "gmidef", R"({"bid": 601000, "rolelv": 30})");
  // The enemy that was offered must be the one that the player then fights.
  EXPECT_EQ(fight["enemylv"], offer["enemylv"]);
  EXPECT_EQ(fight["levelid"], 700144);
  // The reply that began the fight is sent back as the report, with only the result added. A
  // defeat leaves the invasion as it was, so the same fight can be reported again as won.
  fight["result"] = 0;
  ask(rid, "lvvictory", fight);
  EXPECT_EQ(hall()["extrastate"], 3) << "after a defeat";
  fight["result"] = 1;
  const auto mails = ask(rid, "mail")["mails"].size();
  ask(rid, "lvvictory", fight);
  EXPECT_EQ(hall()["extrastate"], 0);
  EXPECT_EQ(ask(rid, "mail")["mails"].size(), mails + 1) << "the prize";
  // The victory already sets the time of the next invasion, which must lie in the future.
  EXPECT_GT(ask(rid, "gblist", R"({"gid": 13})")["monsterinvasion"]["invasionbegin"].asInt64(), now);
}

TEST_F(GuildServerTest, ConstructionStopsDuringAnInvasion) {
  const int rid = createRole("青云");
  give(R"({"guild": {"gname": "青云盟", "exp": 50, "stock": {"502000": 10, "502001": 5}, "invasion": 10}})");
  EXPECT_EQ(ask(rid, "gbup", R"({"bid": 601000, "upgradematerial": {"502000": 10, "502001": 5}})")["state"], 4);
  now += 40;
  const Json::Value attacked = ask(rid, "gblist", R"({"gid": 13})")["buildinglist"]["601000"];
  // The upgrade takes 20 seconds and the invasion begins after 10 of them. The other 10 are kept,
  // so the end of the construction moves along with the end of the invasion.
  EXPECT_EQ(attacked["completetime"].asInt64() - attacked["frozenend"].asInt64(), 10)
      << "the time left when the invasion began";
  EXPECT_EQ(attacked["state"], 4);
  // Of these twenty seconds the upgrade needs the 10 that were left, so it's complete.
  now += 1790;  // the invasion ended twenty seconds ago
  EXPECT_EQ(ask(rid, "gblist", R"({"gid": 13})")["buildinglist"]["601000"]["level"], 2);
}

TEST_F(GuildServerTest, PrayerOnlyCountsAfterItIsSaved) {
  const int rid = createRole("青云");
  give(R"({"guild": {"gname": "青云盟", "levels": {"601006": 3}, "contribution": 1000}})");
  // There is no prayer to save yet, so the request is refused.
  EXPECT_EQ(ask(rid, "gprayequipssave", R"({"globalitemid": 5001})")["code"], 1001);
  const Json::Value prayed =
      ask(rid, "gprayequipsup", R"({"globalitemid": 5001, "degree": 2.0, "uptype": 2})")["prayequips"][0];
  EXPECT_EQ(prayed["globalitemid"], 5001);
  EXPECT_FALSE(prayed.isMember("saved"));
  const Json::Value saved = ask(rid, "gprayequipssave", R"({"globalitemid": 5001})")["prayequips"][0];
  // Saving moves the very values that the prayer offered from unsaved to saved, without drawing
  // new ones.
  EXPECT_EQ(saved["saved"], prayed["unsaved"]);
  const Json::Value role = ask(rid, "roledata");
  EXPECT_EQ(role["prayequips"][0], saved);
  // The prayer costs 300 of the 1000; saving it is free.
  EXPECT_EQ(role["ginfo"]["contribution"], 700);
}

TEST_F(GuildServerTest, GuildChatOnlyReachesMembers) {
  const int member = createRole("青云"), stranger = createRole("白云");
  ask(member, "gapply", R"({"gid": 1})");
  ask(member, "chatpreview");
  ask(member, "chatsend", R"({"cc": 3, "message": "今晚八点守盟！"})");
  EXPECT_EQ(ask(stranger, "chatreceive")["guildmsgs"].size(), 0u);
  ask(stranger, "gapply", R"({"gid": 1})");
  // The message was sent before this player joined. It's delivered all the same, because
  // membership at the time of asking decides.
  const Json::Value messages = ask(stranger, "chatreceive")["guildmsgs"];
  ASSERT_EQ(messages.size(), 1u);
  EXPECT_EQ(messages[0]["gname"], "试炼盟");
}

TEST_F(GuildServerTest, DeploymentsAndLettersAreSaved) {
  const int rid = createRole("青云");
  ask(rid, "gapply", R"({"gid": 1})");
  Json::Value deployment = ask(rid, "gdeployinfo");
  EXPECT_EQ(deployment["member"].size(), 3u);
  ASSERT_EQ(deployment["teams"].size(), 5u);
  deployment["teams"][1].append(deployment["member"][2]);
  EXPECT_EQ(ask(rid, "gsavedeploy", deployment)["teams"], deployment["teams"]);
  // The object still describes the deployment as it was before the first save. The server notices
  // this and refuses, so that one officer can't overwrite the changes of another unseen.
  EXPECT_TRUE(ask(rid, "gsavedeploy", deployment).isMember("errorMsg")) << "changed since the last request";

  Json::Value lineup = ask(rid, "gilineup");
  std::swap(lineup["lineup"]["1"], lineup["lineup"]["3"]);
  Json::Value named = lineup;
  // The server must drop the second entry when it saves, so the lineup that is read back equals
  // the one without it.
  named["lineup"]["3"].append(named["lineup"]["3"][0]);  // a member who is listed twice still fights once
  ask(rid, "gilineupsave", named);
  EXPECT_EQ(ask(rid, "gilineup")["lineup"], lineup["lineup"]);

  const Json::Value letters = ask(rid, "gletter")["letter_list"];
  ASSERT_EQ(letters.size(), 4u);
  const std::string answer = R"({"agree": false, "target_gid": )" + letters[0]["gid"].asString() + "}";
  EXPECT_EQ(ask(rid, "gdecideletter", answer)["letter_list"][0]["letter_state"], 1);
  // The letter has been answered already, and a decision can't be made twice.
  EXPECT_TRUE(ask(rid, "gdecideletter", answer).isMember("errorMsg"));
  EXPECT_EQ(ask(rid, "ginfo")["ginfo"]["letters"], 0);
  ask(rid, "ginternal", R"({"internal": "$point"})");
  // What a player writes must come back exactly as it was, including the dollar sign.
  EXPECT_EQ(ask(rid, "gtimeline")["internal"], "$point");
}

TEST_F(GuildServerTest, WarsAreDeclaredUntilSaturdayAndBeginAtNoon) {
  const int president = createRole("青云");
  give(R"({"guild": {"gname": "青云盟"}})");
  const auto declare = [&](int who, const std::string& gid) {
    return ask(who, "gdeclarewar", R"({"target_gid": )" + gid + "}")["code"];
  };
  const auto weekday = [&] {
    // std::localtime needs the address of a time_t, hence the copy. The weekday depends on the
    // local time zone and counts from 0 for Sunday.
    const time_t time = now;
    return std::localtime(&time)->tm_wday;
  };
  while (weekday() != 1) now += kHour;  // until Monday begins
  now -= kHour;
  EXPECT_EQ(declare(president, "3"), 1001) << "on Sunday it's too late";
  now += kHour;
  EXPECT_EQ(declare(president, "3"), 1000);
  EXPECT_EQ(declare(president, "4"), 1001) << "one a week";
  const int other = createRole("白云");
  give(R"({"guild": {"gname": "白云盟"}})");
  EXPECT_EQ(declare(other, ask(president, "ginfo")["ginfo"]["gid"].asString()), 1001) << "that guild already has a war";
  EXPECT_EQ(declare(other, "3"), 1000) << "guilds without players accept all wars";

  const auto type = [&] { return ask(president, "gmakewar")["type"]; };
  const Json::Value letters = ask(president, "gletter");
  EXPECT_EQ(letters["war_state"], 1);
  now = letters["start_time"].asInt64();
  EXPECT_EQ(weekday(), 6);
  // One second before the start the war must not have begun: the type is still 1 and no team can
  // be entered against.
  now -= 1;
  EXPECT_EQ(type(), 1);
  EXPECT_EQ(ask(president, "genterdeclarewar", R"({"target_rid": 900003, "team_idx": 1})")["errorMsg"],
            "现在不是开战时间");
  now += 1;
  EXPECT_EQ(type(), 2) << "the teams fight";
  now += kDay;
  EXPECT_EQ(type(), 1);
  EXPECT_EQ(ask(president, "gmakewar")["win_info"].size(), 1u) << "the result";
  // The war began at noon on Saturday and a day has passed since. Twelve more hours lead to the
  // start of Monday, when a new war can be declared.
  now += 12 * kHour;
  EXPECT_EQ(declare(president, "3"), 1000) << "the next week";
}

/// Three members are enough to win. The guild keeps the island for a week, and gets its yield by mail.
TEST_F(GuildServerTest, GuildsFightForIslandsOnSunday) {
  const int president = createRole("青云");
  give(R"({"guild": {"gname": "青云盟", "joined": [900003, 900006, 900009]}})");
  const auto island = [&] { return ask(president, "giinfo", R"({"islandid": 1})"); };
  EXPECT_EQ(island()["guildrecording"].size(), 1u) << "last week's battle";
  // Declaring for island 1 twice is accepted, but takes up only one place. Island 2 is the second,
  // and a third island in the same week is refused.
  for (const char* id : {"1", "1", "2", "3"})
    EXPECT_EQ(ask(president, "gideclarewar", R"({"islandid": )" + std::string(id) + "}")["code"] == 1000, *id != '3');
  give(R"({"guild": {"prosperity": 50}})");
  // The former holder and this guild are the two competitors, so the repeated declaration hasn't
  // added the guild again.
  EXPECT_EQ(island()["competitors"].size(), 2u);
  EXPECT_EQ(island()["competitors"][1]["prosperity"], 50);

  // Goes on by the hour until the server closes the list. The limit of a week ends the loop even
  // if that never happens.
  for (int hour = 0; hour < 7 * 24 && island()["isjoinstopped"] == 0; ++hour) now += kHour;
  const time_t closed = now;
  EXPECT_EQ(std::localtime(&closed)->tm_wday, 0);
  // The entry for the battle is there already, but without an id there is no recording to ask for
  // yet.
  EXPECT_FALSE(island()["battlerecording"][1].isMember("battleid"));
  const Json::ArrayIndex letters = ask(president, "mail")["mails"].size();
  now += 12 * kHour;
  const Json::Value battle = island()["battlerecording"][1];
  EXPECT_EQ(battle["gname"], "青云盟");
  EXPECT_EQ(battle["iswin"], 0) << "the former holder has lost";
  // The entry itself serves as the request, since it has the fields that name the battle.
  EXPECT_EQ(ask(president, "girecordinglist", battle)["recordinglist"].size(), 5u);
  const Json::Value mails = ask(president, "mail")["mails"];
  ASSERT_EQ(mails.size(), letters + 2);
  // Letters are added at the end, so the old number is the index of the first new one.
  EXPECT_EQ(mails[letters]["attachment"], json(R"([{"A2": 503031, "A4": 30000}])"));

  // A new week begins. The guild now holds the island, others can join again, and the battle has
  // moved from the current recordings to the guild's past ones, behind last week's.
  now += 12 * kHour;
  const Json::Value next = island();
  EXPECT_EQ(next["hostgname"], "青云盟");
  EXPECT_EQ(next["isjoinstopped"], 0);
  EXPECT_EQ(next["guildrecording"][1], battle);
  EXPECT_TRUE(next["battlerecording"].empty());
  const Json::Value third = ask(president, "gideclarewar", R"({"islandid": 3})");
  // Island 3 was refused last week and is possible now. The 50 from last week no longer count.
  EXPECT_EQ(third["competitors"][1]["prosperity"], 0) << "won in the new week";
}

}  // namespace
