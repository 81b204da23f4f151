#include "Classes/app/notices.h"

#include "engine/core/log.h"

Node* Notices::showGameTip(const std::string& text, int, Color, QZTipEndDelegate*, float) {
  logInfo("tip: " + text);
  return nullptr;
}
Node* Notices::showGameTipWithEndCallback(const std::string& text, int type, Color color,
                                          std::function<void(QZTipLayer*)>, float duration) {
  return showGameTip(text, type, color, nullptr, duration);
}
void Notices::showGameTip(GAME_TIP) {}
void Notices::showGameTip(const std::vector<Ref<Object>>&, float) {}
void Notices::showMissionCompleteTip(const std::string&, Color, float) {}
void Notices::showScrollingBulletin(const std::string&) {}
void Notices::startWaitingUntilEventCome(std::string_view, Scene*, bool) {}
void Notices::showCallBoard(QZWndLayerDelegate*, Scene*) {}
