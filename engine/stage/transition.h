#pragma once
#include "engine/stage/scene.h"

namespace engine {

/// Leads from one scene to the next. Meanwhile both are alive, and the director names the transition
/// as the running scene. Subclasses start their moves in `onEnter` and call `finish` at the end.
///   director().replaceScene(FadeTransition::create(1, scene));
class Transition : public Scene {
 public:
  bool init(float seconds, Scene* incoming);

  float getDuration() const { return duration_; }
  Scene* getIncoming() const { return incoming_.get(); }
  Scene* getOutgoing() const { return outgoing_.get(); }  ///< none for the first scene
  /// Which one is drawn over the other; the incoming one by default.
  virtual bool isIncomingOnTop() const { return true; }

  void finish() { finished_ = true; }
  bool isFinished() const { return finished_; }

  /// The scene below, then the one on top.
  void draw(Canvas& canvas) override;

 private:
  friend class Director;
  void begin(Scene* outgoing);

  float duration_ = 0;
  Ref<Scene> incoming_, outgoing_;
  bool finished_ = false;
};

/// The old scene darkens, the new one comes out of the dark.
class FadeTransition : public Transition {
 public:
  static FadeTransition* create(float seconds, Scene* incoming) { return make<FadeTransition>(seconds, incoming); }
  void onEnter() override;
  void update(float seconds) override;
  void draw(Canvas& canvas) override;

 private:
  float progress_ = 0;
};

}  // namespace engine
