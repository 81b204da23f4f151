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

/// The callbacks of the app's life cycle. The game has one Application.
class Application {
 public:
  /// Creates the game's Application. The game defines this function, and the host calls it.
  static std::unique_ptr<Application> create();

  virtual ~Application() = default;
  virtual bool launched() = 0;  ///< the window exists: show the first scene
  virtual void enteredBackground() {}
  virtual void enteredForeground() {}
  /// Returns a number for the screen that the player is on. The game defines the numbers.
  virtual int getGlobalState() const { return 0; }
};

/// Holds the window size and the running scene, and runs each frame:
///   work from other threads → timers and actions → scene change → drawing → releasing the objects of the frame
class Director {
 public:
  Director();
  ~Director();

  // --- The window. The design size is 480 × 320 points: one side is kept, the other follows the real aspect ratio.
  enum class Keep { width, height };
  void setFrameSize(Size pixels);
  Size getFrameSize() const { return frame_; }
  void setDesignSize(Size design, Keep keep);
  Size getWinSize() const { return window_; }
  /// Picture pixels per point.
  float getContentScaleFactor() const { return contentScale_; }
  void setContentScaleFactor(float scale) { contentScale_ = scale; }

  // --- Scenes
  /// Shows the scene when the next picture is drawn. If it is called several times before that, or during a transition,
  /// the last scene wins.
  void replaceScene(Scene* scene);
  /// During a transition this is the transition.
  Scene* getRunningScene() const;
  bool isInTransition() const;

  // --- Time
  /// The nominal length of a frame, independent of measured times. Speeds are given in points per interval.
  double getFrameInterval() const { return interval_; }
  void setFrameInterval(double seconds) { interval_ = seconds; }
  /// The length of the last frame in seconds, at most 0.1.
  double getFrameSeconds() const { return seconds_; }
  Scheduler* getScheduler() const { return scheduler_.get(); }
  ActionManager* getActionManager() const { return actionManager_.get(); }

  /// Paused: frames are drawn, but timers and actions don't run. Stopped: no frames at all. The first frame after
  /// either counts as one interval.
  void pause() { paused_ = true; }
  void resume();
  bool isPaused() const { return paused_; }
  void stopLoop() { stopped_ = true; }
  void startLoop();
  void end() { ended_ = true; }
  bool hasEnded() const { return ended_; }

  /// Runs one frame, `seconds` after the last one. The host calls it.
  void runFrame(float seconds);
  void draw();
  unsigned getDrawCalls() const;  ///< in the last frame

  /// Runs the work on the main thread at the start of the next frame, even while paused. Can be called from any thread.
  void runOnMain(std::function<void()> work);

  TouchDispatcher& touches() { return *touches_; }

  /// Restores all textures and shaders after the GL context was lost, then posts "EVENT_RETURNED_TO_FOREGROUND".
  void screenRestored();

  /// Removes and releases all scenes at the end of the game. Its process may start another one.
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
