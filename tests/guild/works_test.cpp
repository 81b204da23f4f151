/*
 * Takes guild buildings through their works: asking about an upgrade, starting it, ending it early
 * for points, and buying uses or shields. An Upgrade or GuildPrice object goes from one request to
 * the next: the reply to the first fills it and the second passes it on, so frames must run in
 * between. The outcome is read from the guild's building info, the player's points, the bag and
 * pendingTransactions().
 */
#include "Classes/features/guild/works.h"

#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/guild/buildings/warehouse.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/defence.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "tests/guild/guild.h"

namespace {

using Upgrade = GuildWorks::Upgrade;

struct GuildWorksTest : GuildAtPlay {
  GuildWorksTest()
      : GuildAtPlay(R"({"levels": {"601000": 4, "601003": 2, "601004": 2, "601005": 1}, "contribution": 300,
                        "stock": {"502000": 19, "502001": 50}})") {}

  // Uses a new object for each call, so that nothing of an earlier reply is left in it, and
  // returns it when the frames for the reply have run.
  Ref<Upgrade> look(int building) {
    const Ref<Upgrade> info(fresh<Upgrade>(building));
    EXPECT_TRUE(guildWorks().requestToUpgradeBuilding(*info));
    runFrames(3);
    return info;
  }
  static int stateOf(int building) { return guilds().getGuildBuildingInfo(building)->getBuildingState(); }
  static int levelOf(int building) { return guilds().getGuildBuildingInfo(building)->getBuildingLevel(); }
};

TEST_F(GuildWorksTest, UpgradeNeedsItsMaterials) {
  constexpr int kOre = 502000;
  const Ref<Upgrade> before = look(GUILD_STORE);
  // This is the level that the upgrade leads to: the store has it at the end of this test.
  EXPECT_EQ(before->buildingLevel, 3);
  // There are 19 of the ore in stock, one too few: after the donation of 1 the upgrade is
  // possible, so it needs 20.
  EXPECT_LT(before->materials[kOre].num, before->materials[kOre].requirenum);
  EXPECT_FALSE(before->upgradeable);
  EXPECT_EQ(before->limitDescription, "仓库材料不足");

  bag().addItemToBag(kOre, 1);
  guilds().requestGuildBuildingInfo(GUILD_WAREHOUSE);
  runFrames(3);
  ASSERT_TRUE(guildDeals().requestToDonate(kOre, 1));
  runFrames(3);
  bag().addItemToBag(kOre, 999);
  // The stock is now 20 and the bag has at least 999, so the room sets the limit: 20 + 180 = 200.
  EXPECT_EQ(guildDeals().getMostToDonate(kOre), 180) << "there is no room for more";
  const Ref<Upgrade> after = look(GUILD_STORE);
  EXPECT_TRUE(after->upgradeable);
  ASSERT_TRUE(guildWorks()._requestBuildingUpgrade(*after));
  runFrames(3);
  EXPECT_EQ(stateOf(GUILD_STORE), QZGuildBuildingInfo::UPGRADING);

  const Ref<GuildPrice> price(fresh<GuildPrice>());
  guildWorks().requestToDoneBuildingUpgrades(GUILD_STORE, *price);
  runFrames(3);
  // The price must have arrived, since the next request pays it and the end of the test reads its
  // amount.
  ASSERT_TRUE(price->price);
  ASSERT_TRUE(guildWorks()._requestBuildingUggradingDone(GUILD_STORE, *price));
  runFrames(3);
  EXPECT_EQ(levelOf(GUILD_STORE), 3);
  EXPECT_EQ(player().getPoints(), 500 - price->price->getAmount());
}

