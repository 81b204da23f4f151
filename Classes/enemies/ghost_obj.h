#pragma once
#include "Classes/world/objects/game_obj.h"

/// The soul of a defeated enemy, which floats above it. A player who catches the soul gets the enemy's loot. Otherwise
/// the soul revives the enemy.
class QZGhostObj : public QZGameObj {
 public:
  static QZGhostObj* create(QZGameObj* owner) { return make<QZGhostObj>(owner); }
  bool init(QZGameObj* owner);

  void beCatched(QZGameObj* catcher);
  void goForGood();  ///< the enemy isn't revived
  QZGameObj* getOwner() const { return owner_; }
  void cleanup() override;

  // Souls can't be hurt.
  float takeDamageFromAttacker(QZGameObj*, int, float, bool, bool) override { return 0; }
  float takeDamage(int, float, bool, bool) override { return 0; }

 protected:
  void updateGameState(float) override;
  void objectDidEnterMap() override;
  std::string getSkeletonDataFileRelativePath() const override;
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;

 private:
  void stopFloating();
  void vanish();
  void buryOwner();

  Ref<QZGameObj> owner_;
};
