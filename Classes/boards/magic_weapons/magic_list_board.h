#pragma once
#include "Classes/boards/magic_weapons/magic_list_cell.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/lists/record_list.h"

/// All magic weapons that the player has. He chooses which one his hero carries, and makes them better.
/// While a hired hero fights, it is about what that one carries.
class QZMagicListBoardLayer : public FullBoard {
 public:
  static QZMagicListBoardLayer* create() { return make<QZMagicListBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void update();
  void tapped(QZMagicListCell* cell, int element);
  void openGuide(Object*);

  Ref<RecordList<QZMagicListCell>> list_;
};
