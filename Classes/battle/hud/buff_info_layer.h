#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

namespace engine {
class Label;
}
class QZScale9Sprite;

/// Lists the hero's buffs with their remaining times. A touch anywhere else closes it.
class QZBuffInfoLayer : public Layer {
 public:
  static QZBuffInfoLayer* create() { return make<QZBuffInfoLayer>(); }
  QZBuffInfoLayer();
  ~QZBuffInfoLayer() override;
  bool init() override;

  void addBuff(unsigned iconId, float secondsLeft);
  void addExpMultiple(int times, float secondsLeft);
  void renderBlock();  ///< sizes the window to its lines; call it last

  void onEnter() override;
  bool touchBegan(Touch* touch) override;

 private:
  void addLine(Node* icon, float secondsLeft);
  void _updateBuffInfoLayer(float);

  struct Line {
    Ref<Label> time;
    float left;
  };
  Ref<QZScale9Sprite> ground_;
  std::vector<Line> lines_;
};
