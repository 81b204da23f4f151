#pragma once
#include <initializer_list>

#include "engine/controls/control.h"
#include "engine/controls/menu_item.h"

namespace engine {

/// A layer of items that can be tapped. A touch goes to the topmost item under it that is visible and enabled.
///   auto* menu = Menu::create({MenuItem::create(plate, nullptr, {this, &QZLoginScene::openServerList})});
class Menu : public Control {
 public:
  static Menu* create(std::initializer_list<MenuItem*> items = {}) { return make<Menu>(items); }
  bool init() override { return true; }
  bool init(std::initializer_list<MenuItem*> items);

 protected:
  Node* partUnder(const Touch& touch) override;
  void showPressed(Node& part, bool pressed) override;
  void tapped(Node& part) override;
};

}  // namespace engine
