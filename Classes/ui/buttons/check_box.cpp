/*
 * Builds a check box from a toggle whose item 0 is the empty box and item 1 the ticked one, so the
 * selected index is the state. The label belongs to the toggle, and both items are enlarged to
 * cover it. Taps and `setChecked` with `notify` report through `menuItemToggled`.
 */
#include "Classes/ui/buttons/check_box.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

/// Creates the box of one state. It is darker while it is pressed.
MenuItem* state(bool ticked) {
  const auto box = [&](Color tint) {
    QZSprite* box = picture("check_box_bg.png");
    box->setColor(tint);
    if (ticked) lay(*box, {{picture("check_box_tick.png"), at(kCentre)}});
    return box;
  };
  return MenuItem::create(box(kWhite), box(QZSingleButton::kPressed));
}

}  // namespace

bool QZCheckBox::init(std::string_view text, std::string_view fontName, float fontSize, Color textColour,
                      Handler onChange) {
  constexpr float kGap = 5;
  // `menuItemToggled` calls the handler without a check, so a box without one is refused.
  if (!onChange) return false;
  changed_ = std::move(onChange);
  toggle_ = ToggleItem::create({state(false), state(true)}, {this, &QZCheckBox::menuItemToggled});
  Label* label = Label::create(text, fontName, fontSize);
  label->setColor(textColour);

  const Size box = toggle_->getItem(0)->getContentSize(), words = label->getContentSize();
  // A box 20 wide and a text 60 wide give 85.
  const Size whole{box.width + kGap + words.width, std::max(box.height, words.height)};
  for (int i : {0, 1}) {
    MenuItem* state = toggle_->getItem(i);
    state->setContentSize(whole);  // the text reacts to touches, too
    for (Node* image : {state->getNormalImage(), state->getSelectedImage()})
      image->setPositionY((whole.height - box.height) / 2);
  }
  toggle_->setSelectedIndex(0);
  lay(*toggle_, {{label, at(kLeft, box.width + kGap, 0).by(kLeft)}});
  setContentSize(whole);
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  lay(*this, {{toggle_, at(kCentre)}});
  return true;
}

void QZCheckBox::setChecked(bool checked, bool notify) {
  toggle_->setSelectedIndex(checked);
  if (notify) menuItemToggled(nullptr);
}

void QZCheckBox::setVisible(bool visible) {
  Menu::setVisible(visible);
  // Showing the box also enables it, even if it was disabled before.
  setEnabled(visible);
}

void QZCheckBox::menuItemToggled(Object*) { changed_(this, isCheckded() ? CHECKED : UNCHECKED); }
