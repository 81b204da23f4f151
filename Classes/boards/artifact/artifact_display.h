#pragma once
#include "Classes/heroes/hero.h"
#include "Classes/pictures/animation.h"
#include "engine/text/label.h"

class QZSingleButton;
class QZSkeletonAnimation;

/// Shows an artifact with its name and attributes, and a button to ride it.
class QZArtifactDisplayLayer : public Node, public QZAnimationDelegate {
 public:
  bool init() override;
  void updateInfo();
  void animationFinishedPlaying(QZAnimation*) override { showAtRest(); }

 private:
  void showAtRest();
  void ride(Object*);
  void explain(Object*);

  Ref<Hero> hero_;
  Ref<QZSkeletonAnimation> figure_;
  Ref<Label> name_, level_;
  Ref<Node> values_;
  Ref<QZSingleButton> use_, unuse_;
};
