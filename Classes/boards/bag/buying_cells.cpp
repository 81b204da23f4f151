/*
 * Sells bag cells in three steps that share openCellCount_. buyCells() turns the tapped cell into
 * a count and asks for the price, offerCells() lets the player confirm it, and payForCells()
 * checks the currency and sends the same count.
 */
#include "Classes/boards/bag/bag_board_layer.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

// When the player taps a locked cell, the server sends the price for all cells up to the tapped cell.

void QZBagBoardLayer::buyCells(int index) {
  // Only the page with the first locked cell is for sale. With 16 cells per page and 20 open
  // cells, index 30 passes (both on page 1), while index 35 on page 2 gets the tip.
  if (static_cast<int>(bag().getBagSize()) / BAG_SIZE_PER_PAGE_ != index / BAG_SIZE_PER_PAGE_)
    return ui::showTip("请先开完前一页的背包");
  // Includes the tapped cell and any extra cells opened before: with a new bag of 16, index 20
  // gives 5.
  openCellCount_ = index - DEF_BAG_SIZE_ + 1;
  ui::ask(
      *this, [this] { return QZBagManager::sharedManager()->queryOpenBagPrice(openCellCount_); },
      [this](const QZError* error) { offerCells(error); });
}

void QZBagBoardLayer::offerCells(const QZError* error) {
  const QZItem* price = QZBagManager::sharedManager()->getLastQueryPrice();
  if (error || !price) return;  // the bag has shown the reason
  ui::confirm("是否花费" + std::to_string(price->getAmount()) + price->getName() + "开启背包格子?",
              {this, &QZBagBoardLayer::payForCells});
}

void QZBagBoardLayer::payForCells() {
  const QZItem* price = QZBagManager::sharedManager()->getLastQueryPrice();
  if (bag().hasEnoughCurrency(price))
    ui::ask(
        *this, [this] { return QZBagManager::sharedManager()->requestToOpenBag(openCellCount_); },
        [](const QZError*) {});
  else if (price && price->getIdentify() == ID_REWARD_SPIRIT_)
    ui::showTip("灵魂不足！ ");
  else
    offerPoints();
}
