/*
 * Sends requests about friends, rankings and heroes for hire to the test server, runs a few frames
 * so that the replies are handled, and compares what the managers then hold. The value a request
 * returns tells only whether it was made, so the outcome has to be read from the manager
 * afterwards. Some tests replace a reply by a damaged one, or move the clock past the hour for
 * which rankings and roles stay fresh. Hired heroes are read from JSON directly, without a
 * request.
 */
#include "Classes/features/people/friend_manager.h"
#include "Classes/features/people/hire_manager.h"
#include "Classes/features/people/rank_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/server_time.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kFlowers = 503140, kBottle = 503142;

// The constructor loads the list first, since adding a friend is checked against the friends and
// the limit already known.
struct FriendsTest : RoleAtPlay {
  FriendsTest() { friends().requestMyFriendList(), runFrames(3); }
  // Returns whether the request was made, not whether there is a new friend: for a name nobody
  // has, it is true and the list stays as it was.
  bool add(const std::string& name) {
    const bool asked = friends().addFriend(name);
    return runFrames(3), asked;
  }
  void give(int rid, int thing) { friends().requestToGivePopularity(rid, thing), runFrames(3); }
  static std::string names(const QZFriendManager::People& people) {
    std::string all;
    for (const auto& one : people) all += one->getName() + std::to_string(one->getRank()) + " ";
    return all;
  }
};

TEST_F(FriendsTest, AddsFriendsByNameOrIdOnce) {
  EXPECT_TRUE(add("青竹") && add("小满"));
  // A request by name has no id to send, so the field is 0.
  EXPECT_EQ(server.receivedRequests("addfriend").back()["frid"], 0);
  EXPECT_FALSE(add("小满"));  // a tip tells the reason
  // The friend is in the list already, so the id is refused like the name above.
  EXPECT_FALSE(friends().addFriend(friends().getFriends()[0]->getRid()));
  // The newest friend comes first. The 0 after the name is the rank, which this list doesn't set.
  EXPECT_EQ(names(friends().getFriends()), "小满0 青竹0 ");
  EXPECT_TRUE(add("无名氏"));
  EXPECT_EQ(friends().getFriends().size(), 2u);

  friends().delFriend(friends().getFriends()[0]->getRid()), runFrames(3);
  EXPECT_EQ(names(friends().getFriends()), "青竹0 ");
  // A new session has to get the list from the server, so this shows that the server has removed
  // the friend too.
  leave(), comeBack();
  friends().requestMyFriendList(), runFrames(3);
  EXPECT_EQ(names(friends().getFriends()), "青竹0 ");
}

TEST_F(FriendsTest, RejectsFriendsAboveTheLimit) {
  // Only the first entry counts: the second has no id and the third isn't an object. One friend
  // then reaches the limit of 1, and the next request is refused.
  server.injectFault("friendlist",
                     {.reply = json(R"({"code": 1000, "friends_num_limit": 1, "friends_list": [{"frid": 7},
      {"fusername": "nobody"}, 5]})")});
  friends().requestMyFriendList(), runFrames(3);
  EXPECT_EQ(friends().getFriends().size(), 1u);
  EXPECT_FALSE(add("青竹"));
}

TEST_F(FriendsTest, GiftRaisesPopularityInAllLists) {
  bag().addItemToBag(kBottle, 2, false, true);
  add("小满");
  const int rid = friends().getFriends()[0]->getRid();
  // Reads the popularity from the roles that the rankings cache, not from the friend list. A fresh
  // role isn't requested again, so after the gift the cached copy must have been updated or
  // dropped for the second call to give the new number.
  const auto popularity = [rid] {
    ranks().requestRoleInfo(rid), runFrames(3);
    return ranks().getRole(rid)->getDesc().getPopularity();
  };
  const int before = popularity();
  give(rid, kBottle);
  EXPECT_EQ(getAmountInBag(kBottle), 1);
  EXPECT_EQ(friends().getFriends()[0]->getDesc().getPopularity(), before + 20);
  EXPECT_EQ(popularity(), before + 20);

  give(rid, kFlowers);    // the player has none
  give(900001, kBottle);  // not a friend
  // Only the first gift was sent. The other two are refused in the game, before a request is made.
  EXPECT_EQ(server.receivedRequests("givepopularity").size(), 1u);

  friends().requestPopularityRankList(), runFrames(3);
  // The first ten have their places as ranks. The last three are numbered from the end, so the
  // last one is -1.
  EXPECT_EQ(names(friends().getPopularityRankList()),
            "孤峰1 石敢当2 晚钟3 夜行4 渡河人5 云上客6 白莲7 听潮8 小满9 老酒10 山雨-3 霜降-2 青云-1 ");
}

