#pragma once
#include <initializer_list>

#include "Classes/lib/event.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Add this node to anything that displays the player's items. It calls the handler in the next frame after a change,
/// once for all changes together. Changes while the board is closed are reported when it opens.
///   addChild(ItemsWatcher::create({this, &QZMagicBoardLayer::update}));
/// It can also observe other events: {QZ_EVENT_PET_LIST_CHANGED}.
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
