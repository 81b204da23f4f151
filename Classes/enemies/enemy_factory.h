#pragma once
#include "Classes/world/fighters/fighter_factory.h"

class QZEnemyObj;
class QZObjData;

/// Makes enemies. A record's `resource_id`, or its id when that is 0, names the kind, a row in kinds/.
class QZEnemyFactory : public FighterFactory<QZEnemyObj> {
 public:
  static QZEnemyFactory* sharedFactory();

  /// Null without a record, or when there is no such kind. Those without a clock of their own get the running fight's.
  QZEnemyObj* createEnemy(const QZObjData* record, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
  QZEnemyObj* createEnemy(unsigned id, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
};

/// Enters a kind:  const EnemyClass<QZEnemyObj> enemy301{301, {…}};
template <class T>
using EnemyClass = FighterClass<T, QZEnemyFactory>;
