#pragma once
#include <initializer_list>

#include "engine/controls/control.h"
#include "engine/controls/menu_item.h"

namespace engine {

/// A layer of things to tap. A touch is for the topmost item under it that is visible and enabled;
/// others let it through.
///   auto* menu = Menu::create({MenuItem::create(open, openPressed, {this, &QZTown::openShop})});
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
