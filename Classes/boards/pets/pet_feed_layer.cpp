/*
 * Lists the food in a grid and describes the chosen one above it. The choice is kept as an item id
 * in chosen_, and show() rebuilds the cells and the description from it, so choose() just stores
 * the new id and calls show() again. The button passes the pet and that id to feedOrBuy, which
 * checks, asks and buys.
 */
#include "Classes/boards/pets/pet_feed_layer.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/cell_grid.h"

using namespace ui;

namespace {

const QZGiftCell::Look kCell{.ground = "item_common_bg.png", .hasPlate = true};

}  // namespace

bool QZPetFeedLayer::init() {
  constexpr Size kChosen{185, 145}, kAll{185, 100};
  name_ = text("", {14}), effect_ = text("", {12});
  introduction_ = text("", {.size = 12, .width = 150, .align = HorizontalAlignment::left});
  Node *chosen = patch("frm_board_substrate.png", kChosen), *all = patch("frm_board_substrate.png", kAll);
  icon_ = QZGiftCell::create(nullptr, kCell);
  lay(*chosen, {{icon_, at(30, 115)},
                {name_, at(60, 115).by(kLeft)},
                {introduction_, at(18, 87).by(kTopLeft)},
                {effect_, at(18, 45).by(kLeft)},
                {button(kFeed, "btn_common_green_s_2.png", "btn_text_feed_ver2.png", {this, &QZPetFeedLayer::feed}),
                 at(kBottom, 0, 20)}});
  lay(*all, {{grid_ = CellGrid::create({kAll.width, kAll.height - 4}), at(kCentre).by(kCentre)}});
  // The two grounds share the height of a single page: 145 + 100 leaves a gap of 5 in 250.
  lay(*this, {{chosen, at(0, PetPages::kSinglePage.height).by(kTopLeft)}, {all, at(0, 0).by(kBottomLeft)}});
  return true;
}

// Keeps the pet for choose() and feed(), which run on later taps. With a null pet the food is
// still listed.
void QZPetFeedLayer::show(Pet* pet) {
  pet_ = pet;
  std::vector<Ref<Node>> cells;
  for (const auto& food : getNewPetFeedItems()) {
    auto* cell = QZGiftCell::create(food, kCell);
    cell->setTapped([this](QZGiftCell* tapped) { choose(tapped->getItem()->getDataID()); });
    cells.emplace_back(cell);
    // Just the chosen food gets past this line. If the list doesn't have it, the icon, name and
    // introduction stay as they were.
    if (food->getDataID() != chosen_) continue;
    lay(*cell, {{picture("frm_high_lighted_while_itme_selected.png"), at(kCentre)}});
    icon_->setGiftItem(food);
    name_->setString(food->getName());
    introduction_->setString(food->getIntroduction());
  }
  grid_->show(cells);
  effect_->setString(pet && chosen_ == ID_PET_LIFE_PILL_ ? "宠物寿命：" + std::to_string(pet->getLifeTime()) : "");
}

void QZPetFeedLayer::choose(int food) {
  chosen_ = food;
  show(pet_);
}

void QZPetFeedLayer::feed(Object*) {
  // feedOrBuy reads the pet's level, so it must not be called without a pet.
  if (!pet_) return showTip("请先选择宠物");
  feedOrBuy(*this, pet_, chosen_);
}
