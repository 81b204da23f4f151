#pragma once
#include "Classes/ui/menus/info_blocks.h"

class QZRoleSuitData;
class QZSuitEffectData;

/// What the suits that a hero wears do for him.
class QZSuitInfoLayer : public InfoBlocks {
 public:
  static QZSuitInfoLayer* create(Point origin) { return make<QZSuitInfoLayer>(origin); }
  /// Below those that it has.
  void addSuit(const QZRoleSuitData& suit, const QZSuitEffectData& effect);

 private:
  int blocks_ = 0;
};
