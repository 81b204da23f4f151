#pragma once
#include <functional>

#include "Classes/boards/item_window/item_info_layer.h"

// What other rooms have to do with items. Each enters its own, in the file that has it.

/// What a button of an item's window does, whichever board has opened it. As long as nobody has entered it, the button
/// isn't there; when it suits an item says item_buttons.cpp.
///   const ItemAction enhance{QZItemInfoLayer::BUTTON_ENHANCE, [](QZItem* piece) { openAlchemy(piece); }};
/// One that opens something over the board takes it, too: [](QZItem* item, Node& board) { … }
class ItemAction {
 public:
  enum After { closes, stays };  ///< the window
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
  static const Act* find(int button);  ///< null when nobody has entered it

 private:
  static void enter(int button, Act act);
};

/// The window that describes a kind of item, where the usual one won't do. It shows itself in `renderBlocks`.
///   const ItemWindow<QZPetItem> pets{QZPetItemInfoLayer::create};
class AnyItemWindow {
 public:
  using Create = std::function<QZItemInfoLayer*(Point origin, QZItem* item)>;
  static const Create* find(const QZItem& item);  ///< null: the usual one

 protected:
  AnyItemWindow(bool (*suits)(const QZItem& item), Create create);
};
template <class Item>
struct ItemWindow : AnyItemWindow {
  explicit ItemWindow(Create create)
      : AnyItemWindow([](const QZItem& item) { return dynamic_cast<const Item*>(&item) != nullptr; }, create) {}
};
