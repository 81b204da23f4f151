#pragma once
#include <vector>

#include "Classes/battle/battle_field.h"

class QZEnemyEmitter;
class QZSubLevelData;

/// Those who come without end while the hero fights in one certain section. Nobody has to beat them all.
class EndlessEnemies final : public QZEnemyEmitterDelegate {
 public:
  EndlessEnemies(BattleField& field, const QZSubLevelData& level);
  ~EndlessEnemies() override;

  /// The fight in that section begins; those of the last one stop coming.
  void enterSection(size_t section);
  void stop();

  void newEnemyEmitted(QZGameObj* enemy, bool isMain) override;
  bool isEnemyEmittingAllowed() const override;
  void updateEndlessEnemyEmittedCount() override { ++emitted_; }

 private:
  BattleField& field_;
  Ref<const QZSubLevelData> level_;
  std::vector<Ref<QZEnemyEmitter>> emitters_;
  QZMovableObj::Samples samples_;  // one of each kind, so that nothing is read when others come
  unsigned emitted_ = 0;
};
