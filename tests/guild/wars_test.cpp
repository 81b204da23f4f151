/*
 * Checks line-ups, deployments, wars, letters and recorded battles of guilds. Frames run after a
 * request, and its reply then shows in the line-up, the deployment or the part of the other guild
 * that holds the war. A war needs an order: load the deployment, save the teams, load the other
 * guild's island and the fighters of a team, then enter the duel and report its result through
 * pks().
 */
#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/item_ids.h"
#include "tests/guild/guild.h"

namespace {

struct GuildWarsTest : GuildAtPlay {};

constexpr const char* kBusy = R"({"code": 1001, "errorMsg": "有人正在布阵"})";

/// If the server refuses a line-up, the old one stays.
TEST_F(GuildWarsTest, RefusedLineupKeepsTheOldOne) {
  server.give(json(R"({"savedata": {"role": {"rolelv": 30}}})"));
  guildMap().requestGuildSnatchLineupInfo(), runFrames(3);
  // This pointer is read after each later request in the test, so the replies must update the same
  // object and not replace it.
  auto* lineup = GuildMap::getLineup();
  ASSERT_EQ(lineup->squads[0].size(), 1u) << "the player";
  auto wanted = lineup->squads;
  std::swap(wanted[0], wanted[1]);
  ASSERT_TRUE(guildMap().saveGuildSnatchLineupInfo(wanted, {0, 3, 0}));
  runFrames(3);
  guildMap().requestGuildSnatchLineupInfo(), runFrames(3);
  EXPECT_EQ(lineup->squads[1].size(), 1u);
  EXPECT_EQ(lineup->targets[1], 3);

  // With a key other than the one last loaded the save is outdated, and its empty squads must not
  // replace the player's squad.
  lineup->updateKey = 77;  // another member has saved a line-up
  guildMap().saveGuildSnatchLineupInfo({}, {}), runFrames(3);
  EXPECT_EQ(lineup->squads[1].size(), 1u);

  // The refusal must be noticed with a successful and with a failed HTTP status.
  for (const int status : {200, 500}) {
    server.injectFault("gilineupsave", {.reply = json(kBusy), .status = status});
    ASSERT_TRUE(guildMap().saveGuildSnatchLineupInfo({}, {}));
    runFrames(3);
    EXPECT_EQ(lineup->squads[1].size(), 1u);
    EXPECT_EQ(lineup->targets[1], 3);
  }
}

TEST_F(GuildWarsTest, MembersOfATeamCannotBeChosenAgain) {
  guildWars().requestGuildDeployInfo(), runFrames(3);
  auto& deployment = *GuildWars::getDeployment();
  ASSERT_EQ(deployment.getChooseable().size(), 1u);
  // Puts the members into the team at index 2 and leaves the others empty, so nobody remains to be
  // chosen.
  guildWars().saveGuildDeployInfo({{{}, {}, deployment.members}}), runFrames(3);
  EXPECT_TRUE(deployment.getChooseable().empty());
  guildWars().requestGuildDeployInfo(), runFrames(3);
  EXPECT_EQ(deployment.teams[2].size(), 1u);
  server.injectFault("gsavedeploy", {.reply = json(kBusy)});
  guildWars().saveGuildDeployInfo({}), runFrames(3);
  EXPECT_EQ(deployment.teams[2].size(), 1u) << "the server has refused the empty teams";
}

/// Each member fights once. The reported result counts, and the game shows it.
TEST_F(GuildWarsTest, FightCountsForTheTeam) {
  // Team numbers in requests and in war.teams start at 1, while the saved deployment and winInfos
  // start at 0: team 2 is winInfos[1].
  constexpr int kOther = 3, kTeam = 2;
  found(R"({"war": {"against": 3}})");
  guildWars().requestGuildDeployInfo(), runFrames(3);
  guildWars().saveGuildDeployInfo({{{}, GuildWars::getDeployment()->members}}), runFrames(3);
  Json::Value gid;
  gid["gid"] = kOther;
  const Ref<QZGuildInfo> other = QZGuildInfo::create(gid);
  guildMap().requireGuildIslandEntranceInfo(other), runFrames(3);
  EXPECT_EQ(GuildMap::getAvailabelActionToOtherGuild(other), GuildMap::DECLARED | GuildMap::MAKE_WAR);

  auto& war = other->part<QZGuildDeclareWar>();
  // Loads the results of the teams and the fighters of team 2, once before the duel and once after
  // it.
  const auto look = [&] {
    guildWars().requestGuildMakeWar(other), runFrames(3);
    guildWars().requestGuildDeclareWarTeamInfo(other, kTeam), runFrames(3);
  };
  look();
  ASSERT_EQ(war.winInfos.size(), 5u);
  EXPECT_TRUE(war.winInfos[0].winType) << "a team without opponents";
  ASSERT_TRUE(war.winInfos[1].isMeIn && war.winInfos[1].winGID == 0);
  const int rival = war.teams[kTeam].defense.at(0)->getRid();
  ASSERT_TRUE(guildWars().requestEnterDeclareWar(other, rival, kTeam));
  runFrames(3);
  ASSERT_TRUE(pks().getDuelSetup().report(true));
  runFrames(3);
  pks().getDuelSetup().goHome();
  // The first call hands over the team and forgets it, so the second one finds no guild.
  EXPECT_EQ(guildWars().takeTeamsLeft().team, kTeam);
  EXPECT_FALSE(guildWars().takeTeamsLeft().other);
  look();
  EXPECT_EQ(war.winInfos[1].attackWinCount, 1);
  EXPECT_EQ(war.winInfos[1].winGID, guilds().getGuild()->getGID());
  EXPECT_TRUE(war.teams[kTeam].attack.at(0)->getBattleState());

  guildWars().requestEnterDeclareWar(other, rival, kTeam), runFrames(3);
  EXPECT_NE(game().getState(), QZGlobalManager::STATE_TO_PK) << "the rival has lost already";
}

/// The player's guild wins three of five teams: the player's own, and two with a member who is stronger than the
/// opponent.
TEST_F(GuildWarsTest, RewardsAWonWarOnce) {
  constexpr int kTeam = 1;
  found(R"({"war": {"against": 3}, "joined": [900001, 900003], "prosperity": 200})");
  guildWars().requestGuildDeployInfo(), runFrames(3);
  const auto members = GuildWars::getDeployment()->members;
  ASSERT_EQ(members.size(), 3u);
  QZGuildDeclareDeployInfo::Teams teams;
  std::ranges::transform(members, teams.begin(), [](const auto& one) { return decltype(members){one}; });
  // Reading team[0] requires a team that isn't empty. The three filled teams come first and the
  // player is in one of them, so the search ends before the empty ones.
  const auto own =
      std::ranges::find_if(teams, [](auto& team) { return team[0]->getRid() == saves().getCurrentNumRid(); });
  // The player's team goes to index 0, which is team 1, the kTeam of the duel.
  std::iter_swap(own, teams.begin());
  guildWars().saveGuildDeployInfo(teams), runFrames(3);
  guildMap().enterGuildMap(), runFrames(3);
  const Ref<QZGuildInfo> other = guildMap().getGuilds().at(2);
  guildMap().requireGuildIslandEntranceInfo(other), runFrames(3);
  const auto theirs = other->getProsperity();
  guildWars().requestGuildDeclareWarTeamInfo(other, kTeam), runFrames(3);
  const int rival = other->part<QZGuildDeclareWar>().teams[kTeam].defense.at(0)->getRid();
  // The victory is reported twice but must count once: 200 + 1000 = 1200 for the player's guild,
  // where a second reward would give 2200. The other guild likewise loses 1300 and not 2600.
  for (int times = 0; times < 2; ++times) {
    guildWars().requestEnterDeclareWar(other, rival, kTeam), runFrames(3);
    pks().getDuelSetup().report(true), runFrames(3);
  }
  EXPECT_EQ(guilds().getGuild()->getProsperity(), 1200);
  EXPECT_EQ(bag().getCurrency(ID_GUILD_CONTRIBUTION_), 300);
  guildMap().requireGuildIslandEntranceInfo(other), runFrames(3);
  EXPECT_EQ(other->getProsperity(), theirs - 1300);
}

/// A war has ended days ago. No member of the player's guild has fought, and no request has come since.
TEST_F(GuildWarsTest, GuildWithoutFightersLosesTheWar) {
  found(R"({"war": {"against": 3, "in": -200000, "for": 50}, "prosperity": 2000})");
  // The lost war costs 1300 once: 2000 - 1300 = 700. If the second request took it again, -600
  // would remain.
  for (int times = 0; times < 2; ++times) guilds().requestGuildInfo(), runFrames(3);
  EXPECT_EQ(guilds().getGuild()->getProsperity(), 700);
  mails().requestMailList(), runFrames(3);
  EXPECT_NE(mails().getMails().back().message.find("败给了"), std::string::npos);

  guildWars().requestAllGuildWarInfo(), runFrames(3);
  // Gets one entry for each war in the news in which the player's guild was the attacker. A list
  // of one 5 therefore proves two things: the war is listed once, and the defenders won five
  // teams.
  std::vector<int> theirVictories;
  for (const auto& week : guildWars().getAllDeclareWarNews())
    for (const auto& war : week.results)
      if (war.attackGID == guilds().getGuild()->getGID()) theirVictories.push_back(war.defenseWinCount);
  EXPECT_EQ(theirVictories, std::vector<int>{5}) << "in the news for another week";
}

TEST_F(GuildWarsTest, RefusedLetterShowsItsState) {
  using Letter = QZGuildLetterInfo;
  guildWars().requestGuildLetterList(), runFrames(3);
  // Reads the list anew on each call, so it also shows the state after the reply.
  const auto first = [] { return GuildWars::getLetter()->letters.at(0); };
  ASSERT_EQ(first().letterState, Letter::TO_ANSWER);
  ASSERT_TRUE(guildWars().requestGuildDecideLetter(first().GID, false));
  runFrames(3);
  EXPECT_EQ(first().letterState, Letter::REFUSED);
  EXPECT_FALSE(guildWars().requestGuildForceDeclareWar(first().GID)) << "the player has no 神木令";
}

TEST_F(GuildWarsTest, CountsTheVictoriesOfEachFighter) {
  const Ref<QZGuildSnatchRecordInfo> battle = QZGuildSnatchRecordInfo::create(
      json(R"({"battleid": 4, "players": [{"gid": 1, "gname": "甲"}, {"gid": 2, "gname": "乙"}]})"));
  ASSERT_TRUE(battle);
  // Recordings 1 and 2 both name 7 as the winner, which makes 2 victories. The third entry names 8
  // but has neither an id nor roles and doesn't count, and 5 is no object, so 2 videos remain.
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
