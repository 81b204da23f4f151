// What lessons show in the alchemy board. Each step prepares a page, so that one touch is enough, and points to it.
#include <algorithm>

#include "Classes/boards/alchemy/enhance_page.h"
#include "Classes/boards/alchemy/recipe_page.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/bag/lesson_items.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/gear.h"
#include "Classes/ui/guide/lesson_step.h"

namespace {

constexpr int kManual = 513003, kForged = 511202, kStone = 502123, kFire = 500;

Rect boxOfDeed(const AlchemyPage& page) {
  const MenuItem* button = page.getDeedButton()->getCore();
  return {button->toWorld({}), button->getContentSize()};
}

Rect forge(Node& node) {
  auto& board = static_cast<QZAlchemyBoardLayer&>(node);
  giveLessonItems(900020), giveLessonSpirit(kFire);
  board.show(ALCHEMY_FORGE, bag().anyItemByDataID(kManual));
  auto* page = static_cast<RecipePage*>(board.getPage(ALCHEMY_FORGE));
  page->simulateLocallyOnce();
  return boxOfDeed(*page);
}

Rect openEnhancing(Node& node) {
  constexpr Size kTab{52, 34};
  const Point middle = static_cast<QZAlchemyBoardLayer&>(node).getTabPosInWorldSpace(ALCHEMY_ENHANCE);
  return {middle - Point{kTab.width / 2, kTab.height / 2}, kTab};
}

/// He may have others, which take no more.
QZItem* justForged() {
  const auto all = bag().allItemsByDataID(kForged);
  const auto level = [](const auto& piece) { return getItemEnhanceLevel(static_cast<const Gear*>(piece.get())); };
  const auto least = std::min_element(all.begin(), all.end(), [&](auto& a, auto& b) { return level(a) < level(b); });
  return least == all.end() ? nullptr : least->get();
}

Rect enhance(Node& node) {
  auto& board = static_cast<QZAlchemyBoardLayer&>(node);
  board.show(ALCHEMY_ENHANCE, justForged());
  auto* page = static_cast<QZEnhanceLayer*>(board.getPage(ALCHEMY_ENHANCE));
  page->addStoneToEnhanceSlotManually(0, bag().anyItemByDataID(kStone));
  page->simulateLocallyOnce();
  return boxOfDeed(*page);
}

Rect compose(Node& node) {
  auto& board = static_cast<QZAlchemyBoardLayer&>(node);
  giveLessonItems(900015), giveLessonSpirit(kFire);
  board.show(ALCHEMY_COMPOSE);
  auto* page = static_cast<RecipePage*>(board.getPage(ALCHEMY_COMPOSE));
  page->chooseOutput(kStone);
  page->simulateLocallyOnce();
  return boxOfDeed(*page);
}

const LessonStep steps[] = {{900175, BOARD_ALCHEMY, forge},
                            {900211, BOARD_ALCHEMY, openEnhancing},
                            {900118, BOARD_ALCHEMY, enhance},
                            {900143, BOARD_ALCHEMY, compose}};

}  // namespace
