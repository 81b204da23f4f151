/*
 * Decides which buttons the item window offers for an item. Each button in the table has a
 * condition that looks at the item, the bag, the player's unlocked functions and whether a fight
 * is going on. isThere() combines that condition with the check that an action exists for the
 * button. What a button does is defined by ItemAction, or by the board if the condition is null.
 */
#include "Classes/boards/item_window/item_buttons.h"

#include "Classes/account/player.h"
#include "Classes/app/game_states.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/item_ids.h"

namespace {

bool isInFight() { return gameStates().getState() == GameStates::STATE_BATTLE; }

/// Returns null for items that the hero can't wear, or can't change now.
const QZEquipItem* changeable(QZItem& item) {
  // Equipment must pass two tests: its slot can be changed at the moment, and it is made for the
  // current role.
  const auto* equip = dynamic_cast<QZEquipItem*>(&item);
  if (!equip || !bag().isCurrentEquipChangeable(equip->getEquipType())) return nullptr;
  return equip->getEquipData()->isFor(session().getCurrentRoleDataID()) ? equip : nullptr;
}

// Being worn decides between this button and the next, so an item never has both. Expired
// equipment can't be put on, but it can still be taken off.
bool allowEquip(QZItem& item) { return changeable(item) && !item.getIsExpired() && item.getState() != QZItem::IsWorn; }
bool allowUnload(QZItem& item) { return changeable(item) && item.getState() == QZItem::IsWorn; }

bool allowEnhance(QZItem& item) {
  const auto* equip = dynamic_cast<QZEquipItem*>(&item);
  // Equipment can be enhanced except for magic weapons, karma pieces and artifact cores. Of the
  // other items, only pet equipment can.
  const bool enhanceable =
      equip ? !equip->isMagicWeapon() && !equip->isKarma() && equip->getEquipType() != QZEquipItem::ARTIFACT_CORE
            : item.getData()->type == PET_EQUIP_DATA;
  return enhanceable && !item.getIsExpired() && !isInFight() && player().isEnhanceFuncOpen();
}
bool allowRaiseDegree(QZItem& item) { return !isInFight() && QZEquipWrapper(&item).isDegreeRaisable(); }
// A degree of -1 means that there is none to cross.
bool allowCrossDisaster(QZItem& item) { return !isInFight() && QZEquipWrapper(&item).getCrossDisasterDegree() != -1; }
bool allowExtract(QZItem& item) { return !isInFight() && QZEquipWrapper(&item).isGradeChangeable(); }
bool allowShowOrigin(QZItem& item) { return dynamic_cast<Gear*>(&item); }

bool allowUse(QZItem& item) { return !item.getIsExpired() && item.getItemData()->useable; }
// Builds on allowUse, so an expired pack or one that isn't usable can't be opened in bulk either.
bool allowBatchOpen(QZItem& item) { return allowUse(item) && isGiftPackItem(item.getDataID()); }
bool allowForge(QZItem& item) {
  return item.getData()->type == FORGE_DATA && !isInFight() && player().isForgeFuncOpen();
}
bool allowShow(QZItem& item) { return item.getItemData()->allow_show && !isInFight(); }

// Equipment is refused only if it is the very piece worn in its slot; another piece of the same
// type can be sold.
bool allowSell(QZItem& item) {
  const auto* equip = dynamic_cast<QZEquipItem*>(&item);
  return !equip || bag().equipedItem(equip->getEquipType()) != equip;
}

using Window = QZItemInfoLayer;
// The order of the rows is the order on screen; the tags are independent of it. The two selling
// buttons share text and condition but differ in flag and tag, so a window can ask for either.
constexpr ItemButton kButtons[] = {
    {Window::BUTTON_EQUIP, 7, "装备", allowEquip},
    {Window::BUTTON_UNLOAD, 8, "卸下", allowUnload},
    {Window::BUTTON_ENHANCE, 9, "强化", allowEnhance},
    {Window::BUTTON_RAISE_DEGREE, 16, "进阶", allowRaiseDegree},
    {Window::BUTTON_CROSS_DISASTER, 17, "渡劫", allowCrossDisaster},
    {Window::BUTTON_EXTRACT, 18, "萃取", allowExtract},
    {Window::BUTTON_ORIGIN, 20, "来源", allowShowOrigin},
    {Window::BUTTON_USE, 14, "使用", allowUse},
    {Window::BUTTON_OPEN_ALL, 21, "全开", allowBatchOpen},
    {Window::BUTTON_FORGE, 12, "打造 ", allowForge},
    {Window::BUTTON_CHANGE, 11, "更换", nullptr},
    {Window::BUTTON_SHOW, 15, "展示", allowShow},
    {Window::BUTTON_SELL, 10, "出售", allowSell},
    {Window::BUTTON_SELL_ELSEWHERE, 13, "出售", allowSell},
};

}  // namespace

std::span<const ItemButton> itemButtons() { return kButtons; }

bool ItemButton::isThere(QZItem& item) const {
  // The item data is checked first because the conditions read it. Without it there is no button
  // at all, not even one with a null condition. A null condition also skips the search for an
  // action.
  return item.getItemData() && (!allowed || (ItemAction::find(flag) && allowed(item)));
}

// A cooldown outside a fight doesn't count.
bool isCoolingDownInFight(const QZItem& item) { return item.getIsCoolingDown() && isInFight(); }
