#include "Classes/app/application.h"

#include <cstdlib>

#include "Classes/app/global_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/shell/app.h"
#include "Classes/ui/layout/layout.h"
#include "engine/files/disk.h"
#include "engine/files/files.h"
#include "engine/net/http_client.h"
#include "engine/platform/shell.h"
#include "engine/sound/audio.h"
#include "engine/text/font.h"

namespace {

constexpr Size kDesign{480, 320}, kPictures{960, 640};
constexpr char kFolder[] = "images/hd";

bool tablet = false;

const bool registration = [] {
  natives().set("nativeShowGameStringTip", [](const ShellValues& words) {
    game().showGameTip(as<std::string>(words[0]));
    return ShellValue();
  });
  natives().set("nativeTerminateApp", [](const ShellValues&) {
    qzExitApplication();
    return ShellValue();
  });
  return true;
}();

}  // namespace

std::unique_ptr<Application> Application::create() { return std::make_unique<GameApplication>(); }

bool isTabletDevice() { return tablet; }

void qzExitApplication() {
  savedGame().keepUnsentUserData();
  QZGlobalManager::purgeSharedManager();  // purges all other managers, too
  httpClient().close();
  disk().finish();
  director().end();
}

Director::Keep GameApplication::keptSide(Size frame) {
  return frame.height / frame.width > .6666667f ? Director::Keep::width : Director::Keep::height;
}

std::vector<std::string> GameApplication::searchPaths(const std::string& external) {
  if (external.empty()) return {kFolder};
  const std::string folder = external.back() == '/' ? external : external + '/';
  return {folder + kFolder, folder, kFolder};
}

bool GameApplication::launched() {
  // Removes managers that were created before the launch, by a tip or by the previous game: their timers no longer run.
  QZGlobalManager::purgeSharedManager();
  tablet = qzJNIIsTabletDevice();
  qzClearLocalNotification();  // left from a previous game that was killed in the background
  director().setDesignSize(kDesign, keptSide(director().getFrameSize()));
  director().setContentScaleFactor(kPictures.width / kDesign.width);
  files().setSearchPaths(searchPaths(qzJNIGetExternalAssetPath()));
  fonts().setShipped(std::string(ui::kFont));  // the fonts of a phone differ, so the game brings its own
  director().setFrameInterval(1. / 30);
  if (const char* lobby = std::getenv("GAME_REFEREE"); lobby && refereeFor) return refereeFor(lobby), true;
  game().init();
  if (const char* level = std::getenv("GAME_LEVEL"); level && goStraightToLevel) goStraightToLevel(std::atoi(level));
  return true;
}

GameApplication::~GameApplication() {
  savedGame().keepUnsentUserData();
  QZGlobalManager::purgeSharedManager();
  disk().finish();
}

void GameApplication::enteredBackground() {
  game().pause();
  director().pause();
  director().stopLoop();
  audio().rest();
  qzPushLocalNotification();
  disk().finish();  // the system may kill the game after this call
}

void GameApplication::enteredForeground() {
  audio().wake();
  director().startLoop();
  director().resume();
  game().resume();
  qzClearLocalNotification();
}

int GameApplication::getGlobalState() const { return game().getState(); }
