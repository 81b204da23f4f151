#pragma once
#include <span>
#include <string_view>

class QZItem;

/// A button of the item window, and when it is there. What it does is an `ItemAction`.
struct ItemButton {
  int flag;  ///< a BUTTON_FLAG
  int tag;   ///< what the window's delegate hears
  const char* text;
  bool (*allowed)(QZItem& item);  ///< null: always, and the board that shows it says what it does

  bool isThere(QZItem& item) const;
};

/// From left to right.
std::span<const ItemButton> itemButtons();

/// A magic weapon whose skill has just been cast can neither be sold nor changed.
bool isCoolingDownInFight(const QZItem& item);
inline constexpr std::string_view kWhyNotWhileCoolingDown = "法宝技能冷却中，不可出售或更换.";
