#include "Classes/boards/role/worn_cards.h"

#include "Classes/heroes/role_info_desc.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/ui/effects/flip_node.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

using E = QZEquipItem;
constexpr struct {
  int type;
  const char* hint;
} kSlots[] = {
    {E::WEAPON, "添加武器"},    {E::ARMOR, "添加防具"},     {E::MAGIC_WEAPON, "添加法宝"}, {E::FASHION, "添加时装"},
    {E::ACCESSORY, "添加饰品"}, {E::WING, "添加翅膀"},      {E::KARMA_FIRST, "子"},        {E::KARMA_FIRST + 1, "丑"},
    {E::KARMA_FIRST + 2, "寅"}, {E::KARMA_FIRST + 3, "卯"}, {E::KARMA_FIRST + 4, "辰"},    {E::KARMA_LAST, "巳"},
};
constexpr int kCards = std::size(kSlots) / 2, kColumns = 3;
constexpr Point kStep{76, -48};

constexpr int kHint = 100;

}  // namespace

bool WornCards::init(Tapped tapped) {
  tapped_ = std::move(tapped);
  for (const auto& slot : kSlots) {
    QZItemPageCell* cell = QZItemPageCell::create();
    cell->setTag(slot.type);
    cell->setTouchEnabled(true);
    cell->setDelegate(this);
    lay(*cell, {{text(slot.hint, {12, {240, 214, 170}, 30}), at(kCentre), kHint}});
    slots_.emplace_back(cell);
  }
  layAnew();
  return true;
}

void WornCards::layAnew() {
  for (const auto& card : cards_) card->removeFromParent();
  cards_.clear();
  turned_ = false;
  const auto side = [this](int slot) {
    QZItemPageCell* cell = slots_[static_cast<size_t>(slot)];
    cell->removeFromParent();
    Node* side = Node::create();
    lay(*side, {{cell, at(0, 0).by(kCentre)}});
    return side;
  };
  for (int i = 0; i < kCards; ++i) {
    QZFlipNode* card = QZFlipNode::create(side(i), side(i + kCards));
    lay(*this, {{card, at(kStep.x * static_cast<float>(i % kColumns), kStep.y * static_cast<float>(i / kColumns))}});
    cards_.emplace_back(card);
  }
}

void WornCards::show(const QZRoleInfoDesc& hero) {
  for (const auto& slot : slots_) {
    QZItem* piece = hero.getEquipedItem(slot->getTag());
    slot->setData(piece);
    slot->getChildByTag(kHint)->setVisible(!piece);
  }
}

/// They turn together: when one can, all can.
bool WornCards::turn() {
  for (const auto& card : cards_)
    if (!card->flip()) return false;
  turned_ = !turned_;
  return true;
}
