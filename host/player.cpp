/*
 * Plays a script against a running game. Steps hand input to the game or look at what it shows,
 * and those that take time run frames through one private method, which also polls window events,
 * reseeds the random numbers and starts repeated steps. A step reports trouble by throwing, and
 * the retrying wait turns that into another attempt until its time is up. Other games run as child
 * processes.
 */
#include "host/player.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

#include "engine/controls/keyboard.h"
#include "engine/core/make.h"
#include "engine/files/files.h"
#include "engine/net/http_client.h"
#include "engine/stage/director.h"
#include "engine/time/clock.h"
#include "host/find.h"
#include "host/game.h"
#include "host/screen.h"

namespace host {

using engine::Point;

namespace {

constexpr double kRounding = 1e-6;  // tolerance for sums of frame times
// A tap uses its own finger, so it can happen while the script still holds the other one down.
constexpr int kFinger = 0, kTappingFinger = 1;

/// Sleeps for a moment. A script that waits for another game would otherwise use up the CPU with its own frames.
void letOthersWork() { std::this_thread::sleep_for(std::chrono::milliseconds(5)); }

}  // namespace

Player::Player(Game& game, Screen* screen) : game_(game), screen_(screen) {
  if (screen_) screen_->setWatched(false);
  frame();  // shows the first scene
}

void Player::frame() {
  for (SDL_Event event; SDL_PollEvent(&event);)
    if (event.type == SDL_QUIT) throw Failure("interrupted");
  game_.runFrame(pace_ ? pace_->wait() : static_cast<float>(engine::director().getFrameInterval()));
  // Reseeds the random numbers at each change of state. Otherwise new content on earlier screens would change how
  // fights go.
  if (std::exchange(state_, game_.getState()) != game_.getState()) srand48(seed_);
  if (std::exchange(repeating_, true)) return;  // called from a repeated step, which runs frames itself
  for (size_t i = 0; i < repeats_.size(); ++i) {
    if (game_.getSeconds() + kRounding < repeats_[i].next) continue;
    // Counts from now, not from the time that was due. A step with interval 1 that was due at 5.00
    // and runs at 5.02 is next due at 6.02.
    repeats_[i].next = game_.getSeconds() + repeats_[i].interval;
    // The step may clear or extend the list that holds it. The copy keeps the function alive
    // meanwhile, and the loop's index stays usable where an iterator wouldn't.
    const auto step = repeats_[i].step;
    step();
  }
  repeating_ = false;
}

void Player::wait(double seconds) {
  // Two frames of 0.05 s may add up to slightly less than 0.1. The tolerance keeps a wait of 0.1
  // from taking a third frame. A wait of 0 runs none.
  for (const double end = game_.getSeconds() + seconds - kRounding; game_.getSeconds() < end;) frame();
}

void Player::waitUntil(double seconds, const std::function<void()>& check) {
  constexpr double kOnlyForOthers = 1000;
  // The check comes before the first frame, so one that holds at once costs no game time. The
  // frame runs outside the `try`: a failure in a repeated step, or a closed window, ends the wait
  // immediately.
  for (const double end = game_.getSeconds() + seconds - kRounding;; frame()) try {
      return check();
    } catch (const Failure&) {
      if (game_.getSeconds() >= end) throw;
      if (seconds > kOnlyForOthers) letOthersWork();
    }
}

void Player::repeat(double interval, std::function<void()> step) {
  repeats_.push_back({interval, game_.getSeconds() + interval, std::move(step)});
}

void Player::press(Point place) {
  game_.press(kFinger, finger_ = place);
  frame();
}

void Player::move(Point place) {
  game_.move(kFinger, finger_ = place);
  frame();
}

void Player::release() {
  game_.release(kFinger, finger_);
  frame();
}

void Player::tap(Point place) {
  game_.press(kTappingFinger, place);
  frame();
  game_.release(kTappingFinger, place);
  frame();
}

void Player::tapFirst(const std::vector<Point>& places, const std::string& what) {
  if (places.empty()) throw Failure("nothing shows " + what);
  for (const Point place : places) {
    // An untaken touch is lifted without a frame, so trying the next place costs no game time. A
    // taken one gets a frame while down and another after.
    const bool taken = game_.press(kTappingFinger, place);
    if (taken) frame();
    game_.release(kTappingFinger, place);
    if (taken) return frame();
  }
  throw Failure(what + " shows, but takes no touch");
}

void Player::tapText(const std::string& words) { tapFirst(findText(words), words); }
void Player::tapPicture(const std::string& name) {
  constexpr std::string_view kBeside = " beside ";
  // For "close.png beside Shop", `end` is 9, the picture is "close.png", and the other name starts
  // at 9 + 8 = 17. Without " beside ", `end` is `npos` and the whole name is the picture.
  const size_t end = name.find(kBeside);
  std::vector<Point> places = findPicture(name.substr(0, end));
  if (end != name.npos && !places.empty()) {
    const std::string other = name.substr(end + kBeside.size());
    const std::vector<Point> others = other.ends_with(".png") ? findPicture(other) : findText(other);
    if (others.empty()) throw Failure("nothing shows " + other);
    // Keeps only the place closest to the first match. If that one takes no touch, the others
    // aren't tried.
    places = {*std::ranges::min_element(places, {}, [&](Point place) { return place.distance(others[0]); })};
  }
  tapFirst(places, name);
}

void Player::key(const std::string& control, const std::string& way) {
  if (way != "down" && way != "up") throw Failure("down or up?");
  game_.key(control, way == "down");
}

void Player::type(const std::string& words) {
  if (!engine::keyboard().isOpen()) throw Failure("no edit box is open");
  engine::keyboard().type(words);
  engine::keyboard().close();
}

void Player::seed(long number) { srand48(seed_ = number); }

void Player::expectState(int state) const {
  if (game_.getState() != state) throw Failure("the state is " + std::to_string(game_.getState()));
}

void Player::expectText(const std::string& words) const {
  if (findText(words).empty()) throw Failure("nothing shows " + words);
}

void Player::expectPicture(const std::string& name) const {
  if (findPicture(name).empty()) throw Failure("nothing shows " + name);
}
// Passes during a scene transition, too, because nothing is found then.
void Player::expectNoText(const std::string& words) const {
  if (!findText(words).empty()) throw Failure("something shows " + words);
}
void Player::expectNoPicture(const std::string& name) const {
  if (!findPicture(name).empty()) throw Failure("something shows " + name);
}

void Player::shoot(const std::string& file) {
  if (!std::getenv("GAME_SHOTS"))
    savePicture(file);
  else if (screen_)
    engine::director().draw();  // finds errors in the drawing code
}

void Player::savePicture(const std::string& file) {
  if (!screen_) throw Failure("there is no screen to take a picture of");
  // Drawing has been off since the constructor, so the stage is drawn again here, and read before
  // drawing is turned off.
  screen_->setWatched(true);
  engine::director().draw();
  const engine::Image picture = screen_->read();
  screen_->setWatched(false);
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(file).parent_path(), error);
  std::ofstream out(file, std::ios::binary);
  out << picture.toPng();
  if (!out.flush()) throw Failure("can't write " + file);
}

