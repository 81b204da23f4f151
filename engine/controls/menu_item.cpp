/*
 * Keeps up to three pictures as children of an item and shows the one that fits its enabled and
 * selected flags. Setters change a flag or picture and then call showState, which sets visibility.
 * The label item adds scaling, and the toggle item uses whole items as its states, passing both
 * flags on to them.
 */
#include "engine/controls/menu_item.h"

#include "engine/text/label.h"

namespace engine {
namespace {

constexpr float kPressedGrowth = 1.2f;

}  // namespace

MenuItem::MenuItem() { setAnchorPoint({.5f, .5f}); }

bool MenuItem::init(Node* normal, Node* selected, Handler onTap, Node* disabled) {
  setNormalImage(normal);
  setSelectedImage(selected);
  setDisabledImage(disabled);
  handler_ = std::move(onTap);
  return true;
}

void MenuItem::setNormalImage(Node* image) {
  replace(normal_, image);
  // Without a normal picture the item keeps its size, which ToggleItem relies on.
  if (image) setContentSize(image->getContentSize());
}

void MenuItem::setSelectedImage(Node* image) { replace(selectedImage_, image); }

void MenuItem::setDisabledImage(Node* image) { replace(disabledImage_, image); }

void MenuItem::replace(Ref<Node>& image, Node* by) {
  if (image == by) return;
  // The new node is already in place when the states are searched, so the old one is removed only
  // if no other state uses it. The reference keeps it alive until then.
  const Ref<Node> old = std::exchange(image, by);
  // The same node may be used for several states.
  const auto shows = [&](Node* node) { return node == normal_ || node == selectedImage_ || node == disabledImage_; };
  if (old && !shows(old)) removeChild(old);
  if (by && by->getParent() != this) {
    by->setAnchorPoint({});
    addChild(by);
  }
  showState();
}

void MenuItem::showState() {
  // Disabled wins over selected, but only if it has a picture: a disabled, selected item without
  // one shows the selected picture.
  Node* shown = !enabled_ && disabledImage_ ? disabledImage_ : selected_ && selectedImage_ ? selectedImage_ : normal_;
  for (Node* image : {normal_.get(), selectedImage_.get(), disabledImage_.get()})
    if (image) image->setVisible(image == shown);
}

void MenuItem::activate() { handler_(this); }

void MenuItem::setEnabled(bool enabled) {
  enabled_ = enabled;
  showState();
}

void MenuItem::setSelected(bool selected) {
  selected_ = selected;
  showState();
}

// --- LabelItem

bool LabelItem::init(Label* label, Handler onTap) { return label && MenuItem::init(label, nullptr, std::move(onTap)); }

Label* LabelItem::getLabel() const { return dynamic_cast<Label*>(getNormalImage()); }

void LabelItem::setString(std::string_view text) {
  // A new text changes the label's size, so the item has to take it over again.
  getLabel()->setString(text);
  setContentSize(getLabel()->getContentSize());
}

void LabelItem::setSelected(bool selected) {
  // Scales relative to the current value, so 0.5 becomes 0.6 and then 0.5 again. The comparison
  // stops a repeated call from enlarging it twice.
  if (selected != isSelected()) setScale(selected ? getScale() * kPressedGrowth : getScale() / kPressedGrowth);
  MenuItem::setSelected(selected);
}

// --- ToggleItem

bool ToggleItem::init(const std::vector<MenuItem*>& states, Handler onTap) {
  for (MenuItem* state : states) {
    states_.emplace_back(state);
    state->setAnchorPoint({});
    addChild(state);
  }
  // Takes the size from the first state; the null pictures passed to MenuItem::init below leave it
  // alone.
  setSelectedIndex(0);
  return !states.empty() && MenuItem::init(nullptr, nullptr, std::move(onTap));
}

MenuItem* ToggleItem::getItem(int index) const {
  // A negative index turns into a huge number, so the one comparison rejects it too.
  const auto place = static_cast<size_t>(index);
  return place < states_.size() ? states_[place].get() : nullptr;
}

void ToggleItem::setSelectedIndex(int index) {
  MenuItem* chosen = getItem(index);
  if (!chosen) return;
  index_ = index;
  for (auto& state : states_) state->setVisible(state == chosen);
  setContentSize(chosen->getContentSize());
}

void ToggleItem::activate() {
  // With three states, 2 is followed by (2 + 1) % 3 = 0. The handler runs afterwards and sees the
  // new state.
  setSelectedIndex((index_ + 1) % static_cast<int>(states_.size()));
  MenuItem::activate();
}

void ToggleItem::setEnabled(bool enabled) {
  MenuItem::setEnabled(enabled);
  for (auto& state : states_) state->setEnabled(enabled);
}

void ToggleItem::setSelected(bool selected) {
  MenuItem::setSelected(selected);
  for (auto& state : states_) state->setSelected(selected);
}

}  // namespace engine
