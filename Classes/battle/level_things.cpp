#include "Classes/battle/level_things.h"

#include "Classes/data/data_manager.h"
#include "Classes/world/bullets/trap.h"
#include "Classes/world/field/battle_field.h"

LevelThings::LevelThings(BattleField& field, const QZSubLevelData& level) : field_(field) {
  Point place{level.first_map_offset_x, level.first_map_offset_y};
  for (const int id : level.element_conf_list) {
    const auto* record = QZDataManager::sharedManager()->getData<QZMapElementConfData>(static_cast<unsigned>(id));
    auto* piece = QZMapElementTemplate::create(record, place);
    if (!piece) continue;
    place.x += piece->getTemplateWidth();
    landscape_.emplace_back(piece);
  }
  placeTraps(level);
  update();
}

void LevelThings::placeTraps(const QZSubLevelData& level) {
  for (const QZTrapPlace& place : level.trap) {
    const auto* record = QZDataManager::sharedManager()->getData<QZTrapData>(place.id);
    auto* trap = record ? make<QZTrap>(record, field_.getFightScheduler(), field_.getFightActionManager()) : nullptr;
    if (!trap) continue;
    trap->setCollisionDelegate(&field_);
    trap->addSpriteToMap(field_.getCurGameLayer(), {place.x, place.y});
    trap->awake();
    field_.addElementToPool(POOL_TRAPS, trap, false);
    trap->setBullet();
  }
}

void LevelThings::update() {
  for (const auto& piece : landscape_) piece->updateTemplate(field_.getCurGameLayer(), &field_);
}
