/*
 * Checks how campaigns are listed, judged and claimed, in one fixture for event campaigns and one
 * for those tied to recharging. A test sets up the player or the server's reply, fetches the list,
 * lets a few frames pass for the answer and then reads the states kept by the global manager.
 * Event claims first ask the game for an objection and are sent if there is none; recharge claims
 * go straight to their manager. Injected replies supply campaigns that the server itself doesn't
 * offer.
 */
#include "Classes/account/player.h"
#include "Classes/features/gifts/campaign_manager.h"
#include "Classes/features/gifts/recharge_campaign_manager.h"
#include "Classes/heroes/hero.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"

namespace {

using T = QZCampaignTargetInfo;

struct CampaignsTest : RoleAtPlay {
  // Tells whether the game sent a request, not whether it succeeded; false means that the known
  // list was used.
  bool list() {
    const bool asked = campaigns().fetchCampaignList();
    runFrames(5);
    return asked;
  }
  // The made-up reply is withdrawn afterwards, so that later requests reach the server's own
  // handling again.
  void list(const char* events) {
    server.injectFault("event", {.reply = json(events)});
    list();
    server.clearFaults();
  }
  // The result points into the manager's list, so it shouldn't be kept across a fetch or claim. It
  // is null if no campaign has this target.
  static const T* find(int eid) {
    for (const QZCampaignInfo& campaign : campaigns().getCampaigns())
      for (const T& target : campaign.targets)
        if (target.eid == eid) return &target;
    return nullptr;
  }
  std::string claim(int eid, const std::string& code = "") {
    // A copy, because the reply to the claim may change the list that find() points into. The
    // target has to exist: null isn't checked.
    const T target = *find(eid);
    const std::string why = campaigns().whyNotClaim(target, code);
    if (why.empty()) campaigns().claimTargetRewards(target, code), runFrames(5);
    return why;
  }
};

TEST_F(CampaignsTest, UpdatesTargetsWithLevelAndItems) {
  list();
  EXPECT_EQ(find(101)->state, T::CLAIMABLE);
  EXPECT_EQ(find(102)->state, T::UNMET);
  EXPECT_EQ(find(201)->state, T::UNMET);
  player().getHero()->setLevel(10);
  bag().addItemToBag(503106, 4, false, true);
  // No reply brings new states here, so the game must work them out from the known list, the
  // hero's new level and the bag.
  EXPECT_FALSE(list()) << "the list of the last hour will do";
  EXPECT_EQ(find(102)->state, T::CLAIMABLE);
  EXPECT_EQ(find(201)->state, T::EXCHANGEABLE);
}

TEST_F(CampaignsTest, ExchangeTakesItsPrice) {
  bag().addItemToBag(503106, 4, false, true);
  list();
  EXPECT_EQ(claim(201), "");
  // The exchange costs three of the four items.
  EXPECT_EQ(bag().anyItemByDataID(503106)->getAmount(), 1u);
  EXPECT_EQ(find(201)->state, T::CLAIMED);
}

TEST_F(CampaignsTest, RejectsExchangeForItemsThatWereSold) {
  bag().addItemToBag(503106, 3, false, true);
  list();
  // Three items were just enough when the list came. The check before the claim has to count the
  // bag again instead of relying on the state from then.
  bag().removeItemFromBag(503106, 1);
  EXPECT_NE(claim(201), "");
  EXPECT_EQ(bag().anyItemByDataID(503106)->getAmount(), 2u);
}

TEST_F(CampaignsTest, UnstackableRewardsNeedOneCellEach) {
  list(R"({"code": 1000, "event": [{"title": "swords", "targets": [{"eid": 7, "type": 0,
      "reward": [{"A2": 1305}, {"A2": 1305}, {"A2": 503031, "A4": 500}]}]}]})");
  ASSERT_TRUE(find(7));
  const auto whyNotWith = [](unsigned cells) {
    // Sizes the bag to leave exactly this many free cells. One is too few for two swords; two
    // suffice, so the 500 of the third reward need no cell. The second expectation only excludes
    // this objection, as another may remain.
    bag().setBagSize(bag().itemsCount() + cells);
    return campaigns().whyNotClaim(*find(7), "");
  };
  EXPECT_EQ(whyNotWith(1), "背包没有足够的空间 ");
  EXPECT_NE(whyNotWith(2), "背包没有足够的空间 ");
}

TEST_F(CampaignsTest, HidesCampaignsWithoutOpenTargets) {
  list();
  const size_t all = campaigns().getCampaigns().size();
  EXPECT_EQ(claim(401), "");
  EXPECT_EQ(campaigns().getCampaigns().size(), all - 1);
  // The new clock stands still exactly one day later, since `then` is read once, when the lambda
  // is made. That also makes the list old enough to be fetched again.
  setWallClock([then = wallClock()] { return then + 24 * 3600; });
  list();
  EXPECT_EQ(campaigns().getCampaigns().size(), all) << "a daily reward is open again";
  setWallClock(nullptr);
}

