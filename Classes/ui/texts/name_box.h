#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/edit_box.h"

/// Where the player types the name of his hero. Until he has, it tells him to.
class NameBox : public EditBox, public EditBoxDelegate {
 public:
  static NameBox* create(Size size) { return make<NameBox>(size); }
  using EditBox::init;
  bool init(Size size);

  /// Empty when it can't be one: then the player has been told why.
  std::string askForName() const;

  void editBoxEditingDidBegin(EditBox*) override;
  void editBoxEditingDidEnd(EditBox*) override;

 private:
  void show();

  std::string name_;  // as typed
};
