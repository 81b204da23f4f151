/*
 * Shows one pet's level, name, values and bars beside a list of pet foods, and feeds the pet when
 * a food is tapped. `init` builds the lasting parts once and ends with `update`, which is also the
 * watcher's handler, so the first fill and later refreshes take the same path. `feed` passes the
 * pet and the food's ID to `feedOrBuy` and touches no label itself; new numbers appear with the
 * next `update`.
 */
#include "Classes/boards/pets/all/pet_feed_board.h"

#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/all/pet_look.h"
#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/boards/pets/pet_values.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

// --- The row of a kind of food

void QZPetFeedItemCell::build() {
  words_ = text("", {.size = 11, .color = kLightBrown, .width = 112, .align = HorizontalAlignment::left});
  amount_ = text("", {11});
  // Both buttons get the same place on the right. `_updateInfo` shows one of them by the amount: 3
  // pieces show the feed button, 0 the buy button.
  feed_ = element(button(0, "btn_common_green_s_2.png", "btn_text_feed_ver2.png", {}));
  buy_ = element(button(0, "btn_common_green_s_2.png", "btn_text_buy.png", {}));
  lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 6}), at(kCentre)},
              {picture("item_common_bg.png"), at(31, 60)},
              {words_, at(58, 82).by(kTopLeft)},
              {amount_, at(10, 20).by(kLeft)},
              {feed_, at(kRight, -36, -27)},
              {buy_, at(kRight, -36, -27)}});
}

void QZPetFeedItemCell::_updateInfo() {
  const QZItem& food = *getData();
  // A food without an introduction falls back to its name, so that the row isn't left without
  // words.
  words_->setString(food.getIntroduction().empty() ? food.getName() : food.getIntroduction());
  amount_->setString("数量: " + std::to_string(food.getAmount()));
  feed_->setVisible(food.getAmount() > 0);
  buy_->setVisible(food.getAmount() == 0);
  // The labels from `build` are reused with new words, but the picture depends on the food, so the
  // old one is swapped for a new one.
  replaceChild(*this, icon_, QZSprite::create(food.getItemImgPath()), at(31, 60));
}

// --- The board

bool QZPetFeedBoardLayer::init(Pet* pet) {
  constexpr Size kFood{186, 238};
  if (!FullBoard::init()) return false;
  pet_ = pet;
  food_ = RecordList<QZPetFeedItemCell>::create(kFood);
  food_->onTap({this, &QZPetFeedBoardLayer::feed});
  exp_ = ValueBars::create(experienceBar(), 190), innateValues_ = ValueBars::create(innateValueBars(), 190);
  addChild(ItemsWatcher::create({this, &QZPetFeedBoardLayer::update}, {QZ_EVENT_PET_LIST_CHANGED}));
  lay(*this, {{picture("lab_pet_level_name.png"), atDesign(128, 290)},
              {name_ = text("", {15, kWhite}), atDesign(128, 290)},
              {patch("frm_board_substrate.png", {204, 96}), atDesign(27, 179).by(kBottomLeft)},
              {exp_, atDesign(34, 185).by(kBottomLeft)},
              {patch("frm_board_substrate.png", {204, 135}), atDesign(27, 30).by(kBottomLeft)},
              {innateValues_, atDesign(34, 97).by(kLeft)},
              {QZFrmBoardBgSpr::create({213, 261}), atDesign(348, 159)},
              {food_, atDesign(345 - kFood.width / 2, 159 - kFood.height / 2).by(kBottomLeft)}});
  // This must come last, as `update` uses `pet_`, the label, the bars and the list.
  update();
  return true;
}

void QZPetFeedBoardLayer::update() {
  constexpr int kFoodList = 24;
  name_->setString("Lv " + std::to_string(pet_->getLevel()) + "  " + pet_->getName());
  exp_->show(pet_);
  innateValues_->show(pet_);
  replaceChild(
      *this, values_,
      createPetValues(pet_, {HP, MP, STR, DEF}, {.row = {96, 28}, .size = 12, .ground = "lab_upgrade_prop_bg.png"}),
      atDesign(33, 269).by(kTopLeft));
  food_->show(QZItemDataSourceCache::sharedCache()->dataSourceForKey(kFoodList)->getItems());
}

// The second argument, the tapped element, is ignored: feeding and buying both arrive here, and
// `feedOrBuy` gets the same pet and ID either way.
void QZPetFeedBoardLayer::feed(QZPetFeedItemCell* cell, int) { feedOrBuy(*this, pet_, cell->getData()->getDataID()); }