TEST_F(CampaignsTest, RewardsOnlyTheRightCode) {
  list();
  // Dereferences the item without a check, so the bag must hold some of these from the start.
  const auto has = [] { return bag().anyItemByDataID(503103)->getAmount(); };
  const unsigned before = has();
  EXPECT_EQ(claim(301), "请输入兑换码! ");
  // The game itself objects only to an empty code. A wrong one is sent, so claim() reports no
  // objection, and the unchanged amount shows that the server refused it.
  EXPECT_EQ(claim(301, "?"), "");
  EXPECT_EQ(has(), before);
  EXPECT_EQ(claim(301, "XIANYOU"), "");
  EXPECT_EQ(has(), before + 2);
  EXPECT_EQ(find(301)->state, T::WANTS_CODE) << "there are others";
}

TEST_F(CampaignsTest, SkipsDamagedEntries) {
  list(R"({"code": 1000, "event": ["?", {"title": 5, "targets": [{"text": "no number"}, {"eid": 7, "reward": [503031],
      "rewardp": [{"attr": {"A2": 503101}, "num": 2}, {"attr": 3}, 4], "costs": [1, 2]}]}]})");
  ASSERT_TRUE(find(7));
  // Of the reward entries, only the one whose "attr" is an object gives an item, with its amount
  // taken from "num". Bare numbers among rewards and costs are dropped without losing the target.
  ASSERT_EQ(find(7)->rewardItems.size(), 1u);
  EXPECT_EQ(find(7)->rewardItems[0]->getAmount(), 2u);
  EXPECT_TRUE(find(7)->costs.empty());
  EXPECT_EQ(find(7)->state, T::UNKNOWN);
}

// --- Campaigns for players who buy points

struct RechargeCampaignsTest : RoleAtPlay {
  bool list() {
    const bool asked = rechargeCampaigns().fetchAllRechargeCampaigns();
    runFrames(5);
    return asked;
  }
  static const QZRechargeCampaignItem& first(int type) {
    return rechargeCampaigns().getRechargeCampaignInfoByType(type)->packs.front();
  }
  void claim(const QZRechargeCampaignItem& pack) {
    rechargeCampaigns().acquireRechargeCampaignReward(pack), runFrames(5);
  }
};

TEST_F(RechargeCampaignsTest, RewardsEachStepOnce) {
  using Item = QZRechargeCampaignItem;
  server.give(json(R"({"recharged": 600})"));
  // One of the requests behind the list fails once. The second call therefore asks again, and the
  // third finds everything known.
  server.injectFault("pointevent", {.status = 500, .times = 1});
  EXPECT_TRUE(list());
  EXPECT_TRUE(list()) << "one is missing";
  EXPECT_FALSE(list()) << "nothing has changed since";
  EXPECT_EQ(rechargeCampaigns().getCampaigns().size(), 4u);
  for (const int type : {0, 1, 2}) EXPECT_TRUE(rechargeCampaigns().hasAnyRechargeCampaignRewardClaimable(type)) << type;
  EXPECT_FALSE(rechargeCampaigns().hasAnyRechargeCampaignRewardClaimable(3));
  for (const int type : {0, 2}) {
    // This copy keeps its claimable state after the first claim. Claiming it again thus shows that
    // an outdated pack brings no second reward.
    const Item pack = first(type);
    claim(pack);
    EXPECT_EQ(first(type).state, Item::CLAIMED);
    const auto items = bag().itemsCount();
    claim(pack);
    EXPECT_EQ(bag().itemsCount(), items);
  }
  EXPECT_TRUE(list()) << "a claim changes the list";
  EXPECT_EQ(first(2).state, Item::CLAIMED);
}

TEST_F(RechargeCampaignsTest, TakesChangedStatesFromTheReply) {
  server.give(json(R"({"recharged": 600})"));
  list();
  server.injectFault("receivereward", {.reply = json(R"({"code": 1000, "reward": [{"A2": 503101}],
      "newstate": [{"eid": 922, "state": 1}, {"eid": 923}, 5]})")});
  claim(first(2));
  const auto& packs = rechargeCampaigns().getRechargeCampaignInfoByType(2)->packs;
  // The claimed pack and the valid entry of "newstate" account for the two ones. The entry without
  // a state and the bare 5 change nothing, so the third pack stays at 0.
  for (size_t i = 0; i < 3; ++i) EXPECT_EQ(packs[i].state, i < 2 ? 1 : 0) << i;
}

TEST_F(RechargeCampaignsTest, UsesTheLastCampaignOfAType) {
  server.injectFault("allpointevents",
                     {.reply = json(R"({"code": 1000, "campaigns": {"2": {"desc": 5, "packs": [{"eid": 1}]},
      "1": [{"desc": "old"}, {"desc": "new"}, 7], "x": 3}})")});
  list();
  // Type 1 comes first although the reply names "2" before it, and the last object in its array
  // wins over "old" and the stray 7. Type 2 shows that a single object is accepted in place of an
  // array, and that a pack without a title gets a default one.
  EXPECT_EQ(rechargeCampaigns().getCampaigns()[0].description, "new");
  EXPECT_EQ(first(2).title, "神秘礼包");
}

}  // namespace
