/*
 * Runs the game frame by frame: waiting work, then timers and actions, then a change of scene,
 * then drawing. replaceScene only notes the next scene, and changeScene swaps it in after the
 * timers, so a scene isn't taken away while its own timer runs. During a transition the Transition
 * itself is the running scene, until settleTransition puts the incoming one in its place. Other
 * threads hand over work with runOnMain.
 */
#include "engine/stage/director.h"

#include <algorithm>

#include "engine/core/events.h"
#include "engine/core/make.h"
#include "engine/draw/canvas.h"
#include "engine/draw/render_texture.h"
#include "engine/draw/shader.h"
#include "engine/stage/scene.h"
#include "engine/stage/transition.h"
#include "engine/touch/touch_dispatcher.h"

namespace engine {
namespace {

// Limits the time step after a stall, so that fighters don't move through floors.
constexpr float kLongestTick = 0.1f;

/// Returns the scene that a transition leads to, or the scene itself.
Scene* destination(Scene* scene) {
  auto* transition = dynamic_cast<Transition*>(scene);
  return transition ? transition->getIncoming() : scene;
}

}  // namespace

Director& director() {
  static auto* one = new Director;  // never destroyed, since nodes may use it during program exit
  return *one;
}

Director::Director()
    : scheduler_(new Scheduler),
      actionManager_(new ActionManager),
      touches_(std::make_unique<TouchDispatcher>()),
      canvas_(std::make_unique<Canvas>()) {
  scheduler_->schedule(actionManager_.get(), &ActionManager::update, {.priority = Scheduler::kFirst});
}

Director::~Director() = default;

void Director::setFrameSize(Size pixels) { frame_ = pixels; }

// Needs the frame size first, and isn't repeated when that changes. With a frame of 1600x800 and a
// design of 400x320, keeping the width gives a window of 400x200, keeping the height 640x320.
void Director::setDesignSize(Size design, Keep keep) {
  window_ = keep == Keep::width ? Size{design.width, design.width * frame_.height / frame_.width}
                                : Size{design.height * frame_.width / frame_.height, design.height};
}

void Director::replaceScene(Scene* scene) {
  // A scene that is replaced before it was shown may already have timers.
  if (next_ && destination(next_) != destination(scene)) destination(next_)->cleanup();
  next_ = scene;
}

Scene* Director::getRunningScene() const { return scene_.get(); }

bool Director::isInTransition() const { return dynamic_cast<Transition*>(scene_.get()) != nullptr; }

void Director::settleTransition() {
  Ref<Transition> transition(dynamic_cast<Transition*>(scene_.get()));
  // A waiting scene cuts an unfinished transition short, so that changeScene starts from its
  // incoming scene.
  if (!transition || (!next_ && !transition->isFinished())) return;
  transition->end();
  scene_ = transition->getIncoming();
  scene_->onEnterTransitionFinished();
}

void Director::changeScene() {
  settleTransition();
  Ref<Scene> next = std::exchange(next_, nullptr);
  if (!next || destination(next) == scene_) return;
  rested_ = true;  // loading time doesn't count as frame time
  Ref<Scene> old = std::exchange(scene_, next);
  if (old) old->onExitTransitionStarted();
  if (auto* transition = dynamic_cast<Transition*>(next.get())) {
    touches_->cancelAll();  // a touch that is still held must not reach a scene that is being replaced
    transition->begin(old);
    return;
  }
  if (old) {
    old->onExit();
    old->cleanup();
    old = nullptr;
  }
  next->onEnter();
  next->onEnterTransitionFinished();
}

void Director::resume() {
  paused_ = false;
  // The next frame then advances by interval_ instead of the time spent paused.
  rested_ = true;
}

void Director::startLoop() {
  stopped_ = false;
  rested_ = true;
}

// The work runs without the lock, so a piece may call runOnMain; what it adds runs in the next
// frame. Link's Exchange relies on this to look once a frame.
void Director::doWaitingWork() {
  std::vector<std::function<void()>> work;
  {
    std::lock_guard lock(workGuard_);
    work.swap(work_);
  }
  for (auto& piece : work) piece();
}

void Director::runOnMain(std::function<void()> work) {
  std::lock_guard lock(workGuard_);
  work_.push_back(std::move(work));
}

void Director::runFrame(float seconds) {
  if (stopped_) return;
  seconds_ = std::min(seconds, kLongestTick);
  doWaitingWork();
  if (ended_) return;
  // A pause stops only timers and actions; waiting work, scene changes and drawing go on.
  if (!paused_) {
    const bool rested = std::exchange(rested_, false);
    scheduler_->advance(static_cast<float>(rested ? interval_ : seconds_));
  }
  changeScene();
  draw();
  endFrame();
}

void Director::draw() {
  canvas_->begin(window_);
  canvas_->clear({0, 0, 0, 255});
  if (scene_) scene_->visit(*canvas_);
  canvas_->end();
}

unsigned Director::getDrawCalls() const { return canvas_->getDrawCalls(); }

void Director::screenRestored() {
  Texture::restoreAll();
  Shader::restoreAll();
  RenderTexture::restoreAll();
  events().post("EVENT_RETURNED_TO_FOREGROUND");
}

void Director::clear() {
  replaceScene(nullptr);
  // With no next scene, settleTransition only acts on a finished transition.
  if (auto* transition = dynamic_cast<Transition*>(scene_.get())) transition->finish();
  settleTransition();
  if (Ref<Scene> last = std::exchange(scene_, nullptr)) {
    last->onExitTransitionStarted();
    last->onExit();
    last->cleanup();
  }
  scheduler_->cancelAll();
  // cancelAll has also removed the timer that drives the actions.
  scheduler_->schedule(actionManager_.get(), &ActionManager::update, {.priority = Scheduler::kFirst});
  paused_ = stopped_ = ended_ = false;
  rested_ = true;
  doWaitingWork();
  endFrame();
}

}  // namespace engine
