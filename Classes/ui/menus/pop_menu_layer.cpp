/*
 * Lets rows of buttons fly out of one menu button and back. init splits the list of pictures into
 * rows, and addRow fixes the target and flight time of each button in advance. pop and shrink
 * start the animations and block each other through animating_; _popped and _shrinked, called by a
 * timed action, complete the change of state. The delegate hears of both the start and the end.
 * Buttons react to touches only between _popped and the next shrink, and only while the menu is
 * enabled.
 */
#include "Classes/ui/menus/pop_menu_layer.h"

#include <algorithm>

#include "Classes/ui/effects/focused_mask_layer.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr int kMenuButtonTag = 1001, kTouchPriority = -129;
constexpr float kStagger = .05f;  // delay between two buttons, in seconds

}  // namespace

bool QZPopMenuLayer::init(unsigned directions, const std::vector<std::string>& pictures, std::string_view menuBtnImg,
                          QZPopMenuDelegate* delegate) {
  setDelegate(delegate);
  setTouchPriority(kTouchPriority - 1);  // asked before the buttons, to see all touches
  setTouchEnabled(true);
  mask_ = QZFocusedMaskLayer::createWithMaskOpacity(200);
  mask_->setVisible(false);
  menuButton_ = QZSingleButton::createWithDarkenSelectedEffect(kMenuButtonTag, picture(menuBtnImg), nullptr,
                                                               {this, &QZPopMenuLayer::_popBtnTouched});
  menuButton_->setTouchPriority(kTouchPriority);
  // The mask lies beneath the function buttons and the menu button above them, so they come out
  // from under it.
  lay(*this, {{mask_, at(0, 0), kNoTag, -1}, {menuButton_, at(0, 0), kNoTag, 1}});

  // From here on this iterator hides the function at(), so calls of lay that need it belong above.
  auto at = pictures.begin();
  bool any = false;
  for (POP_DIRECTION direction : {POP_LEFT, POP_RIGHT, POP_UP, POP_DOWN}) {
    if (!(directions & direction)) continue;
    any = true;
    // With {a, b, END, c, END} and the directions left and up, a and b fly left and c flies up. If
    // an end mark is missing, this row takes the rest and later directions get empty rows.
    const auto end = std::find(at, pictures.end(), END_OF_BTN_FILES_NAME);
    addRow(direction, {at, end});
    at = end == pictures.end() ? end : end + 1;
  }
  return any;
}

void QZPopMenuLayer::addRow(POP_DIRECTION direction, const std::vector<std::string>& pictures) {
  constexpr float kGap = 5;
  Size largest;
  const size_t first = entries_.size();
  for (const std::string& name : pictures) {
    // Counts on across the rows, so a tag is at first also the index in entries_. Callers may
    // change it later.
    const int tag = static_cast<int>(entries_.size());
    auto* button = QZSingleButton::createWithDarkenSelectedEffect(tag, picture(name), nullptr,
                                                                  {this, &QZPopMenuLayer::_funBtnTouched});
    button->setTouchPriority(kTouchPriority);
    // Stays disabled until _popped, so that a button hidden under the menu button takes no touch.
    button->setEnabled(false);
    button->setVisible(false);
    Node* caption = picture(name.substr(0, name.find('.')) + "_text.png");
    caption->setOpacity(0);
    addChild(button);
    addChild(caption);
    entries_.push_back({button, caption, direction, {}, 0});
    const Size size = button->getBtnContentSize();
    // One step fits the largest button of the row, so buttons of different sizes don't overlap.
    largest = {std::max(largest.width, size.width), std::max(largest.height, size.height)};
  }
  // The first button moves furthest.
  const Point step = direction == POP_LEFT    ? Point{-largest.width - kGap, 0}
                     : direction == POP_RIGHT ? Point{largest.width + kGap, 0}
                     : direction == POP_UP    ? Point{0, largest.height + kGap}
                                              : Point{0, -largest.height - kGap};
  // In a row of three, the buttons travel 3, 2 and 1 steps in 0.15, 0.10 and 0.05 seconds, so all
  // have the same speed.
  for (size_t i = first; i < entries_.size(); ++i) {
    const auto steps = static_cast<float>(entries_.size() - i);
    entries_[i].target = step * steps;
    entries_[i].flight = kStagger * steps;
  }
}

void QZPopMenuLayer::pop() {
  // Also ignores calls while the menu is still closing.
  if (popped_ || animating_) return;
  animating_ = true;
  POP_DIRECTION row{};
  float delay = 0;
  for (const Entry& entry : entries_) {
    // The delay restarts with each row. In a row of three it is 0, 0.05 and 0.10 seconds, which
    // together with the flight times lets all three land at 0.15. No direction is 0, so the first
    // entry counts as the start of a row.
    delay = entry.direction == row ? delay + kStagger : 0;
    row = entry.direction;
    entry.button->setVisible(true);
    entry.button->stopAllActions();
    entry.button->runAction(
        act::sequence({act::wait(delay), act::moveTo(entry.flight, entry.target)->ease(ease::sineIn())}));
    MenuItem* shown = entry.button->getCore();
    shown->stopAllActions();
    // An earlier bounce may have been stopped halfway and left another scale.
    shown->setScale(1);
    shown->runAction(act::sequence(
        {act::wait(2 * delay + entry.flight), act::scaleTo(0, .7f), act::scaleTo(.6f, 1)->ease(ease::elasticOut())}));
    entry.caption->setPosition(entry.target - Point{0, 16});
    entry.caption->stopAllActions();
    entry.caption->runAction(act::sequence({act::wait(delay + entry.flight), act::fadeIn(.01f)}));
  }
  if (maskBack_) {
    // Moves the mask to the origin of the stage, wherever the menu itself stands.
    mask_->setPosition(toLocal({}));
    mask_->setVisible(true);
    mask_->stopAllActions();
    mask_->runAction(act::fadeIn(.5f));
  }
  if (QZPopMenuDelegate* delegate = getDelegate()) delegate->menuStartPoping(this);
  // Doesn't wait for the flights: the menu counts as open, and can be closed again, while its
  // buttons are still moving.
  runAction(act::sequence({act::wait(0), act::call({this, &QZPopMenuLayer::_popped})}));
}

