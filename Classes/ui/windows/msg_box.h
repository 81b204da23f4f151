#pragma once
#include "Classes/lib/event.h"
#include "Classes/lib/property.h"
#include "Classes/ui/windows/alert_layer.h"

/// Posted with the button that was tapped.
inline constexpr Event<> QZ_EVENT_UI_MSG_BOX_BTN_CLICKED{"UI_MSG_BOX_BTN_CLICKED"};

/// An alert that comes before everything: only it is asked for touches, and whoever posts
/// QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE closes it. Cancel and the round button close it, too; after OK its owner does.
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
