/*
 * Shows a chosen piece of gear with a cell for each of its holes around it. A change in the slot
 * runs updateContent, which redraws the cells; each reads its state through hole(), which pairs
 * the piece in the slot with an index. A tap goes to pageCellTouched, which picks the next step
 * from that same state: the window of the ball, a list of balls, or a request to open the hole.
 * The page keeps no copy of the gear's state, so the cells match it only after updateContent has
 * run.
 */
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/alchemy/aura_ball_upgrade_window.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/craft/aura_boost_manager.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/currency_row.h"

using namespace ui;

namespace {

/// The page for aura balls: a piece of gear with its four holes. A tap on a hole unlocks it, inserts a ball, or opens
/// the window of the ball.
class QZAuraBoostLayer : public AlchemyPage, QZItemPageDelegate {
 public:
  bool init() override;
  void updateContent() override;

 private:
  AuraHole hole(int index) const;
  void updateAuraBoostCell(int index);
  void pageCellTouched(QZItemPage*, QZItemPageCell*, int index) override;
  void chooseBall(const AuraHole& hole);

  Ref<ItemSlots> slots_;
  std::array<Ref<QZItemPageCell>, QZEquipItem::kAuraSlots> holes_;
};

using Slot = QZEquipItem::AuraBallInfo;

const AlchemyEntry registration(ALCHEMY_AURA, [] { return make<QZAuraBoostLayer>(); });

constexpr int kPiece = 4;
constexpr Point kMiddle{208, 118};
const ItemSlot kSlot{.tag = kPiece,
                     .place = kMiddle,
                     .hint = "添加装备",
                     .list = LIST_WITH_AURA_HOLES,
                     .title = "装备",
                     .verb = "选择",
                     .none = "没有装备"};

}  // namespace

bool QZAuraBoostLayer::init() {
  constexpr float kRim = 12, kBelowRow = 52;
  // Needs a place for each hole, in the order of their indexes. Hole 0 is at the upper left: 208 -
  // 90 and 118 + 43 give 118, 161.
  constexpr Point kAround[] = {{-90, 43}, {90, 43}, {-90, -43}, {90, -43}};
  slots_ = ItemSlots::create({kSlot});
  slots_->onChange({this, &QZAuraBoostLayer::updateContent});
  for (const Point corner : {kBottomLeft, kTopLeft, kBottomRight, kTopRight}) {
    QZSprite* ornament = picture("circle_triangle_bg_corner_left_bottom.png");
    // One picture serves the four corners: it is mirrored for the right and the upper ones. The
    // upper ones sit 52 below the edge, to leave room for the row of currencies, and the lower
    // ones 12 above it.
    ornament->setFlipX(corner.x > 0);
    ornament->setFlipY(corner.y > 0);
    lay(*this, {{ornament, at(corner, corner.x > 0 ? -kRim : kRim, corner.y > 0 ? -kBelowRow : kRim).by(corner)}});
  }
  lay(*this,
      {{picture("circle_hexagram_bg_center.png"), at(kMiddle.x, kMiddle.y)},
       {slots_, at(0, 0)},
       {CurrencyRow::create({QZAuraComponent::create(), QZSpiritComponent::create(), QZPointComponent::create()}),
        at(392, 222)}});
  for (int i = 0; i < static_cast<int>(holes_.size()); ++i) {
    auto& cell = holes_[static_cast<size_t>(i)];
    cell = QZItemPageCell::create();
    cell->setTouchEnabled(true);
    cell->setDelegate(this);
    const Point place = kMiddle + kAround[i];
    // The index becomes the tag of the cell, and it is also the number of the hole that
    // pageCellTouched works with.
    lay(*this, {{cell, at(place.x, place.y).by(kCentre), i}});
  }
  return true;
}

// piece is null if the slot is empty or holds something other than a QZEquipItem. Callers have to
// check it before they read the state of the hole.
AuraHole QZAuraBoostLayer::hole(int index) const {
  return {dynamic_cast<QZEquipItem*>(slots_->itemAt(kPiece)), static_cast<size_t>(index)};
}

void QZAuraBoostLayer::updateContent() {
  for (int i = 0; i < static_cast<int>(holes_.size()); ++i) updateAuraBoostCell(i);
}

void QZAuraBoostLayer::updateAuraBoostCell(int index) {
  constexpr int kHint = 100, kPrice = 101;
  constexpr float kTwoSigns = 30;
  const AuraHole hole = this->hole(index);
  const auto& cell = holes_[static_cast<size_t>(index)];
  // States from Open upwards count as unlocked, which includes a hole that holds a ball.
  const bool isOpen = hole.piece && hole.get().state >= Slot::Open;
  const auto freed = hole.piece ? freedBall(hole.get()) : std::nullopt;
  cell->setState(isOpen ? QZItemPageCell::NORMAL : QZItemPageCell::LOCKED);
  cell->setData(freed ? freed->ball : nullptr);
  // The cells live as long as the page, so the texts of the previous update must go first, or they
  // would pile up.
  cell->removeChildByTag(kHint);
  cell->removeChildByTag(kPrice);
  // The hint to insert a ball appears just on an unlocked hole that is still empty.
  if (isOpen && !freed) lay(*cell, {{text("嵌入灵珠", {12, {240, 214, 170}, kTwoSigns}), at(kCentre), kHint, kHint}});
  // An unknown price means that there is nothing to show, and the cell stays without a cost line.
  if (const auto price = QZAuraBoostManager::getSlotPrice(hole); price.isKnown()) {
    CostLine* line = CostLine::create(ID_POINT_);
    line->setNeeded(price.now, price.usual);
    lay(*cell, {{line, at(kBottom, -24, -11).by(kLeft), kPrice}});
  }
}

// The order of the checks matters: the piece must exist before its hole is read, and a ball leads
// to its window before the state is looked at. What remains is a locked hole.
void QZAuraBoostLayer::pageCellTouched(QZItemPage*, QZItemPageCell*, int index) {
  const AuraHole hole = this->hole(index);
  if (!hole.piece) return showTip("请先选择装备");
  if (hole.getBall()) return showOver(*this, QZAuraBallUpgradeWindow::create(hole));
  if (hole.get().state == Slot::Open) return chooseBall(hole);
  showRefusal(QZAuraBoostManager::openAuraSlotOnEquip(*this, hole));
}

void QZAuraBoostLayer::chooseBall(const AuraHole& hole) {
  chooseItem(*this, QZItemDataSourceCache::sharedCache()->dataSourceForKey(LIST_AURA_BALLS),
             {.title = "启灵珠", .verb = "嵌入", .none = "没有启灵珠 "}, [hole](QZItem* ball) {
               // The hole is captured by value, because the reference points to a local variable
               // of pageCellTouched. An empty refusal means that the ball is in, and the callback
               // then returns true.
               const std::string refusal = QZAuraBoostManager::inlayAuraBall(hole, ball);
               showTip(refusal.empty() ? "嵌入成功!" : refusal);
               return refusal.empty();
             });
}
