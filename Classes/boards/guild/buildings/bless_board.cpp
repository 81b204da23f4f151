/*
 * Builds the guild's board for blessings, with a page that lists them and a help tab.
 * BlessPage::offers() supplies the types, and a cell holds nothing but its type: it looks up the
 * blessing when it is drawn, and tapped() looks it up again for the purchase. There the data is
 * checked and the player is asked to confirm, before deal() sends the request.
 */
#include <algorithm>

#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/boards/guild/buildings/offers_page.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/features/guild/buildings/bless.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

// Can be null, so the lookups below test it before they ask for a blessing.
QZGuildBlessBuilding* place() { return guilds().get<QZGuildBlessBuilding>(); }

/// Returns the rewards as text, in reverse order.
std::string rewardsOf(const QZGuildBlessTypeInfo& blessing) {
  std::string words;
  // Counts down to 1 and uses left - 1 as the index, so the unsigned number never goes below zero.
  // The separator depends on how many are left: rewards A, B and C, stored in this order, give
  // "C、B和A", each with its amount before the name.
  for (size_t left = blessing.rewardList.size(); left > 0; --left) {
    const QZItem& reward = *blessing.rewardList[left - 1];
    words += std::to_string(reward.getAmount()) + reward.getName() + (left == 1 ? "" : left == 2 ? "和" : "、");
  }
  return words;
}

/// A blessing: its effect, its price and gifts, and how often it can still be bought.
class BlessCell final : public RecordCell<int> {
 public:
  static constexpr float kHeight = 120;

 private:
  void _updateInfo() override {
    const std::string type = std::to_string(getData());
    const QZGuildBlessTypeInfo* blessing = place() ? place()->getGuildBlessInfoByType(getData()) : nullptr;
    removeAllChildren();
    // The frame and the icon need only the type, so they are laid before the check and appear even
    // if the blessing isn't found.
    lay(*this, {{patch("frm_board_substrate.png", {230, 114}), at(kTopLeft).by(kTopLeft)},
                {patch("item_common_bg.png"), at(8, 112).by(kTopLeft)},
                {picture("icon_bless_type_" + type + ".png"), at(29, 91)}});
    if (!blessing) return;
    // place() can't be null here, as the blessing was found through it.
    const bool isOpen = place()->getBuildingLevel() >= blessing->requiredGuildLevel;
    Label* left = isOpen ? text("剩余次数：" + std::to_string(blessing->remainTimes), {12})
                         : text("解锁等级：" + std::to_string(blessing->requiredGuildLevel) + "级", {12, kRed});
    auto* bless = button(0, "btn_common_green_s_2.png", "btn_text_bless_type_" + type + ".png", {},
                         {.titleOffset = {0, 2}, .grey = true, .asWide = true});
    // The button is grey for a locked blessing or one that is used up. The label beside it gives
    // the reason: the level required, or 0 times left.
    bless->setEnabled(isOpen && blessing->remainTimes > 0);
    Label* words = text(blessing->blessDescription, {.size = 12, .width = 168, .align = HorizontalAlignment::left});
    lay(*this, {{words, at(56, 110).by(kTopLeft)}, {left, at(56, 77).by(kLeft)}, {element(bless), at(184, 23)}});
    showGifts(*blessing);
    // Without a price, the cell still shows the effect and the gifts, and tapped() answers a
    // purchase with a tip.
    if (!blessing->blessPrice) return;
    auto* price = CostLine::create(blessing->blessPrice->getIdentify());
    price->setNeeded(blessing->blessPrice->getAmount());
    lay(*this, {{text("消耗", {12}), at(10, 22).by(kLeft)}, {price, at(40, 22).by(kLeft)}});
  }

  /// Shows the gifts side by side, closer together if there are many.
  void showGifts(const QZGuildBlessTypeInfo& blessing) {
    constexpr float kFrom = 40, kRoom = 188, kWidest = 90, kCell = 34, kMiddle = 52;
    // Also protects the division below, which needs at least one gift.
    if (blessing.rewardList.empty()) return;
    // The gifts share a width of 188, but stand at most 90 apart: two would get 94 and are held to
    // 90, while four get 47.
    const float apart = std::min(kWidest, kRoom / static_cast<float>(blessing.rewardList.size()));
    lay(*this, {{text("获得", {12}), at(10, kMiddle).by(kLeft)}});
    for (float x = kFrom; const auto& reward : blessing.rewardList) {
      QZGiftCell* gift = QZGiftCell::create(reward);
      gift->setGiftNum(0);  // too small to read in this cell, so the amount stands beside it
      shrinkTo(*gift, kCell, kCell);
      Label* amount = text("x" + std::to_string(reward->getAmount()), {12});
      // The amount gets the room between its gift and the next: at 47 apart this is 47 - 34 - 3 =
      // 10, so long numbers shrink instead of running into the next gift.
      shrinkTo(*amount, apart - kCell - 3);
      lay(*this, {{gift, at(x, kMiddle).by(kLeft)}, {amount, at(x + kCell + 1, kMiddle - 8).by(kLeft)}});
      x += apart;
    }
  }
};

class BlessPage final : public OffersPage<BlessCell> {
  int building() const override { return GUILD_BLESS; }
  std::vector<int> offers() override {
    std::vector<int> types;
    // Without the building the list stays empty, and the page has no cells to tap.
    if (place())
      for (const auto& blessing : place()->getBlessTypes()) types.push_back(blessing.blessType);
    return types;
  }

  void tapped(BlessCell* cell, int) override {
    // Only the type goes into the request, not the pointer to the blessing, since the player may
    // take a while to answer and the info could be replaced meanwhile.
    const int type = cell->getData();
    const QZGuildBlessTypeInfo* blessing = place() ? place()->getGuildBlessInfoByType(type) : nullptr;
    if (!blessing) return showTip("获取祈福信息失败");
    // The question below reads the price and lists the rewards, so both are checked before it is
    // put together. A missing price would otherwise be a null pointer there.
    if (!blessing->blessPrice) return showTip("获取祈福价格失败");
    if (blessing->rewardList.empty()) return showTip("获取祈福奖励信息失败");
    // Nothing is sent until the player agrees: the request is inside the function that confirm()
    // gets.
    confirm(*this,
            "您确定要花费" + std::to_string(blessing->blessPrice->getAmount()) + blessing->blessPrice->getName() +
                "获得" + rewardsOf(*blessing) + "吗？",
            [this, type] { deal([type] { return guildDeals().bless(type); }); });
  }
};

class BlessBoard final : public BuildingBoard {
 public:
  BlessBoard() : BuildingBoard(GUILD_BLESS) {}

 private:
  // The page is created anew with each call, and the board keeps no pointer to it, as it never has
  // to reach into the page.
  std::vector<Tab> tabs() override { return {{"tab_text_bless", make<BlessPage>()}, help()}; }
};

const Board registration({.kind = BOARD_GUILD_BLESS, .create = [] { return make<BlessBoard>(); }});

}  // namespace
