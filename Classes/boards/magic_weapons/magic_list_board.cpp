/*
 * Lists magic weapons on a board and handles taps on their cells. update() fills the list, both on
 * entering and when the ItemsWatcher reports a change. With the player's own hero it shows the
 * list of magic weapons from the shared cache, with a hired role only the one that role wears.
 * tapped() equips or unloads a weapon directly and opens a window for everything else.
 */
#include "Classes/boards/magic_weapons/magic_list_board.h"

#include "Classes/account/hiring.h"
#include "Classes/account/player.h"
#include "Classes/boards/help/guide_button.h"
#include "Classes/boards/item_window/item_buttons.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/magic_weapons/magic_board.h"
#include "Classes/boards/magic_weapons/magic_upgrade_window.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

// A global object, so the board is registered at program start without a call from elsewhere.
const Board registration({.kind = BOARD_MAGIC_WEAPONS,
                          .create = QZMagicListBoardLayer::create,
                          .sign = "btn_pop_magic_weapon.png",
                          .isOpen = [](std::string*) { return player().isMagicWeaponModuleOpen(); },
                          .inFights = true,
                          .kept = true});

}  // namespace

bool QZMagicListBoardLayer::init() {
  if (!FullBoard::init()) return false;
  list_ = RecordList<QZMagicListCell>::create({380, 260}, "目前还没有获得任何法宝 ");
  list_->onTap({this, &QZMagicListBoardLayer::tapped});
  addChild(ItemsWatcher::create({this, &QZMagicListBoardLayer::update}));
  lay(*this, {{QZFrmBoardBgSpr::create({416, 280}), at(kCentre)},
              {list_, at(kCentre, -195, -130).by(kBottomLeft)},
              {guideButton(1, session().getCurrentRoleDataID()), atDesign(22, 298)}});
  return true;
}

void QZMagicListBoardLayer::onEnter() {
  FullBoard::onEnter();
  // init() leaves the list empty, so this fills it. It is also repeated on each entry because the
  // contents depend on the hiring state and the shown hero, which the watcher's item events don't
  // cover.
  update();
}

void QZMagicListBoardLayer::update() {
  if (!hiring().getIsUsingHireRole())
    return list_->show(QZItemDataSourceCache::sharedCache()->dataSourceForKey(LIST_MAGIC_WEAPONS)->getItems());
  // Null if the hired role wears no magic weapon. The list must then be empty and not hold a null
  // item.
  QZItem* carried = shownHero().getRoleInfoDesc().getEquipedItem(QZEquipItem::MAGIC_WEAPON);
  list_->show(carried ? QZItemDataSource::Items{carried} : QZItemDataSource::Items());
}

void QZMagicListBoardLayer::tapped(QZMagicListCell* cell, int element) {
  // Holds the weapon during the whole action, even if the cell is given another item or removed
  // meanwhile.
  const Ref<QZEquipItem> weapon = static_cast<QZEquipItem*>(cell->getData());
  // Only equipping and unloading have to wait for the cooldown. Upgrading and looking at a weapon
  // are possible at any time.
  const bool changesWeapon = element == QZMagicListCell::EQUIP || element == QZMagicListCell::UNLOAD;
  if (changesWeapon && !bag().isCurrentEquipChangeable(QZEquipItem::MAGIC_WEAPON))
    return showTip(kWhyNotWhileCoolingDown);
  switch (element) {
    case QZMagicListCell::EQUIP:
      bag().equipItem(weapon, true);
      break;
    case QZMagicListCell::UNLOAD:
      bag().unloadEquipedItem(weapon);
      break;
    case QZMagicListCell::UPGRADE:
      showOver(*this, QZMagicUpgradeWindow::create(weapon));
      break;
    // A tap on any other part of the cell opens the weapon's own window.
    default:
      showOver(*this, QZMagicBoardLayer::create(weapon));
  }
}
