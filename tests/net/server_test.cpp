/*
 * Checks the server by handing JSON requests straight to server::answerTo, without HTTP and
 * without a running game. Each test has its own World, in which a request changes what later ones
 * see, so the order of the calls is part of each test. The clock is an argument: a test moves it
 * by passing seconds, and never waits. Tests of what lasts build a second World on the same file.
 */
#include <gtest/gtest.h>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "tests/folder.h"

namespace {

using server::World;

constexpr long kHour = 3600;

// `later` counts seconds from a fixed start and isn't remembered: a call without it is back at
// 1700000000, even after one made at five hours. The request must be valid JSON, because the
// parsed result is dereferenced unchecked.
Json::Value ask(World& world, const std::string& request, long later = 0) {
  return server::answerTo(*parseJson(request), 1'700'000'000 + later, world);
}

/// Checks that the reply contains all of `part`. It may contain more.
void expectPart(const Json::Value& reply, const Json::Value& part, const std::string& place) {
  // Arrays are compared whole, like numbers and texts. "roles":[] therefore demands an empty list,
  // and a role within a list must have exactly the fields given.
  if (!part.isObject()) {
    EXPECT_EQ(reply, part) << place;
    return;
  }
  // A key that the reply lacks reads as null, so it fails in the comparison below unless null is
  // expected. The place grows with each level, such as ".savedata.role.rolelv" after the request.
  for (const auto& key : part.getMemberNames()) expectPart(reply[key], part[key], place + "." + key);
}

// The rows are one story and can't be reordered: the third creates role 1001, which the later ones
// use. Its id arrives as text, as an integer and as 1001.0, and all must find the same role. The
// second upload holds only "pet", and "rolelv" must still be 9 afterwards. Of the two purchases
// one is refused, and the balance goes from 1000 to 602.
TEST(GameServerTest, StoresAccountsAndRoles) {
  const struct {
    const char *request, *reply;
    bool restart = false;  // the server restarts before this request
  } story[] = {
      {R"({"action":"register","uuid":"phone"})", R"({"code":1000,"servicetime":1700000000,"roles":[]})"},
      {R"({"action":"rolecreate","uuid":"phone","roleid":6,"rolename":"青云"})", R"({"code":1001})"},
      {R"({"action":"rolecreate","uuid":"phone","roleid":2,"rolename":"青云","savedata":{"pet":[7]}})",
       R"({"code":1000,"rid":1001,"point":1000,"savedata":{"pet":[7],"role":{"rolelv":1}},"prices":{"20015":{"orignprice":50}}})"},
      {R"({"action":"savedata","rid":"1001","savedata":{"role":{"rolelv":9}},"lvdata":{"700001":{"canenter":1}}})",
       R"({"code":1000})"},
      {R"({"action":"tasklist","rid":1001,"savedata":{"pet":[8]},"lvdata":{"700002":{"canenter":1}}})",
       R"({"code":1000})"},
      {R"({"action":"buypurview","rid":1001.0,"goodsid":20001})", R"({"code":1000})"},
      {R"({"action":"buypurview","rid":1001,"goodsid":20009})", R"({"code":1104})"},
      {R"({"action":"register","uuid":"phone"})",
       R"({"roles":[{"rid":1001,"roleid":2,"rolename":"青云","rolelv":9,"expire":0,"device":"phone"}]})", true},
      {R"({"action":"roledata","rid":1001})",
       R"({"point":602,"savedata":{"pet":[8],"role":{"rolelv":9},"bag":{"bagsize":72}}})"},
      {R"({"action":"leveldata","rid":1001})", R"({"lvdata":{"700001":{"canenter":1},"700002":{"canenter":1}}})"},
      {R"({"action":"register","uuid":"other phone"})", R"({"roles":[]})"},
      {R"({"action":"roledata","rid":"nobody"})", R"({"code":1001})"},
      {R"({"action":"bindguest","uuid":"phone","cuid":"c1"})", R"({"code":1000})"},
      {R"({"action":"register","uuid":"other phone","cuid":"c1"})",
       R"({"roles":[{"rid":1001,"roleid":2,"rolename":"青云","rolelv":9,"expire":0,"device":null}]})"},
      {R"({"action":"rolerename","rid":1001,"new_name":"$point"})", R"({"code":1000})"},
      {R"({"action":"roleinfo","rid":"1001"})", R"({"role":{"name":"$point","rolelv":9}})"},
      {R"({"action":"never heard of"})", R"({"code":1000,"servicetime":1700000000})"},
  };
  // Declared before the world, so it is destroyed after it.
  const Folder folder;
  auto world = std::make_unique<World>(folder.folder + "server.json");
  for (const auto& [request, reply, restart] : story) {
    // The new World is built before the assignment destroys the old one. What it reads while being
    // built must have been stored by the earlier requests, not by the old one's destructor.
    if (restart) world = std::make_unique<World>(folder.folder + "server.json");
    expectPart(ask(*world, request), *parseJson(reply), request);
  }
}

TEST(GameServerTest, OnlyTheLastSignInIsValid) {
  const Folder folder;
  auto world = std::make_unique<World>(folder.folder + "server.json");
  const std::string first = ask(*world, R"({"action":"register","uuid":"phone"})")["session"].asString();
  // Captures the pointer `world` by reference, so after a restart the same lambda asks the new
  // World.
  const auto code = [&](const std::string& session) {
    return ask(*world, (R"({"action":"point","session":")" + session + "\"}").c_str())["code"].asInt();
  };
  // Must come before the second sign-in, which makes this session invalid.
  EXPECT_EQ(code(first), 1000);
  const std::string second = ask(*world, R"({"action":"register","uuid":"phone"})")["session"].asString();
  // The first pass asks the World that issued both sessions, the second one a World that knows
  // them only from the file.
  for (const bool restarted : {false, true}) {
    if (restarted) world = std::make_unique<World>(folder.folder + "server.json");
    EXPECT_EQ(code(first), 1010) << restarted;
    EXPECT_EQ(code(second), 1000) << restarted;
  }
}

TEST(GameServerTest, ScriptsCanChangeTheDataOfARole) {
  World world{""};
  // Given before any role exists, so it shapes the one created next. Further down, the same call
  // changes the role that is already there.
  world.give(*parseJson(R"({"point": 5, "savedata": {"role": {"rolelv": 40}, "bag": {"item": [{"A2": 1}]}}})"));
  const Json::Value made = ask(world, R"({"action":"rolecreate","uuid":"phone","roleid":1,"rolename":"青云"})");
  EXPECT_EQ(made["point"], 5);
  // Counted rather than written as a number, so the test holds when the things that every role
  // begins with change.
  const auto items = made["savedata"]["bag"]["item"].size();
  EXPECT_GT(items, 1u) << "in addition to what every role has";
  world.give(*parseJson(R"({"savedata": {"bag": {"item": [{"A2": 2}]}}})"));
  const Json::Value save = ask(world, R"({"action":"roledata","rid":1001})")["savedata"];
  EXPECT_EQ(save["role"]["rolelv"], 40);
  // Lists are extended, not replaced: the second gift adds one item, and the level from the first
  // gift stays 40.
  EXPECT_EQ(save["bag"]["item"].size(), items + 1);
}

TEST(GameServerTest, CharacterIsTheSameInEachList) {
  World world{""};
  const Json::Value friendly = ask(world, R"({"action":"addfriend","frid":900003})")["friend_info"];
  EXPECT_EQ(friendly["fusername"], "晚钟");
  EXPECT_EQ(friendly["lastlogin"], 1'700'000'000);
  // Here the id is text, above it was a number. Both must lead to the same character.
  const Json::Value rival = ask(world, R"({"action":"pkfriend","frid":"900003"})");
  EXPECT_EQ(rival["username"], "晚钟");
  EXPECT_EQ(rival["rolelv"], friendly["flevel"]);
  EXPECT_EQ(rival["eqlist"].size(), 3u);
  // This list names the id as text and holds the character in third place. The level 76 is fixed
  // here, while the comparison above only demands that two replies agree.
  EXPECT_EQ(ask(world, R"({"action":"roletop"})")["top"]["rolelvranking"][2], *parseJson(R"(["900003", 76, "晚钟"])"));
  EXPECT_EQ(ask(world, R"({"action":"register"})")["rolelist"].size(), 15u);
  // The story above expects the same code for the unknown role "nobody".
  EXPECT_EQ(ask(world, R"({"action":"roleinfo","rid":900016})")["code"], 1001);
}

/// A defeated holder gets most of the island's yield by mail. The new holder gives it up at once, without any yield.
TEST(GameServerTest, DefeatedHolderGetsTheIslandsYield) {
  World world{""};
  // The ids follow the order of creation: 1001 for the first name, 1002 for the second. Both
  // belong to the same account.
  for (const char* name : {"青云", "白云"})
    ask(world, R"({"action":"rolecreate","uuid":"phone","roleid":1,"rolename":")" + std::string(name) + "\"}");
  ask(world, R"({"action":"snatchend","rid":1001,"island_id":1,"iswin":true})");
  // Role 1001 has held the island for five hours by now, which is the time its yield is counted
  // for.
  ask(world, R"({"action":"snatchend","rid":1002,"island_id":1,"occupant_id":1001,"iswin":true})", 5 * kHour);
  const Json::Value letters = ask(world, R"({"action":"mail","rid":1001})")["mails"];
  // Three other letters come first, so a change in their number moves this index.
  EXPECT_EQ(letters[3]["attachment"], *parseJson(R"([{"A2": 503035, "A4": 1440}])"));
  // Asked at the same moment as the victory, five hours after the start. Role 1002 has held the
  // island for zero seconds, so the reply has a message but no mark of new mail.
  const Json::Value left = ask(world, R"({"action":"receivereward","type":42,"rid":1002})", 5 * kHour);
  EXPECT_FALSE(left.isMember("mailmark"));
  EXPECT_TRUE(left.isMember("msg"));
}

TEST(GameServerTest, HiredHeroCanEnterEachLevelThatAllowsIt) {
  World world{""};
  world.give(*parseJson(R"({"point": 500})"));
  ask(world, R"({"action":"rolecreate","uuid":"phone","roleid":1,"rolename":"青云"})");
  // One hire serves all the levels below; nothing renews it between two entries.
  EXPECT_EQ(ask(world, R"({"action":"hireconfirm","rid":1001,"hirerid":900010})")["code"], 1000);
  for (const char* level : {"700001", "700097", "700114", "700115", "700120", "700121", "700135"})
    EXPECT_TRUE(ask(world, R"({"action":"levelenter","rid":1001,"mode":2,"isusehire":true,"levelid":)" +
                               std::string(level) + "}")
                    .isMember("hirerole"))
        << level;
}

TEST(GameServerTest, SharedDataIsStored) {
  Folder folder;
  // In the old format, the roles stand at the top of the file under their ids.
  const std::string file = folder.write("server.json", R"({"1001": {"rid": 1001, "account": "guest phone"}})");
  {
    // The block destroys the first World before the second opens the file.
    World world{file};
    world.shared("guilds")["7"]["name"] = "试炼盟";
    EXPECT_TRUE(world.findRole(1001)) << "read from the old format";
    world.store();
  }
  World world{file};
  EXPECT_EQ(world.shared("guilds")["7"]["name"], "试炼盟");
  // The role came from the old format and was written again by store(), so this also checks that
  // the conversion keeps its account.
  EXPECT_EQ(world.rolesOf("guest phone").size(), 1u);
}

// Goes through the table of actions itself, so a new action is checked without a change here. A
// broken answer would otherwise show only when a test asks for that action.
TEST(GameServerTest, EveryReplyIsValidJson) {
  for (const auto& [name, action] : server::Actions::all()) {
    const auto json = parseJson(action.answer);
    EXPECT_TRUE(json && json->isObject()) << name;
  }
}

}  // namespace
