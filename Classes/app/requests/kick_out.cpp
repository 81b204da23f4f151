/*
 * Takes the player out of the game when a reply has one of three error codes. The first such error
 * fixes the destination in `kind_` and shows an alert; `_checkAndTryKickOutToDestination` then
 * goes there, either to the login or, after maintenance, to a new start. Only the new start tries
 * to upload the player's data first.
 */
#include "Classes/app/requests/kick_out.h"

#include "Classes/app/global_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/net/common_fields.h"
#include "Classes/net/error.h"
#include "Classes/net/waits.h"

namespace {

using G = QZGlobalManager;

/// Starts the kick-out. Returns true, because its alert replaces all other error messages.
bool kickOut(QZError* error) {
  game().kickOutByError(error);
  return true;
}
const ReplyCode registrations[] = {
    {codes::thrownOut, kickOut}, {codes::playedElsewhere, kickOut}, {codes::maintenance, kickOut}};

}  // namespace

void KickOut::kickOutByError(QZError* error) {
  // During the upload, a further error must not end the waiting indicator.
  if (!error || waitingForUpload_) return;
  const int code = error->getActionErrorCode();
  const bool isThrownOut = code == codes::thrownOut || code == codes::playedElsewhere, isShown = kind_ != none;
  // The first code decides: if maintenance is followed by `thrownOut`, the destination stays
  // `toStart`. Other codes start nothing.
  if (!isShown) kind_ = isThrownOut ? toLogin : code == codes::maintenance ? toStart : none;
  if (kind_ == none) return;

  // Ends all waiting indicators, which would block the alert's buttons.
  const std::string event = savedGame().getUIWaitingEvent();
  savedGame().clearUIWaitingEvent();
  if (!event.empty() && event != QZ_EVENT_GO_ON) events().post(event, error);
  events().post(QZ_EVENT_GO_ON, error);
  if (isShown) return;  // the alert is already shown

  game().pauseCurSceneSchedule();
  game().showErrorAlert(error, false, G::ALERT_OK);
}

bool KickOut::_checkAndTryKickOutToDestination() {
  if (kind_ == none) return false;
  // Leaves at once if `sendUserDataToServer` returns false, or if this is called again during the
  // upload.
  if (kind_ == toStart && !waitingForUpload_ && savedGame().sendUserDataToServer({})) {
    waitingForUpload_ = true;
    events().observe(&game(), QZ_EVENT_ROLEDATA_UPLOADED, &KickOut::_kickOutToDestination);
    game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  } else {
    _kickOutToDestination();
  }
  return true;
}

void KickOut::_kickOutToDestination(Object*) {
  events().forget(&game(), QZ_EVENT_ROLEDATA_UPLOADED);
  Question::stopAwaitingAll();  // otherwise the title screen would wait for their replies
  events().post(QZ_EVENT_GO_ON);
  if (kind_ == toLogin) {
    session().logout();
    if (game().getIsDetectTimeOpened()) {
      game().clearTimeDetect();
      game().setLastRecordServiceTime(0);
    }
  } else {
    savedGame().clearUserdata(true);
  }
  game().setStateForcely(kind_ == toLogin ? G::STATE_LOGIN : G::STATE_START_UP_AGAIN);
  // Reset only after the state is chosen, which still depends on it. From here on, a new error can
  // start another kick-out.
  kind_ = none;
  waitingForUpload_ = false;
}
