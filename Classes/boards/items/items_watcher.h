#pragma once
#include <initializer_list>

#include "Classes/lib/event.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Lies in whatever shows the player's items, and has it look at them again after any change: in the next frame, once
/// for all that has changed. What changes while a board is closed, it sees when it opens.
///   addChild(ItemsWatcher::create({this, &QZMagicBoardLayer::update}));
/// It may watch something else, too: {QZ_EVENT_PET_LIST_CHANGED}.
class ItemsWatcher : public Node {
 public:
  using Changes = std::initializer_list<Event<>>;
  static ItemsWatcher* create(Callback<> look, Changes others = {}) {
    return make<ItemsWatcher>(std::move(look), others);
  }
  using Node::init;
  bool init(Callback<> look, Changes others);
  void onEnter() override;

 private:
  void itemsChanged();
  void lookAgain(float);

  Callback<> look_;
  bool changed_ = false;
};