void QZPopMenuLayer::_popped() {
  animating_ = false;
  popped_ = true;
  // Uses the stored value, since setEnabled may have been called while the menu was closed.
  for (const Entry& entry : entries_) entry.button->setEnabled(enabled_);
  if (QZPopMenuDelegate* delegate = getDelegate()) delegate->menuPoped(this);
}

void QZPopMenuLayer::shrink() {
  if (!popped_ || animating_) return;
  animating_ = true;
  float longest = 0;
  for (const Entry& entry : entries_) {
    entry.button->setEnabled(false);
    // A button may still be flying out; it then returns from where it is.
    entry.button->stopAllActions();
    entry.button->runAction(act::moveTo(entry.flight, {})->ease(ease::sineIn()));
    entry.caption->stopAllActions();
    entry.caption->runAction(act::fadeTo(.05f, 0));
    // There are no delays on the way back, so the longest flight decides when _shrinked may hide
    // the buttons.
    longest = std::max(longest, entry.flight);
  }
  if (maskBack_) {
    mask_->stopAllActions();
    // Hidden only after the fade, which would otherwise not be seen.
    mask_->runAction(act::sequence({act::fadeTo(.5f, 0), act::hide()}));
  }
  if (QZPopMenuDelegate* delegate = getDelegate()) delegate->menuStartShrinking(this);
  runAction(act::sequence({act::wait(longest), act::call({this, &QZPopMenuLayer::_shrinked})}));
}

void QZPopMenuLayer::_shrinked() {
  animating_ = popped_ = false;
  for (const Entry& entry : entries_) entry.button->setVisible(false);
  if (QZPopMenuDelegate* delegate = getDelegate()) delegate->menuShrinked(this);
}

void QZPopMenuLayer::setEnabled(bool enabled) {
  enabled_ = enabled;
  menuButton_->setEnabled(enabled);
  // In a closed menu the function buttons stay disabled, and _popped applies the new value later.
  if (popped_)
    for (const Entry& entry : entries_) entry.button->setEnabled(enabled);
}

void QZPopMenuLayer::_funBtnTouched(Object* item) {
  // Reads the tag at the time of the touch, so the delegate gets a tag that was set after
  // creation.
  if (QZPopMenuDelegate* delegate = getDelegate())
    delegate->functionButtonTouched(this, dynamic_cast<Node*>(item)->getTag());
}

/// Returns false, so that the touch also reaches what lies below.
bool QZPopMenuLayer::touchBegan(Touch* touch) {
  const auto isOn = [&](const Entry& entry) {
    // Tests the final area, so a tap where a button is about to land doesn't close the menu.
    return getButtonTarget(entry.button->getTag()).contains(touch->getLocation());
  };
  // The menu button is left out because its own callback already closes the menu.
  const bool beside = !touch->isOn(*menuButton_->getCore()) && std::none_of(entries_.begin(), entries_.end(), isOn);
  if (popped_ && enabled_ && beside) shrink();
  return false;
}

std::vector<QZSingleButton*> QZPopMenuLayer::getAllButtons() const {
  std::vector<QZSingleButton*> all;
  for (const Entry& entry : entries_) all.push_back(entry.button);
  return all;
}

std::vector<QZSingleButton*> QZPopMenuLayer::getBtnArrayOnDir(POP_DIRECTION direction) const {
  std::vector<QZSingleButton*> row;
  for (const Entry& entry : entries_)
    if (entry.direction == direction) row.push_back(entry.button);
  return row;
}

QZSingleButton* QZPopMenuLayer::getButtonByTag(int tag) const {
  // If several buttons share a tag, the first one is returned.
  for (const Entry& entry : entries_)
    if (entry.button->getTag() == tag) return entry.button;
  return nullptr;
}

Point QZPopMenuLayer::getBtnPosInWorld(int tag) const {
  const QZSingleButton* button = getButtonByTag(tag);
  return button ? button->getCore()->toWorld({}) : Point{};
}

Rect QZPopMenuLayer::getButtonTarget(int tag) const {
  for (const Entry& entry : entries_)
    if (entry.button->getTag() == tag) {
      constexpr float kBelow = 5;  // the caption reaches this far below the button
      const Size size = entry.button->getBtnContentSize();
      // The target is the button's centre: for a button of 60 by 60 at (100, 200) on the stage,
      // the area starts at (70, 165) and is 60 by 65.
      return {toWorld(entry.target) - Point{size.width / 2, size.height / 2 + kBelow},
              {size.width, size.height + kBelow}};
    }
  return {};
}
