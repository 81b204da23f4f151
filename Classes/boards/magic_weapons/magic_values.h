#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZCapsuleSpr;
class QZItem;

/// What players compare magic weapons by: elements, growth, and the four values that grow. Two lines of three.
class MagicValues : public Node {
 public:
  static MagicValues* create(Size capsule) { return make<MagicValues>(capsule); }
  using Node::init;
  bool init(Size capsule);
  void show(const QZItem& weapon);

 private:
  std::vector<Ref<QZCapsuleSpr>> capsules_;
};

/// A magic weapon's picture, in a frame, with its degree on it.
Node* createMagicIcon(const QZItem& weapon);
