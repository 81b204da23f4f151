#include "host/game.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/core/box.h"
#include "engine/core/events.h"
#include "engine/files/disk.h"
#include "engine/net/http_client.h"
#include "engine/net/link.h"
#include "engine/platform/keys.h"
#include "engine/time/background_work.h"
#include "engine/time/clock.h"
#include "engine/touch/touch_dispatcher.h"
#include "host/own_seconds.h"

namespace host {

using engine::director;

Game::Game(const std::string& folder)
    : shell_(folder), phone_(std::getenv("GAME_PHONE") ? std::atof(std::getenv("GAME_PHONE")) : 0) {}

bool Game::launch(std::unique_ptr<engine::Application> application) {
  application_ = std::move(application);
  // On a phone, the app copies the game's files out of its package into this folder.
  engine::natives().call("nativeSetExternalAssetPath", {std::filesystem::absolute("build/assets/").string()});
  const bool launched = application_->launched();
  showState();
  return launched;
}

Game::~Game() {
  if (phone_ > 0) std::printf("%8.2f s  the longest standstill was %.3f s\n", seconds_, longest_);
  director().clear();  // removes the scenes before the managers that they use
  application_.reset();
  engine::httpClient().close();
  engine::endFrame();
  engine::setWallClock(nullptr);
}

void Game::followFrames(double time) {
  engine::setWallClock([=, this] { return time + seconds_; });
  engine::disk().writeAtOnce(true);
  engine::framesWaitForWork = true;
  engine::httpClient().followFrames();
  engine::Link::followFrames();
}

void Game::runFrame(float seconds) {
  seconds_ += seconds;
  if (director().hasEnded()) return;
  director().runFrame(seconds);
  showState();
  if (phone_ > 0) tellStandstill();
}

/// Reports how long the picture would stand still on the simulated phone. Measures from the end of one frame to the end
/// of the next, so the handling of touches counts, too.
void Game::tellStandstill() {
  constexpr double kNoticed = .1;
  const double now = ownSeconds(), before = std::exchange(worked_, now);
  const double held = before > 0 ? phone_ * (now - before) : 0;
  longest_ = std::max(longest_, held);
  if (held > kNoticed) std::printf("%8.2f s  the picture stands still for %.2f s\n", seconds_, held);
}

void Game::showState() {
  if (director().hasEnded()) return;
  const int state = application_->getGlobalState();
  if (state == state_) return;
  state_ = state;
  std::printf("%8.2f s  state %d\n", seconds_, state_);
  std::fflush(stdout);
}

bool Game::press(int finger, engine::Point place) {
  return shell_.closeWebPage() || director().touches().began(finger, place);
}
void Game::move(int finger, engine::Point place) { director().touches().moved(finger, place); }
void Game::release(int finger, engine::Point place) { director().touches().ended(finger, place); }

void Game::key(std::string_view control, bool down) {
  const bool changed = down ? keysDown_.emplace(control).second : keysDown_.erase(std::string(control)) > 0;
  if (changed) engine::events().post(down ? engine::kKeyDown : engine::kKeyUp, engine::box(std::string(control)));
}

void Game::leave() {
  if (std::exchange(away_, true)) return;
  // The game isn't told when fingers and keys are lifted in the background.
  director().touches().cancelAll();
  while (!keysDown_.empty()) key(std::string(*keysDown_.begin()), false);
  application_->enteredBackground();
  showState();
}

void Game::comeBack() {
  if (!std::exchange(away_, false)) return;
  application_->enteredForeground();
  showState();
}

}  // namespace host
