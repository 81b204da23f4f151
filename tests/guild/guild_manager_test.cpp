/*
 * Checks what the game keeps of the player's guild, and how contribution is earned and spent.
 * Requests are answered while frames run, so the state is read after runFrames(), and injected
 * faults replace the server's replies. Contribution belongs to the player's member record in the
 * guild: with no guild there is no balance, and paying or receiving it fails. The purchases also
 * follow a lost reply through a new sign-in, to show that the price is taken once and the goods
 * still arrive.
 */
#include "Classes/features/guild/guild_manager.h"

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/stores/time_limited_store_manager.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/guild/guild.h"

namespace {

struct GuildManagerTest : GuildAtPlay {};

TEST_F(GuildManagerTest, LoadsTheGuildAtSignIn) {
  ASSERT_TRUE(guilds().getGuild());
  EXPECT_EQ(guilds().getGuild()->getName(), "青云盟");
  leave(), comeBack();
  ASSERT_TRUE(guilds().getGuild());
  EXPECT_EQ(guilds().getGuild()->getName(), "青云盟");
  EXPECT_TRUE(guilds().isAllowed(guild_rights::CONSTRUCT)) << "the player has founded it";

  // The code is the same as for success. It is the empty list that tells the game that the player
  // has no guild.
  server.injectFault("ginfo", {.reply = json(R"({"code": 1000, "list": []})")});
  guilds().requestGuildInfo();
  runFrames(3);
  EXPECT_FALSE(guilds().getGuild()) << "the player was removed";
  EXPECT_FALSE(guilds().isAllowed(guild_rights::CONSTRUCT));
  EXPECT_FALSE(guildDeals().buildHall(1));
}

TEST_F(GuildManagerTest, EmptyReplyKeepsTheGuild) {
  // Without a list the reply says nothing about membership, so the known guild stays. The next
  // reply has an empty list, and that removes it.
  server.injectFault("ginfo", {.reply = json(R"({"code": 1000})")});
  guilds().requestGuildInfo(), runFrames(3);
  EXPECT_TRUE(guilds().getGuild());
  server.injectFault("ginfo", {.reply = json(R"({"code": 1000, "list": []})")});
  guilds().requestGuildInfo(), runFrames(3);
  EXPECT_FALSE(guilds().getGuild());
}

TEST_F(GuildManagerTest, OffersARetryIfATownRefusesEntry) {
  constexpr int kOther = 3;
  // The fault isn't limited in times, so the retry is refused too and the alert appears again,
  // ready for the cancel button.
  server.injectFault("ghomeland", {.reply = json(R"({"code": 1001, "errorMsg": "山门正在修缮"})")});
  guilds().requestToEnterGuildTown(kOther);
  // Set while the entry is still awaited. Cancelling has to clear it, or the game would go on
  // looking for a store in a town that it never entered.
  game().setAutoReachUI(GameStates::DEST_GUILD_STORE);
  runFrames(30);
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(30);
  ASSERT_EQ(server.receivedRequests("ghomeland").size(), 2u);
  EXPECT_EQ(server.receivedRequests("ghomeland").back()["gid"], kOther);
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_CANCEL));
  EXPECT_EQ(game().getUIAutoDestination(), GameStates::DEST_NONE);
  EXPECT_EQ(server.receivedRequests("ghomeland").size(), 2u);
}

TEST_F(GuildManagerTest, WorkForTheHallCostsOnceAndGivesContribution) {
  constexpr int kForPoints = 3;
  guilds().requestGuildBuildingInfo(GUILD_HALL);
  runFrames(3);
  // Copied, so that the reply to the building work can't change the terms that the checks compare
  // with.
  const QZGuildHallBuildTypeInfo way = *guilds().getGuild()->getGuildHall()->getBuildTypeInfo(kForPoints);
  ASSERT_TRUE(way.price && way.reward);
  ASSERT_TRUE(guildDeals().buildHall(kForPoints));
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 500 - way.price->getAmount());
  // The guild was founded without contribution, so the whole balance is the reward.
  EXPECT_EQ(contribution(), way.reward->getAmount());
}

