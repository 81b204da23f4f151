#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/controls/menu.h"

namespace engine {
class Label;
}

/// A check box with a text. A tap on either changes it.
class QZCheckBox : public Menu {
 public:
  enum EVENT : int { UNCHECKED = 1, CHECKED = 2 };
  using Handler = Callback<QZCheckBox*, int>;  ///< called with the box and the event

  static QZCheckBox* create(std::string_view text, std::string_view fontName, float fontSize, Color textColour,
                            Handler onChange) {
    return make<QZCheckBox>(text, fontName, fontSize, textColour, std::move(onChange));
  }
  using Menu::init;
  bool init(std::string_view text, std::string_view fontName, float fontSize, Color textColour, Handler onChange);

  void setChecked(bool checked, bool notify);
  bool isCheckded() const { return toggle_->getSelectedIndex() == 1; }
  void setVisible(bool visible) override;

 private:
  void menuItemToggled(Object*);

  Ref<ToggleItem> toggle_;
  Handler changed_;
};
