#pragma once
#include "Classes/ui/layout/layout.h"

/// Creates a low button with a small title, for boards that take money. With `isGrey`, it is grey while disabled.
QZSingleButton* smallButton(int tag, std::string_view frame, std::string_view title, QZSingleButton::Handler onTap,
                            bool isGrey = false);

/// A plate that offers points for money, with the button to buy them.
class QZRechargeBlockSprite : public Node {
 public:
  /// `buy` receives the product: its index in QZRechargeManager::getProducts.
  static QZRechargeBlockSprite* create(int product, const Callback<int>& buy) {
    return make<QZRechargeBlockSprite>(product, buy);
  }
  using Node::init;
  bool init(int product, const Callback<int>& buy);
};
