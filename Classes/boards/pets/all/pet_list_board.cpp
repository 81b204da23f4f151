/*
 * Lists the player's pets with their number, and turns a tap on a row into an action. `init`
 * builds the list and the counter and then calls `update`, which the watcher also calls when the
 * pet list changes. `tapped` chooses the action by the element that was hit.
 */
#include "Classes/boards/pets/all/pet_list_board.h"

#include "Classes/boards/chat/show_in_chat.h"
#include "Classes/boards/help/guide_button.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/all/pet_info_board.h"
#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/pet_item.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

bool QZPetListBoardLayer::init() {
  constexpr int kPetGuide = 2;
  if (!FullBoard::init()) return false;
  list_ = RecordList<QZPetListCell>::create({400, 254}, "目前还没有宠物，\n带上宣花葫芦去蟠桃园或御马监转转吧～");
  list_->onTap({this, &QZPetListBoardLayer::tapped});
  addChild(ItemsWatcher::create({this, &QZPetListBoardLayer::update}, {QZ_EVENT_PET_LIST_CHANGED}));
  // `count` is the plate and `count_` the label on it. Just the label is kept, since `update`
  // changes nothing but its words.
  Node* count = patch("lab_level_enhanced_bg.png", {96, 19});
  lay(*count, {{count_ = text("", {14, kWhite}), at(kCentre)}});
  lay(*this, {{QZFrmBoardBgSpr::create({430, 270}), at(kCentre, 0, -10)},
              {list_, at(kCentre, -205, -137).by(kBottomLeft)},
              {count, atDesign(366, 302)},
              {guideButton(kPetGuide, 0), atDesign(22, 298)}});
  update();
  return true;
}

void QZPetListBoardLayer::update() {
  list_->show(pets().getPets());
  count_->setString("数量: " + std::to_string(pets().getPets().size()));
}

void QZPetListBoardLayer::tapped(QZPetListCell* cell, int element) {
  // A reference of its own keeps the pet during the action, even if the list is refreshed
  // meanwhile and the cell gets another record.
  const Ref<Pet> pet = cell->getData();
  if (element == QZPetListCell::HELP) return petDeed(*pet).work(*this, pet);
  if (element == QZPetListCell::SHOW) return showInChat(QZPetItem::create(pet));
  // What is neither HELP nor SHOW ends up here, including the magnifier and the pet's picture,
  // which both carry OPEN.
  showOver(*this, QZPetInfoBoardLayer::create(pet));
}
