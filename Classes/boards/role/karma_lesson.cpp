/*
 * Prepares the role board for each step of the karma tutorial and tells where on the stage the
 * step's button or item is. A row in steps pairs a step with a function that first does what the
 * step needs, such as closing a window, giving items or putting them on, and then returns a box.
 * The order matters: the pieces given at kTurn are those worn at kPath. An empty box is returned
 * if the button or window isn't there.
 */
#include "Classes/boards/role/karma_lesson.h"

#include "Classes/account/hero_stats.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/role/karma_relation_window.h"
#include "Classes/boards/role/role_info_board_layer.h"
#include "Classes/boards/role/spirit_pour_window.h"
#include "Classes/boards/role/taoism_info_layer.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/bag/lesson_items.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"

namespace {

/// The tutorial's pieces: all of the path of heaven, one for each slot. The player also gets them if the tutorial is
/// skipped.
constexpr int kFirstPiece = 512101, kFirstSlot = QZEquipItem::KARMA_FIRST, kSlots = 6;

// Skips a slot that has a piece, and a piece that is already in the bag, so a second run adds
// nothing. For i = 2, piece 512103 belongs to the third slot.
void giveKarma() {
  for (int i = 0; i < kSlots; ++i)
    if (!bag().equipedItem(kFirstSlot + i) && !getAmountInBag(kFirstPiece + i))
      bag().addItemToBag(static_cast<unsigned>(kFirstPiece + i), 1, false, true);
}

// Fills just the empty slots and keeps what the hero already wears. It relies on giveKarma, after
// which an empty slot has its piece in the bag.
void wearKarma() {
  bag().setShowTipPowerChange(false);  // otherwise there would be six messages
  for (int i = 0; i < kSlots; ++i)
    if (!bag().equipedItem(kFirstSlot + i))
      bag().equipItem(bag().anyItemByDataID(static_cast<unsigned>(kFirstPiece + i)), false);
  // Must follow the loop, or later changes of power would stay without a message.
  bag().setShowTipPowerChange(true);
}

// The cast isn't checked; it holds because the steps below are all for BOARD_ROLE.
QZRoleInfoBoardLayer& roleBoard(Node& board) { return static_cast<QZRoleInfoBoardLayer&>(board); }
Rect boxOf(const QZSingleButton* button) { return button ? boxOnStage(*button->getCore()) : Rect(); }

template <class Window>
void closeOver(Node& board) {
  if (auto* window = windowOver<Window>(board)) window->removeFromParent();
}

// Closes the description of the step before, then puts the pieces on, so that the next look at the
// body shows a path.
Rect lookAtPath(Node& board) {
  closeOver<QZTaoismInfoLayer>(board);
  wearKarma();
  return boxOf(roleBoard(board).getBody());
}

// Closes the description of a path, which could still be open, but leaves the window with the
// relations, whose close button comes next.
Rect leaveRelations(Node& board) {
  closeOver<QZItemInfoLayer>(board);
  const auto* window = windowOver<QZKarmaRelationDescWindow>(board);
  return window ? boxOf(&window->getCloseButton()) : Rect();
}

Rect openPour(Node& board) {
  // Gives spirit for the next grade, so that the player can afford it: at grade 0, the cost of
  // grade 1.
  giveLessonSpirit(QZKarmaManager::calculatePoulSpiritCost(playerHero().getSpiritPourGrade() + 1));
  return boxOf(roleBoard(board).getPourButton());
}

Rect leavePour(Node& board) {
  closeOver<QZTaoismInfoLayer>(board);
  const auto* window = windowOver<QZSpiritPourWindow>(board);
  return window ? boxOf(&window->getCloseButton()) : Rect();
}

using L = KarmaLesson;
// The functions with a comma do their work first and return the box after it. kOnePath has no row:
// the window with the relations finishes that step itself.
const LessonStep steps[] = {
    {L::kTurn, BOARD_ROLE, [](Node& board) { return giveKarma(), boxOf(roleBoard(board).getKarmaButton()); }},
    {L::kTurnBack, BOARD_ROLE, [](Node& board) { return boxOf(roleBoard(board).getGearButton()); }},
    {L::kNoPath, BOARD_ROLE, [](Node& board) { return boxOf(roleBoard(board).getBody()); }},
    {L::kPath, BOARD_ROLE, lookAtPath},
    {L::kRelations, BOARD_ROLE,
     [](Node& board) {
       closeOver<QZTaoismInfoLayer>(board);
       return boxOf(roleBoard(board).getRelationsButton());
     }},
    {L::kLeaveRelations, BOARD_ROLE, leaveRelations},
    {L::kOpen, BOARD_ROLE, openPour},
    {L::kClose, BOARD_ROLE, leavePour},
    {L::kPiece, BOARD_ROLE, [](Node& board) { return roleBoard(board).getBoxOfWorn(kFirstSlot); }},
    {L::kExtract, BOARD_ROLE, [](Node& board) { return boxOfItemButton(board, 18); }},
    {L::kEnd, BOARD_ROLE, [](Node& board) { return closeOver<QZItemInfoLayer>(board), Rect(); }}};

/// Players who have already used spirit on karma know it.
const LessonKnown knows(KarmaLesson::kSequence, [] { return playerHero().getSpiritPourGrade() > 0; });

}  // namespace
