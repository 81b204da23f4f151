#pragma once
#include <span>
#include <string_view>

class QZItem;

/// A button of the item window, and its condition. `ItemAction` defines what it does.
struct ItemButton {
  int flag;  ///< a BUTTON_FLAG
  int tag;   ///< tag that is passed to the window's delegate
  const char* text;
  bool (*allowed)(QZItem& item);  ///< null: always; the board handles the button

  bool isThere(QZItem& item) const;
};

/// Returns the buttons from left to right.
std::span<const ItemButton> itemButtons();

/// Returns whether this magic weapon has a cooldown in the current fight. It can't be sold or changed then.
bool isCoolingDownInFight(const QZItem& item);
inline constexpr std::string_view kWhyNotWhileCoolingDown = "法宝技能冷却中，不可出售或更换.";
