/*
 * Creates the two small windows that a level's row can open: its rules, and yesterday's ranking
 * with the player's own result below. The rules come straight from the level's data. The ranking
 * is described as a list window, whose functions request the list and then read it from
 * ghostTown() by the level's ID.
 */
#include "Classes/worldmap/ghost_town/ghost_town_windows.h"

#include "Classes/data/levels/level_data.h"
#include "Classes/items/item.h"
#include "Classes/levels/ghost_town/ghost_town.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "Classes/ui/windows/list_window.h"

namespace {

/// For example "第2回合，boss剩余血量40.00%"
std::string progressOf(const GhostTownRank& rank) {
  char words[96];
  // bossHP is already a percentage and isn't multiplied: 40 becomes 40.00%.
  std::snprintf(words, sizeof words, "第%d回合，boss剩余血量%.2f%%", rank.round, rank.bossHP);
  return words;
}

std::string ownLine(const GhostTownRank& mine) {
  std::string line = "个人排名";
  // A rank of 0 or less means unranked: the heading then stands without place and progress, though
  // rewards would still follow.
  if (mine.rank > 0) line += "：" + std::to_string(mine.rank) + "、" + mine.roleName + "  " + progressOf(mine);
  // The first reward starts a new line with its caption, later ones follow after a separator. This
  // second line is why the window asks for two foot lines.
  for (const auto& item : mine.reward)
    line +=
        (item == mine.reward.front() ? "\n奖励：" : "、") + item->getName() + "*" + std::to_string(item->getAmount());
  return line;
}

class Ranks final : public RecordWindow<ColumnCell<GhostTownRank>> {
 public:
  using RecordWindow::init;
  bool init(const QZSubLevelData& level) {
    // The functions below capture this number and not the level, so they don't depend on the
    // reference.
    const int id = static_cast<int>(level.id);
    heading_ = "昨日" + level.name + "排名";
    row_ = {.title = "titile_rank.png",
            .columns = {{heading_, 165},
                        {"", 64, [](const auto& one) { return std::to_string(one.rank) + "、" + one.roleName; }},
                        {"", 224, progressOf}},
            .records =
                [id] {
                  // There may be no list yet, for instance before the answer; the window then gets
                  // no records and no footer.
                  const auto* list = ghostTown().getLevelGhostTownRankList(id);
                  return list ? list->all : std::vector<GhostTownRank>();
                },
            .asks = [id] { return ghostTown().requestLevelGhostTownRankList(id); },
            .footer =
                [id] {
                  const auto* list = ghostTown().getLevelGhostTownRankList(id);
                  return list && list->mine ? ownLine(*list->mine) : "";
                },
            .footLines = 2,
            .frame = {360, 260}};
    return RecordWindow::init(row_);
  }

 private:
  // Both are members, so that they exist as long as the window built from them.
  std::string heading_;
  ListWindow<ColumnCell<GhostTownRank>> row_;
};

}  // namespace

engine::Node* createGhostTownRanks(const QZSubLevelData& level) { return make<Ranks>(level); }

engine::Node* createGhostTownRules(const QZSubLevelData& level) {
  auto* window = QZEasyInfoAlertLayer::create({360, 220});
  window->setTitle("title_rule.png");
  const ui::TextLook look{.width = 310, .align = HorizontalAlignment::left};
  // A level without rules gets a window with just the title.
  if (!level.rule.empty()) window->setContent(QZScrollView::createForReading({310, 170}, ui::text(level.rule, look)));
  return window;
}