void Player::leaveGame() { game_.leave(); }

void Player::comeBack() {
  game_.comeBack();
  if (screen_) screen_->loseContext();
}

void Player::setOutcome(const std::string& what, const std::string& outcome) {
  if (!game_.shell().setOutcome(what, outcome)) throw Failure("the shell knows no such outcome");
}

void Player::startAnother(const std::string& script) {
  // The number is how many games are held: the second gets "another1". After `killAnother`, the
  // next game gets that name again.
  const std::string data = engine::files().getWritablePath() + "another" + std::to_string(others_.size());
  others_.push_back(std::make_unique<Helper>(
      Words{"/proc/self/exe", "--script", script, "--data", data, "--time", std::to_string(engine::wallClock())},
      Helper::toAll));
}

void Player::killAnother() {
  if (others_.empty()) return;
  // The kill has to come first, since removing the helper waits for its process to end.
  others_.back()->kill();
  others_.pop_back();
}

void Player::killOthers() {
  for (const auto& other : std::exchange(others_, {})) other->kill();
}

/// Keeps running frames, since the other games may depend on this one.
void Player::waitForOthers() {
  constexpr std::chrono::minutes kLongest{15};  // longer than any request may take
  const auto began = std::chrono::steady_clock::now();
  for (const auto& other : others_)
    for (; other->isRunning(); frame()) {
      if (std::chrono::steady_clock::now() - began > kLongest) throw Failure("another game doesn't end");
      letOthersWork();
    }
  for (const auto& other : std::exchange(others_, {}))
    if (other->finish() != 0) throw Failure("another game's script didn't hold");
}

void Player::tellServer(const std::string& what, const std::string& json) {
  const char* server = std::getenv("GAME_SERVER");
  auto* request = engine::make<engine::HttpRequest>((server ? server : "") + ("/" + what));
  request->method = engine::HttpRequest::Method::post;
  request->body = json;
  // Empty until the answer comes, then tells whether the request succeeded. The callback writes to
  // this local variable, so the loop below has to go on until then.
  std::optional<bool> understood;
  request->onAnswer = [&](engine::HttpRequest*, const engine::HttpResponse& answer) { understood = answer.succeeded; };
  engine::httpClient().send(request);
  while (!understood) frame();
  if (!*understood) throw Failure("the server doesn't understand this");
}

}  // namespace host
