/*
 * Builds a small panel that sells a gift pack. createPackOffer decides whether there is something
 * to sell; the panel then shows the pack, and its button leads through ask, which wants a
 * confirmation, to buy, which sends the request. Both work on the same goods_, which holds the
 * item and its price.
 */
#include "Classes/battle/pack_offer.h"

#include <climits>

#include "Classes/boards/stores/goods_look.h"
#include "Classes/features/stores/shops.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

class PackOffer final : public Node {
 public:
  using Node::init;
  bool init(QZItem* pack, int price) {
    constexpr Size kPanel{300, 56};
    goods_ = make<QZStoreItem>(pack);
    // The price passed in serves as both the current and the original one. The question in ask
    // reads it back from here.
    goods_->setCurrentPrice(price);
    goods_->setOrignPrice(price);
    setContentSize(kPanel);
    lay(*this, {{patch("frm_board_bg_sec.png", kPanel, {16, 16}), at(kCentre)},
                {pictureOf(*goods_, 36), at(kLeft, 36)},
                {text(pack->getName(), {14}), at(66, 37).by(kLeft)},
                {text(levels().getGiftPackDesc(), {.size = 10, .width = 150, .align = HorizontalAlignment::left}),
                 at(66, 19).by(kLeft)},
                {priceOf(*goods_, 12), at(kRight, -42, 13).by(kCentre)},
                {button(0, "btn_common_green_s_3.png", "btn_text_buy.png", {this, &PackOffer::ask}, {{0, 1}}),
                 at(kRight, -42, -10)}});
    return true;
  }

 private:
  void ask(Object*) {
    confirm("确定花费" + std::to_string(goods_->getCurrentPrice()) + "点券购买" + goods_->getItem()->getName() + "吗？",
            {this, &PackOffer::buy});
  }
  void buy() {
    ui::ask(
        *this, [this] { return shops().requestToBuyGameResultGiftPackItem(*goods_); },
        [this](const QZError* error) {
          // A null error means success. After a failure the panel stays, so the player can try
          // again.
          if (!error) showSuccess("购买成功！ "), removeFromParent();
        });
  }

  Ref<QZStoreItem> goods_;
};

}  // namespace

Node* createPackOffer() {
  QZItem* pack = levels().getCurrSubLevelEndGiftPack();
  const int price = levels().getGiftPackPrice();
  // A price of INT_MAX means that the pack isn't for sale. The null check comes first, since the
  // last test reads the pack.
  const bool isForSale = pack && price < INT_MAX && !levels().isGiftPackPurchased(pack->getIdentify());
  return isForSale ? make<PackOffer>(pack, price) : nullptr;
}
