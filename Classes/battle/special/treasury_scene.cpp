#include "Classes/app/notices.h"
#include "Classes/battle/special/tower_side_scene.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/lib/registry.h"
#include "Classes/world/portals/portal.h"

namespace {

/// A level without enemies, with treasures in high places. The way out is open from the start, and the treasury closes
/// after a while.
class TreasuryScene final : public TowerSideScene {
  void fightGoesOn(float seconds) override {
    if (!std::exchange(isOpen_, true)) {
      course_->hold(true);  // otherwise the level would be won at once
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
