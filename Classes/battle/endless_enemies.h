#pragma once
#include <vector>

#include "Classes/battle/battle_field.h"

class QZEnemyEmitter;
class QZSubLevelData;

/// Enemies that keep coming while the hero fights in a certain section. They needn't be defeated to go on.
class EndlessEnemies final : public QZEnemyEmitterDelegate {
 public:
  EndlessEnemies(BattleField& field, const QZSubLevelData& level);
  ~EndlessEnemies() override;

  /// Call this when the fight in a section begins. Enemies of the former section stop coming.
  void enterSection(size_t section);
  void stop();

  void newEnemyEmitted(QZGameObj* enemy, bool isMain) override;
  bool isEnemyEmittingAllowed() const override;
  void updateEndlessEnemyEmittedCount() override { ++emitted_; }

 private:
  BattleField& field_;
  Ref<const QZSubLevelData> level_;
  std::vector<Ref<QZEnemyEmitter>> emitters_;
  QZMovableObj::Samples samples_;  // one of each kind, to preload their files
  unsigned emitted_ = 0;
};
