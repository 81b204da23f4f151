#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "tests/guild/guild.h"

namespace {

struct GuildWarsTest : GuildAtPlay {};

/// An officer changes the squads in place; what the server refuses is as before.
TEST_F(GuildWarsTest, ALineupIsSavedOrStaysAsItWas) {
  guildMap().requestGuildSnatchLineupInfo(), runFrames(3);
  auto* lineup = GuildMap::getLineup();
  ASSERT_EQ(lineup->squads[0].size(), 1u) << "he himself";
  std::swap(lineup->squads[0], lineup->squads[1]);
  lineup->targets[1] = 3;
  ASSERT_TRUE(guildMap().saveGuildSnatchLineupInfo());
  runFrames(3);
  guildMap().requestGuildSnatchLineupInfo(), runFrames(3);
  EXPECT_EQ(lineup->squads[1].size(), 1u);
  EXPECT_EQ(lineup->targets[1], 3);

  lineup->updateKey = 77;  // somebody else has saved one meanwhile
  lineup->squads[1].clear();
  guildMap().saveGuildSnatchLineupInfo(), runFrames(3);
  EXPECT_EQ(lineup->squads[1].size(), 1u);
}

TEST_F(GuildWarsTest, WhoIsInATeamIsNotChosenAgain) {
  guildWars().requestGuildDeployInfo(), runFrames(3);
  auto& deployment = *GuildWars::getDeployment();
  ASSERT_EQ(deployment.getChooseable().size(), 1u);
  deployment.teams[2] = deployment.members;
  EXPECT_TRUE(deployment.getChooseable().empty());
  guildWars().saveGuildDeployInfo(), runFrames(3);
  guildWars().requestGuildDeployInfo(), runFrames(3);
  EXPECT_EQ(deployment.teams[2].size(), 1u);
}

TEST_F(GuildWarsTest, ALetterIsAnsweredOnce) {
  using Letter = QZGuildLetterInfo;
  guildWars().requestGuildLetterList(), runFrames(3);
  const auto first = [] { return GuildWars::getLetter()->letters.at(0); };
  ASSERT_EQ(first().letterState, Letter::TO_ANSWER);
  ASSERT_TRUE(guildWars().requestGuildDecideLetter(first().GID, false));
  runFrames(3);
  EXPECT_EQ(first().letterState, Letter::REFUSED);
  EXPECT_FALSE(guildWars().requestGuildForceDeclareWar(first().GID)) << "he has no 神木令";
}

TEST_F(GuildWarsTest, EachPlayerOfABattleHasHisVictories) {
  const Ref<QZGuildSnatchRecordInfo> battle = QZGuildSnatchRecordInfo::create(
      json(R"({"battleid": 4, "players": [{"gid": 1, "gname": "甲"}, {"gid": 2, "gname": "乙"}]})"));
  ASSERT_TRUE(battle);
  battle->refreshVideoList(json(R"([
      {"recordingid": 1, "winnerrid": 7, "roles": {"1": {"rid": 7, "roleid": 1}, "2": {"rid": 8, "roleid": 2}}},
      {"recordingid": 2, "winnerrid": 7, "roles": {"1": {"rid": 7, "roleid": 1}}},
      {"winnerrid": 8}, 5])"));
  ASSERT_EQ(battle->videos.size(), 2u);
  EXPECT_TRUE(battle->videos[0].hasVideos());
  EXPECT_FALSE(battle->videos[1].hasVideos());
  EXPECT_EQ(battle->videos[0].winTimes[0], 2);
  EXPECT_EQ(battle->videos[0].winTimes[1], 0);
}

}  // namespace