TEST_F(GuildWorksTest, AsksAgainIfTheStockHasChanged) {
  found(R"({"stock": {"502000": 30}})");
  const Ref<Upgrade> info = look(GUILD_STORE);
  found(R"({"stock": {"502000": 25}})");  // another member has used the rest
  // info still describes a stock of 30. The remaining 25 would be enough, but the server first
  // returns a question, and the works start when the conditional request confirms it.
  ASSERT_TRUE(guildWorks()._requestBuildingUpgrade(*info));
  runFrames(3);
  EXPECT_FALSE(info->question.empty());
  EXPECT_EQ(stateOf(GUILD_STORE), QZGuildBuildingInfo::UPGRADABLE);
  // A request that ended in a question must not leave a transaction open.
  EXPECT_TRUE(pendingTransactions().empty());
  ASSERT_TRUE(guildWorks()._requestBuildingUpgradeConditional(*info));
  runFrames(3);
  EXPECT_EQ(stateOf(GUILD_STORE), QZGuildBuildingInfo::UPGRADING);
}

TEST_F(GuildWorksTest, PointsBuyMoreUsesAndShields) {
  guilds().requestGuildBuildingInfo(GUILD_STORE);
  runFrames(3);
  const int before = guilds().getGuildBuildingInfo(GUILD_STORE)->getTotalRemainTimes();
  const Ref<GuildPrice> price(fresh<GuildPrice>());
  ASSERT_TRUE(guildWorks().requestBuyIncreasePriceAccordingBuildingID(GUILD_STORE, *price));
  runFrames(3);
  ASSERT_TRUE(price->price);
  ASSERT_TRUE(guildWorks().requestToBuyIncreaseAccordingBuildingID(GUILD_STORE, *price));
  runFrames(3);
  EXPECT_EQ(guilds().getGuildBuildingInfo(GUILD_STORE)->getTotalRemainTimes(), before + price->increase);
  const int left = 500 - static_cast<int>(price->price->getAmount());
  EXPECT_EQ(player().getPoints(), left);
  EXPECT_FALSE(guildWorks().requestBuyIncreasePriceAccordingBuildingID(GUILD_HALL, *price)) << "not for sale";

  ASSERT_TRUE(guildWorks()._requestToBuyProtectedTime(GUILD_STORE));
  runFrames(3);
  EXPECT_EQ(guilds().getGuildBuildingInfo(GUILD_STORE)->getRemainProtectedCount(), 2);
  EXPECT_LT(player().getPoints(), left);
}

TEST_F(GuildWorksTest, UpgradesNeedAPermission) {
  found(R"({"position": 3})");
  // No frames run in this test: the game itself refuses the calls, without an answer from the
  // server.
  EXPECT_FALSE(guildWorks().requestToUpgradeBuilding(*fresh<Upgrade>(GUILD_STORE)));
  EXPECT_FALSE(guildWorks()._requestBuildingUpgradeDone(*fresh<Upgrade>(GUILD_STORE)));
  EXPECT_FALSE(guildWorks().requestBuyIncreasePriceAccordingBuildingID(GUILD_STORE, *fresh<GuildPrice>()));
  EXPECT_FALSE(guildWorks().requestToConstructBuilding(GUILD_ALTAR));
}

