/*
 * Builds modal alerts and runs them from opening to removal. The predefined factories hand a text
 * and a table of buttons to initWithText, which has init make the mask, the background and the
 * rim, and then placeText fits the window to the text. Once rows are added, doLayout takes over
 * the sizing. Taps on the lower buttons go to the delegate, if there is one, and closing ends in
 * _alertClosed, which tells the delegate before it removes the alert. The flags closing_ and
 * closeImmediately_ link these steps, and onEnter resets them for the next showing.
 */
#include "Classes/ui/windows/alert_layer.h"

#include <algorithm>

#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/effects/focused_mask_layer.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/text/utf8.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

namespace {

constexpr int kTouchPriority = -127;
// In seconds. The fades and the wait before _alertClosed share it, so that the alert is removed
// just when it has faded.
constexpr float kClosing = .2f;
// The size that text alerts start with. placeText makes them higher, but not lower than this.
constexpr Size kTextWindow{300, 150};

/// Calls a function for all descendants that have a colour and an opacity.
void forEachShown(Node& node, const std::function<void(Node&)>& call) {
  // The node itself is left out, so callers treat it separately. Children without a colour are
  // skipped, but their own children are still visited.
  for (const auto& child : node.getChildren()) {
    if (child->hasColor()) call(*child);
    forEachShown(*child, call);
  }
}

/// Returns the smallest box that contains both, or `b` if `a` is empty.
Rect around(const Rect& a, const Rect& b) {
  // Without this, a box that starts as an empty Rect at the origin would stretch every result to
  // (0, 0).
  if (a.size == Size()) return b;
  // For example, (10, 10) sized 20 x 20 and (40, 0) sized 10 x 10 give (10, 0) sized 40 x 30.
  const float x = std::min(a.minX(), b.minX()), y = std::min(a.minY(), b.minY());
  return {x, y, std::max(a.maxX(), b.maxX()) - x, std::max(a.maxY(), b.maxY()) - y};
}

}  // namespace

// --- Predefined alerts

const QZAlertLayer::Choice QZAlertLayer::kOKCancel[] = {
    {TAG_OK, "btn_common_green_s.png", "btn_text_confirm.png", 40},
    {TAG_CANCEL, "btn_common_orange_s.png", "btn_text_cancel.png", -40}};
// The tags are those of kOKCancel, so a delegate can handle both kinds of question in the same
// way.
const QZAlertLayer::Choice QZAlertLayer::kWhetherNeed[] = {
    {TAG_OK, "btn_common_green_s.png", "btn_text_need.png", 40},
    {TAG_CANCEL, "btn_common_orange_s.png", "btn_text_needless.png", -40}};

QZAlertLayer* QZAlertLayer::createWithText(std::string_view text, Point textOffset, std::span<const Choice> choices,
                                           QZWndLayerDelegate* delegate, bool hideCloseButton) {
  return makeWith<QZAlertLayer>(
      [&](auto& alert) { return alert.initWithText(text, textOffset, choices, delegate, hideCloseButton); });
}

QZAlertLayer* QZAlertLayer::createWithTextAndConfirmBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                        bool hideCloseButton) {
  static constexpr Choice kConfirm[] = {{TAG_OK, "btn_common_green_m.png", "btn_text_confirm.png", 0}};
  return createWithText(text, {0, 20}, kConfirm, delegate, hideCloseButton);
}

QZAlertLayer* QZAlertLayer::createWithTextAndBindBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                     bool hideCloseButton) {
  static constexpr Choice kBind[] = {{TAG_OK, "btn_common_green_m.png", "btn_bind_immediately.png", 0}};
  return createWithText(text, {0, 20}, kBind, delegate, hideCloseButton);
}

QZAlertLayer* QZAlertLayer::createWithTextAndOKCancelBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                         bool hideCloseButton) {
  return createWithText(text, {0, 20}, kOKCancel, delegate, hideCloseButton);
}

QZAlertLayer* QZAlertLayer::createWithTextAndWhetherNeedBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                            bool hideCloseButton) {
  return createWithText(text, {2, 20}, kWhetherNeed, delegate, hideCloseButton);
}

