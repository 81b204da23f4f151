#include "Classes/features/stores/recharge_alert_controller.h"

#include "Classes/app/game_states.h"
#include "Classes/app/notices.h"
#include "Classes/lib/game_events.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/msg_box.h"
#include "engine/stage/scene.h"

namespace {

constexpr float kFontSize = 16;
constexpr std::string_view kPlatformLeft[] = {"QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL",
                                              "QZ_EVENT_PLATFORM_Orwen_LOGIN_FAILED",
                                              "QZ_EVENT_PLATFORM_Orwen_LOGIN_VIEW_DID_CLOSE"};

void say(std::string_view words) {
  constexpr int kAboveBoards = 9934;
  QZMsgBox* box = QZMsgBox::createWithTextAndOKBtn(words, nullptr, true);
  box->setTextFontSize(kFontSize);
  ui::onAnswer(*box, [](int) {});
  if (Scene* scene = gameStates()._getRunningScene()) scene->addChild(box, kAboveBoards);
}

}  // namespace

bool QZRechargeAlertController::isPlayerKnown() {
  const bool isGuest = login().ifLocalVaildGuestLoginRecordExist();
  if (!isGuest && login().isPlatformAccountLogined()) return true;
  savedGame().needShowSaveTip(false);  // the message about saving would cover the question
  if (isGuest)
    ui::confirm("游客无法充值，是否立即绑定账号?", {this, &QZRechargeAlertController::bindGuest}, kFontSize);
  else
    say("账号登录情况已过期，请重新登录");
  return false;
}

void QZRechargeAlertController::bindGuest() {
  for (const auto event : kPlatformLeft)
    events().observe(this, event, &QZRechargeAlertController::_observerPlatformLeave);
  login().loginPlatformOnly();
}

void QZRechargeAlertController::_observerPlatformLeave(Object*) {
  events().forget(this);
  if (!login().isPlatformAccountLogined()) return;
  int reason = 0;
  login().setDelegateGusetBind(this);
  if (login().requestToBindGuest(login().getCUIDInPlatform(), login().getCNameInPlatform(), reason))
    notices().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  else
    ui::showTip("绑定失败(" + std::to_string(reason) + ")");
}

/// Opens the board for buying points again, since the guest has an account now.
void QZRechargeAlertController::guestBindDone(const std::string& message) {
  login().setDelegateGusetBind(nullptr);
  gameStates().switchToBoard(BOARD_RECHARGE);
  if (!message.empty()) ui::showTip(message);
}
