#pragma once
#include <functional>

#include "Classes/items/stores/store_item.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_layer.h"

namespace engine {
class Slider;
}
class CostLine;

/// What a shop offers, and how it sells.
struct Sale {
  Ref<QZStoreItem> goods;
  std::function<ui::Sent(int count)> buy;   ///< asks its manager
  Callback<> bought = {};                   ///< its board shows what has changed
  int most = 10;                            ///< at once; never more than there are
  bool isPlayed = false;                    ///< in a lesson: nobody pays, and nothing is sent
  std::function<ui::Sent()> askPrice = {};  ///< when it has changed; without it the window closes
};
/// What the shops sell for points.
Sale saleOf(const Ref<QZStoreItem>& goods, Callback<> bought = {});

/// Asks how many of them the player wants, in whichever currency.
///   showOver(*this, BuyWindow::create(saleOf(goods, {this, &StorePage::renew})));
class BuyWindow final : public QZAlertLayer {
 public:
  static constexpr int CANCEL = 12, CONFIRM = 13;  // the buttons' tags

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

/// Offers the player something that he needs now and hasn't got; not in a fight.
///   if (!getAmountInBag(food)) return quickBuy(*this, food, {this, &FeedPage::updateContent});
void quickBuy(Node& board, int thing, Callback<> bought = {});
