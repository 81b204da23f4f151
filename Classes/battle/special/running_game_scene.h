#pragma once
#include "Classes/battle/special/chasing_wall.h"
#include "Classes/battle/special/tower_side_scene.h"

/// The endless corridor: a wall follows the hero, and in each section all enemies must be defeated. A player who
/// reaches its end skips ten floors of the tower.
class QZRunningGameScene final : public TowerSideScene {
 public:
  bool isPetAllowed() const override { return false; }
  const ChasingWall& getWall() const { return *wall_; }
  void objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) override;

 protected:
  std::vector<Step> loadingSteps() override;
  void onEnterTransitionFinished() override;
  void fightGoesOn(float seconds) override;
  void watchClock() override;
  void comeBack() override;
  void leaveFight() override;

 private:
  std::unique_ptr<ChasingWall> wall_;
};
