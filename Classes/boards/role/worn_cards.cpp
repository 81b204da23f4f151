/*
 * Lays out a hero's twelve gear slots as six cards that flip. The slots are created once, first
 * the six types named by the look and then the karma types, while the cards around them are thrown
 * away and rebuilt by layAnew(). A slot carries its gear type as its tag: show() uses it to fetch
 * the piece, and the receiver of a tap reads it to learn what was touched.
 */
#include "Classes/boards/role/worn_cards.h"

#include <algorithm>

#include "Classes/heroes/role_info_desc.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/ui/effects/flip_node.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

using E = QZEquipItem;
// Indexed by the gear type itself, karma types included, so the order has to follow the values of
// the enum.
constexpr const char* kNames[] = {"武器", "防具", "饰品", "法宝", "时装", "翅膀", "子", "丑", "寅", "卯", "辰", "巳"};
constexpr int kHint = 100;

}  // namespace

const WornCardsLook WornCards::kOwn{.cards = {{E::WEAPON, {0, 0}},
                                              {E::ARMOR, {76, 0}},
                                              {E::MAGIC_WEAPON, {152, 0}},
                                              {E::FASHION, {0, -48}},
                                              {E::ACCESSORY, {76, -48}},
                                              {E::WING, {152, -48}}},
                                    .verb = "添加"};

bool WornCards::init(const WornCardsLook& look, Tapped tapped) {
  look_ = look;
  tapped_ = std::move(tapped);
  const auto add = [this](int type, const std::string& hint) {
    QZItemPageCell* cell = QZItemPageCell::create();
    cell->setTag(type);
    cell->setTouchEnabled(true);
    cell->setDelegate(this);
    lay(*cell, {{text(hint, {12, {240, 214, 170}, 30}), at(kCentre), kHint}});
    slots_.emplace_back(cell);
  };
  // layAnew() relies on this order: the fronts come first, then the karma types as backs.
  for (const auto& card : look.cards) add(card.type, look.verb + std::string(kNames[card.type]));
  for (int type = E::KARMA_FIRST; type <= E::KARMA_LAST; ++type) add(type, kNames[type]);
  layAnew();
  return true;
}

void WornCards::layAnew() {
  for (const auto& card : cards_) card->removeFromParent();
  cards_.clear();
  turned_ = false;
  // Frees the cell from its former card before it gets a new parent. The reference in slots_ keeps
  // it alive in between.
  const auto side = [this](int slot) {
    QZItemPageCell* cell = slots_[static_cast<size_t>(slot)];
    cell->removeFromParent();
    Node* side = Node::create();
    lay(*side, {{cell, at(0, 0).by(kCentre)}});
    return side;
  };
  constexpr int kCards = std::size(WornCardsLook{}.cards);
  for (int i = 0; i < kCards; ++i) {
    const Point place = look_.cards[i].place;
    // Card 2, for example, has slot 2 on its front and slot 8 on its back.
    QZFlipNode* card = QZFlipNode::create(side(i), side(i + kCards));
    lay(*this, {{card, at(place.x, place.y)}});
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

// The type must be one of those added by init(), since the search result is dereferenced directly.
const QZItemPageCell& WornCards::getSlot(int type) const {
  return **std::ranges::find_if(slots_, [type](const auto& slot) { return slot->getTag() == type; });
}

/// Flips all cards. They flip at the same time, so only the first one can refuse.
bool WornCards::turn() {
  for (const auto& card : cards_)
    if (!card->flip()) return false;
  turned_ = !turned_;
  return true;
}
