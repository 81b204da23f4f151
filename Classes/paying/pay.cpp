/*
 * Takes a purchase from the question to the server request. A price that changes along the way
 * leads back to the question. Other failures and a refusal are reported through `end`, which stays
 * silent once the board is gone.
 */
#include "Classes/paying/pay.h"

#include "Classes/app/notices.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

namespace {

/// A purchase in progress. If its board closes before the player agrees, nothing is bought.
struct Purchase {
  Weak<Node> board;
  Payment payment;
  Callback<> effect;
  Callback<Unpaid> otherwise;

  void ask() const {
    if (!isForSale(payment.service)) return end(Unpaid::failed);
    const int price = store().getPurchaseDirectlyPriceByType(payment.service);
    std::string words = payment.question;
    // The question must contain "%s", or `replace` throws.
    words.replace(words.find("%s"), 2, store().getPriceStringOfPurchaseDirectly(payment.service));
    // The callbacks copy the purchase, because the temporary made in `pay` is gone when the player
    // taps. `price` is the amount shown.
    ui::confirm(
        words, [*this, price] { buy(price); }, payment.fontSize, [*this] { end(Unpaid::declined); });
  }

  void buy(int price) const {
    const Ref<Node> held = board.get();
    if (!held) return;
    // If 50 was shown and the price is now 60, the player must agree again.
    if (store().getPurchaseDirectlyPriceByType(payment.service) != price) return ask();
    if (!store().canPay(payment.service)) {
      offerPoints();
      return end(Unpaid::failed);
    }
    ui::ask(
        *held, [this] { return ui::Sent(store().requestToPurchase(payment.service, effect, payment.saves)); },
        [*this, price](const QZError* error) {
          if (!error) return;  // success: `effect` has been called
          // Compares again, since the price may have changed while the request was under way.
          store().getPurchaseDirectlyPriceByType(payment.service) == price ? end(Unpaid::failed) : ask();
        });
  }

  void end(Unpaid why) const {
    if (board) otherwise(why);
  }
};

}  // namespace

void PointSeller::offerPoints() { notices().showGameTip("点券不足"); }

bool isForSale(QZStoreManager::PURCHASE_DIRECTLY_TYPE service) {
  const bool isPriced = store().getPurchaseDirectlyPriceByType(service) != QZStoreManager::kNoPrice;
  if (!isPriced) notices().showGameTip("暂时无法购买");
  return isPriced;
}

bool canPay(QZStoreManager::PURCHASE_DIRECTLY_TYPE service) {
  // A registered seller is enough here, but `buy` still ends as failed when points are short.
  return store().canPay(service) || Provider<PointSeller>::get();
}

void pay(Node& board, const Payment& payment, Callback<> effect, Callback<Unpaid> otherwise) {
  Purchase{&board, payment, std::move(effect), std::move(otherwise)}.ask();
}
