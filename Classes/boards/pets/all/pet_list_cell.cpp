/*
 * Draws one row of the pet list. `build` makes the labels and buttons that stay with the cell, and
 * `_updateInfo` fills them from the current pet and rebuilds the picture and the value rows. The
 * buttons have no handlers of their own: they are elements with a tag, by which the owner of the
 * list tells the taps apart.
 */
#include "Classes/boards/pets/all/pet_list_cell.h"

#include <algorithm>
#include <climits>

#include "Classes/boards/pets/all/pet_look.h"
#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/boards/pets/pet_values.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

/// The colours for a pet's power, each up to the power `most`.
constexpr struct {
  // The limits are inclusive and must rise, as the first entry that fits wins. The last one is
  // INT_MAX, so the search finds a colour for any int.
  int most;
  Color color;
} kPowers[] = {{10000, {128, 118, 108}}, {30000, {14, 163, 6}},   {50000, {29, 60, 178}},  {80000, {228, 0, 255}},
               {120000, {0, 0, 0}},      {200000, {0, 150, 150}}, {INT_MAX, {200, 140, 0}}};

}  // namespace

void QZPetListCell::build() {
  constexpr Color kState{76, 31, 1};
  level_ = text("", {18, kBrown}), name_ = text("", {16});
  state_ = text("", {17, kState}), power_ = text("", {17});
  power_->setOutline(TextOutline{kBrown, 1});
  help_ = element(button(HELP, "btn_common_green_s_2.png", "btn_text_fight_ver2.png", {}));
  lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 6}), at(kCentre)},
              {level_, at(16, 108).by(kLeft)},
              {name_, at(75, 108).by(kLeft)},
              {state_, at(190, 108).by(kLeft)},
              {element(button(OPEN, "btn_magnifier.png", "", {})), at(kRight, -24, 44)},
              {text("战斗力: ", {15}), at(110, 22).by(kLeft)},
              {power_, at(165, 22).by(kLeft)},
              {element(button(SHOW, "btn_show_pet.png", "", {})), at(kRight, -110, -41)},
              {help_, at(kRight, -46, -41)}});
}

void QZPetListCell::_updateInfo() {
  // The state is used as an index without a check, so it must lie between 0 and 4, in this order.
  // State 0 has no word.
  constexpr const char* kStates[] = {"", "出战", "休息", "重伤", "死亡"};
  const Pet& pet = *getData();
  level_->setString("Lv " + std::to_string(pet.getLevel()));
  name_->setString(pet.getName());
  state_->setString(std::string("状态: ") + kStates[pet.getTameState()]);
  const int power = pet.calculateFightPower();
  power_->setString(std::to_string(power));
  // A power of 45000 is above 10000 and 30000 but not above 50000, so it gets the third colour;
  // 30000 itself still gets the second.
  power_->setColor(
      std::find_if(std::begin(kPowers), std::end(kPowers), [=](auto& one) { return power <= one.most; })->color);
  help_->setLabel(picture(petDeed(pet).title));

  // Both are null at the first fill. Later the old nodes must leave the cell before the members
  // are overwritten, or they would stay visible beneath the new ones. The cast gives the two
  // pointers a common type for the loop.
  for (Node* old : {static_cast<Node*>(icon_.get()), values_.get()})
    if (old) old->removeFromParent();
  icon_ = element(QZSingleButton::createWithDarkenSelectedEffect(OPEN, createPetIcon(pet), nullptr));
  values_ =
      createPetValues(&pet, {HP, MP, STR, DEF}, {.row = {120, 24}, .size = 14, .ground = "lab_upgrade_prop_bg.png"});
  lay(*this, {{icon_, at(56, 52)}, {values_, at(104, 90).by(kTopLeft)}});
}
