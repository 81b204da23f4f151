#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "engine/core/callback.h"

class QZFlipNode;
class QZRoleInfoDesc;

/// What a hero wears: twelve slots on six cards. Karma lies on their backs.
class WornCards : public Node, QZItemPageDelegate {
 public:
  /// Hears of the slot; its tag is the type of what is worn there (QZEquipItem::EQUIP_TYPE).
  using Tapped = Callback<QZItemPageCell*>;

  static WornCards* create(Tapped tapped) { return make<WornCards>(std::move(tapped)); }
  using Node::init;
  bool init(Tapped tapped);

  void show(const QZRoleInfoDesc& hero);
  /// False while they are turning.
  bool turn();
  bool areTurned() const { return turned_; }
  /// With their fronts up, whatever they were doing.
  void layAnew();

 private:
  void pageCellTouched(QZItemPage*, QZItemPageCell* cell, int) override { tapped_(cell); }

  Tapped tapped_;
  std::vector<Ref<QZFlipNode>> cards_;
  std::vector<Ref<QZItemPageCell>> slots_;
  bool turned_ = false;
};