QZAlertLayer* QZAlertLayer::createWithTextAndCountDownAndOkCancelBtn(std::string_view text,
                                                                     QZWndLayerDelegate* delegate,
                                                                     bool hideCloseButton) {
  // The grey and the green button share the offset 40, so they cover each other and just one may
  // be visible at a time. Neither has TAG_OK, hence setConfirmButtonPositionOffset does not move
  // them.
  static constexpr Choice kCountDown[] = {
      {TAG_COUNT_DOWN_GREY, "btn_common_mono.png", "btn_text_confirm.png", 40},
      {TAG_COUNT_DOWN_OK, "btn_common_green_s.png", "btn_text_confirm.png", 40},
      {TAG_COUNT_DOWN_CANCEL, "btn_common_orange_s.png", "btn_text_cancel.png", -40}};
  constexpr Point textOffset{2, 30};
  QZAlertLayer* alert = createWithText(text, textOffset, kCountDown, delegate, hideCloseButton);
  Node& background = *alert->background_;
  static_cast<QZSingleButton*>(background.getChildByTag(TAG_COUNT_DOWN_GREY))->setGray(true);
  background.getChildByTag(TAG_COUNT_DOWN_OK)->setVisible(false);
  lay(background, {{ui::text("( 5 秒后可删除。)", {12}), at(kBottom, 0, 80), TAG_COUNT_DOWN_NOTE}});
  // initWithText has placed the text already, but without the note. Now that the note exists,
  // placeText finds it by its tag and keeps 90 instead of 70 free below the text.
  alert->placeText(textOffset);
  return alert;
}

bool QZAlertLayer::initWithText(std::string_view text, Point textOffset, std::span<const Choice> choices,
                                QZWndLayerDelegate* delegate, bool hideCloseButton) {
  if (!init(kTextWindow, {})) return false;
  setDelegate(delegate);
  setCloseButtonVisible(!hideCloseButton);
  constexpr size_t kMaxSigns = 300;  // hardly any more fit, even at the smallest font size
  // The width is 240 in a window of 300, which leaves 30 on either side.
  const TextLook look{.size = 18, .color = {133, 100, 77}, .width = .8f * background_->getContentSize().width};
  // The centre is only a first position. placeText needs the label as a child with TAG_TEXT, and
  // then moves it.
  lay(*background_, {{ui::text(shortened(text, kMaxSigns), look), at(kCentre), TAG_TEXT}});
  placeText(textOffset);
  for (const Choice& choice : choices)
    lay(*background_,
        {{button(choice.tag, choice.frame, choice.title, {this, &QZAlertLayer::onFunctionalBtnTouched}, {0, 3}),
          at(kBottom, choice.x, 50)}});
  return true;
}

// --- The window

bool QZAlertLayer::init(Size size, std::string_view bgFrameName) {
  if (!QZSelfControlResourcesLayer::init()) return false;
  setTouchPriority(kTouchPriority);
  setTouchEnabled(true);
  director().touches().setModal(this, true);

  mask_ = QZFocusedMaskLayer::createWithMaskOpacity(200);
  // The mask stays invisible until onEnter shows it.
  mask_->setOpacity(0);
  background_ = patch(bgFrameName.empty() ? "frm_board_bg_sec.png" : bgFrameName, size, {16, 16});
  lay(*this, {{mask_, at(0, 0), TAG_MASK}, {background_, at(kCentre), TAG_BACKGROUND, 1}});

  // The button is kept in rim_ with the corners, since the places of all of them depend on the
  // window's size and resize must set them again.
  closeButton_ = closeButton(TAG_CLOSE, {this, &QZAlertLayer::onCloseButtonTouched});
  rim_ = corners("frm_corner_common.png", 25, 25, TAG_FIRST_CORNER);
  rim_.push_back({closeButton_, at(kTopRight, -12, -20)});
  lay(*background_, rim_);
  return true;
}

void QZAlertLayer::resize(Size size) {
  // Only the rim follows the new size. Whoever resizes the window has to place the text and the
  // rows, as placeText and doLayout do.
  background_->setPreferredSize(size);
  lay(*background_, rim_);
}

void QZAlertLayer::setMaskOpacity(uint8_t opacity) { mask_->setMaskOpacity(opacity); }

void QZAlertLayer::setBgFocusMaskEnable(bool enabled) { mask_->setFocuseEnable(enabled); }

void QZAlertLayer::setEnabled(bool enabled) {
  // Each callback gets the new state even if it has not changed. onEnter enables the rows this
  // way, and closing disables them.
  rest(!enabled);
  const auto callbacks = linearCallbacks_;  // a copy, since a callback may change the list
  for (const auto& [row, enable] : callbacks) enable(enabled);
}

void QZAlertLayer::setConfirmButtonPositionOffset(Point offset) {
  // The offset is added to the current position, so repeated calls add up. Alerts without a TAG_OK
  // button stay as they are.
  if (Node* button = background_->getChildByTag(TAG_OK)) button->setPosition(button->getPosition() + offset);
}

// Null for alerts that were made without a text.
Label* QZAlertLayer::findText() const { return dynamic_cast<Label*>(background_->getChildByTag(TAG_TEXT)); }

void QZAlertLayer::setTextFontSize(float size) {
  Label* label = findText();
  if (!label) return;
  label->setFontSize(size);
  // With rows, placeText would size the window for the text alone and leave no room for them, so
  // doLayout has to do it.
  linearContainer_ ? doLayout() : placeText({0, 20});
}

