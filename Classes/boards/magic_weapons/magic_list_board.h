#pragma once
#include "Classes/boards/magic_weapons/magic_list_cell.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/lists/record_list.h"

/// The list of the player's magic weapons, for choosing and improving them. While a hired hero fights, it shows that
/// hero's weapon.
class QZMagicListBoardLayer : public FullBoard {
 public:
  static QZMagicListBoardLayer* create() { return make<QZMagicListBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void update();
  void tapped(QZMagicListCell* cell, int element);

  Ref<RecordList<QZMagicListCell>> list_;
};
