/*
 * Implements the two kinds of spawner. A wave creates its gangs in advance and passes them its own
 * delegate when it starts, so the delegate has to be set before emit(). The endless spawner
 * creates one enemy per tick of its timer and gives it to the delegate itself.
 */
#include "Classes/levels/sections/enemy_emitter.h"

#include <algorithm>

#include "Classes/data/levels/level_data.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/enemy_gang.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/random.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/time/scheduler.h"

namespace {

class Wave final : public QZEnemyEmitter {
 public:
  bool init(const QZEmitterInfo& gangs, Scheduler* scheduler) {
    // The level manager chooses the range, which may go past the end of the list and then wraps
    // around: with 3 gangs, first 2 and count 2, the indices 2 and 3 take the gangs 2 and 0.
    const int first = levels().getCurCreatingLastEmittingGangIndex(), count = levels().getCurCreatingEmitterGangCount();
    for (int i = first; i < first + count && !gangs.empty(); ++i) {
      const QZEnemyGangInfo& gang = gangs[static_cast<size_t>(i) % gangs.size()];
      // Has to come before create, because the gang asks the level manager for its enemies while
      // it is being created.
      levels().startToCreateGang(i, &gang);
      gangs_.push_back(QZEnemyGang::create(gang, scheduler));
    }
    return true;
  }

  void start() override {
    // getGangs returns a copy, so the loop stays valid if the wave is cleaned up while a gang's
    // first enemy appears.
    for (const auto& gang : getGangs()) {
      gang->setDelegate(getDelegate());
      gang->invasionStart();
    }
  }
  bool isClear() const override {
    return std::all_of(gangs_.begin(), gangs_.end(), [](auto& gang) { return gang->isClear(); });
  }
  void cleanup() override {
    for (const auto& gang : std::exchange(gangs_, {})) gang->cleanup();
  }
  bool pushEnemyInGang(QZGameObj* enemy) override {
    if (gangs_.empty()) return false;
    gangs_[0]->push(enemy);
    return true;
  }
  std::vector<Ref<QZEnemyGang>> getGangs() const override { return gangs_; }

 private:
  std::vector<Ref<QZEnemyGang>> gangs_;
};

/// A spawner that never ends. The fight's delegate limits the number of its enemies.
class WithoutEnd final : public QZEnemyEmitter {
 public:
  bool init(const QZSubLevelData* level, size_t place, Scheduler* scheduler) {
    level_ = level;
    place_ = place;
    scheduler_ = scheduler;
    // start and emitNext use the place without checking it again, and anyOf needs at least one id.
    return level && place < level->endless.emit_info.size() && !level->endless.id.empty();
  }

  void start() override {
    scheduler_->schedule(this, &WithoutEnd::emitNext,
                         {.interval = level_->endless.emit_info[place_].invasion_gap_secs});
  }
  bool isClear() const override { return false; }
  void cleanup() override { scheduler_->cancelAll(this); }

 private:
  void emitNext(float) {
    QZEnemyEmitterDelegate* delegate = getDelegate();
    // A refused tick is skipped and not made up for later.
    if (!delegate || !delegate->isEnemyEmittingAllowed()) return;
    const auto& ids = level_->endless.id;
    QZGameObj* enemy =
        GangMember::create({.id = static_cast<int>(anyOf(ids)), .level = static_cast<int>(level_->endless.lv)});
    if (!enemy) return;
    enemy->setPosition({level_->endless.emit_info[place_].x, level_->endless.emit_info[place_].y});
    delegate->newEnemyEmitted(enemy, false);
    delegate->updateEndlessEnemyEmittedCount();
  }

  Ref<const QZSubLevelData> level_;
  size_t place_ = 0;
  Ref<Scheduler> scheduler_;
};

}  // namespace

QZEnemyEmitter* QZEnemyEmitter::createNormalEmitter(const QZEmitterInfo& wave, Scheduler* scheduler) {
  return make<Wave>(wave, scheduler);
}

QZEnemyEmitter* QZEnemyEmitter::createEndlessEmitter(const QZSubLevelData* level, size_t place, Scheduler* scheduler) {
  return make<WithoutEnd>(level, place, scheduler);
}

void QZEnemyEmitter::emit() {
  // The flag is set before start() runs, so a nested call does nothing.
  if (!std::exchange(emitted_, true)) start();
}
