#include "Classes/app/start_up.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Classes/app/global_manager.h"
#include "Classes/app/scenes/common_scene.h"
#include "Classes/app/sound_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/cooked_num.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/random.h"
#include "Classes/lib/server_time.h"
#include "Classes/lib/sheets.h"
#include "Classes/lib/shell/app.h"
#include "Classes/lib/shell/carriers.h"
#include "Classes/lib/shell/platforms.h"
#include "Classes/lib/shell/services.h"
#include "Classes/net/error.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/tips/tip_layer.h"
#include "engine/draw/late_pictures.h"
#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/time/clock.h"

namespace {

using G = QZGlobalManager;

const GameManager tables({.until = GameManager::Until::startUp,
                          .purge = {GameManager::late, QZDataManager::purgeSharedManager}});

constexpr float kWaitsForEvent = -1;  // progress of a step that ends with an event from outside
constexpr float kTablesDamaged = 11;
constexpr float kTimeout = 15;  // seconds to wait for each external SDK; the game also works without them

Updates& updates() { return Provider<Updates>::getOrNobody(); }

/// Seeds the random numbers, and chooses the mask of encoded numbers. Only once in a run: with another mask, numbers
/// that were encoded before would be unreadable.
void seedRandomNumbers() {
  static bool done = false;
  if (std::exchange(done, true)) return;
  srand48(static_cast<long>(std::fmod(wallClock(), 1) * 1e6));
  qzSetCookedNumExchangeMask(static_cast<uint8_t>(qzRandomInRangef(128, 255)));
}

void dropPictures() {
  qz_releaseGlobalResStateDict();
  files().forgetFoundPaths();
  spriteFrames().removeAll();
  textures().removeAll();
}

/// Shows a scene with new pictures, in case an update has replaced some.
void showScene(G::SCENE_TAGS tag) {
  dropPictures();
  Scene* scene = game()._show_scene(tag, G::TRANSITION_NONE);
  game().setProgressDelegate(dynamic_cast<QZProgressDelegate*>(scene));
}

/// Loads all common pictures again, in case an update has replaced some. Those of alerts, tips and all screens then
/// stay loaded. Otherwise each new scene would read them from the disk again: 20 MB.
void loadCommonPictures() {
  dropPictures();
  for (const std::string_view sheet : kCommonSheets) qz_preload_plist_img_res(sheet, true);
  qz_preload_plist_img_res("interface/scenes/scene_login/scene_login_7/scene_login_7.plist", false);  // for the login
}

}  // namespace

/// A step of the start-up. In each frame, the first step whose `below` exceeds the progress runs. Then the progress
/// becomes `next`.
struct StartUp::Step {
  float below;
  void (StartUp::*act)();
  float next = kWaitsForEvent;
  float timeout = 0;
};

const StartUp::Step StartUp::kSteps[] = {
    {1, &StartUp::firstStep, 1},
    {kFilesCopied, &StartUp::copyAssets},
    {1.6f, &StartUp::startPlatform, 1.6f},
    {kPlatformReady, &StartUp::checkPlatform, kPlatformReady, kTimeout},
    {2, &StartUp::checkForUpdates, 2},
    {kUpToDate, nullptr},
    {10, &StartUp::loadTables, kTablesLoaded},
    {kTablesLoaded, nullptr},  // damaged tables: the game ends after a tip
    {20, &StartUp::startPayment, 21},
    {kPaymentReady, nullptr, kPaymentReady, kTimeout},
    {30, nullptr, 30},
    {50, &StartUp::startSound, 50},
    {99.9f, nullptr, 99.9f},
    {100, &StartUp::lastStep},
};

void StartUp::init() { game().setState(G::STATE_START_UP); }

void StartUp::startUp() {
  initProgress_ = 0;
  _init_impl(0);
}

void StartUp::_init_impl(float seconds) {
  const float before = initProgress_;
  const Step* step = std::find_if(std::begin(kSteps), std::end(kSteps), [&](auto& s) { return before < s.below; });
  if (step == std::end(kSteps)) return;
  if (step->act) (this->*step->act)();
  waited_ += seconds;
  const bool moved = initProgress_ != before;  // the step has set it itself
  if (!moved && step->next != kWaitsForEvent && waited_ >= step->timeout) initProgress_ = step->next;
  if (initProgress_ != before) waited_ = 0;
  if (auto* screen = game().getProgressDelegate()) screen->updateProgressValue(initProgress_);
}

