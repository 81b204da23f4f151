/*
 * Lists the guild's dungeons next to their building and takes the player into a chosen one. The
 * page gets its rows from the dungeon building, and each cell decides from the building's level
 * and the remaining attempts whether its button works. A tap sends the request to enter; after
 * that the board is refreshed and the level starts. The board joins this page with the help tab
 * and is registered under its own kind.
 */
#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/boards/guild/buildings/offers_page.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/guild/defence.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/boards/board.h"

using namespace ui;

namespace {

// Can be null, so callers check it before they use the building.
QZGuildDungeonBuilding* place() { return guilds().get<QZGuildDungeonBuilding>(); }

Label* onPicture(std::string_view words, Color color = kWhite) {
  Label* label = text(words, {12, color});
  label->setOutline(TextOutline{{0, 0, 0}, 1});
  return label;
}

/// A dungeon of the guild, with its price or the building level that it requires.
class QZGuildDungeonListCell final : public RecordCell<QZGuildDungeonInfo> {
 public:
  static constexpr float kHeight = 56;

 private:
  // Builds the row from nothing on each call, so that nothing of an earlier state stays behind.
  void _updateInfo() override {
    const QZGuildDungeonInfo& dungeon = getData();
    const auto* level = gameData().findData<QZSubLevelData>(dungeon.levelId);
    // The requirement is compared with the level of the dungeon building, not with that of the
    // guild. At building level 3, a dungeon that requires 3 is open and one that requires 4 is
    // closed. Without the building, each dungeon counts as closed.
    const bool isOpen = place() && place()->getBuildingLevel() >= dungeon.requiredGuildLevel;
    const int left = dungeon.remainChallengeTimes;
    removeAllChildren();
    auto* plate = patch("frm_board_substrate.png", {227, kHeight - 4});
    lay(*plate, {{picture("img_dungeon_cell_bg_" + std::to_string(dungeon.levelId) + ".png"), at(kCentre)},
                 {onPicture(level ? level->name : "副本：????"), at(kLeft, 12, 16).by(kLeft)},
                 {onPicture(dungeon.dungeonDesc), at(kLeft, 12).by(kLeft)}});
    lay(*this, {{plate, at(kLeft, 0, 2).by(kLeft)}});
    if (!isOpen) {
      const std::string needs = "需求副本建筑物等级：" + std::to_string(dungeon.requiredGuildLevel) + "级";
      lay(*plate, {{onPicture(needs, {255, 150, 130}), at(kLeft, 12, -16).by(kLeft)}});
    } else {
      lay(*plate, {{onPicture("消耗贡献度：" + std::to_string(dungeon.contributionCost)), at(kLeft, 12, -16).by(kLeft)},
                   {onPicture("剩余挑战次数：" + std::to_string(left)), at(kTopRight, -8, -4).by(kTopRight)}});
    }
    auto* enter =
        button(0, "btn_common_green_m_2.png", "btn_text_challenge.png", {}, {.titleOffset = {0, 2}, .grey = true});
    enter->setScale(.8f);
    // An open dungeon with 0 attempts left still shows its price, but its button is disabled.
    enter->setEnabled(isOpen && left > 0);
    lay(*plate, {{element(enter), at(kBottomRight, -5, 3).by(kBottomRight)}});
  }
};

class QZGuildDungeonMainLayer final : public OffersPage<QZGuildDungeonListCell> {
 public:
  bool init() override {
    if (!OffersPage::init()) return false;
    getList().setLastRow("神秘副本敬请期待");
    return true;
  }

 private:
  int building() const override { return GUILD_DUNGEON; }
  std::vector<QZGuildDungeonInfo> offers() override {
    return place() ? place()->getDungeons() : std::vector<QZGuildDungeonInfo>();
  }
  void tapped(QZGuildDungeonListCell* cell, int) override {
    // The number is copied out of the cell, so the later steps don't depend on the cell, whose row
    // can be rebuilt by the update. The request reads this local by reference and therefore has to
    // run before tapped() returns.
    const int level = cell->getData().levelId;
    askThen(
        *this, [&] { return guildDefence().requestToEnterGuildDungeon(level); },
        [this, level] {
          noticeSuperBoardToUpdateContent();  // the price is paid, even if the level can't be entered
          levels().enterLevel(level, 1, ENTER_GO_ON);
        });
  }
};

class QZGuildDungeonBoardLayer final : public BuildingBoard {
 public:
  QZGuildDungeonBoardLayer() : BuildingBoard(GUILD_DUNGEON, "layer_guild_dungeon_board") {}

 private:
  std::vector<Tab> tabs() override { return {{"tab_text_dungeon", make<QZGuildDungeonMainLayer>()}, help()}; }
};

const Board registration({.kind = BOARD_GUILD_DUNGEON, .create = [] { return make<QZGuildDungeonBoardLayer>(); }});

}  // namespace
