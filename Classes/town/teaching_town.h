#pragma once
#include "Classes/features/lessons/lesson_host.h"
#include "Classes/town/walkable_scene.h"

/// A town with tutorials. They begin one after the other, while no board is open.
///   const Lessons kLessons{{900031}, PetLessons::kEvolution, PetLessons::kGear};
///   const Lessons& lessons() const override { return kLessons; }
class TeachingTown : public WalkableScene, public LessonHost {
 public:
  void functionButtonTouched(QZPopMenuLayer* menu, int board) override;
  void onEnterTransitionFinished() override;

 protected:
  virtual const Lessons& lessons() const = 0;
  /// Returns false if no tutorial can begin now.
  bool beginLesson();
  /// Points to a button of the menu, or to what a board has registered.
  void lessonStepBegins(unsigned step) override;
  void lessonEnded() override;
  /// Moves the hero and the camera to the target of a tutorial, so that it is visible.
  void goBeside(float x, QZTownLayer& ground);

 private:
  void lookForLesson(float) { beginLesson(); }
};
