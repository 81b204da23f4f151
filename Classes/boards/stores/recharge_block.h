#pragma once
#include "Classes/ui/layout/layout.h"

/// One of the low buttons where money is paid: its words have to be small. `isGrey` while it is disabled.
QZSingleButton* smallButton(int tag, std::string_view frame, std::string_view title, QZSingleButton::Handler onTap,
                            bool isGrey = false);

/// How many points so much money buys, and the button for it.
class QZRechargeBlockSprite : public Node {
 public:
  /// `buy` hears the product: its place among QZRechargeManager's.
  static QZRechargeBlockSprite* create(int product, const Callback<int>& buy) {
    return make<QZRechargeBlockSprite>(product, buy);
  }
  using Node::init;
  bool init(int product, const Callback<int>& buy);
};
