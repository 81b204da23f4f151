/*
 * Shows the player's pets as a grid of cells, and the selected one above it with its figure, name,
 * kind, level and power. A tap on a cell only reports the pet through the callback given to init;
 * the highlight and the display change when show() is called with it. show() rebuilds the cells
 * and the figure each time but reuses the labels. It also keeps the pet in shown_, which the
 * button for telling others reads.
 */
#include "Classes/boards/pets/pet_list_and_display_layer.h"

#include "Classes/boards/chat/show_in_chat.h"
#include "Classes/boards/pets/all/pet_list_board.h"
#include "Classes/pets/body/pet_figure.h"
#include "Classes/pets/pet_item.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/cell_grid.h"

using namespace ui;

namespace {

constexpr Size kDisplay{200, 140}, kList{200, 100};
constexpr size_t kMinCells = 8;

/// The id of the largest pet, which is scaled down so that it doesn't hide its name.
constexpr int kGiant = 225;
constexpr float kGiantScale = .7f;

}  // namespace

bool QZPetListAndDisplayLayer::init(Callback<Pet*> chosen) {
  chosen_ = std::move(chosen);
  // The display and the list stand at opposite edges, so the extra 10 become the gap between them:
  // 140 + 10 + 100 = 250.
  setContentSize({kDisplay.width, kDisplay.height + kList.height + 10});
  name_ = text("", {12, kWhite}), kind_ = text("", {.size = 12, .width = 14});
  level_ = text("", {14}), power_ = text("", {12});
  Node *display = patch("frm_board_substrate.png", kDisplay), *list = patch("frm_board_substrate.png", kList);
  Node* name = patch("progress_bg.png", {100, 18});
  const auto showAll = [this](Object*) { showOver(*this, make<QZPetListBoardLayer>()); };
  // Reads shown_ when tapped, so it tells of the pet selected at that moment, not of the one at
  // the time of init.
  const auto tellOthers = [this](Object*) {
    shown_ ? showInChat(QZPetItem::create(shown_)) : showTip("未选中任何宠物");
  };
  lay(*name, {{name_, at(kCentre)}});
  lay(*display,
      {{patch("frm_common_obj_bg.png", {120, 76}), at(kCentre, 0, 6)},
       {name, at(kTop, 0, -13)},
       {button(kAll, "btn_all_pets.png", "", showAll), at(26, kDisplay.height - 13)},
       {button(kTellOthers, "btn_show_pet.png", "", tellOthers), at(kDisplay.width - 24, kDisplay.height - 13)},
       {kind_, at(kTopRight, -10, -53)},
       {level_, at(kBottom, 0, 27)},
       {power_, at(kBottom, 0, 10)}});
  lay(*list, {{grid_ = CellGrid::create({kList.width - 8, kList.height - 4}), at(kCentre).by(kCentre)}});
  lay(*this, {{display, at(kTop).by(kTop)}, {list, at(kBottom).by(kBottom)}});
  return true;
}

void QZPetListAndDisplayLayer::show(Pet* chosen) {
  shown_ = chosen;
  // After the pets come empty cells, up to kMinCells and then to the end of the row, so the grid
  // has no ragged edge. If a row had 4 cells, 9 pets would give 12 cells.
  std::vector<Ref<Node>> cells;
  for (const auto& pet : pets().getPets()) cells.emplace_back(createCell(pet, pet == chosen));
  while (cells.size() < kMinCells || cells.size() % CellGrid::kColumns) cells.emplace_back(createCell(nullptr, false));
  grid_->show(cells);

  // The figure is a child of this layer, so the old one must go before its pointer is replaced, or
  // both would be seen. This comes before the return below, so that no figure stays when no pet is
  // chosen.
  if (figure_) figure_->removeFromParent();
  figure_ = chosen ? createPetFigure(chosen->getPetID()) : nullptr;
  for (const auto& label : {name_, kind_, level_, power_}) label->setVisible(chosen);
  if (!chosen) return;
  name_->setString(chosen->getName());
  kind_->setString(chosen->getIsElite() ? "宝\n宝" : "普\n通");
  level_->setString("LV " + std::to_string(chosen->getLevel()));
  power_->setString(" 战斗力 " + std::to_string(chosen->calculateFightPower()));
  // A pet without a figure still has its labels, which are set by now.
  if (!figure_) return;
  if (chosen->getPetID() == kGiant) figure_->setScale(kGiantScale);
  constexpr float kMiddle = .35f;
  // A taller figure is placed lower, by .35 of its height: one 100 high is at y = 151, one 200
  // high at y = 116.
  lay(*this, {{figure_, at(kDisplay.width / 2, 186 - figure_->getContentSize().height * kMiddle)}});
}

/// Creates the cell of a pet. Without a pet, the cell is empty.
Node* QZPetListAndDisplayLayer::createCell(Pet* pet, bool isChosen) {
  // A plain picture instead of a button, so an empty cell has nothing to tap.
  if (!pet) return picture("item_common_bg.png");
  Node* cell = picture("item_common_bg.png");
  lay(*cell, {{picture("pet_avatar_" + std::to_string(pet->getPetID()) + ".png"), at(kCentre)},
              {text("Lv" + std::to_string(pet->getLevel()), {10, kWhite}), at(4, 2).by(kBottomLeft)}});
  if (pet->getTameState() == Pet::FIGHTING)
    lay(*cell, {{picture("icon_pet_on_fight.png"), at(kTopRight).by(kTopRight)}});
  if (isChosen) lay(*cell, {{picture("frm_high_lighted_while_itme_selected.png"), at(kCentre)}});
  // The Ref keeps the pet alive as long as its cell can be tapped, even if the player's list loses
  // it meanwhile.
  auto* choice = QZSingleButton::createWithDarkenSelectedEffect(
      0, cell, nullptr, [this, held = Ref<Pet>(pet)](Object*) { chosen_(held); });
  choice->swallowTouches(false);  // lets a moving finger scroll the list
  return choice;
}
