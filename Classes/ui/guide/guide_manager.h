#pragma once
#include "Classes/lib/registry.h"
#include "Classes/lib/shared_manager.h"

/// A question about one lesson, with its answer.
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

// Judgers enter themselves under the id of their sequence.
using QZGuideSeqBootableJudgerFactory = Creator<QZGuideSeqBootableJudger>;
using QZGuideSeqNeedSkippedFactory = Creator<QZGuideSeqNeedSkippedJudger>;

/// Who needn't learn it any more:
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

/// The singleton that knows the lessons whose start depends on more than what the player has learnt before.
class QZGuideManager : public Object, public SharedManager<QZGuideManager> {
 public:
  void init() {}

  // False for those without a judger.
  bool isGuideSequenceBootable(int id) const { return judge(QZGuideSeqBootableJudgerFactory::create(id)); }
  bool isGuideSequenceNeedToBeSkipped(int id) const { return judge(QZGuideSeqNeedSkippedFactory::create(id)); }

 private:
  static bool judge(const QZGuideConditionJudger* judger) { return judger && (*judger)(); }
};
