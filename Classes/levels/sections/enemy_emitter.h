#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

namespace engine {
class Scheduler;
}
class QZEnemyEmitterDelegate;
class QZEnemyGang;
class QZGameObj;
class QZSubLevelData;
struct QZEnemyGangInfo;
using QZEmitterInfo = std::vector<QZEnemyGangInfo>;

/// A spawner: adds enemies to the fight, either a wave of gangs, or single enemies without end.
class QZEnemyEmitter : public Object {
 public:
  static QZEnemyEmitter* createNormalEmitter(const QZEmitterInfo& wave, Scheduler* scheduler);
  /// `place`: index of the level's places for such enemies.
  static QZEnemyEmitter* createEndlessEmitter(const QZSubLevelData* level, size_t place, Scheduler* scheduler);

  /// Starts the spawner; further calls have no effect.
  void emit();
  /// Returns whether all its enemies have appeared, or are falling from the sky.
  virtual bool isClear() const = 0;
  virtual void cleanup() = 0;
  /// Adds an enemy that has run away, to appear again. Returns false if there is no gang for it.
  virtual bool pushEnemyInGang(QZGameObj*) { return false; }
  virtual std::vector<Ref<QZEnemyGang>> getGangs() const { return {}; }

  QZ_PROPERTY(Weak<QZEnemyEmitterDelegate>, getDelegate, setDelegate);

 protected:
  virtual void start() = 0;

 private:
  bool emitted_ = false;
};
