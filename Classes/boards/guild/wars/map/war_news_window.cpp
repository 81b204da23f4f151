/*
 * Lists the wars of all guilds, week by week. Each time the window is entered, onEnter() hides the
 * list and requests the news; the answer leads to showNews(), which has allLines() flatten the
 * weeks and their wars into rows. A cell then draws its row either as a week's heading or as two
 * guild names with the state of their war.
 */
#include "Classes/boards/guild/wars/map/war_news_window.h"

#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

/// A row of the list: either a week, or one of its wars.
struct Line {
  // Set only in a week's row; the cell takes any row with an empty week for a war.
  std::string week;
  QZGuildDeclareWarResultInfo war;
};

/// Returns a guild's name. Empty if the guild isn't on the map, and isn't the player's own.
std::string nameOf(int gid) {
  const QZGuildInfo* guild = guildMap().getGuildIslandInfoByRank(guildMap().getGuildRankByGID(gid));
  // The player's own guild replaces whatever the map returned, so its name is found even if the
  // map doesn't have it.
  if (const QZGuildInfo* own = guilds().getGuild(); own && own->getGID() == gid) guild = own;
  return guild ? guild->getName() : "";
}

std::string stateOf(const QZGuildDeclareWarResultInfo& war) {
  enum { PREPARING = 1, FIGHTING };
  if (war.warState == PREPARING) return "战况：准备中";
  if (war.warState == FIGHTING) return "战况：战斗中";
  // Any other state shows the wins, the attacker's first: 3 and 1 give "3 : 1".
  return "战况：" + std::to_string(war.attackWinCount) + " : " + std::to_string(war.defenseWinCount);
}

class QZGuildDeclareWarNewsCell final : public RecordCell<Line> {
 public:
  static constexpr float kHeight = 20;

 private:
  void _updateInfo() override {
    const auto& [week, war] = getData();
    removeAllChildren();
    if (!week.empty())
      return lay(*this, {{patch("frm_board_substrate.png", getContentSize(), {8, 8}), at(kCentre)},
                         {text(week, {12}), at(kLeft, 5).by(kLeft)}});
    const std::string attacker = nameOf(war.attackGID), defender = nameOf(war.defenseGID);
    // A war with a guild that can't be named leaves its row blank.
    if (attacker.empty() || defender.empty()) return;
    lay(*this, {{text(attacker, {12}), at(kLeft, 5).by(kLeft)},
                {text("Vs", {12}), at(kLeft, 100).by(kLeft)},
                {text(defender, {12}), at(kLeft, 135).by(kLeft)},
                {text(stateOf(war), {12}), at(kLeft, 245).by(kLeft)}});
  }
};

std::vector<Line> allLines() {
  std::vector<Line> lines;
  for (const QZGuildDeclareWarNews& week : guildWars().getAllDeclareWarNews()) {
    lines.push_back({qzGetTimeStringFormat2(week.startTime) + " ~ " + qzGetTimeStringFormat2(week.endTime), {}});
    for (const auto& war : week.results) lines.push_back({"", war});
  }
  return lines;
}

}  // namespace

bool QZGuildDeclareWarNewsLayer::init() {
  if (!initWithFrameSize({380, 215})) return false;
  list_ = RecordList<QZGuildDeclareWarNewsCell>::create({340, 170}, "暂时还没有战况噢！");
  lay(getWindowNode(), {{picture("frm_title_declare_war_news.png"), at(kTop)}, {list_, at(20, 20)}});
  return true;
}

void QZGuildDeclareWarNewsLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  list_->setVisible(false);
  // An error is ignored here: the list then shows whatever news guildWars() holds.
  ask(
      *this, [] { return guildWars().requestAllGuildWarInfo(); }, [this](const QZError*) { showNews(); });
}

void QZGuildDeclareWarNewsLayer::showNews() {
  list_->setVisible(true);
  // The header knows list_ only as a Node; the cast relies on init() having created exactly this
  // type.
  static_cast<RecordList<QZGuildDeclareWarNewsCell>&>(*list_).show(allLines());
}
