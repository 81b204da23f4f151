#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "engine/core/callback.h"

class QZFlipNode;
class QZRoleInfoDesc;

/// The positions of the cards, and the slots on their fronts. The nth karma piece is on the back of the nth slot.
struct WornCardsLook {
  struct {
    int type;  ///< QZEquipItem::EQUIP_TYPE
    Point place;
  } cards[6];
  const char* verb = "";  ///< shown in an empty slot before the name of its type
};

/// The gear of a hero: twelve slots on six cards. The karma pieces are on their backs.
class WornCards : public Node, QZItemPageDelegate {
 public:
  /// Gets the tapped slot; its tag is the type of gear (QZEquipItem::EQUIP_TYPE).
  using Tapped = Callback<QZItemPageCell*>;

  static WornCards* create(Tapped tapped) { return create(kOwn, std::move(tapped)); }
  static WornCards* create(const WornCardsLook& look, Tapped tapped) {
    return make<WornCards>(look, std::move(tapped));
  }
  using Node::init;
  bool init(const WornCardsLook& look, Tapped tapped);

  void show(const QZRoleInfoDesc& hero);
  /// Flips all cards. Returns false while they are turning.
  bool turn();
  bool areTurned() const { return turned_; }
  const QZItemPageCell& getSlot(int type) const;
  /// Shows the fronts at once, also while the cards turn.
  void layAnew();

 private:
  static const WornCardsLook kOwn;
  void pageCellTouched(QZItemPage*, QZItemPageCell* cell, int) override { tapped_(cell); }

  Tapped tapped_;
  WornCardsLook look_;
  std::vector<Ref<QZFlipNode>> cards_;
  std::vector<Ref<QZItemPageCell>> slots_;
  bool turned_ = false;
};
