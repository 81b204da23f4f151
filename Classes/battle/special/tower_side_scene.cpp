#include "Classes/battle/special/tower_side_scene.h"

#include "Classes/app/notices.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/tower_doors.h"
#include "Classes/lib/registry.h"
#include "Classes/world/portals/portal.h"

void TowerSideScene::handleLevelPassed(bool won) {
  if (!won || !hasComeFromTower()) return QZGameScene::handleLevelPassed(won);
  if (over_ || !towerRun()) return;  // the server has ended it: he is about to leave
  levels().updateSpotInfoWhenGameWin();
  comeBack();
}

void TowerSideScene::comeBack() {
  over_ = true;
  setResting(PauseReason::PLAYER, true);
  returnToTower();
}

namespace {

/// Nobody fights here, and all lies high up. The door out is open from the start, but soon nobody is let in any more.
class TreasuryScene final : public TowerSideScene {
  void fightGoesOn(float seconds) override {
    if (!std::exchange(isOpen_, true)) {
      course_->hold(true);  // else it would be won at once
      limit(course_->getRegion());
      things_->getWayOut()->awake();
    }
    TowerSideScene::fightGoesOn(seconds);
  }
  void timeIsUp() override {
    notices().showGameTip("宝库关闭了");
    handleLevelPassed(true);
  }

  bool isOpen_ = false;
};

const Creator<QZGameScene> treasury(kTreasury, fresh<TreasuryScene>);

}  // namespace
