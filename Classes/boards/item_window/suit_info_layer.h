#pragma once
#include "Classes/ui/menus/info_blocks.h"

class QZRoleSuitData;
class QZSuitEffectData;

/// The effects of the suits that a hero wears.
class QZSuitInfoLayer : public InfoBlocks {
 public:
  static QZSuitInfoLayer* create(Point origin) { return make<QZSuitInfoLayer>(origin); }
  /// Adds the effect of a suit at the end.
  void addSuit(const QZRoleSuitData& suit, const QZSuitEffectData& effect);

 private:
  int blocks_ = 0;
};
