#include "Classes/boards/role/karma_lesson.h"

#include "Classes/account/bearer.h"
#include "Classes/boards/role/role_info_board_layer.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/bag/lesson_items.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"

namespace {

/// All of the path of heaven, one for each slot. He keeps them, too, if he skips the lesson.
constexpr int kFirstPiece = 512101, kFirstSlot = QZEquipItem::KARMA_FIRST, kSlots = 6;

void giveKarma() {
  for (int i = 0; i < kSlots; ++i)
    if (!bag().equipedItem(kFirstSlot + i) && !getAmountInBag(kFirstPiece + i))
      bag().addItemToBag(static_cast<unsigned>(kFirstPiece + i), 1, false, true);
}

void wearKarma() {
  bag().setShowTipPowerChange(false);  // six at once
  for (int i = 0; i < kSlots; ++i)
    if (!bag().equipedItem(kFirstSlot + i))
      bag().equipItem(bag().anyItemByDataID(static_cast<unsigned>(kFirstPiece + i)), false);
  bag().setShowTipPowerChange(true);
}

const LessonStep turn(KarmaLesson::kTurn, BOARD_ROLE, [](Node& board) {
  giveKarma();
  return boxOnStage(*static_cast<QZRoleInfoBoardLayer&>(board).getKarmaButton()->getCore());
});
const LessonStep open(KarmaLesson::kOpen, BOARD_ROLE, [](Node& board) {
  wearKarma();
  giveLessonSpirit(QZKarmaManager::calculatePoulSpiritCost(bearer().getSpiritPourGrade() + 1));
  return boxOnStage(*static_cast<QZRoleInfoBoardLayer&>(board).getPourButton()->getCore());
});

/// Whoever has poured needn't learn it.
const LessonKnown knows(KarmaLesson::kSequence, [] { return bearer().getSpiritPourGrade() > 0; });

}  // namespace
