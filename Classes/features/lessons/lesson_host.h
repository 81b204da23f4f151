#pragma once
#include <vector>

#include "Classes/ui/guide/guide_layer.h"

/// The conditions for starting a tutorial. `LessonKnown` defines when a tutorial is skipped.
struct Lesson {
  unsigned sequence;
  int level = 1;              ///< minimum level of the hero
  bool (*isDue)() = nullptr;  ///< further condition
  bool comesFirst = false;    ///< starts only as the first lesson after entering the scene
};

/// The tutorials of a scene, in order. Each tutorial in the tables needs a row in one of the scenes. Otherwise what it
/// unlocks stays locked.
class Lessons : public std::vector<Lesson> {
 public:
  Lessons(std::initializer_list<Lesson> rows);
  static bool hasStarter(unsigned sequence);
};

/// A scene with tutorials, which run one at a time.
class LessonHost : public QZGuideSequenceDelegate {
 public:
  void flowToNextStep(QZGuideSequence* lesson, QZGuideStep* step) override;
  void guideSequenceWasSkipped(QZGuideSequence* lesson) override;

 protected:
  /// Adds the first possible tutorial to the scene, where it waits for `startLesson`. Returns false if there is none.
  bool prepareLesson(Node& screen, const Lessons& lessons);
  void startLesson() { guide_->start(); }
  bool isTeaching() const { return guide_.get() != nullptr; }  ///< true until the guide has disappeared

  /// Sets the target of a step if it has no fixed place in the table. A step that waits for a touch on its target is
  /// skipped if it has none.
  virtual void lessonStepBegins(unsigned step) = 0;
  virtual void lessonEnded() {}

 private:
  Weak<QZGuideLayer> guide_;
  bool hasTaught_ = false;
};
