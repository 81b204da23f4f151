/*
 * Keeps enemies coming in one section of a level, from one emitter per place. The emitters ask
 * here whether another enemy may come, and report each new one, which goes into a pool of its own.
 * The size of that pool and the running total in emitted_ decide the answer.
 */
#include "Classes/battle/endless_enemies.h"

#include "Classes/data/levels/level_data.h"
#include "Classes/levels/sections/enemy_emitter.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/world/objects/game_obj.h"

EndlessEnemies::EndlessEnemies(BattleField& field, const QZSubLevelData& level) : field_(field), level_(&level) {
  for (const auto id : level.endless.id)
    if (QZGameObj* enemy =
            GangMember::create({.id = static_cast<int>(id), .level = static_cast<int>(level.endless.lv)})) {
      samples_.emplace_back(enemy);
      samples_.add(enemy->preloadSkillResource());
    }
}

EndlessEnemies::~EndlessEnemies() {
  for (const auto& sample : samples_) sample->cleanup();
}

void EndlessEnemies::enterSection(size_t section) {
  // Comes before the test, so that entering any other section ends the flow too.
  stop();
  if (section != level_->endless.sec) return;
  for (size_t place = 0; place < level_->endless.emit_info.size(); ++place)
    if (auto* emitter = QZEnemyEmitter::createEndlessEmitter(level_, place, field_.getFightScheduler())) {
      emitter->setDelegate(this);
      emitter->emit();
      emitters_.emplace_back(emitter);
    }
}

void EndlessEnemies::stop() {
  // The member is already empty when the first cleanup runs, so a nested stop() would find nothing
  // to clean up twice.
  for (const auto& emitter : std::exchange(emitters_, {})) emitter->cleanup();
}

void EndlessEnemies::newEnemyEmitted(QZGameObj* enemy, bool isMain) {
  enemy->setHoldsUpLevel(false);
  field_.addElementToPool(POOL_ENDLESS_ENEMIES, enemy, false);
  field_.newEnemyEmitted(enemy, isMain);
}

bool EndlessEnemies::isEnemyEmittingAllowed() const {
  // With atOnce 3 and inAll 10, a fourth enemy waits until one of three leaves the pool, and an
  // eleventh never comes. An inAll of 0 sets no total.
  const auto& [ids, section, level, atOnce, inAll, places] = level_->endless;
  return field_.getCurElementPoolCluster().getStagedPoolByType(POOL_ENDLESS_ENEMIES).size() < atOnce &&
         (inAll == 0u || emitted_ < inAll);
}
