#include "Classes/features/guild/guild_manager.h"

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/deals.h"
#include "Classes/items/craft/exchange.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/guild/guild.h"

namespace {

struct GuildManagerTest : GuildAtPlay {};

TEST_F(GuildManagerTest, WhoHasAGuildKnowsItAsSoonAsHeIsBack) {
  ASSERT_TRUE(guilds().getGuild());
  EXPECT_EQ(guilds().getGuild()->getName(), "青云盟");
  leave(), comeBack();
  ASSERT_TRUE(guilds().getGuild());
  EXPECT_EQ(guilds().getGuild()->getName(), "青云盟");
  EXPECT_TRUE(guilds().isAllowed(guild_rights::CONSTRUCT)) << "he has founded it";

  server.twist("ginfo", {.reply = json(R"({"code": 1000, "list": []})")});
  guilds().requestGuildInfo();
  runFrames(3);
  EXPECT_FALSE(guilds().getGuild()) << "he was thrown out";
  EXPECT_FALSE(guilds().isAllowed(guild_rights::CONSTRUCT));
  EXPECT_FALSE(guildDeals().buildHall(1));
}

TEST_F(GuildManagerTest, WhoCannotGetIntoATownTriesAgainOrStays) {
  constexpr int kOther = 3;
  server.twist("ghomeland", {.reply = json(R"({"code": 1001, "errorMsg": "山门正在修缮"})")});
  guilds().requestToEnterGuildTown(kOther);
  game().setAutoReachUI(GameStates::DEST_GUILD_STORE);
  runFrames(30);
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(30);
  ASSERT_EQ(server.heard("ghomeland").size(), 2u);
  EXPECT_EQ(server.heard("ghomeland").back()["gid"], kOther);
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_CANCEL));
  EXPECT_EQ(game().getUIAutoDestination(), GameStates::DEST_NONE);
  EXPECT_EQ(server.heard("ghomeland").size(), 2u);
}

TEST_F(GuildManagerTest, BuildingForTheGuildIsPaidOnceAndGivesContribution) {
  constexpr int kForPoints = 3;
  guilds().requestGuildBuildingInfo(GUILD_HALL);
  runFrames(3);
  const QZGuildHallBuildTypeInfo way = *guilds().getGuild()->getGuildHall()->getBuildTypeInfo(kForPoints);
  ASSERT_TRUE(way.price && way.reward);
  ASSERT_TRUE(guildDeals().buildHall(kForPoints));
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 500 - way.price->getAmount());
  EXPECT_EQ(contribution(), way.reward->getAmount());
}

TEST_F(GuildManagerTest, ContributionIsACurrencyLikeAllOthersForMembersOnly) {
  guilds().getSelfInGuild()->syncContribution(100);
  Exchange exchange;
  exchange.pays(ID_GUILD_CONTRIBUTION_, 70).brings(ID_REWARD_AURA_, 5);
  EXPECT_TRUE(exchange.take());
  EXPECT_EQ(contribution(), 30);
  EXPECT_FALSE(bag().removeCurrency(ID_GUILD_CONTRIBUTION_, 31));
  EXPECT_TRUE(bag().addItemToBag(ID_GUILD_CONTRIBUTION_, 10));
  EXPECT_EQ(contribution(), 40);
  guilds().setGuild(nullptr);
  EXPECT_FALSE(bag().has({1, ID_GUILD_CONTRIBUTION_}));
  EXPECT_FALSE(bag().addCurrency(ID_GUILD_CONTRIBUTION_, 5));
}

}  // namespace