/// Replies with "type" 2: the guild has changed, and the request had no effect.
TEST_F(GuildWorksTest, OutdatedRequestsCostNothing) {
  const Ref<Upgrade> info = look(GUILD_STORE);
  const Ref<GuildPrice> price(fresh<GuildPrice>());
  price->price = createItemByID(ID_POINT_);
  const Ref<GuildDefence::Invaders> invaders(fresh<GuildDefence::Invaders>(GUILD_STORE));
  // Each action must be the one that its call sends; otherwise the changed reply doesn't reach the
  // call that is being tested.
  const struct {
    const char* action;
    std::function<bool()> ask;
  } requests[] = {{"gbuildinginfo", [] { return guilds().requestGuildBuildingInfo(GUILD_STORE); }},
                  {"gconstruction", [] { return guildWorks().requestToConstructBuilding(GUILD_BLESS); }},
                  {"gbupinfo", [&] { return guildWorks().requestToUpgradeBuilding(*info); }},
                  {"gbup", [&] { return guildWorks()._requestBuildingUpgrade(*info); }},
                  {"gbupconditional", [&] { return guildWorks()._requestBuildingUpgradeConditional(*info); }},
                  {"gbupdone", [&] { return guildWorks()._requestBuildingUpgradeDone(*info); }},
                  {"gbdoneinfo", [&] { return guildWorks().requestToDoneBuildingUpgrades(GUILD_STORE, *price); }},
                  {"gbdone", [&] { return guildWorks()._requestBuildingUggradingDone(GUILD_STORE, *price); }},
                  {"gmidefinfo", [&] { return guildDefence().requestToDefendMonsterInvasion(*invaders); }},
                  {"gmidef", [&] { return guildDefence()._requestToDefendMonsterInvasion(*invaders); }}};
  bag().setSpirit(1'000'000);
  const long long points = player().getPoints();
  // Each round names a new level, from 4 in the first to 13 in the tenth. The level thus proves
  // that this reply was used, and not the one before.
  for (int level = 3; const auto& [action, ask] : requests) {
    SCOPED_TRACE(action);
    Json::Value changed = json(R"({"code": 1000, "type": 2, "price": {"A2": 503036, "A4": 100}, "reward": []})");
    // The reply names a price in points, too. It must not be charged, because the request had no
    // effect.
    changed["price"]["A2"] = ID_POINT_;
    changed["buildinglist"][std::to_string(GUILD_STORE)]["level"] = ++level;
    server.injectFault(action, {.reply = changed});
    EXPECT_TRUE(ask());
    runFrames(3);
    EXPECT_EQ(levelOf(GUILD_STORE), level) << "the new level shows";
    EXPECT_EQ(player().getPoints(), points);
    EXPECT_EQ(bag().getSpirit(), 1'000'000);
    EXPECT_TRUE(pendingTransactions().empty());
    // A reply may clear the price, but a later request in the table still needs one to pay with.
    if (!price->price) price->price = createItemByID(ID_POINT_);
  }
}

TEST_F(GuildWorksTest, RefreshesATownTwiceAMinuteAtMost) {
  // The limit is kept for each question: the same guild and building are refused the second time,
  // while another building is allowed.
  EXPECT_TRUE(guilds().requestNewestBuildingInfo(guilds().getGuild(), -1));
  EXPECT_FALSE(guilds().requestNewestBuildingInfo(guilds().getGuild(), -1));
  EXPECT_TRUE(guilds().requestNewestBuildingInfo(guilds().getGuild(), GUILD_STORE)) << "another question";
  EXPECT_FALSE(guilds().requestNewestBuildingInfo(nullptr, -1));
}

TEST_F(GuildWorksTest, RefreshesATownAtOnceAfterWorksHaveEnded) {
  // Writes works that end this many seconds from now straight into the game's guild, without the
  // server.
  const auto endInSeconds = [](int seconds) {
    Json::Value told;
    told["state"] = QZGuildBuildingInfo::UPGRADING;
    told["duration"] = 20, told["completetime"] = Json::Int64(qzGetServerNow() + seconds);
    guilds().getGuild()->refreshBuildingInfo(told, GUILD_STORE, false);
  };
  const auto ask = [] { return guilds().requestNewestBuildingInfo(guilds().getGuild(), GUILD_STORE); };
  // This reply names no building, so the state that endInSeconds() has set remains.
  server.injectFault("gblist", {.reply = json(R"({"code": 1000})")});
  endInSeconds(0);
  EXPECT_TRUE(ask());
  endInSeconds(2);
  EXPECT_FALSE(ask());
  // The clock goes 3 seconds on, past the end that was 2 seconds away. That allows one request
  // before the limit applies again.
  qzUpdateServerTimeStamp(qzGetServerNow() + 3);
  EXPECT_TRUE(ask());
  EXPECT_FALSE(ask());
}

}  // namespace
