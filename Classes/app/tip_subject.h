#pragma once
#include "Classes/lib/game.h"
#include "engine/core/color.h"

class QZTipLayer;

/// Interface for objects that can be shown as a tip, such as an item with its picture and amount.
class TipSubject : public virtual Watchable {
 public:
  virtual QZTipLayer* createTip(Color color, float delay, float duration) = 0;
};
