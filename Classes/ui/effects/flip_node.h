#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// A card with two sides. Either can be a menu: only the visible side reacts to touches.
class QZFlipNode : public Node {
 public:
  /// Returns null if `front` is null.
  static QZFlipNode* create(Node* front, Node* back) { return make<QZFlipNode>(front, back); }
  using Node::init;
  virtual bool init(Node* front, Node* back);
  bool hasColor() const override { return true; }

  /// Returns false while the card is turning.
  bool flip();
  virtual void setEnabled(bool enabled);  ///< enables the menus on both sides

  // --- Public API, unused in this repository
  Node* getFrontNode() const { return front_; }
  Node* getBackNode() const { return back_; }
  /// Returns the bounding box of the visible side.
  Rect getBoundingbox() const;

 private:
  void turn(float degrees);
  void changeSides();

  Ref<Node> front_, back_;
  float angle_ = 0;
};
