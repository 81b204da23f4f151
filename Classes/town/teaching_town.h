#pragma once
#include "Classes/features/lessons/lesson_host.h"
#include "Classes/town/walkable_scene.h"

/// A town in which the player learns, one lesson after the other, while nothing else is open.
///   const Lessons kLessons{{900031}, PetLessons::kEvolution, PetLessons::kGear};
///   const Lessons& lessons() const override { return kLessons; }
class TeachingTown : public WalkableScene, public LessonHost {
 public:
  void functionButtonTouched(QZPopMenuLayer* menu, int board) override;
  void onEnterTransitionFinished() override;

 protected:
  virtual const Lessons& lessons() const = 0;
  /// False when he may have none now.
  bool beginLesson();
  /// Aims at a button of the menu, or at what a board has entered.
  void lessonStepBegins(unsigned step) override;
  void lessonEnded() override;

 private:
  void lookForLesson(float) { beginLesson(); }
};
