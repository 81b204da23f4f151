#pragma once
#include "engine/stage/scene.h"

namespace engine {

class TimedAction;

/// Leads from one scene to the next. Meanwhile both are alive, and the director names the transition
/// as the running scene. Subclasses say what shows after each part of the way.
///   director().replaceScene(FadeTransition::create(1, scene));
class Transition : public Scene {
 public:
  bool init(float seconds, Scene* incoming);

  float getDuration() const { return duration_; }
  Scene* getIncoming() const { return incoming_.get(); }
  Scene* getOutgoing() const { return outgoing_.get(); }  ///< none for the first scene
  /// Which one is drawn over the other; the incoming one by default.
  virtual bool isIncomingOnTop() const { return true; }
  float getProgress() const { return progress_; }  ///< 0 to 1, eased
  bool isFinished() const { return finished_; }

  /// Answers the action that it is given, made to ease as it should.
  virtual TimedAction* easeActionWithAction(TimedAction* action) { return action; }
  /// The scene below, then the one on top.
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

/// The old scene darkens, the new one comes out of the dark.
class FadeTransition : public Transition {
 public:
  static FadeTransition* create(float seconds, Scene* incoming) { return make<FadeTransition>(seconds, incoming); }
  void draw(Canvas& canvas) override;
};

/// The new scene comes in from one side of the window and pushes the old one out at the other.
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