/// Continues after an external service is ready. Ignored unless the start-up waits for it: the event may be late, or
/// from an earlier start.
void StartUp::advance(float from, float to) {
  if (from <= initProgress_ && initProgress_ < to) initProgress_ = to;
}

void StartUp::firstStep() {
  seedRandomNumbers();
  game().clearManagerForKickToInitScene();
  game().dropTips();
  game().clearTimeDetect();
  game().setIsDetectTimeOpened(false);
  game().setLastRecordServiceTime(0);
  game().setCurrentLevelId(0);
  qzInitServerTimeStamp();
  qzLoadCustomShaders();
  events().observe(&game(), "EVENT_RETURNED_TO_FOREGROUND", &G::_listenBackToForeground);
  qzAnalyticsInitialization();
  game().observeEvents();
  Scene* init =
      game().getNextScene()
          ? game()._show_next_scene(G::TRANSITION_FADE)
          : game()._show_scene(G::SCENE_INIT, director().getRunningScene() ? G::TRANSITION_FADE : G::TRANSITION_NONE);
  game().setProgressDelegate(dynamic_cast<QZProgressDelegate*>(init));
  if (!savedGame().loadBaseData()) savedGame().createDefaultSaveData();
  copying_ = false;
}

void StartUp::copyAssets() {
  if (std::exchange(copying_, true)) return;
  events().observe(&game(), "QZJNI_EVENT_COPY_ASSESTS_FINISHED", &StartUp::_assetsCopyFinished);
  qzJNICopyAssetsToSdCard();
}

/// Continues after the game's files were copied. If that has failed, the init scene shows the reason. The start-up
/// waits until the player returns to the game: they may have freed some storage.
void StartUp::_assetsCopyFinished(Object* result) {
  events().forget(&game(), "QZJNI_EVENT_COPY_ASSESTS_FINISHED");
  const auto* text = unbox<std::string>(result);
  if (text && *text == "QZJNI_COPY_ASSESTS_RESULT_FAILED")
    return observe(&game(), QZ_EVENT_GAME_RESUMED, &StartUp::copyAgain);
  const bool isFirstStart = qzGetSK().empty();  // before the copy, there was no data key
  files().forgetFoundPaths();
  readAppConfig();
  if (isFirstStart) {
    showScene(G::SCENE_INIT);
    savedGame().loadBaseData();  // a restored backup couldn't be decrypted before the key existed
  }
  advance(1, kFilesCopied);
}

void StartUp::copyAgain(Object*) {
  forget(&game(), QZ_EVENT_GAME_RESUMED);
  showScene(G::SCENE_INIT);
  copying_ = false;
}

void StartUp::startPlatform() { qzOrwenInitPlatform(); }

void StartUp::checkPlatform() {
  if (qzOrwenSDKInitEnd()) advance(1.6f, kPlatformReady);
}

void StartUp::loadTables() {
  updates().updateDataPkgVersionFromAssestsMgr();
  updates().updateResourcePkgVersionFromAssetsMgr();
  using IfDamaged = QZDataManager::IfDamaged;
  if (gameData().loadDataBases(IfDamaged::stayQuiet)) return;
  // The damaged tables may come from an update: tries again without it.
  QZDataManager::purgeSharedManager();
  if (updates().refusePackages()) files().forgetFoundPaths();
  if (!gameData().loadDataBases(IfDamaged::endGame)) initProgress_ = kTablesDamaged;
}

void StartUp::startPayment() {
  events().observe(&game(), QZ_EVENT_Brolt_SDK_INIT_SUCCESSFUL, &StartUp::_paymentReady);
  qzInitBroltSDK();
}

void StartUp::_paymentReady(Object*) {
  events().forget(&game(), QZ_EVENT_Brolt_SDK_INIT_SUCCESSFUL);
  advance(kTablesLoaded, kPaymentReady);
}

void StartUp::startSound() {
  QZSoundManager::sharedManager();
  loadCommonPictures();
}

void StartUp::lastStep() {
  if (!latePictures().areAllThere()) return;
  advance(99, 100);
  qzSetMultiTouchEnabled(false);  // only fights need more than one finger
  game().setProgressDelegate(nullptr);
  game().setState(G::STATE_LOGIN);
}