/// Places the text at an offset from the window's centre. A long text makes the window higher and its letters smaller.
void QZAlertLayer::placeText(Point offset) {
  // The window's height is made up of the part below the text, the text, and kAbove. Up to 290 in
  // all, this leaves 190 for the text, or 170 with a note. The text must exist, as it is used
  // without a check.
  constexpr float kAbove = 30, kHighest = 290, kSmallest = 10;
  const float below = background_->getChildByTag(TAG_COUNT_DOWN_NOTE) ? 90 : 70;
  Label& label = *findText();
  // The label is measured again after each step, because smaller letters also change the line
  // breaks. If size 10 is still too high, shrinkTo gets the height that is left.
  while (below + label.getContentSize().height + kAbove > kHighest && label.getFontSize() > kSmallest)
    label.setFontSize(label.getFontSize() - 1);
  const Size size = label.getContentSize();
  const float height = std::min(size.height, kHighest - below - kAbove);
  shrinkTo(label, size.width, height);
  // A text 100 high gives a window of 70 + 100 + 30 = 200 with the text's centre at 120. One 40
  // high would need only 140, so the window stays at 150 and an offset of 20 puts the centre at 75
  // + 20 = 95.
  resize({background_->getContentSize().width, std::max(kTextWindow.height, below + height + kAbove)});
  lay(*background_, {{&label, at(kBottom, offset.x, std::max(kTextWindow.height / 2 + offset.y, below + height / 2))}});
}

// --- Opening and closing

void QZAlertLayer::onEnter() {
  QZSelfControlResourcesLayer::onEnter();
  setEnabled(true);
  background_->setOpacity(255);
  // Closing has faded these nodes to 0, one by one. An alert that is shown a second time would
  // otherwise stay invisible.
  forEachShown(*background_, [](Node& node) { node.setOpacity(255); });
  springOpen(*background_);
  mask_->setOpacity(255);
  closeImmediately_ = closing_ = false;
}

void QZAlertLayer::onExit() {
  QZSelfControlResourcesLayer::onExit();
  // If the alert leaves the stage during the closing animation, it must not come back half faded
  // when its board is shown again.
  if (closing_) removeFromParent();
}

void QZAlertLayer::close(bool withEffect) {
  // The flag is read by onCloseButtonTouched, which cannot take it as a parameter since it is also
  // the close button's callback.
  closeImmediately_ = !withEffect;
  onCloseButtonTouched(nullptr);
}

void QZAlertLayer::onCloseButtonTouched(Object*) {
  // This comes first, so that the rows are told before the animation starts, and also if there is
  // none.
  setEnabled(false);
  closing_ = true;
  if (closeImmediately_) return _alertClosed();
  mask_->runAction(act::fadeOut(kClosing));
  background_->runAction(act::fadeOut(kClosing));
  forEachShown(*background_, [](Node& node) { node.runAction(act::fadeOut(kClosing)); });
  shrinkAway(*background_);
  // The alert itself waits, as the fades run on other nodes. The delegate therefore hears of the
  // closing after kClosing and not at the tap.
  runAction(act::sequence({act::wait(kClosing), act::call({this, &QZAlertLayer::_alertClosed})}));
}

void QZAlertLayer::_alertClosed() {
  // The delegate may drop the last other reference to the alert, which is still needed for
  // removeFromParent.
  const Ref<Node> alive(this);
  if (delegate_) delegate_->onComponentTouchedByTag(this, TAG_CLOSE);
  removeFromParent();
}

void QZAlertLayer::onFunctionalBtnTouched(Object* sender) {
  if (!delegate_) {
    // Nobody would react to the tap, and a player without a usable close button could not leave
    // the modal alert. If the close button works, the tap does nothing.
    if (!closeButton_->isVisible() || !closeButton_->isEnabled()) close(true);
    return;
  }
  auto* button = dynamic_cast<Node*>(sender);
  delegate_->onComponentTouched(this, button);
  // The delegate is checked again because it is held weakly and the first call may have removed
  // it. The alert stays open here: closing it is up to the delegate.
  if (delegate_) delegate_->onComponentTouchedByTag(this, button ? button->getTag() : 0);
}

void QZAlertLayer::setEffectShowForLayerChildren(Node& node) {
  for (const auto& child : node.getChildren()) {
    // Every descendant becomes opaque, but only layers spring open.
    child->setOpacity(255);
    if (dynamic_cast<Layer*>(child.get())) springOpen(*child);
    setEffectShowForLayerChildren(*child);
  }
}

void QZAlertLayer::setEffectDisappearForLayerChildren(Node& node) {
  for (const auto& child : node.getChildren()) {
    // Other nodes get no action of their own, but layers inside them are still found.
    if (dynamic_cast<Layer*>(child.get())) {
      child->runAction(act::fadeOut(kClosing));
      shrinkAway(*child);
    }
    setEffectDisappearForLayerChildren(*child);
  }
}

