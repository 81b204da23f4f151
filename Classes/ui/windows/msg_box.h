#pragma once
#include "Classes/lib/event.h"
#include "Classes/lib/property.h"
#include "Classes/ui/windows/alert_layer.h"

/// Posted after a tap on a button. The payload is the button.
inline constexpr Event<> QZ_EVENT_UI_MSG_BOX_BTN_CLICKED{"UI_MSG_BOX_BTN_CLICKED"};

/// An alert in front of everything else: no other node gets touches. QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE closes it,
/// and so do Cancel and the close button. After OK, its owner must close it.
class QZMsgBox : public QZAlertLayer {
 public:
  static QZMsgBox* createWithTextAndOKCancelBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                bool hideCloseButton);
  static QZMsgBox* createWithTextAndWhetherNeedBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                   bool hideCloseButton);
  static QZMsgBox* createWithTextAndOKBtn(std::string_view text, QZWndLayerDelegate* delegate, bool hideCloseButton);

  QZ_PROPERTY(bool, getClosable, setClosable, true);
  bool getClosableByEventCommand() const { return closableByEventCommand_; }
  void setClosableByEventCommand(bool closable);
  void close(bool withEffect) override;

  static int countOnStage() { return m_nMsgBoxCount; }

  using QZAlertLayer::init;
  bool init(Size size, std::string_view bgFrameName) override;
  void onEnter() override;
  void onExit() override;

 protected:
  void onCloseButtonTouched(Object* sender) override;
  void onFunctionalBtnTouched(Object* sender) override;

 private:
  void _recieveCloseCommand(Object*) { close(true); }

  bool closableByEventCommand_ = true;
  static inline int m_nMsgBoxCount = 0;
};
