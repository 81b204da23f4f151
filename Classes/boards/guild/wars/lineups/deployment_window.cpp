#include "Classes/boards/guild/wars/lineups/deployment_window.h"

#include <algorithm>

#include "Classes/features/guild/wars/guild_wars.h"

constexpr size_t kPlaces = 9;

bool QZGuildDeclareWarDeployLayer::init() {
  static const Kind kind{.waiting = "text_guild_member.png",
                         .teams = {"tab_text_team_1_*.png", "tab_text_team_2_*.png", "tab_text_team_3_*.png",
                                   "tab_text_team_4_*.png", "tab_text_team_5_*.png"},
                         .tabStep = 50,
                         .table = {214, 180},
                         .columns = 3,
                         .places = kPlaces,
                         .maxOfOneHero = 3,
                         .right = guild_rights::DEPLOY,
                         .unchangedTip = "部署信息没有改变噢!",
                         .bottomSpace = 14};
  return LineupWindow::init(kind);
}

LineupWindow::Draft QZGuildDeclareWarDeployLayer::getSaved() const {
  Draft draft(QZGuildDeclareDeployInfo::kTeams + 1);
  const QZGuildDeclareDeployInfo* deployment = GuildWars::getDeployment();
  if (!deployment) return draft;  // the player isn't in the guild any more
  draft[0] = deployment->getChooseable();
  std::ranges::copy(deployment->teams, draft.begin() + 1);
  return draft;
}

ui::Sent QZGuildDeclareWarDeployLayer::save(const Draft& draft) {
  QZGuildDeclareDeployInfo::Teams teams;
  std::copy(draft.begin() + 1, draft.end(), teams.begin());
  return guildWars().saveGuildDeployInfo(teams);
}

/// Returns the question to ask before saving. It warns of a team that isn't full. An empty team may be intended, except
/// when the window closes.
std::string QZGuildDeclareWarDeployLayer::question(Step step, const Members& team) const {
  const bool isMeant = team.size() == kPlaces || (team.empty() && step != CLOSE);
  if (!isMeant) return "队伍未满" + std::to_string(kPlaces) + "人，是否保存队伍信息？";
  return step == CONFIRM ? "" : "是否保存队伍信息？";
}
