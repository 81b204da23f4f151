#pragma once
#include "Classes/account/player.h"
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/heroes/hero.h"
#include "Classes/ui/guide/guide_layer.h"
#include "engine/touch/touch_dispatcher.h"
#include "tests/account/role_at_play.h"

/// A player who touches only what the guide points to.
struct Learner : RoleAtPlay {
  static constexpr int kHelp = 5;

  Learner() { player().finishShowHelp(kHelp); }

  void enter(StepwiseScene* place) {
    constexpr int kLoads = 80, kFadesIn = 10;
    scene = place;
    place->startLoading();
    runFrames(kLoads);
    director().replaceScene(place);
    runFrames(kFadesIn);
  }
  QZGuideLayer* guide() const {
    if (!scene) return nullptr;
    for (const auto& child : scene->getChildren())
      if (auto* guide = dynamic_cast<QZGuideLayer*>(child.get())) return guide;
    return nullptr;
  }

  /// Does what the guide shows: touches a place, or drags something to another one.
  void obey(const QZGuideLayer& lesson) {
    constexpr int kFrame = 1, kDrag = 2, kHolds = 10;
    const Node* target = lesson.getChildByTag(kFrame);
    const QZGuideStep* step = lesson.getGuideSequence()->getCurrentStep();
    TouchDispatcher& fingers = director().touches();
    Point from{5, 5}, to = from;
    if (target->isVisible()) {
      from = to = target->toWorld({});
      if (step && !step->getData().finger_actions.empty())
        if (const auto& move = step->getData().finger_actions.front(); move.kind == kDrag)
          to = from + Point{move.endX, move.endY}, from += {move.startX, move.startY};
    }
    fingers.began(1, from);
    if (from != to) {
      runFrames(kHolds);
      for (const Point place : {(from + to) * .5f, to}) fingers.moved(1, place), runFrames(1);
    }
    fingers.ended(1, to);
  }

  /// Follows the guide until step `until`, or until there was no lesson for a while (`patience` times 20 frames).
  /// Returns false if a lesson doesn't end.
  bool follow(int patience = 6, unsigned until = 0) {
    constexpr int kLooks = 20;
    int touches = 60;
    for (int quiet = 0; quiet < patience;) {
      runFrames(kLooks);
      look();
      const QZGuideLayer* lesson = guide();
      quiet = lesson ? 0 : quiet + 1;
      if (until && player().getCurrentGuideStepID() == until) return true;
      if (!lesson) continue;
      if (touches-- == 0) return false;
      obey(*lesson);
    }
    return true;
  }

  virtual void look() {}

  static Hero& hero() { return *player().getHero(); }

  Ref<StepwiseScene> scene;
};
