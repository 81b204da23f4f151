/*
 * Lets members contribute to the guild's hall in one of three ways. A way is passed around as its
 * type number, and both the cell and the page look up its price and reward with wayOf() when they
 * need them. After a tap the player confirms the price, then the request goes out and the board is
 * refreshed. The board adds the page with the guild's buildings and the help text as further tabs.
 */
#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/boards/guild/buildings/hall/buildings_page.h"
#include "Classes/boards/guild/buildings/offers_page.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

// Returns null if the hall isn't there; callers also check the price and the reward, which can
// each be null on their own.
const QZGuildHallBuildTypeInfo* wayOf(int type) {
  const QZGuildHall* hall = guilds().get<QZGuildHall>();
  return hall ? hall->getBuildTypeInfo(type) : nullptr;
}

// Joins amount and name without a space: 50 of an item called "木" gives "50木".
std::string countOf(const QZItem& item) { return std::to_string(item.getAmount()) + item.getName(); }

/// A way to contribute to the guild's hall, with its price and reward.
class HallBuildCell final : public RecordCell<int> {
 public:
  static constexpr float kHeight = 80;

 private:
  void _updateInfo() override {
    removeAllChildren();
    const QZGuildHallBuildTypeInfo* way = wayOf(getData());
    lay(*this, {{picture("img_hall_build_" + std::to_string(getData()) + ".png"), at(kCentre)}});
    // While the terms are incomplete, the row shows its picture without a button, so it can't
    // start a contribution.
    if (!way || !way->price || !way->reward) return;
    Label* terms = text("消耗" + countOf(*way->price) + "\n奖励" + std::to_string(way->contributeExp) + "建设度、" +
                            countOf(*way->reward),
                        {.size = 11, .color = {255, 255, 255}, .align = HorizontalAlignment::left});
    terms->setOutline(TextOutline{{10, 10, 10}, 1});
    auto* build = button(0, "btn_common_green_s_2.png", "btn_text_hall_build.png", {}, {{0, 2}});
    lay(*this, {{terms, at(12, 8).by(kBottomLeft)}, {element(build), at(kBottomRight, -40, 20)}});
  }
};

class HallPage final : public OffersPage<HallBuildCell> {
  int building() const override { return GUILD_HALL; }
  // The numbers serve as keys for wayOf() and as part of the picture's name: type 2 shows
  // img_hall_build_2.png.
  std::vector<int> offers() override { return {1, 2, 3}; }

  void tapped(HallBuildCell* cell, int) override {
    const int type = cell->getData();
    // Looked up afresh, since the info can differ from what the cell showed when it was drawn.
    const QZGuildHallBuildTypeInfo* way = wayOf(type);
    if (!way) return showTip("获取建设信息失败");
    if (!way->price) return showTip("获取建设价格失败");
    if (!way->reward) return showTip("获取建设奖励信息失败");
    confirm(*this,
            "您确定要花费" + countOf(*way->price) + "获得" + countOf(*way->reward) + "和" +
                std::to_string(way->contributeExp) + "仙盟建设度吗?",
            [this, type] { deal([type] { return guildDeals().buildHall(type); }); });
  }
};

class HallBoard final : public BuildingBoard {
 public:
  HallBoard() : BuildingBoard(GUILD_HALL, "layer_guild_hall_board") {}

 private:
  std::vector<Tab> tabs() override {
    return {{"tab_text_congress", make<HallPage>()}, {"tab_text_construction", createBuildingsPage()}, help()};
  }
};

const Board registration({.kind = BOARD_GUILD_HALL, .create = [] { return make<HallBoard>(); }});

}  // namespace
