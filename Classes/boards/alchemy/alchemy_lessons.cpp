// The tutorials on the alchemy board. Each step points to a button or a tab. Where needed, it prepares the
// page first, so that a single tap is enough.
#include "Classes/boards/alchemy/alchemy_lessons.h"

#include <algorithm>

#include "Classes/boards/alchemy/enhance_page.h"
#include "Classes/boards/alchemy/recipe_page.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/bag/lesson_items.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/gear.h"
#include "Classes/ui/guide/lesson_step.h"

namespace {

// kForged repeats the ID from the header, so the forge step and the search for the new piece in
// justForged agree on the item.
constexpr int kManual = 513003, kForged = AlchemyLessons::kForged, kStone = 502123, kFire = 500;

using Lessons = AlchemyLessons;

// The page must override getDeedButton: the base class returns null, and the result is
// dereferenced here.
Rect boxOfDeed(const AlchemyPage& page) { return boxOnStage(*page.getDeedButton()->getCore()); }

Rect forge(Node& node) {
  auto& board = static_cast<QZAlchemyBoardLayer&>(node);
  // The items are given first, because the next line looks the manual up in the bag to select it.
  giveLessonItems({{kManual, 1}, {503105, 2}, {503106, 2}, {kStone, 1}}), giveLessonSpirit(kFire);
  board.show(ALCHEMY_FORGE, bag().anyItemByDataID(kManual));
  // The cast is unchecked, so the step relies on the forge tab having a page that is a RecipePage.
  auto* page = static_cast<RecipePage*>(board.getPage(ALCHEMY_FORGE));
  page->simulateLocallyOnce();
  return boxOfDeed(*page);
}

Rect openEnhancing(Node& node) {
  constexpr Size kTab{52, 34};
  const Point middle = static_cast<QZAlchemyBoardLayer&>(node).getTabPosInWorldSpace(ALCHEMY_ENHANCE);
  // getTabPosInWorldSpace gives the middle of the tab, so half of the size is taken off: the box
  // starts 26 to the left and 17 below.
  return {middle - Point{kTab.width / 2, kTab.height / 2}, kTab};
}

/// Returns the piece that was just forged: the least enhanced one, since the player may have others of its kind.
QZItem* justForged() {
  const auto all = bag().allItemsByDataID(kForged);
  const auto level = [](const auto& piece) { return getItemEnhanceLevel(static_cast<const Gear*>(piece.get())); };
  // Among pieces of the same level the first one in the list wins. With no such piece in the bag,
  // least is the end and the result is null.
  const auto least = std::min_element(all.begin(), all.end(), [&](auto& a, auto& b) { return level(a) < level(b); });
  return least == all.end() ? nullptr : least->get();
}

Rect enhance(Node& node) {
  auto& board = static_cast<QZAlchemyBoardLayer&>(node);
  // If no forged piece is found, show gets null and just selects the tab.
  board.show(ALCHEMY_ENHANCE, justForged());
  auto* page = static_cast<QZEnhanceLayer*>(board.getPage(ALCHEMY_ENHANCE));
  page->addStoneToEnhanceSlotManually(0, bag().anyItemByDataID(kStone));
  page->simulateLocallyOnce();
  return boxOfDeed(*page);
}

Rect compose(Node& node) {
  auto& board = static_cast<QZAlchemyBoardLayer&>(node);
  // The ingredient has the ID just below that of the result: three of 502122 are given, and the
  // page is then set to make 502123.
  giveLessonItems({{kStone - 1, 3}}), giveLessonSpirit(kFire);
  board.show(ALCHEMY_COMPOSE);
  auto* page = static_cast<RecipePage*>(board.getPage(ALCHEMY_COMPOSE));
  page->chooseOutput(kStone);
  page->simulateLocallyOnce();
  return boxOfDeed(*page);
}

// Ties the ID of a step to its board and to the function that prepares the page and returns the
// box to point at.
const LessonStep steps[] = {{Lessons::kForge, BOARD_ALCHEMY, forge},
                            {Lessons::kOpenEnhancing, BOARD_ALCHEMY, openEnhancing},
                            {Lessons::kEnhance, BOARD_ALCHEMY, enhance},
                            {Lessons::kCompose, BOARD_ALCHEMY, compose}};

}  // namespace
