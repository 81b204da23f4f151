#pragma once
#include "Classes/pets/pet.h"
#include "Classes/ui/lists/list_table_cell.h"
#include "engine/text/label.h"

/// A pet in the list of all pets: its values and its state, and a button for the action that its state allows.
class QZPetListCell : public RecordCell<Ref<Pet>> {
 public:
  enum Element { HELP = 0, OPEN = 4, SHOW = 5 };
  static constexpr float kHeight = 127;

 protected:
  void build() override;
  void _updateInfo() override;

 private:
  Ref<Label> level_, name_, state_, power_;
  Ref<QZSingleButton> icon_, help_;
  Ref<Node> values_;
};
