/*
 * Lets code that knows just the Overlays interface create this toolkit's waiting layers and
 * alerts. The provider at the end hands out one shared ToolkitOverlays. Both kinds of alert report
 * through wanted.answered: 1 for the confirming button, 2 for any other answer.
 */
#include "Classes/app/overlays.h"

#include "Classes/app/events.h"
#include "Classes/app/registry.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/blue_alert_layer.h"
#include "Classes/ui/windows/msg_box.h"

namespace {

/// What the global manager lays over scenes, out of this toolkit.
class ToolkitOverlays : public Overlays {
 public:
  Node* createWaiting(std::string_view event) override { return QZWaitingLayer::create(event); }

  Node* createAlert(const Alert& wanted) override { return wanted.blue ? blueAlert(wanted) : messageBox(wanted); }
  int countMessageBoxes() const override { return QZMsgBox::countOnStage(); }

 private:
  static Node* blueAlert(const Alert& wanted) {
    using Blue = QZBlueAlertLayer;
    const unsigned cancel = wanted.cancel ? Blue::ALERT_CANCEL : 0u,
                   close = wanted.close ? Blue::ALERT_CLOSE_BUTTON : 0u;
    auto* alert = Blue::createWithAlertStyle(Blue::ALERT_CONFIRM | cancel | close, wanted.text);
    // Copies the callback, since the answer comes after this function has returned and wanted may
    // be gone by then.
    ui::onAnswer(*alert, [answered = wanted.answered](int tag) { answered(tag == Blue::kConfirmTag ? 1 : 2); });
    return alert;
  }
  static Node* messageBox(const Alert& wanted) {
    auto* box = wanted.cancel ? QZMsgBox::createWithTextAndOKCancelBtn(wanted.text, nullptr, !wanted.close)
                              : QZMsgBox::createWithTextAndOKBtn(wanted.text, nullptr, !wanted.close);
    ui::onAnswer(*box, [answered = wanted.answered](int tag) {
      if (tag == QZAlertLayer::TAG_CANCEL) events().post(QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE);  // the others, too
      answered(tag == QZAlertLayer::TAG_OK ? 1 : 2);
    });
    return box;
  }
};

// The object is made at the first call, so it doesn't depend on the order in which globals are
// initialised. It is static: callers must not delete it.
const Provider<Overlays> entered([]() -> Overlays* {
  static ToolkitOverlays toolkit;
  return &toolkit;
});

}  // namespace
