/*
 * Lays tips, the bulletin, the waiting indicator and the announcement board over a scene, each at
 * a fixed height. Single tips are built and shown at once by the local showTip. Lists of tips go
 * into pendingTips_, from which the scheduled _showGameTip takes one per tick until the queue is
 * empty and dropTips cancels the schedule. Without a scene to hold them, nodes aren't shown, and
 * the functions that return a tip return null.
 */
#include "Classes/app/notices.h"

#include <climits>

#include "Classes/app/global_manager.h"
#include "Classes/app/tip_subject.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/net/error.h"
#include "Classes/net/waits.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "Classes/ui/texts/scroll_bulletin_wrapper.h"
#include "Classes/ui/tips/mission_tip.h"
#include "Classes/ui/tips/tip_layer.h"
#include "engine/core/log.h"
#include "engine/draw/sprite_frame.h"
#include "engine/stage/director.h"
#include "engine/stage/layer.h"
#include "engine/stage/scene.h"
#include "engine/time/clock.h"

namespace {

constexpr float kStripHeight = 36;
// The order matters: tips stay readable over the announcement board, the board covers the
// bulletin, and the waiting indicator lies above them all.
constexpr int kTipZ = 65535, kBulletinZ = 8000, kCallBoardZ = 9100, kWaitingZ = INT_MAX;

/// Adds a node to `scene`, or to the running scene if that is null. Returns false if there is none.
bool addOver(Scene* scene, Node* node, int z) {
  if (!scene) scene = game()._getRunningScene();
  if (scene) scene->addChild(node, z);
  return scene != nullptr;
}

/// Hides the bulletin after its last message. The bulletin is used again later.
struct HidesWhenDone : QZScrollBulletinWrapperDelegate {
  void messageHasBeenDismissed(QZScrollBulletinWrapper* bulletin) override { bulletin->hide(); }
};

/// Moves older tips up, so that they stay readable.
void moveOlderTipsUp() {
  if (const Scene* scene = game()._getRunningScene())
    for (const auto& node : scene->getChildren())
      if (auto* older = dynamic_cast<QZTipLayer*>(&*node)) older->tipLineUp();
}

/// Shows a tip. In login scenes it has a blue banner, on which `onBanner` replaces white as the text's colour.
QZTipLayer* showTip(const std::string& text, int type, Color color, Color onBanner, float duration) {
  logInfo("tip: " + text);
  const bool banner = game().isInLogin();
  // Only white is replaced; a colour that the caller chose deliberately stays as it is on the
  // banner.
  if (banner && color == kWhite) color = onBanner;
  std::string_view frame = banner ? "u_blue_notice_banner.png" : QZTipLayer::kCommonFrame;
  const bool early = !spriteFrames().find(frame);  // pictures aren't loaded yet
  if (early) frame = {};
  const bool fights = game().getFight() != nullptr;  // in fights, tips ignore touches
  auto* tip = QZTipLayer::createWithBgFrameName(
      frame, text, color, 0, fights ? QZTipLayer::TIP_TYPE_UNTOUCHABLE : static_cast<QZTipLayer::TIP_TYPE>(type),
      duration);
  tip->setSwallowTouch(!fights);
  // Without a background picture, a translucent black strip behind the text keeps it legible. It
  // is centred vertically: in a tip 100 high, it starts at (100 - 36) / 2 = 32.
  if (early) {
    const Size size = tip->getContentSize();
    Node* strip = ColorLayer::create({0, 0, 0, 150}, {size.width, kStripHeight});
    strip->setPosition(0, (size.height - kStripHeight) / 2);
    tip->addChild(strip, -1);
  }
  // Must come before the new tip is added, or that one would move up as well.
  moveOlderTipsUp();
  return addOver(nullptr, tip, kTipZ) ? tip : nullptr;
}

}  // namespace

QZTipLayer* Notices::showGameTip(const std::string& text, int type, Color color, QZTipEndDelegate* delegate,
                                 float duration) {
  QZTipLayer* tip = showTip(text, type, color, {255, 255, 200}, duration);
  if (tip) tip->setDelegate(delegate);
  return tip;
}

QZTipLayer* Notices::showGameTipWithEndCallback(const std::string& text, int type, Color color,
                                                std::function<void(QZTipLayer*)> callback, float duration) {
  QZTipLayer* tip = showTip(text, type, color, {230, 255, 0}, duration);
  // Without a running scene the callback is dropped and never called, so callers must not rely on
  // it when they get null.
  if (tip) tip->setTipEndCall(std::move(callback));
  return tip;
}

void Notices::showGameTip(GAME_TIP) {
  if (PausableFight* fight = game().getFight()) fight->showFullBagTip();
}

void Notices::showGameTip(const std::vector<Ref<Object>>& items, float duration) {
  pendingTips_.insert(pendingTips_.end(), items.begin(), items.end());
  // Also applies to tips still waiting from an earlier call, since the duration is read when a tip
  // is created.
  tipDuration_ = duration;
  if (pendingTips_.empty()) return;
  _showGameTip(0);
  // Tips overlap by a second: with a duration of 3, a new one comes every 2 seconds. Durations
  // below 1 give 0 instead of a negative interval.
  director().getScheduler()->schedule(&game(), &Notices::_showGameTip, {.interval = std::max(duration - 1, 0.f)});
}

