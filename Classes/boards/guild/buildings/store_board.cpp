/*
 * Sells the goods of the guild's store. The page takes its rows from the store building, and a
 * cell enables its button according to the store's level, the stock and the item's own state. A
 * tap leads to a question with the price, and a yes sends the request and refreshes the board. A
 * negative price means that none is known: the cell then omits it and the page refuses the
 * purchase.
 */
#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/boards/guild/buildings/offers_page.h"
#include "Classes/boards/stores/goods_look.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

QZGuildStore* guildStore() { return guilds().get<QZGuildStore>(); }

// The currency is itself an item ID, so an item is created just to read its name. An unknown ID
// gives an empty name.
std::string nameOfPrice(const QZStoreItem& goods) {
  const Ref<QZItem> price(createItemByID(goods.getCurrency()));
  return price ? price->getName() : "";
}

/// An item of the guild's store, with its price and the store level that it requires.
class GuildGoodsCell final : public RecordCell<Ref<QZStoreItem>> {
 public:
  static constexpr float kHeight = 69;

 private:
  static Label* line(const std::string& words, Color color = kLightBrown) {
    return text(words, {.size = 11, .color = color, .align = HorizontalAlignment::left});
  }

  void _updateInfo() override {
    constexpr float kText = 62;
    const QZStoreItem& goods = *getData();
    // Without a store, the goods count as closed, and the required level appears in red.
    const bool isOpen = guildStore() && guildStore()->getBuildingLevel() >= goods.getRequiredLevel();
    auto* buy = button(0, "btn_common_green_m_2.png", "btn_text_buy.png", {}, {.titleOffset = {0, 1}, .grey = true});
    buy->setScale(.8f);
    // All three conditions must hold: at stock 0 the button is disabled even if the store's level
    // is high enough.
    buy->setEnabled(isOpen && goods.getStock() > 0 && goods.getCanBuy());
    removeAllChildren();
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 3}), at(0, 0).by(kBottomLeft)},
                {pictureOf(goods, 43), at(30, 33).by(kCentre)},
                {line(goods.getNameWithDays()), at(kText, 48).by(kBottomLeft)},
                {line("需求商店等级：" + std::to_string(goods.getRequiredLevel()), isOpen ? kLightBrown : kRed),
                 at(kText, 3).by(kBottomLeft)},
                {element(buy), at(kRight, -30).by(kCentre)}});
    // The number of purchases is shown only if it is limited; kUnlimited is a marker and not a
    // count for the player.
    if (goods.getStock() != QZStoreItem::kUnlimited)
      lay(*this, {{line("可购买次数：" + std::to_string(goods.getStock())), at(kText, 33).by(kBottomLeft)}});
    // A price of 0 is valid and is shown; only negative values are left out.
    if (goods.getCurrentPrice() >= 0)
      lay(*this, {{line(nameOfPrice(goods) + "：" + std::to_string(goods.getCurrentPrice()) + "/次 "),
                   at(kText, 18).by(kBottomLeft)}});
  }
};

class StorePage final : public OffersPage<GuildGoodsCell> {
  int building() const override { return GUILD_STORE; }
  std::vector<Ref<QZStoreItem>> offers() override {
    // Both branches must have the same type, hence the explicit empty vector for a guild without
    // the store.
    return guildStore() ? guildStore()->getGoods() : std::vector<Ref<QZStoreItem>>{};
  }

  void tapped(GuildGoodsCell* cell, int) override {
    // The Ref keeps the item alive while the question is open, even if the list gets new records
    // in the meantime. The callback holds a copy of it for the same reason.
    const Ref<QZStoreItem> goods(cell->getData());
    // Stops before the question, which would otherwise offer the item for a negative amount.
    if (goods->getCurrentPrice() < 0) return showTip("获取道具价格失败(ERROR_GSL_2)");
    confirm(*this,
            "您确定要花费" + std::to_string(goods->getCurrentPrice()) + nameOfPrice(*goods) + "购买" +
                std::to_string(goods->getAmount()) + "个＂" + goods->getNameWithDays() + "＂吗?",
            [this, goods] { deal([&] { return guildDeals().requestToBuyGuildStoreItem(goods, 1); }); });
  }
};

class StoreBoard final : public BuildingBoard {
 public:
  StoreBoard() : BuildingBoard(GUILD_STORE) {}

 private:
  std::vector<Tab> tabs() override { return {{"tab_text_store", make<StorePage>()}, help()}; }
};

const Board registration({.kind = BOARD_GUILD_STORE, .create = [] { return make<StoreBoard>(); }});

}  // namespace
