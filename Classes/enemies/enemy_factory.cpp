/*
 * Turns an enemy's record, or an id that it first looks up in the game data, into a live enemy of
 * the right kind.
 */
#include "Classes/enemies/enemy_factory.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/enemies/enemy_obj.h"
#include "engine/core/log.h"

QZEnemyFactory* QZEnemyFactory::sharedFactory() {
  static auto* const factory = new QZEnemyFactory;  // never destroyed, since it may be used during program exit
  return factory;
}

QZEnemyObj* QZEnemyFactory::createEnemy(const QZObjData* record, Scheduler* scheduler, ActionManager* manager) {
  const auto* data = dynamic_cast<const QZEnemyData*>(record);
  // The cast gives null both for a missing record and for one of another type, so either ends here
  // before a field is read.
  if (!data) return nullptr;
  const unsigned number = data->resource_id ? data->resource_id : data->id;
  if (!getKind(number)) logOnce("enemy " + std::to_string(data->id) + ": there is no QZEnemy" + std::to_string(number));
  return create(number, data, scheduler, manager);
}

QZEnemyObj* QZEnemyFactory::createEnemy(unsigned id, Scheduler* scheduler, ActionManager* manager) {
  return createEnemy(gameData().getData(ENEMY_DATA, id), scheduler, manager);
}