void Notices::_showGameTip(float) {
  std::erase_if(shownTips_, [](const auto& tip) { return !tip || !tip->getParent(); });
  QZTipLayer* tip = pendingTips_.empty() ? nullptr : createQueuedTip(pendingTips_.front());
  // Ends the schedule when the queue is empty. Content of an unknown type also ends it, and the
  // tips behind it are dropped.
  if (!tip) return dropTips();
  // Removed only after the tip is built, because the queue's reference may be the last one to the
  // content.
  pendingTips_.pop_front();
  moveOlderTipsUp();
  // At most one tip is added per call, so the size can't pass four and a test for equality is
  // enough.
  if (constexpr size_t kMax = 4; shownTips_.size() == kMax) {  // a fifth tip wouldn't fit on the screen
    shownTips_.front()->fadeAway();
    shownTips_.erase(shownTips_.begin());
  }
  tip->setSwallowTouch(false);  // the player may be fighting
  addOver(nullptr, tip, kTipZ);
  shownTips_.push_back(tip);
}

QZTipLayer* Notices::createQueuedTip(Object* content) const {
  const float delay = shownTips_.empty() ? 0 : .2f;  // waits until the older tips have moved up
  if (auto* subject = dynamic_cast<TipSubject*>(content)) return subject->createTip(kYellow, delay, tipDuration_);
  // A config brings its own settings; the delay and the common duration don't apply to it.
  if (auto* config = dynamic_cast<QZTipConfig*>(content)) return QZTipLayer::createWithConfig(config);
  const auto* text = unbox<std::string>(content);
  return text ? QZTipLayer::createWithoutBg(*text, kYellow, delay, QZTipLayer::TIP_TYPE_UNTOUCHABLE, tipDuration_)
              : nullptr;
}

void Notices::dropTips() {
  // Tips already on the screen stay and end by themselves.
  pendingTips_.clear();
  director().getScheduler()->cancel(&game(), &Notices::_showGameTip);
}

void Notices::showMissionCompleteTip(const std::string& text, Color color, float fontSize) {
  auto* tip = QZMissionTip::createWithString(text, color, fontSize);
  addOver(nullptr, tip, kTipZ);
  tip->setPosition(director().getWinSize().width / 2, director().getWinSize().height / 2 - 15);
}

void Notices::showScrollingBulletin(const std::string& text) {
  if (playerRecord().getCurrentGuideSequenceID()) return;  // a bulletin would distract from the lesson
  constexpr float kWidest = 300, kButtons = 268;           // width of the town's buttons beside the bulletin
  const Size window = director().getWinSize();
  if (!bulletin_) {
    static HidesWhenDone delegate;
    // Leaves room for the buttons. In a window 480 wide, the bulletin gets 480 - 268 = 212 and
    // starts at 268; in one 960 wide, it gets 300 and is centred at 330.
    const float width = std::min(kWidest, window.width - kButtons);
    bulletin_ = QZScrollBulletinWrapper::create({width, 30}, "frm_single_substrate.png", 15);
    bulletin_->setWrapperDelegate(&delegate);
  }
  // The test for a parent is needed: without a running scene, a detached bulletin would otherwise
  // compare null with null and count as shown.
  if (bulletin_->getParent() && bulletin_->getParent() == game()._getRunningScene())
    return bulletin_->showMessage(text);
  bulletin_->removeFromParent();
  bulletin_->setPosition(std::max(kButtons, (window.width - bulletin_->getContentSize().width) / 2),
                         window.height - 100);
  // While loading, the bulletin goes to the scene being built, as the loading screen is about to
  // be replaced. If there is none yet, addOver takes the running scene.
  addOver(game().isInLoadingScene() ? game().getNextScene() : nullptr, bulletin_, kBulletinZ);
  bulletin_->showUpWithMessage(text);
}

void Notices::startWaitingUntilEventCome(std::string_view event, Scene* scene, bool hidden) {
  auto* layer = QZWaitingLayer::create(event);
  layer->setVisible(!hidden);
  if (!addOver(scene, layer, kWaitingZ)) return;
  // If the awaited event never comes, the wait ends with a network error: after 30 seconds without open requests.
  constexpr int kTimeout = 30;
  // Runs once a second and owns a copy of the event's name, since the caller's view may be gone by
  // then. Any open request sets the count back to 0: after 20 idle seconds and one busy one,
  // another 30 must pass.
  const auto watch = [event = std::string(event), idle = 0](float) mutable {
    const bool busy = Waiting::isAny() || game().getRequestWaitingResponeCnt() > 0;
    idle = busy ? 0 : idle + 1;
    // Equality posts the error once per idle stretch, not again at 31.
    if (idle == kTimeout)
      events().post(event, make<QZError>(QZError::ERROR_LINK, "", "网络连接出错(0),请检查网络链接是否正常 "));
  };
  director().getScheduler()->schedule(layer, watch, {.interval = 1});
}

bool Notices::showCallBoard(QZWndLayerDelegate* delegate, Scene* scene) {
  // The function pointer is tested first, as it is null until the account module sets it. Callers
  // use the result to decide whether to go on with other steps.
  const bool shown = createCallBoard && addOver(scene, createCallBoard(delegate), kCallBoardZ);
  toShowCallBoard_ = false;
  savedGame().recordTimeForKey("SaveToLocalCallBoardLastShowTime", static_cast<long>(wallClock()));
  return shown;
}