struct RanksTest : RoleAtPlay {
  // The clock is shared by all tests, so a later one would otherwise run an hour ahead.
  ~RanksTest() override { setWallClock(nullptr); }
};

TEST_F(RanksTest, LoadsOnceAnHourUnlessARankingIsMissing) {
  EXPECT_TRUE(ranks().refreshRankList());
  runFrames(3);
  EXPECT_FALSE(ranks().refreshRankList());
  // This refers to the manager's own list, so the checks after the second reply see the new
  // entries through it. Reloading must therefore fill the same vector.
  const auto& levels = ranks().getRanking(RANKING_LEVEL);
  ASSERT_EQ(levels.size(), 16u) << "15 built-in characters and the player";
  EXPECT_EQ(levels[2].who->getName(), "晚钟");
  EXPECT_EQ(levels[2].who->getRank(), 3);
  EXPECT_EQ(levels[2].value, 76);

  // An entry that can't be read keeps its rank. Rankings that are absent don't change, an empty list clears one.
  server.injectFault("roletop", {.reply = json(R"({"code": 1000, "top": {"rolelvranking": ["?", ["900002", 5, "甲"]],
      "petranking": [], "rolepowerranking": 7}})")});
  // The time is read once, when the function is made, and then stands still one second past the
  // hour. Reading it inside the function would ask the replaced clock for its own time.
  setWallClock([then = qzGetServerNow()] { return static_cast<double>(then + 3601); });
  EXPECT_TRUE(ranks().refreshRankList());
  runFrames(3);
  ASSERT_EQ(levels.size(), 1u);
  // The unreadable "?" took the first place, so the only entry left has rank 2 although its index
  // is 0.
  EXPECT_EQ(levels[0].who->getRank(), 2);
  EXPECT_EQ(ranks().getRanking(RANKING_POWER).size(), 16u);
  // The hour has just begun again, but the empty ranking of pets counts as missing and allows
  // another request.
  EXPECT_TRUE(ranks().refreshRankList()) << "there are no pets";
}

TEST_F(RanksTest, CachesTheLastSixRoles) {
  // Seven roles are one too many for the cache, so the oldest, 900001, is dropped. 900002 is the
  // oldest that is left, and asking for it makes no request.
  for (int rid = 900001; rid <= 900007; ++rid) ranks().requestRoleInfo(rid), runFrames(3);
  EXPECT_FALSE(ranks().getRole(900001));
  EXPECT_FALSE(ranks().requestRoleInfo(900002));
  const Person* role = ranks().getRole(900007);
  ASSERT_TRUE(role);
  EXPECT_EQ(role->getName(), "白莲");
  EXPECT_EQ(role->getDesc().getEquipedItems().size(), 3u);
  setWallClock([then = qzGetServerNow()] { return static_cast<double>(then + 3601); });
  EXPECT_TRUE(ranks().requestRoleInfo(900007)) << "the data is too old";
}

TEST_F(RanksTest, NameOfARewardHasDurationAndEnhancement) {
  const auto name = [](const char* pack) {
    Json::Value list;
    list.append(json(pack));
    return readEach<QZRankGiftPackObj>(list).at(0).getRewardName();
  };
  const std::string staff = createItemByID(1309)->getName();
  // Without a duration the reward is permanent, which the text in brackets says, and the AQ of 5
  // becomes "+5". The second reward gets neither addition, and a pack without a reward has an
  // empty name.
  EXPECT_EQ(name(R"({"reward": {"A2": 1309, "AQ": 5}, "category": 6})"), staff + "(永久) +5");
  EXPECT_EQ(name(R"({"reward": {"A2": 502000}, "category": 9})"), createItemByID(502000)->getName());
  EXPECT_EQ(name(R"({"category": 1})"), "");
}

struct HiresTest : RoleAtPlay {};

TEST_F(HiresTest, HiredHeroRidesItsArtifactFromLevelThree) {
  // Levels 2 and 3 are the two sides of the limit: the hero has the artifact in both cases but
  // uses it only in the second.
  for (const int level : {2, 3}) {
    Json::Value hero =
        json(R"({"roleid": 2, "rolelv": 40, "artifactinfo": {"dataid": 509100, "exphp": 0, "state": 0}})");
    hero["artifactinfo"]["level"] = level;
    ASSERT_TRUE(hires().handleRoleDataFromJsonVale(hero));
    EXPECT_EQ(dynamic_cast<const Hero&>(*hires().getHiredHero()).getUseArtifact(), level == 3);
  }
}

}  // namespace
