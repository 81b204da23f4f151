/*
 * Draws a plate from two stretchable pictures side by side, each with one label as its child. init
 * stores them and calls adjustCapsuleSize, which computes both widths and then lets
 * relocateCapsulePosition line up the parts and the labels. Both labels are used without a check,
 * so neither may be null.
 */
#include "Classes/ui/frames/capsule_spr.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

bool QZCapsuleSpr::init(Size size, Label* first, Label* second) {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  setContentSize(size);
  capsuleSize_ = size;
  firstLabel_ = first;
  secondLabel_ = second;
  leftPart_ = patch("lab_capsule_l_bg.png");
  rightPart_ = patch("lab_capsule_r_bg.png");
  leftPart_->addChild(first);
  rightPart_->addChild(second);
  addChild(leftPart_);
  addChild(rightPart_);
  adjustCapsuleSize();
  return true;
}

// If both labels have this tag, the first one wins. Without a match the result is null.
Label* QZCapsuleSpr::getLabelByTag(int tag) const {
  return firstLabel_->getTag() == tag    ? firstLabel_.get()
         : secondLabel_->getTag() == tag ? secondLabel_.get()
                                         : nullptr;
}

Label* QZCapsuleSpr::getLabelByIndex(int index) const {
  return index == 0 ? firstLabel_.get() : index == 1 ? secondLabel_.get() : nullptr;
}

void QZCapsuleSpr::adjustCapsuleSize() {
  constexpr float kRoom = 6;
  const auto width = [](const Label& label, const std::optional<Size>& least) {
    return std::max(label.getContentSize().width, least ? least->width : 0) + kRoom;
  };
  // For a total width of 100, needs of 36 and 40 give 36 and 64: the right part takes the rest.
  // Needs of 70 and 40 exceed 100, so each part gets 50, whatever its label needs. If the total is
  // ignored, the parts get 70 and 42.
  float left = width(*firstLabel_, getFirstSizeMin()), right = width(*secondLabel_, getSecondSizeMin());
  if (getIgnoreTotalSize())
    right += 2;
  else if (left + right > capsuleSize_.width)
    left = right = capsuleSize_.width / 2;
  else
    right = capsuleSize_.width - left;
  leftPart_->setPreferredSize({left, capsuleSize_.height});
  rightPart_->setPreferredSize({right, capsuleSize_.height});
  relocateCapsulePosition();
}

// Uses the widths that the parts have now, so it is enough by itself after a change of the
// alignment or the offset.
void QZCapsuleSpr::relocateCapsulePosition() {
  const bool centred = getSecondLabelAlignment() == HorizontalAlignment::center;
  secondLabel_->setHorizontalAlignment(getSecondLabelAlignment());
  lay(*this, {{leftPart_, at(0, 0).by(kBottomLeft)},
              {rightPart_, at(leftPart_->getPreferredSize().width, 0).by(kBottomLeft)}});
  lay(*leftPart_, {{firstLabel_, at(kCentre)}});
  const Point offset = getRightLabelOffset();
  // The offset only counts for a label that isn't centred: {3, 0} puts its left end 13 from the
  // edge of the right part.
  lay(*rightPart_, {{secondLabel_, centred ? at(kCentre).by(kCentre) : at(kLeft, 10 + offset.x, offset.y).by(kLeft)}});
}

void QZCapsuleSpr::setIsActive(bool active) {
  for (auto& part : {leftPart_, rightPart_}) part->setColor(active ? QZSingleButton::kPressed : kWhite);
}
