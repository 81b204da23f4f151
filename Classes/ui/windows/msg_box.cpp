/*
 * Creates message boxes and decides what a tap or a close command does to them. Taps are reported
 * to the delegate and then posted as an event, and Cancel and the close button also close the box.
 * While a box is on stage it is counted and, if allowed, listens for the close command.
 */
#include "Classes/ui/windows/msg_box.h"

#include "Classes/lib/game_events.h"

QZMsgBox* QZMsgBox::createWithTextAndOKCancelBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                 bool hideCloseButton) {
  return makeWith<QZMsgBox>([&](auto& box) {
    return box.initWithText(text, {0, 20}, kOKCancel, delegate, hideCloseButton);
  });
}

QZMsgBox* QZMsgBox::createWithTextAndWhetherNeedBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                    bool hideCloseButton) {
  return makeWith<QZMsgBox>([&](auto& box) {
    return box.initWithText(text, {2, 20}, kWhetherNeed, delegate, hideCloseButton);
  });
}

QZMsgBox* QZMsgBox::createWithTextAndOKBtn(std::string_view text, QZWndLayerDelegate* delegate, bool hideCloseButton) {
  QZMsgBox* box = createWithTextAndOKCancelBtn(text, delegate, hideCloseButton);
  // The cancel button is only hidden, so the layout stays that of two buttons and OK has to be
  // shifted.
  box->getBackground()->getChildByTag(TAG_CANCEL)->setVisible(false);
  box->setConfirmButtonPositionOffset({-40, 0});  // moves it to the centre
  return box;
}

bool QZMsgBox::init(Size size, std::string_view bgFrameName) {
  if (!QZAlertLayer::init(size, bgFrameName)) return false;
  setTouchPriority(-30000);
  return true;
}

void QZMsgBox::setClosableByEventCommand(bool closable) {
  closableByEventCommand_ = closable;
  // The box observes the command only while it is on stage. Before that, the call just stores the
  // flag, and onEnter applies it.
  if (!isRunning() || !closable)
    forget(this, QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE);
  else
    observe(this, QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE, &QZMsgBox::_recieveCloseCommand);
}

void QZMsgBox::onEnter() {
  // The base class must enter first, because the setter below checks isRunning before it registers
  // the observer.
  QZAlertLayer::onEnter();
  ++m_nMsgBoxCount;
  setClosableByEventCommand(closableByEventCommand_);
}

void QZMsgBox::onExit() {
  --m_nMsgBoxCount;
  events().forget(this);
  QZAlertLayer::onExit();
}

void QZMsgBox::close(bool withEffect) {
  // While closable is false, this also ignores Cancel, the close button and the close command.
  if (getClosable()) QZAlertLayer::close(withEffect);
}

void QZMsgBox::onCloseButtonTouched(Object* sender) {
  // A real tap takes the common path, so the delegate hears of the close button too. A null sender
  // goes straight to the base class.
  if (sender)
    onFunctionalBtnTouched(sender);
  else
    QZAlertLayer::onCloseButtonTouched(nullptr);
}

void QZMsgBox::onFunctionalBtnTouched(Object* sender) {
  // The sender is a child of the button, and the tag belongs to the parent.
  auto* button = dynamic_cast<Node*>(sender)->getParent();
  const int tag = button->getTag();
  if (QZWndLayerDelegate* owner = getDelegate()) owner->onComponentTouched(this, button);
  // Fetches the delegate again, because the first callback may have cleared or destroyed it.
  if (QZWndLayerDelegate* owner = getDelegate()) owner->onComponentTouchedByTag(this, tag);
  post(QZ_EVENT_UI_MSG_BOX_BTN_CLICKED, button);
  if (tag == TAG_CLOSE || tag == TAG_CANCEL) close(true);
}
