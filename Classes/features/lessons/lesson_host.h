#pragma once
#include <vector>

#include "Classes/ui/guide/guide_layer.h"

/// When a screen begins a lesson. One that he knows already passes by itself: `LessonKnown`.
struct Lesson {
  unsigned sequence;
  int level = 1;              ///< his hero's, from here on
  bool (*isDue)() = nullptr;  ///< what else it waits for
  bool comesFirst = false;    ///< not after another one: he comes for that
};

/// What a screen teaches, in this order. Each lesson of the tables needs its row somewhere: without, what it opens
/// stays closed for ever.
class Lessons : public std::vector<Lesson> {
 public:
  Lessons(std::initializer_list<Lesson> rows);
  static bool hasStarter(unsigned sequence);
};

/// A screen that teaches the player, one lesson at a time.
class LessonHost : public QZGuideSequenceDelegate {
 public:
  void flowToNextStep(QZGuideSequence* lesson, QZGuideStep* step) override;
  void guideSequenceWasSkipped(QZGuideSequence* lesson) override;

 protected:
  /// Lays the first that he may have now over the screen. False when there is none.
  bool prepareLesson(Node& screen, const Lessons& lessons);
  void startLesson() { guide_->start(); }
  bool isTeaching() const { return guide_.get() != nullptr; }  ///< also until the guide has left

  /// Aims the guide at what has no fixed place there. A step without a target passes by itself.
  virtual void lessonStepBegins(unsigned step) = 0;
  virtual void lessonEnded() {}

 private:
  Weak<QZGuideLayer> guide_;
  bool hasTaught_ = false;
};
