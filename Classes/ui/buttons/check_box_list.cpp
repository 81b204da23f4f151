/*
 * Builds a group of radio buttons and moves one mark between them. Each update discards the old
 * buttons and creates new ones whose tags are the ids of the map. A tap and selectCheckBox both
 * end in selectBoxTouched, which places the mark and then tells the delegate. The chosen id isn't
 * stored here: only the position of the mark shows it.
 */
#include "Classes/ui/buttons/check_box_list.h"

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/shields/shield_layer.h"

using namespace ui;

namespace {

constexpr float kHeight = 13.5f, kGap = 5;
constexpr Point kMarkOffset{2.75f, -4};  // measured from the left end of a choice

}  // namespace

bool QZCheckBoxList::init(const Options& options, CHECKBOX_LIST_TYPE type) {
  listType_ = type;
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  updateCheckBoxList(options);
  return true;
}

void QZCheckBoxList::updateCheckBoxList(const Options& options) {
  const Point marked = marker_ ? marker_->getPosition() : Point{};
  removeAllChildren();
  buttons_.clear();
  marker_ = nullptr;

  const bool column = listType_ == CHECKBOX_LIST_TYPE_VERTICAL;
  // A column is filled from the top down and ends at y = 0. With three choices it starts at 18.5 *
  // 2 = 37, followed by 18.5 and 0.
  Point cursor{0, column ? (kHeight + kGap) * static_cast<float>(options.size() - 1) : 0};
  const Point first = cursor + kMarkOffset;
  for (const auto& [id, words] : options) {
    Label* label = text(words, {12});
    QZSprite* circle = picture("img_select_bg.png");
    const Size size{label->getContentSize().width + 16, kHeight};
    Node* choice = Node::create();
    choice->setContentSize(size);
    lay(*choice, {{circle, at(0, 0).by(kBottomLeft)}, {label, at(kLeft, 16, 0).by(kLeft)}});
    auto* button = QZSingleButton::create(id, choice, nullptr, nullptr, {this, &QZCheckBoxList::selectBoxTouched});
    lay(*this, {{button, at(cursor.x + size.width / 2, cursor.y)}});
    buttons_.emplace_back(button);
    cursor += column ? Point{0, -kHeight - kGap} : Point{size.width + kGap, 0};
  }
  if (options.empty()) return;
  marker_ = picture("img_select_option.png");
  marker_->setAnchorPoint(kBottomLeft);
  // Without an earlier mark, `marked` is zero and the first choice gets the mark. No choice has
  // its mark at zero, because x is at least 2.75.
  marker_->setPosition(marked == Point{} ? first : marked);
  addChild(marker_);
}

void QZCheckBoxList::selectCheckBox(int index) {
  if (index >= 0 && index < static_cast<int>(buttons_.size())) selectBoxTouched(buttons_[static_cast<size_t>(index)]);
}

void QZCheckBoxList::addUnshieldRegion(QZShieldLayer* shield) {
  for (const auto& button : buttons_) shield->addUnshieldRegion(button->buttonBox(), button);
}

void QZCheckBoxList::selectBoxTouched(Object* sender) {
  // The sender is the button itself after selectCheckBox, but the button's item after a tap. Both
  // carry the same tag.
  const int id = dynamic_cast<Node*>(sender)->getTag();
  for (const auto& button : buttons_)
    if (button->getTag() == id) {
      // The button's x is the middle of its choice, so half the width leads back to the left end,
      // where kMarkOffset starts.
      marker_->setPosition(button->getPosition() - Point{button->getBtnContentSize().width / 2, 0} + kMarkOffset);
    }
  if (QZCheckBoxListDelegate* owner = getDelegate()) owner->selectBoxTouched(sender);
}
