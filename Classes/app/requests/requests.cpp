/*
 * Marks parts of the saved game as changed when game events arrive, starts requested uploads, and
 * shows error alerts. The item, role and pet events just set save flags; an upload begins when
 * `tryCommitUserDataOnScene` finds one requested. Once an error alert is closed, a pending
 * kick-out comes first. Without one, the player's choice goes to the error's handler.
 */
#include "Classes/app/requests/requests.h"

#include "Classes/app/global_manager.h"
#include "Classes/app/requests/error_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/net/response.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/blue_alert_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "engine/stage/scene.h"

using G = QZGlobalManager;

namespace {

/// Gets the player's choice in an alert: 1 is OK, 2 is not.
using Answered = std::function<void(int option)>;

Node* blueAlert(const std::string& text, bool cancel, bool close, const Answered& answered) {
  using Blue = QZBlueAlertLayer;
  unsigned style = Blue::ALERT_CONFIRM;
  if (cancel) style |= Blue::ALERT_CANCEL;
  if (close) style |= Blue::ALERT_CLOSE_BUTTON;
  auto* alert = Blue::createWithAlertStyle(style, text);
  // A tag other than the confirm button's counts as 2, so closing and cancelling have the same
  // effect.
  ui::onAnswer(*alert, [answered](int tag) { answered(tag == Blue::kConfirmTag ? 1 : 2); });
  return alert;
}

// Gives the same answers 1 and 2 as `blueAlert`, so `showErrorAlert` can use either with one
// callback.
Node* messageBox(const std::string& text, bool cancel, bool close, const Answered& answered) {
  auto* box = cancel ? QZMsgBox::createWithTextAndOKCancelBtn(text, nullptr, !close)
                     : QZMsgBox::createWithTextAndOKBtn(text, nullptr, !close);
  ui::onAnswer(*box, [answered](int tag) {
    if (tag == QZAlertLayer::TAG_CANCEL) post(QZ_EVENT_UI_COMMAND_MSG_BOX_TO_CLOSE);  // closes the others, too
    answered(tag == QZAlertLayer::TAG_OK ? 1 : 2);
  });
  return box;
}

}  // namespace

void Requests::observeEvents() {
  const struct {
    Event<> event;
    void (Requests::*handler)(Object*);
  } kObserved[] = {
      {QZ_EVENT_ITEM_INFO_CHANGED, &Requests::_bagInfoChanged},
      {QZ_EVENT_ITEM_LIST_CHANGED, &Requests::_bagInfoChanged},
      {QZ_EVENT_ITEM_REMOVED, &Requests::_bagInfoChanged},
      {QZ_EVENT_ITEM_ADDED, &Requests::_bagInfoChanged},
      {QZ_EVENT_EQUIP_EQUIPED, &Requests::_bagInfoChanged},
      {QZ_EVENT_EQUIP_UNLOADING, &Requests::_bagInfoChanged},
      {QZ_EVENT_SPIRIT_COUNT_CHANGED, &Requests::_bagInfoChanged},
      {QZ_EVENT_AURA_COUNT_CHANGED, &Requests::_bagInfoChanged},
      {QZ_EVENT_EXPLOITS_COUNT_CHANGED, &Requests::_bagInfoChanged},
      {QZ_EVENT_GHOST_COIN_COUNT_CHANGED, &Requests::_bagInfoChanged},
      {QZ_EVENT_ROLE_SKILL_CHANGED, &Requests::_roleInfoChanged},
      {QZ_EVENT_ROLE_INFO_CHANGED, &Requests::_roleInfoChanged},
      {QZ_EVENT_PLAYER_INFO_CHANGED, &Requests::_roleInfoChanged},
      {QZ_EVENT_MISSION_INFO_CHANGED, &Requests::_roleInfoChanged},
      {QZ_EVENT_PET_LIST_CHANGED, &Requests::_petsInfoChanged},
  };
  for (const auto& [event, handler] : kObserved) observe(&game(), event, handler);
  // These events carry a request or a response instead of a plain object, so their handlers don't
  // fit into the table.
  observe(&game(), QZ_EVENT_REQUEST_POSTED, &Requests::_requestDidPosted);
  observe(&game(), QZ_EVENT_REQUEST_DONE, &Requests::_requestDidFinished);
  observe(&game(), QZ_EVENT_REQUEST_DATA_HANDLED, &Requests::_requestDataDidHandled);
}

// Several events before a save set the same flag again, which does no harm.
void Requests::_bagInfoChanged(Object*) { savedGame().setSaveFlag(SavedGame::SAVE_BAG); }
void Requests::_roleInfoChanged(Object*) { savedGame().setSaveFlag(SavedGame::SAVE_ROLE); }
void Requests::_petsInfoChanged(Object*) { savedGame().setSaveFlag(SavedGame::SAVE_PETS); }

void Requests::registerErrorHandler(std::string_view tag, QZErrorHandler* handler) {
  QZErrorManager::sharedManager()->registerErrorHandler(tag, handler);
}

// --- Uploads and errors

bool Requests::tryCommitUserDataOnScene(Scene* scene, std::string_view event) {
  // The exchange clears the wish before the upload is tried. It is used up even if no upload
  // begins, and `needCommitUserData` must be called again for another attempt.
  if (!std::exchange(commit_, false) || !savedGame().sendUserDataToServer(event)) return false;
  game().startWaitingUntilEventCome(savedGame().getUIWaitingEvent(), scene);
  return true;
}

bool Requests::prophaseHandleAllError(const QZError* error) {
  // The cast is needed because the event passes a mutable object.
  events().post(QZ_EVENT_GO_ON, const_cast<QZError*>(error));
  return true;
}

// Option 2 posts `QZ_EVENT_GO_ON`. After OK, which is 1, nothing is posted here.
bool Requests::anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError*) {
  if (option.getOption() == 2) events().post(QZ_EVENT_GO_ON);
  return true;
}

Node* Requests::showErrorAlert(QZError* error, bool showClose, ErrorAlertType type) {
  constexpr int kAlertZ = 9934;
  std::string text = error->getDesc();
  // A description "Full" with result code 5 is shown as "Full(5)"; code 0 adds nothing.
  if (const int code = error->getResultCode()) text += "(" + std::to_string(code) + ")";
  // The callback holds a reference to the error, because the alert is answered long after this
  // method has returned.
  const auto answered = [held = Ref<QZError>(error)](int option) {
    post(QZ_EVENT_UI_ERROR_ALERT_CLOSED);
    // If the player is being sent away, the error's handler isn't called, so it can't continue in
    // a scene that is being left.
    if (!game()._checkAndTryKickOutToDestination()) held->anaphaseHandle(QZAnaphaseHandleOption(option));
  };
  Node* alert = game().isInLogin() ? blueAlert(text, type == ALERT_OK_CANCEL, showClose, answered)
                                   : messageBox(text, type == ALERT_OK_CANCEL, showClose, answered);
  // Without a running scene, the alert isn't added to one, but the caller still gets it.
  if (Scene* scene = game()._getRunningScene()) scene->addChild(alert, kAlertZ);
  return alert;
}
