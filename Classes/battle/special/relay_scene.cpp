#include "Classes/app/global_manager.h"
#include "Classes/battle/game_scene.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/relay/relay_spot_info.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/ui/windows/answer.h"
#include "engine/time/steady_clock.h"

namespace {

/// A relay fight. It lasts three minutes, and the damage done counts, even if the hero is defeated. Since other players
/// wait for their turn, pauses are limited.
class RelayScene final : public QZGameScene {
 public:
  void onEnter() override {
    QZGameScene::onEnter();
    countIn(3);
  }

 protected:
  void updateGameSchedule(float seconds) override {
    watchAbsence();
    QZGameScene::updateGameSchedule(seconds);
  }

  void timeIsUp() override { end("时间到！"); }
  void handleLevelPassed(bool won) override { won ? QZGameScene::handleLevelPassed(true) : end("你倒下了。"); }
  void giveUp(GameStates::GLOBAL_STATE destination) override {
    if (isWon()) return QZGameScene::giveUp(destination);
    leaveWith(LEAVE_ABORTED, shares(), destination);
  }

 private:
  static constexpr int kLongestRest = 20;  // in seconds, for all pauses together

  static QZLevelRelaySpotInfo* spot() { return dynamic_cast<QZLevelRelaySpotInfo*>(levels().currentSpot()); }
  GameStates::GLOBAL_STATE way() const {
    return levels().getDestGameStateAfterLeaveLevel(static_cast<int>(getLevelId()));
  }

  static std::string shares() {
    char words[96] = "";
    if (const auto* relay = spot())
      std::snprintf(words, sizeof words, "本次伤害 %.2f%%\n副本进度 %.2f%%", relay->getShare(), relay->getProgress());
    return words;
  }

  void end(const std::string& why) {
    if (!over_) leaveWith(LEAVE_LOST, why + "\n" + shares(), way());
  }
  /// Reports the result at once, even if the player hasn't closed the message yet. The map then shows the turns of the
  /// others.
  void leaveWith(LEAVE_LEVEL_MODE mode, const std::string& words, GameStates::GLOBAL_STATE destination) {
    auto* window = QZAlertLayer::createWithTextAndConfirmBtn(words, nullptr, true);
    ui::onAnswer(*window, [destination, level = static_cast<int>(getLevelId())](int) {
      if (destination != GameStates::STATE_LOGIN) game().setAutoReachUI(GameStates::DEST_SUPER_LEVEL, box(level));
      game().setState(destination);
    });
    leave(mode, GameStates::STATE_NONE);
    ui::showOver(*this, window);
  }

  /// Adds up the time in which the fight was paused or the app was in the background. A late frame shows that the app
  /// was in the background. After the relay is won, absence no longer counts.
  void watchAbsence() {
    constexpr double kLate = 1;
    const double now = steadyClock(), passed = now - std::exchange(seen_, now), before = away_;
    const bool rested = std::exchange(rests_, isPaused());
    hasBegun_ |= !rests_;
    if (over_ || !hasBegun_ || isWon()) return;
    if (rested || passed > kLate) away_ += passed;
    if (before < kLate && away_ >= kLate)
      ui::showTip("离开战斗超过" + std::to_string(kLongestRest) + "秒，本次挑战将不计入进度");
    if (away_ < kLongestRest) return;
    if (auto* relay = spot()) relay->forfeit();
    leaveWith(LEAVE_ABORTED, "离开战斗太久，本次挑战不计入进度", way());
  }

  double seen_ = 0, away_ = 0;
  bool hasBegun_ = false, rests_ = true;
};
const Creator<QZGameScene> registration(700136, fresh<RelayScene>);

}  // namespace
