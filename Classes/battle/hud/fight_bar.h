#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

namespace engine {
class Label;
}
class QZScale9Sprite;

/// A bar for HP or MP. What was lost stays visible for a moment.
class QZFightBar : public Node {
 public:
  /// `textSize`: size of the numbers on the bar; 0: none.
  static QZFightBar* create(Size size, std::string_view front, std::string_view ground, float textSize = 0) {
    return make<QZFightBar>(size, front, ground, textSize);
  }
  using Node::init;
  bool init(Size size, std::string_view front, std::string_view ground, float textSize);
  void setValue(float now, float full);

 private:
  void setLossWidth(float width);

  Ref<QZScale9Sprite> front_, loss_;
  Ref<Label> numbers_;
};
