#pragma once
#include <span>

class QZItem;

/// A button of the item window, and when it is there.
struct ItemButton {
  int flag;  ///< a BUTTON_FLAG
  int tag;   ///< what the window's delegate hears
  const char* text;
  bool (*allowed)(QZItem& item);  ///< null = always
  int board = kNone;              ///< what it leads to: as long as nobody has entered that one, there is no button

  static constexpr int kNone = -1;
  static constexpr int kToCome = -2;  ///< a window that is no board, and not there yet

  bool isThere(QZItem& item) const;
};

/// From left to right.
std::span<const ItemButton> itemButtons();

/// A magic weapon whose skill has just been cast can neither be sold nor changed.
bool isCoolingDownInFight(const QZItem& item);
