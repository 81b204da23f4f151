#pragma once
#include "Classes/world/objects/game_obj.h"

/// The soul of a dead enemy. It floats above him; who catches it gets what he had, and when nobody does he lives again.
class QZGhostObj : public QZGameObj {
 public:
  static QZGhostObj* create(QZGameObj* owner) { return make<QZGhostObj>(owner); }
  bool init(QZGameObj* owner);

  void beCatched(QZGameObj* catcher);
  void goForGood();  ///< he never lives again
  QZGameObj* getOwner() const { return owner_; }
  void cleanup() override;

  // Nobody can hurt it.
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
