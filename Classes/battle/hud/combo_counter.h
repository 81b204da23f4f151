#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

namespace engine {
class BitmapLabel;
}

/// The displayed number of consecutive hits. Three seconds without a hit end the series.
class QZComboCounter : public Node {
 public:
  static QZComboCounter* create() { return make<QZComboCounter>(); }
  QZComboCounter();
  ~QZComboCounter() override;
  bool init() override;

  void add(unsigned hits);
  unsigned getHighest() const { return highest_; }

 private:
  void end(float);

  Ref<BitmapLabel> number_;
  unsigned count_ = 0, highest_ = 0;
};
