#pragma once
#include "Classes/world/fighters/fighter_factory.h"

class QZEnemyObj;
class QZObjData;

/// Creates enemies. A record's `resource_id`, or its id if that is 0, names the kind, a row in kinds/.
class QZEnemyFactory : public FighterFactory<QZEnemyObj> {
 public:
  static QZEnemyFactory* sharedFactory();

  /// Returns null if there is no record or no such kind. Without a scheduler and an action manager, the running fight's
  /// are used.
  QZEnemyObj* createEnemy(const QZObjData* record, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
  QZEnemyObj* createEnemy(unsigned id, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
};

/// Registers a kind:  const EnemyClass<QZEnemyObj> enemy301{301, {…}};
template <class T>
using EnemyClass = FighterClass<T, QZEnemyFactory>;
