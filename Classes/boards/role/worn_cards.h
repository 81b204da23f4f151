#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "engine/core/callback.h"

class QZFlipNode;
class QZRoleInfoDesc;

/// Where the cards lie, and what their fronts are for; on the back of the nth is the nth piece of karma.
struct WornCardsLook {
  struct {
    int type;  ///< QZEquipItem::EQUIP_TYPE
    Point place;
  } cards[6];
  const char* verb = "";  ///< in an empty slot, before the name of what belongs there
};

/// What a hero wears: twelve slots on six cards. Karma lies on their backs.
class WornCards : public Node, QZItemPageDelegate {
 public:
  /// Hears of the slot; its tag is the type of what is worn there (QZEquipItem::EQUIP_TYPE).
  using Tapped = Callback<QZItemPageCell*>;

  static WornCards* create(Tapped tapped) { return create(kOwn, std::move(tapped)); }
  static WornCards* create(const WornCardsLook& look, Tapped tapped) {
    return make<WornCards>(look, std::move(tapped));
  }
  using Node::init;
  bool init(const WornCardsLook& look, Tapped tapped);

  void show(const QZRoleInfoDesc& hero);
  /// False while they are turning.
  bool turn();
  bool areTurned() const { return turned_; }
  const QZItemPageCell& getSlot(int type) const;
  /// With their fronts up, whatever they were doing.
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
