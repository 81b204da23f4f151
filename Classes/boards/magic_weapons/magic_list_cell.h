#pragma once
#include "Classes/items/item.h"
#include "Classes/ui/lists/list_table_cell.h"
#include "engine/text/label.h"

class MagicValues;

/// A magic weapon in the list, with buttons. While a hired hero fights, only the buttons for details are shown.
class QZMagicListCell : public RecordCell<Ref<QZItem>> {
 public:
  enum Element { EQUIP = 0, UPGRADE = 1, DETAIL = 2, UNLOAD = 6 };
  static constexpr float kHeight = 100;

 protected:
  void build() override;
  void _updateInfo() override;

 private:
  Ref<Label> name_, level_;
  Ref<MagicValues> values_;
  Ref<QZSingleButton> equip_, unload_, upgrade_, icon_;
};
