#pragma once
#include <functional>

#include "Classes/items/stores/store_item.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_layer.h"

namespace engine {
class Slider;
}
class CostLine;

/// Goods of a shop, and how it sells them.
struct Sale {
  Ref<QZStoreItem> goods;
  std::function<ui::Sent(int count)> buy;   ///< sends the request to buy them
  Callback<> bought = {};                   ///< called after the purchase, to update the board
  int most = 10;                            ///< maximum amount of one purchase, limited by the stock
  bool isLesson = false;                    ///< the purchase is free, and no request is sent
  std::function<ui::Sent()> askPrice = {};  ///< requests the price after a change; null = the window closes then
};
/// Returns the `Sale` for goods of the shops, which take points.
Sale saleOf(const Ref<QZStoreItem>& goods, Callback<> bought = {});

/// The window to buy goods, in any currency. The player chooses the amount with a slider.
///   showOver(*this, BuyWindow::create(saleOf(goods, {this, &StorePage::renew})));
class BuyWindow final : public QZAlertLayer {
 public:
  static constexpr int CANCEL = 12, CONFIRM = 13;  // tags of the buttons

  static BuyWindow* create(const Sale& sale) { return make<BuyWindow>(sale); }
  using QZAlertLayer::init;
  bool init(const Sale& sale);
  int getPurchaseCount() const;
  Node* getConfirmButton() const;

 private:
  void countChanged(Object* = nullptr);
  void confirm(Object*);
  void askAgain();
  void finish();

  Sale sale_;
  Ref<Slider> slider_;
  Ref<Label> count_, price_, short_;
};

/// Offers to buy an item that the player lacks. In a fight, only shows a tip.
///   if (!getAmountInBag(food)) return quickBuy(*this, food, {this, &FeedPage::updateContent});
void quickBuy(Node& board, int thing, Callback<> bought = {});