TEST_F(GuildManagerTest, ContributionIsACurrencyForMembersOnly) {
  guilds().getSelfInGuild()->syncContribution(100);
  Exchange exchange;
  exchange.pays(ID_GUILD_CONTRIBUTION_, 70).brings(ID_REWARD_AURA_, 5);
  EXPECT_TRUE(exchange.take());
  EXPECT_EQ(contribution(), 30);
  // One more than the 30 left. The refusal must take nothing, as the 40 after the next step shows.
  EXPECT_FALSE(bag().removeCurrency(ID_GUILD_CONTRIBUTION_, 31));
  EXPECT_TRUE(bag().addItemToBag(ID_GUILD_CONTRIBUTION_, 10));
  EXPECT_EQ(contribution(), 40);
  guilds().setGuild(nullptr);
  EXPECT_FALSE(bag().has({1, ID_GUILD_CONTRIBUTION_}));
  EXPECT_FALSE(bag().addCurrency(ID_GUILD_CONTRIBUTION_, 5));
}

TEST_F(GuildManagerTest, StoreSellsNothingIntoAFullBag) {
  found(R"({"contribution": 3000, "levels": {"601003": 3}})");
  guilds().requestGuildBuildingInfo(GUILD_STORE), runFrames(3);
  const QZStoreItem* goods = guilds().getGuild()->getGuildStore()->getGoods().at(0);
  for (const bool hasRoom : {false, true}) {
    // The bag is first exactly full, then has one free place. Only the second purchase may be
    // sent.
    bag().setBagSize(bag().itemsCount() + (hasRoom ? 1 : 0));
    EXPECT_EQ(guildDeals().requestToBuyGuildStoreItem(goods, 1), hasRoom);
  }
}

/// Uses the daily sale, which also sells for contribution.
TEST_F(GuildManagerTest, OtherShopsTakeContributionToo) {
  // Static because find() takes it by reference inside a lambda that captures nothing.
  static constexpr int kOre = 502000;
  found(R"({"contribution": 60})");
  timeLimitedStore().fetchTimeLimitedStoreItemListFromServer();
  runFrames(3);
  // Returns whether a request was sent, not whether the purchase succeeded: a refused or lost one
  // also gives true.
  const auto buy = [](int count) {
    const auto& all = timeLimitedStore().getGoods();
    const auto ore = std::ranges::find(all, kOre, [](const auto& one) { return one->getItem()->getData()->id.raw(); });
    const bool asked = ore != all.end() && timeLimitedStore().requestToBuy(**ore, count);
    runFrames(3);
    return asked;
  };
  const auto hasOre = [] { return bag().anyItemByDataID(kOre) ? bag().anyItemByDataID(kOre)->getAmount() : 0; };

  // One costs 26, so three need 78 of the 60 at hand, and the game declines without asking the
  // server.
  EXPECT_FALSE(buy(3)) << "for 78";
  server.injectFault("receivereward", {.reply = json(R"({"code": 1001, "errorMsg": "卖完了"})"), .times = 1});
  EXPECT_TRUE(buy(2));
  EXPECT_EQ(contribution(), 60) << "refused";
  EXPECT_EQ(hasOre(), 0u);
  EXPECT_TRUE(buy(2));
  EXPECT_EQ(contribution(), 60 - 2 * 26);
  // Two purchases bring 20, that is 10 ore each.
  EXPECT_EQ(hasOre(), 20u);
  guilds().requestGuildInfo(), runFrames(3);
  EXPECT_EQ(contribution(), 60 - 2 * 26) << "the server agrees";
  // Resets the contribution to 60 but leaves the ore in the bag, so the next purchase counts on
  // from 20.
  found(R"({"contribution": 60})");
  // The connection breaks after the server has carried out the purchase: the price is gone, but
  // the game doesn't learn of it until it signs in again.
  server.injectFault("receivereward", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  EXPECT_TRUE(buy(2));
  leave(), comeBack();
  EXPECT_EQ(contribution(), 60 - 2 * 26) << "the reply was lost, but the server has taken it";
  // Fetching what is pending delivers the ore of the lost reply, 20 + 20 = 40, and must not charge
  // a second time.
  pendingTransactions().fetch(), runFrames(5);
  EXPECT_EQ(contribution(), 60 - 2 * 26);
  EXPECT_EQ(hasOre(), 40u);
  guilds().setGuild(nullptr);
  EXPECT_FALSE(buy(1));
}

}  // namespace
