#pragma once
#include <functional>

#include "Classes/boards/item_window/item_info_layer.h"

// Registries through which other modules extend the item window.

/// The action of a button in the item window, for all boards. Without an action the button is hidden. item_buttons.cpp
/// has the condition for each button.
///   const ItemAction enhance{QZItemInfoLayer::BUTTON_ENHANCE, [](QZItem* piece) { openAlchemy(piece); }};
/// An action that opens something over the board gets the board, too: [](QZItem* item, Node& board) { … }
class ItemAction {
 public:
  enum After { closes, stays };  ///< whether the item window closes after the action
  using Act = std::function<After(QZItem* item, Node& board)>;

  template <class F>
  ItemAction(QZItemInfoLayer::BUTTON_FLAG button, F act) {
    enter(button, [act](QZItem* item, Node& board) {
      const auto call = [&] {
        if constexpr (std::is_invocable_v<F, QZItem*, Node&>)
          return act(item, board);
        else
          return act(item);
      };
      if constexpr (std::is_void_v<decltype(call())>)
        return call(), closes;
      else
        return call();
    });
  }
  static const Act* find(int button);  ///< null if no action is registered for this button

 private:
  static void enter(int button, Act act);
};

/// A special window for a kind of item. The registered function also adds the window's blocks.
///   const ItemWindow<QZItemIllustrated> registration{QZItemIllustratedLayer::create};
class AnyItemWindow {
 public:
  using Create = std::function<QZItemInfoLayer*(Point origin, QZItem* item)>;
  static const Create* find(const QZItem& item);  ///< null: the default window

 protected:
  AnyItemWindow(bool (*suits)(const QZItem& item), Create create);
};
template <class Item>
struct ItemWindow : AnyItemWindow {
  explicit ItemWindow(Create create)
      : AnyItemWindow([](const QZItem& item) { return dynamic_cast<const Item*>(&item) != nullptr; }, create) {}
};
