#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handles.h"
#include "engine/motion/action.h"
#include "engine/time/scheduler.h"

namespace engine {

class Canvas;
class Scene;
class TouchDispatcher;

/// What the app does when the shell tells it something. The game has one.
class Application {
 public:
  /// The game defines this: all that the host needs of it.
  static std::unique_ptr<Application> create();

  virtual ~Application() = default;
  virtual bool launched() = 0;  ///< the window is there: show the first scene
  virtual void enteredBackground() {}
  virtual void enteredForeground() {}
  /// Names the screen that the player is on; what it counts is the game's own affair.
  virtual int getGlobalState() const { return 0; }
};

/// Runs the show: the window's size in points, the scene on stage, and the road of a frame:
///   work from other threads → timers and actions → scene change → drawing → the frame's objects go
class Director {
 public:
  Director();
  ~Director();

  // --- The window. A design of 480 × 320 keeps one side; the other follows the real frame.
  enum class Keep { width, height };
  void setFrameSize(Size pixels);
  Size getFrameSize() const { return frame_; }
  void setDesignSize(Size design, Keep keep);
  Size getWinSize() const { return window_; }
  /// Picture pixels in a point.
  float getContentScaleFactor() const { return contentScale_; }
  void setContentScaleFactor(float scale) { contentScale_ = scale; }

  // --- Scenes
  /// Takes the stage at the next frame (the first one too). Of several in one frame, and of one that
  /// comes during a transition, the last wins.
  void replaceScene(Scene* scene);
  /// During a transition this is the transition.
  Scene* getRunningScene() const;
  bool isInTransition() const;

  // --- Time
  /// The nominal length of a frame, whatever the last one measured: speeds are points per interval.
  double getFrameInterval() const { return interval_; }
  void setFrameInterval(double seconds) { interval_ = seconds; }
  /// How long the last one took. A stall counts for no more than a tenth of a second.
  double getFrameSeconds() const { return seconds_; }
  Scheduler* getScheduler() const { return scheduler_.get(); }
  ActionManager* getActionManager() const { return actionManager_.get(); }

  /// Paused: it draws, but nothing moves. Stopped: no frames at all. The first frame afterwards
  /// counts as one interval, however long the rest was.
  void pause() { paused_ = true; }
  void resume();
  bool isPaused() const { return paused_; }
  void stopLoop() { stopped_ = true; }
  void startLoop();
  void end() { ended_ = true; }
  bool hasEnded() const { return ended_; }

  /// One frame, `seconds` after the last. The host calls it.
  void runFrame(float seconds);
  void draw();
  unsigned getDrawCalls() const;  ///< of the last frame

  /// From any thread: to be done on the main thread at the next frame's start, even while paused.
  void runOnMain(std::function<void()> work);

  TouchDispatcher& touches() { return *touches_; }

  /// After the screen was lost and is back: all pictures and shaders anew, then the event
  /// "EVENT_RETURNED_TO_FOREGROUND".
  void screenRestored();

  /// Takes everything off the stage and lets go of it, so that nothing is left at the program's end.
  void clear();

 private:
  void changeScene();
  void settleTransition();
  void doWaitingWork();

  Size frame_{960, 640}, window_{480, 320};
  float contentScale_ = 2;
  double interval_ = 1.0 / 30, seconds_ = interval_;
  bool paused_ = false, stopped_ = false, ended_ = false;
  bool rested_ = true;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  Ref<Scene> scene_, next_;
  std::unique_ptr<TouchDispatcher> touches_;
  std::unique_ptr<Canvas> canvas_;
  std::mutex workGuard_;
  std::vector<std::function<void()>> work_;
};

Director& director();

}  // namespace engine