// --- Updates

void StartUp::checkForUpdates() {
  gameData().readAhead();  // reads the tables during the check, since an update changes few of them
  retryDelay_ = 0;
  failedUpdates_ = 0;
  updates().init(this);
  updates().checkUpdateWithUpdateDelay(2);
}

void StartUp::showUpdateScene() { showScene(G::SCENE_UPDATE); }

/// Shows the update scene and returns it. Returns null if there is no such scene.
UpdateScreen* StartUp::enterUpdate() {
  const auto state = game().getState() == G::STATE_PAUSED ? game().getStateReserved() : game().getState();
  if (state != G::STATE_UPDATE) game().setState(G::STATE_UPDATE);
  return dynamic_cast<UpdateScreen*>(game().getProgressDelegate());
}

void StartUp::onUpdateCheckingFinished(QZUpdateManager*, int flags, const QZError* error) {
  constexpr int kPackages = 1, kNewApp = 2, kNewAppForced = 4;
  if (error) return retryUpdate(*error);
  mustUpdate_ = flags & kNewAppForced;
  const int left = updates().getLeftDownloderCount();
  if (!(flags & (kNewApp | kNewAppForced)) && (!(flags & kPackages) || left == 0)) {
    endUpdate();
  } else if (UpdateScreen* screen = enterUpdate()) {
    screen->reset();
    screen->setTotalProgressSteps(left);
    screen->setTip("检查更新中, 请稍候...");
  }
}

/// Checks for updates again, with longer and longer delays. After several failures, the player may play without the
/// update, unless it is a forced one: the phone may be full, the package damaged, or the server gone.
void StartUp::retryUpdate(const QZError& error) {
  constexpr int kMaxFailures = 3;
  UpdateScreen* screen = ++failedUpdates_ >= kMaxFailures && !mustUpdate_ ? enterUpdate() : nullptr;
  if (screen) offerToSkipUpdate(*screen);
  if (QZTipLayer* tip = game().showGameTip(error.getDesc())) tip->setSwallowTouch(false);
  retryDelay_ = std::clamp(retryDelay_ * 2, 2.f, 30.f);
  updates().checkUpdateWithUpdateDelay(retryDelay_);
}

void StartUp::onUpdateStart(QZUpdateManager*, UPDATE_DEMAND, bool) {
  if (UpdateScreen* screen = enterUpdate()) screen->resetDefaultTip();
}

void StartUp::onUpdateProgress(QZUpdateManager*, UPDATE_DEMAND, int done, int total, long packageSize) {
  auto* screen = dynamic_cast<UpdateScreen*>(game().getProgressDelegate());
  if (!screen) return;
  screen->setCurrentPackageSize(packageSize);
  screen->updateProgressValue(static_cast<float>(done), static_cast<float>(total));
}

void StartUp::onUpdateFinished(QZUpdateManager*, bool ok, const QZError* error) {
  auto* screen = dynamic_cast<UpdateScreen*>(game().getProgressDelegate());
  if (error) {
    if (screen) screen->reset();
    return retryUpdate(*error);
  }
  if (!ok) return;
  if (screen) screen->updateProgressValue(100);
  updates().needsNewApp() ? offerNewApp() : endUpdate();
}

void StartUp::offerNewApp() {
  UpdateScreen* screen = enterUpdate();
  if (!screen) return;
  screen->setTip("新版本已下载完毕，请点击“安装新版”");
  screen->showExtraFuctionButton("安装新版", [] { updates().installNewApp(); });
  if (!mustUpdate_) offerToSkipUpdate(*screen);
}

void StartUp::offerToSkipUpdate(UpdateScreen& screen) {
  screen.showExtraFuctionButton("暂不更新", {&game(), &StartUp::skipUpdate});
}

/// Ends the update, and continues the start-up. If the update scene is shown, it stays until the login scene.
void StartUp::endUpdate() {
  if (auto* screen = dynamic_cast<UpdateScreen*>(game().getProgressDelegate())) screen->abandonRes();
  advance(kPlatformReady, kUpToDate);
  game().assumeState(G::STATE_START_UP);
}

void StartUp::skipUpdate() {
  updates().init(nullptr);
  onUpdateFinished(nullptr, true, nullptr);
}
