#include "Classes/boards/pets/pet_lessons.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/boards/alchemy/raise_degree_page.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/pets/growth/evolution_page.h"
#include "Classes/boards/pets/growth/gear_page.h"
#include "Classes/boards/pets/pet_board.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/lesson_items.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/items/gear/swallowing.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/find.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"

/// Returns true if a pet can evolve, or has evolved already. In the second case the lesson is skipped, and the next one
/// begins.
bool PetLessons::canOneEvolve() {
  return player().isPetModuleOpen() && (pets().anyPetHaveSuperEvolved() || pets().anyPetCanSuperEvolution());
}

bool PetLessons::hasOneEvolved() {
  return player().isPetModuleOpen() && player().isAlchemyModuleOpen() && player().isEnhanceFuncOpen() &&
         pets().anyPetHaveSuperEvolved();
}

namespace {

using L = PetLessons;

// Ids of a nirvana pill and of the first bronze piece. There is such a piece for each type of gear.
constexpr int kPill = 504101, kFirstPiece = 504200, kTypes = 8, kFirstType = 1;

const LessonKnown hasEvolved(L::kEvolution.sequence, [] { return pets().anyPetHaveSuperEvolved(); }),
    wearsGear(L::kGear.sequence, [] {
      return std::ranges::any_of(pets().getPets(), [](auto& pet) { return !pet->getPetEquips().empty(); });
    });

QZPetInfoBoardLayerVer2& petBoard(Node& board) { return static_cast<QZPetInfoBoardLayerVer2&>(board); }

// --- The lesson about evolution. The pet that can evolve is the first in the list.

Rect openPage(Node& board) {
  if (pets().getPets().empty()) return {};
  petBoard(board).select(pets().getPets().front());
  return petBoard(board).showTabToDevelop();
}

Rect showPill(Node& board) {
  giveLessonItems({{kPill, 1}});
  return petBoard(board).showEvolution().putPill(bag().anyItemByDataID(kPill));
}

// --- The lesson about gear

Pet* evolvedPet() {
  const auto& all = pets().getPets();
  return findIf(all, [](auto& pet) { return pet->getStage() >= Pet::LAST_STAGE; });
}

/// Opens the gear page and returns the box of the first slot. The player gets a bronze piece of each missing type, and
/// keeps it.
Rect openSlot(Node& board) {
  Pet* pet = evolvedPet();
  if (!pet) return {};
  for (int i = 0; i < kTypes; ++i)
    if (!pet->getEquipItemByType(kFirstType + i) && getPetEquipItemsByType(kFirstType + i).empty())
      bag().addItemToBag(static_cast<unsigned>(kFirstPiece + i), 1, false, true);
  petBoard(board).select(pet);
  return petBoard(board).showGear().getBoxOf(kFirstType);
}

Rect findPiece(Node& board) {
  const auto* window = windowOver<QZItemsWindow>(board);
  return window ? window->getBoxOfFirst() : Rect();
}

/// Returns the box of another bronze piece, which the selected piece shall swallow. The player gets it here.
Rect swallow(Node& board) {
  auto& page = static_cast<QZRaiseDegreeLayer&>(*static_cast<QZAlchemyBoardLayer&>(board).getPage(ALCHEMY_DEGREE));
  if (!page.getPiece()) return {};
  giveLessonItems({{kFirstPiece, 1}});
  giveLessonSpirit(getDemandOfCurrencyToSwallowItem(page.getPiece()).amount);
  return page.getBoxOfFood(bag().anyItemByDataID(kFirstPiece));
}

const LessonStep steps[] = {
    {L::kOpenPage, BOARD_PETS, openPage},
    {L::kPill, BOARD_PETS, showPill},
    {L::kEvolve, BOARD_PETS, [](Node& board) { return petBoard(board).showEvolution().getBoxOfButton(); }},
    {L::kOpenSlot, BOARD_PETS, openSlot},
    {L::kFindPiece, BOARD_PETS, findPiece},
    {L::kBenefits, BOARD_PETS, [](Node& board) { return petBoard(board).showGear().getBoxOfBenefits(); }},
    {L::kFindWorn, BOARD_PETS, [](Node& board) { return petBoard(board).showGear().getBoxOf(kFirstType); }},
    {L::kEnhance, BOARD_PETS, [](Node& board) { return boxOfItemButton(board, 9); }},
    {L::kRaise, BOARD_PETS, [](Node& board) { return boxOfItemButton(board, 16); }},
    {L::kSwallow, BOARD_ALCHEMY, swallow}};

}  // namespace
