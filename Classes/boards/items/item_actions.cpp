// The item window's actions for items in the bag: wearing, selling and using them.
#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/app/game_states.h"
#include "Classes/app/notices.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/pets/pet_board.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

namespace {

using W = QZItemInfoLayer;

void wear(QZItem* item) { bag().equipItem(item, true); }
void takeOff(QZItem* item) { bag().unloadEquipedItem(item); }

void sellNow(QZItem* item) {
  // The text is put together before the sale, so it reports the amount and price the item had
  // then, whatever the sale does to it.
  const std::string sold = "卖出" + std::to_string(item->getAmount()) + "个" + item->getName() + "获得" +
                           std::to_string(item->getTotalSpiritSellingPrice()) + "灵魂";
  if (bag().sellItemFromBag(item)) ui::showSuccess(sold);
}

/// Returns whether the player couldn't easily get another one.
bool isPrecious(const QZItem& item) {
  // Grade 4 itself counts as precious: a plain item of grade 3 passes this line, one of grade 4
  // doesn't. Gift packs count at every grade.
  constexpr int kPreciousGrade = 4;
  if (item.getGrade() >= kPreciousGrade || isGiftPackItem(item.getDataID())) return true;
  const auto* gear = dynamic_cast<const Gear*>(&item);
  if (gear && isImproved(gear)) return true;
  const auto* equip = dynamic_cast<const QZEquipItem*>(&item);
  // Gear that isn't improved can still be precious: as a magic weapon, as fashion, or because at
  // least one aura slot is filled.
  return equip && (equip->isMagicWeapon() || equip->getEquipType() == QZEquipItem::FASHION ||
                   std::ranges::any_of(equip->getAuraSlots(), &QZEquipItem::AuraBallInfo::isFilled));
}

/// Sells the whole stack. Asks first, unless it is a single item of little value.
void sell(QZItem* item) {
  // The price is added to the question only for a stack. A single precious item is asked about by
  // name alone.
  const bool isStack = item->getAmount() > 1;
  if (!isStack && !isPrecious(*item)) return sellNow(item);
  const std::string amount = isStack ? std::to_string(item->getAmount()) + "个" : "";
  const std::string price = isStack ? "\n可获得" + std::to_string(item->getTotalSpiritSellingPrice()) + "灵魂" : "";
  // The answer comes later, so the lambda holds a counted reference that keeps the item alive
  // while the question is open.
  ui::confirm("您确定要出售" + amount + item->getName() + "吗?" + price, [held = Ref<QZItem>(item)] { sellNow(held); });
}

ItemAction::After useSome(QZItem* item, int amount) {
  std::string message;
  const bool used = bag().useItemInBag(item, &message, amount);
  if (!message.empty()) used ? ui::showSuccess(message) : ui::showTip(message);
  // After a gift pack or a rename item was used, the window closes even if more of them are left.
  // In the other cases, a failed use included, it stays as long as the bag's lookup still finds an
  // item.
  const bool leadsOn = used && (isGiftPackItem(item->getDataID()) || item->getDataID() == ID_ROLE_RENAME_ITEM_ ||
                                item->getDataID() == ID_GUILD_RENAME_ITEM_);
  return leadsOn || !bag().anyItemByDataID(static_cast<unsigned>(item->getIdentify())) ? ItemAction::closes
                                                                                       : ItemAction::stays;
}

ItemAction::After openArtifacts() {
  if (!player().isArtifactOpen())
    notices().showGameTip("灵物功能将在40级后开启");
  else if (gameStates().getState() == GameStates::STATE_BATTLE)
    notices().showGameTip("关卡中不能使用");
  else
    gameStates().switchToBoard(BOARD_ARTIFACT);
  // The window closes in all three cases, also when only a notice was shown.
  return ItemAction::closes;
}

ItemAction::After openPets(int id) {
  // The cast relies on BOARD_PETS being a QZPetInfoBoardLayerVer2. The id is captured by value, so
  // the callback doesn't depend on this call's variables.
  const auto opened = [id](Node* board) { static_cast<QZPetInfoBoardLayerVer2*>(board)->setVisibleContent(id); };
  return Board::admits(BOARD_PETS) && gameStates().switchToBoard(BOARD_PETS, opened) ? ItemAction::closes
                                                                                     : ItemAction::stays;
}

ItemAction::After useOne(QZItem* item) {
  const int id = item->getDataID();
  // These kinds are sorted out before useSome, because they only lead to a board here: nothing is
  // taken from the bag.
  if (isArtifactSplit(id)) return openArtifacts();
  if (isPetPillItem(id) || isPetPassiveSkillBook(id)) return openPets(id);
  return useSome(item, 1);
}

ItemAction::After openAll(QZItem* item) { return useSome(item, static_cast<int>(item->getAmount())); }

// A row takes a function that returns nothing, such as wear, as well as one that returns an After
// value, such as useOne. Both sell buttons share sell, so they ask the same question.
const ItemAction registration[] = {{W::BUTTON_EQUIP, wear}, {W::BUTTON_UNLOAD, takeOff},
                                   {W::BUTTON_SELL, sell},  {W::BUTTON_SELL_ELSEWHERE, sell},
                                   {W::BUTTON_USE, useOne}, {W::BUTTON_OPEN_ALL, openAll}};

}  // namespace
