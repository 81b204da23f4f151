/*
 * Makes child items the parts of a control: partUnder returns only MenuItems, which is what makes
 * the static casts in showPressed and tapped valid.
 */
#include "engine/controls/menu.h"

namespace engine {

bool Menu::init(std::initializer_list<MenuItem*> items) {
  for (MenuItem* item : items) addChild(item);
  return true;
}

Node* Menu::partUnder(const Touch& touch) {
  for (auto child = getChildren().rbegin(); child != getChildren().rend(); ++child) {
    auto* item = dynamic_cast<MenuItem*>(child->get());
    if (item && item->isEnabled() && item->isVisible() && touch.isOn(*item)) return item;
  }
  return nullptr;
}

void Menu::showPressed(Node& part, bool pressed) { static_cast<MenuItem&>(part).setSelected(pressed); }

void Menu::tapped(Node& part) {
  auto& item = static_cast<MenuItem&>(part);
  // Checked again, since the item may have been disabled or hidden while the finger was down.
  if (item.isEnabled() && item.isOnShow()) item.activate();
}

}  // namespace engine
