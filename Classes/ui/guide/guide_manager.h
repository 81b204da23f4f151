#pragma once
#include "Classes/lib/registry.h"
#include "Classes/lib/shared_manager.h"

/// The condition of a lesson.
class QZGuideConditionJudger : public Object {
 public:
  virtual bool operator()() const { return false; }
};

class QZGuideSeqBootableJudger : public QZGuideConditionJudger {
 public:
  bool operator()() const override { return isSeqBootable(); }
  virtual bool isSeqBootable() const { return false; }
};

class QZGuideSeqNeedSkippedJudger : public QZGuideConditionJudger {
 public:
  bool operator()() const override { return isSeqNeedToBeSkipped(); }
  virtual bool isSeqNeedToBeSkipped() const { return false; }
};

// Conditions are registered under the id of their sequence.
using QZGuideSeqBootableJudgerFactory = Creator<QZGuideSeqBootableJudger>;
using QZGuideSeqNeedSkippedFactory = Creator<QZGuideSeqNeedSkippedJudger>;

/// Registers when a player needn't learn a lesson any more:
///   const LessonKnown knows(900023, [] { return playerHero().getLevel() > 20; });
struct LessonKnown : QZGuideSeqNeedSkippedFactory {
  using Knows = bool (*)();
  LessonKnown(int lesson, Knows knows)
      : QZGuideSeqNeedSkippedFactory(lesson, [knows] { return fresh<Judger>(knows); }) {}

 private:
  struct Judger : QZGuideSeqNeedSkippedJudger {
    explicit Judger(Knows knows) : knows(knows) {}
    bool isSeqNeedToBeSkipped() const override { return knows(); }
    const Knows knows;
  };
};

/// Knows the conditions that are registered for lessons. Further conditions, such as the hero's level, are in the rows
/// of `Lessons`.
class QZGuideManager : public Object, public SharedManager<QZGuideManager> {
 public:
  void init() {}

  // Return false for lessons without a registered condition.
  bool isGuideSequenceBootable(int id) const { return judge(QZGuideSeqBootableJudgerFactory::create(id)); }
  bool isGuideSequenceNeedToBeSkipped(int id) const { return judge(QZGuideSeqNeedSkippedFactory::create(id)); }

 private:
  static bool judge(const QZGuideConditionJudger* judger) { return judger && (*judger)(); }
};
