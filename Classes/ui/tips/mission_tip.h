#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// A text that rises and fades, for example after a level.
class QZMissionTip : public Node {
 public:
  static QZMissionTip* createWithString(std::string_view text, Color color, float fontSize) {
    return make<QZMissionTip>(text, color, fontSize);
  }
  using Node::init;
  bool init(std::string_view text, Color color, float fontSize);
};
