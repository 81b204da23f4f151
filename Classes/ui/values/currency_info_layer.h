#pragma once
#include "Classes/ui/menus/info_blocks.h"

/// Shows the exact amounts of spirit, aura, points and exploits, beside the icon that the player has tapped.
class QZCurrencyInfoLayer : public InfoBlocks {
 public:
  static QZCurrencyInfoLayer* create(Point place) { return make<QZCurrencyInfoLayer>(place); }
  bool init(Point place) override;
};
