#pragma once
#include "engine/stage/scene.h"

namespace engine {

class TimedAction;

/// Replaces one scene by the next with an animation. Meanwhile both are on stage, and the director returns the
/// transition as the running scene. Subclasses define the animation.
///   director().replaceScene(FadeTransition::create(1, scene));
class Transition : public Scene {
 public:
  bool init(float seconds, Scene* incoming);

  float getDuration() const { return duration_; }
  Scene* getIncoming() const { return incoming_.get(); }
  Scene* getOutgoing() const { return outgoing_.get(); }  ///< null for the first scene
  /// Returns whether the new scene is drawn over the old one.
  virtual bool isIncomingOnTop() const { return true; }
  float getProgress() const { return progress_; }  ///< 0 to 1, after easing
  bool isFinished() const { return finished_; }

  /// Returns the action unchanged. Subclasses may add easing.
  virtual TimedAction* easeActionWithAction(TimedAction* action) { return action; }
  /// Draws the lower scene, then the upper one.
  void draw(Canvas& canvas) override;

  void onEnter() override;

 protected:
  virtual void setProgress(float progress) { progress_ = progress; }

 private:
  friend class Director;
  void begin(Scene* outgoing);
  void end();
  void finish() { finished_ = true; }

  float duration_ = 0, progress_ = 0;
  Ref<Scene> incoming_, outgoing_;
  bool finished_ = false;
};

/// The old scene fades to black, then the new one fades in.
class FadeTransition : public Transition {
 public:
  static FadeTransition* create(float seconds, Scene* incoming) { return make<FadeTransition>(seconds, incoming); }
  void draw(Canvas& canvas) override;
};

/// The new scene slides in from one side of the window and pushes the old one out.
class SlideTransition : public Transition {
 public:
  enum class From { top, bottom };
  static SlideTransition* create(float seconds, Scene* incoming, From side) {
    return make<SlideTransition>(seconds, incoming, side);
  }
  bool init(float seconds, Scene* incoming, From side);
  void onExit() override;

 protected:
  void setProgress(float progress) override;

 private:
  From side_ = From::top;
};

}  // namespace engine
