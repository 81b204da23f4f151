#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZCapsuleSpr;
class QZItem;

/// The main attributes of a magic weapon in two rows: elements, growth, and the four attributes that grow.
class MagicValues : public Node {
 public:
  static MagicValues* create(Size capsule) { return make<MagicValues>(capsule); }
  using Node::init;
  bool init(Size capsule);
  void show(const QZItem& weapon);

 private:
  std::vector<Ref<QZCapsuleSpr>> capsules_;
};

/// Creates a magic weapon's picture with a frame and its degree.
Node* createMagicIcon(const QZItem& weapon);
