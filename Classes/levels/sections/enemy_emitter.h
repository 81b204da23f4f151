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

/// A spawner: it lets enemies into the fight, a wave of gangs, which come at the same time, or one after another
/// without end.
class QZEnemyEmitter : public Object {
 public:
  static QZEnemyEmitter* createNormalEmitter(const QZEmitterInfo& wave, Scheduler* scheduler);
  /// At one of the level's places for these.
  static QZEnemyEmitter* createEndlessEmitter(const QZSubLevelData* level, size_t place, Scheduler* scheduler);

  /// Only the first call counts.
  void emit();
  /// Nobody is still to come.
  virtual bool isClear() const = 0;
  virtual void cleanup() = 0;
  /// One that has run away comes again with it. False: it has no gang.
  virtual bool pushEnemyInGang(QZGameObj*) { return false; }
  virtual std::vector<Ref<QZEnemyGang>> getGangs() const { return {}; }

  QZ_PROPERTY(Weak<QZEnemyEmitterDelegate>, getDelegate, setDelegate);

 protected:
  virtual void start() = 0;

 private:
  bool emitted_ = false;
};