// --- Rows below the text

void QZAlertLayer::addLinearSubview(Node* row, Callback<bool> enable) {
  if (!linearContainer_) {
    linearContainer_ = Node::create();
    // Lets the rows fade along with their container.
    linearContainer_->setCascadeOpacityEnabled(true);
    linearContainer_->setTag(TAG_LINEAR_CONTAINER);
    addChildToBg(linearContainer_);
  }
  linearContainer_->addChild(row);
  // The entry holds the row too, so a callback never outlives it. It is not called now but at the
  // next setEnabled, for instance in onEnter.
  if (enable) linearCallbacks_.emplace_back(row, std::move(enable));
  doLayout();
}

Node* QZAlertLayer::getLinearSubviewByTag(int tag) const {
  return linearContainer_ ? linearContainer_->getChildByTag(tag) : nullptr;
}

void QZAlertLayer::removeLinearSubviewByTag(int tag) {
  // Holds the row while its entry and its place in the container, both of which own it, are given
  // up.
  const Ref<Node> row = getLinearSubviewByTag(tag);
  if (!row) return;
  std::erase_if(linearCallbacks_, [&](const auto& entry) { return entry.first == row; });
  row->removeFromParent();
  // The remaining rows close up, but the window keeps its size, since doLayout never makes it
  // smaller.
  doLayout();
}

/// Places the rows below each other, centred, and returns their size.
static Size stack(Node& rows) {
  Size block;
  // The block is as wide as the widest row and as high as all rows together. Both must be known
  // before any row can be centred.
  for (const auto& row : rows.getChildren()) {
    block.width = std::max(block.width, row->getContentSize().width);
    block.height += row->getContentSize().height;
  }
  rows.setContentSize(block);
  float y = 0;
  const auto& stack = rows.getChildren();
  // y grows upwards, so the last row is placed first, at the bottom, and the first one ends up on
  // top.
  for (auto row = stack.rbegin(); row != stack.rend(); ++row) {
    const Size size = (*row)->getContentSize();
    // A position refers to the anchor, unless the node ignores it. A row of 100 x 20 with its
    // anchor in the middle, at the bottom of a block 200 wide, goes to (50 + 50, 10 + 0).
    const Point anchor = (*row)->isAnchorIgnoredForPosition() ? Point{} : (*row)->getAnchorPointInPoints();
    (*row)->setPosition(anchor.x + (block.width - size.width) / 2, anchor.y + y);
    y += size.height;
  }
  return block;
}

/// Makes the window large enough for the text, the rows and the buttons below them.
void QZAlertLayer::doLayout() {
  constexpr float kRoomForButtons = 80;
  const Size block = linearContainer_ ? stack(*linearContainer_) : Size{};
  std::vector<Label*> labels;
  // All labels directly on the background count as text, including the note of a countdown, and
  // move together.
  for (const auto& child : background_->getChildren())
    if (auto* label = dynamic_cast<Label*>(child.get())) labels.push_back(label);
  const auto textBox = [&] {
    Rect box;
    for (Label* label : labels) box = around(box, label->getBoundingBox());
    return box;
  };

  const Size old = background_->getContentSize();
  const Rect text = textBox();
  // The distance from the text to the upper edge is measured before the change, and is kept.
  const float gap = block.height > 0 ? 5 : 0, topMargin = old.height - text.maxY();
  // Take a window of 300 x 150, a text of 240 x 30 with its upper edge at 110, and rows of 260 x
  // 50. The width becomes 1.2 * 260 = 312 and the height 40 + 30 + 5 + 50 + 80 = 205.
  const Size size{std::max({old.width, 1.2f * text.size.width, 1.2f * block.width}),
                  std::max(old.height, topMargin + text.size.height + gap + block.height + kRoomForButtons)};
  const Point growth{(size.width - old.width) / 2, size.height - old.height};
  // Labels keep their distance from the top, so they rise by the whole growth: by 55 in the
  // example, and 6 to the right.
  for (Label* label : labels) label->setPosition(label->getPosition() + growth);
  // Buttons keep their distance from the bottom and only move sideways. The close button is moved
  // too, but resize then places it from rim_.
  for (const auto& child : background_->getChildren())
    if (dynamic_cast<QZSingleButton*>(child.get())) child->setPosition(child->getPosition() + Point{growth.x, 0});
  // The text box is computed again because the labels have moved. In the example, the rows start
  // at 135 - 50 - 5 = 80, right above the room for the buttons.
  if (linearContainer_)
    linearContainer_->setPosition((size.width - block.width) / 2, textBox().minY() - block.height - gap);
  resize(size);
}
