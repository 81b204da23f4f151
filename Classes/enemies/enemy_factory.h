#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "Classes/world/fighters/fighter_kind.h"
#include "engine/motion/action.h"
#include "engine/time/scheduler.h"

class QZEnemyObj;
class QZObjData;

/// Makes enemies. A record's `resource_id`, or its id when that is 0, names the kind: 301 is a QZEnemy301.
class QZEnemyFactory {
 public:
  using Creator = QZEnemyObj* (*)();

  static QZEnemyFactory* sharedFactory();
  /// Before `main`; the first one of a number counts.
  bool registerClass(unsigned number, Creator creator, const FighterKind& kind) {
    return classes_.emplace(number, Class{creator, &kind}).second;
  }

  /// Null without a record, or when there is no such kind. Those without a clock of their own get the running fight's.
  QZEnemyObj* createEnemy(const QZObjData* record, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
  QZEnemyObj* createEnemy(unsigned id, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
  std::vector<unsigned> getNumbers() const;           ///< of all kinds
  const FighterKind* getKind(unsigned number) const;  ///< null when there is none
  void setScheduler(Scheduler* scheduler) { scheduler_ = scheduler; }
  Scheduler* getScheduler() const { return scheduler_; }
  void setActionManager(ActionManager* manager) { actionManager_ = manager; }
  ActionManager* getActionManager() const { return actionManager_; }

 private:
  struct Class {
    Creator creator;
    const FighterKind* kind;
  };
  const Class* find(unsigned number) const;

  std::map<unsigned, Class> classes_;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
};

/// Enters a kind:  const EnemyClass<QZEnemyObj> enemy301{301, {…}};
template <class T>
struct EnemyClass {
  EnemyClass(unsigned number, FighterKind description) : kind(std::move(description)) {
    QZEnemyFactory::sharedFactory()->registerClass(
        number, []() -> QZEnemyObj* { return fresh<T>(); }, kind);
  }
  const FighterKind kind;
};
