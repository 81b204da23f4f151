#pragma once
#include "Classes/ui/menus/info_blocks.h"

/// What the player has of each currency, in full, beside the icon that he has tapped.
class QZCurrencyInfoLayer : public InfoBlocks {
 public:
  static QZCurrencyInfoLayer* create(Point place) { return make<QZCurrencyInfoLayer>(place); }
  bool init(Point place) override;
};
