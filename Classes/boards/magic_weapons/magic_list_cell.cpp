/*
 * Builds and fills one row in the list of magic weapons. build() creates the labels, the values
 * and the buttons, and _updateInfo() fills them from the weapon that the row holds, so it relies
 * on build() having run.
 */
#include "Classes/boards/magic_weapons/magic_list_cell.h"

#include "Classes/account/hiring.h"
#include "Classes/boards/magic_weapons/magic_values.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/gear.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

void QZMagicListCell::build() {
  const auto small = [this](int tag, std::string_view title) {
    return element(button(tag, "btn_common_green_s.png", title, {}));
  };
  name_ = text("", {15}), level_ = text("", {13});
  values_ = MagicValues::create({72, 18});
  equip_ = small(EQUIP, "btn_text_equip.png"), unload_ = small(UNLOAD, "btn_text_unload.png");
  upgrade_ = small(UPGRADE, "btn_text_upgrade_s.png");
  // Equip and unload can share this place, since _updateInfo() shows at most one of them.
  const Place wear = at(kRight, -36, 20);
  lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 8}), at(kCentre)},
              {name_, at(72, 76).by(kLeft)},
              {level_, at(265, 76).by(kRight)},
              {values_, at(72, 40).by(kLeft)},
              {equip_, wear},
              {unload_, wear},
              {upgrade_, at(kRight, -36, -20)},
              {element(button(DETAIL, "btn_magnifier.png", "", {})), at(280, 76)}});
}

void QZMagicListCell::_updateInfo() {
  // The cast holds only for gear, so the list must not be given other kinds of items.
  const auto& weapon = static_cast<const Gear&>(*getData());
  name_->setString(weapon.getName());
  level_->setString("Lv" + std::to_string(getItemEnhanceLevel(&weapon)));
  values_->show(weapon);
  const bool worn = weapon.getState() == QZItem::IsWorn, isLent = hiring().getIsUsingHireRole();
  equip_->setVisible(!worn && !isLent);
  unload_->setVisible(worn && !isLent);
  upgrade_->setVisible(!isLent);
  // The icon's picture and degree mark depend on the weapon, so a new icon replaces the former
  // one. It carries the same tag as the magnifier, DETAIL.
  replaceChild(*this, icon_,
               element(QZSingleButton::createWithDarkenSelectedEffect(DETAIL, createMagicIcon(weapon), nullptr)),
               at(36, 52));
}
