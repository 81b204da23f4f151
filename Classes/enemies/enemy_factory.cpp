#include "Classes/enemies/enemy_factory.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/enemies/enemy_obj.h"
#include "engine/core/log.h"

QZEnemyFactory* QZEnemyFactory::sharedFactory() {
  static auto* const factory = new QZEnemyFactory;  // outlives the program's other ends
  return factory;
}

std::vector<unsigned> QZEnemyFactory::getNumbers() const {
  std::vector<unsigned> numbers;
  for (const auto& [number, one] : classes_) numbers.push_back(number);
  return numbers;
}

const QZEnemyFactory::Class* QZEnemyFactory::find(unsigned number) const {
  const auto at = classes_.find(number);
  if (at == classes_.end()) return nullptr;
  const unsigned other = at->second.kind->sameAs;
  return other ? find(other) : &at->second;
}

const FighterKind* QZEnemyFactory::getKind(unsigned number) const {
  const Class* one = find(number);
  return one ? one->kind : nullptr;
}

QZEnemyObj* QZEnemyFactory::createEnemy(const QZObjData* record, Scheduler* scheduler, ActionManager* manager) {
  const auto* data = dynamic_cast<const QZEnemyData*>(record);
  if (!data) return nullptr;
  const unsigned number = data->resource_id ? data->resource_id : data->id;
  const Class* one = find(number);
  if (!one) {
    logOnce("enemy " + std::to_string(data->id) + ": there is no QZEnemy" + std::to_string(number));
    return nullptr;
  }
  QZEnemyObj* enemy = one->creator();
  enemy->setKind(*one->kind);
  const bool made =
      enemy->init(data, scheduler ? scheduler : scheduler_.get(), manager ? manager : actionManager_.get());
  return made ? enemy : nullptr;
}

QZEnemyObj* QZEnemyFactory::createEnemy(unsigned id, Scheduler* scheduler, ActionManager* manager) {
  return createEnemy(QZDataManager::sharedManager()->getData(ENEMY_DATA, id), scheduler, manager);
}
