#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// A card with two sides. Either may be a menu: only the one that shows can be tapped.
class QZFlipNode : public Node {
 public:
  /// Null without a front.
  static QZFlipNode* create(Node* front, Node* back) { return make<QZFlipNode>(front, back); }
  using Node::init;
  virtual bool init(Node* front, Node* back);
  bool hasColor() const override { return true; }

  /// False while it is turning.
  bool flip();
  virtual void setEnabled(bool enabled);  ///< those that are menus

  // --- Public API, unused in this repository
  Node* getFrontNode() const { return front_; }
  Node* getBackNode() const { return back_; }
  /// Of the side that shows.
  Rect getBoundingbox() const;

 private:
  void turn(float degrees);
  void changeSides();

  Ref<Node> front_, back_;
  float angle_ = 0;
};
