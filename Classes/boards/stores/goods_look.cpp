/*
 * Builds the nodes with which boards present goods: picture, name, price and sale mark. Each of
 * these functions creates a new node from the present state of the goods, so a later change of
 * price does not reach a node already made. The caller places the result. The last function leads
 * from a board to the recharge board.
 */
#include "Classes/boards/stores/goods_look.h"

#include <algorithm>

#include "Classes/app/game_states.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/layout/layout.h"
#include "engine/stage/layer.h"

using namespace ui;

Node* pictureOf(const QZStoreItem& goods, float width) {
  auto* cell = QZGiftCell::create(goods.getItem());
  cell->setGiftNum(goods.getAmount() > 1 ? static_cast<int>(goods.getAmount()) : 0);
  // Scales by width, and the height follows: a cell 60 wide becomes 45 wide at scale .75.
  cell->setScale(width / cell->getContentSize().width);
  return cell;
}

Node* nameOf(const QZStoreItem& goods, float size, float width, Color color) {
  Label* name = text(goods.getNameWithDays(), {size, color});
  shrinkTo(*name, width);
  return name;
}

Node* priceOf(const QZStoreItem& goods, float size) {
  constexpr float kIcon = 14, kGap = 2, kLine = 1.5f;
  const bool isChanged = goods.isPriceChange();
  Node* all = Node::create();
  Node* icon = CostLine::iconOf(goods.getCurrency());
  icon->setScale(kIcon / icon->getContentSize().width);
  Label* now = text(std::to_string(goods.getCurrentPrice()), {size});
  const float left = kIcon + kGap, line = now->getContentSize().height;
  float width = now->getContentSize().width;
  if (isChanged) {
    Label* usual = text(std::to_string(goods.getOrignPrice()), {size});
    // The red line is a child of the usual price, so it moves together with that label.
    lay(*usual, {{ColorLayer::create(kRed, {usual->getContentSize().width, kLine}), at(kLeft)}});
    lay(*all, {{usual, at(left, line).by(kBottomLeft)}});
    // The wider price decides: widths of 40 and 30 give 14 + 2 + 40 = 56 in total.
    width = std::max(width, usual->getContentSize().width);
  }
  // The size must be set before the icon is laid, because the icon is placed at the middle of the
  // left edge. With two prices it thus stands between the lines.
  all->setContentSize({left + width, isChanged ? 2 * line : line});
  lay(*all, {{icon, at(kLeft).by(kLeft)}, {now, at(left, 0).by(kBottomLeft)}});
  return all;
}

Node* saleMark(float scale) {
  Node* mark = picture("item_token_sale.png");
  mark->setScale(scale);
  return mark;
}

void goToRecharge(QZBoardProtocol& board) {
  board.close();
  gameStates().switchToBoard(BOARD_RECHARGE);
}
