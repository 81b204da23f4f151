#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Lies in whatever shows the player's items, and has it look at them again after any change: in the next frame, once
/// for all that has changed. What changes while a board is closed, it sees when it opens.
///   addChild(ItemsWatcher::create({this, &QZMagicBoardLayer::update}));
class ItemsWatcher : public Node {
 public:
  static ItemsWatcher* create(Callback<> look) { return make<ItemsWatcher>(std::move(look)); }
  using Node::init;
  bool init(Callback<> look);
  void onEnter() override;

 private:
  void itemsChanged();
  void lookAgain(float);

  Callback<> look_;
  bool changed_ = false;
};
