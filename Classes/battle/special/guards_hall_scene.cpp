#include "Classes/battle/special/tower_side_scene.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/lib/registry.h"
#include "Classes/world/portals/portal.h"

namespace {

/// The hall of the three guards. A player who comes from the tower can return before defeating them. Afterwards the
/// tower has no door to them any more.
class GuardsHallScene final : public TowerSideScene {
  std::vector<Step> loadingSteps() override {
    constexpr float kThingsStand = 67;
    auto steps = TowerSideScene::loadingSteps();
    steps.push_back({kThingsStand, {}, [this] {
                       if (hasComeFromTower()) addDoorBack();
                     }});
    return steps;
  }
  void addDoorBack() {
    constexpr float kBehindHero = 90;
    const Point place = getLevel().init_role_pos - Point{kBehindHero, 0};
    QZPortal::create(place, kEndlessTower, QZPortal::DOOR, getFightScheduler(), getFightActionManager())->enterFight();
  }
  /// Returns a longer time during the fight, so that the player doesn't leave by accident.
  float getPatience(const QZPortal& portal) const override {
    return course_->isDone() ? TowerSideScene::getPatience(portal) : QZGameScene::getPatience(portal);
  }
  void openWayOut() override {
    if (auto* run = hasComeFromTower() ? towerRun() : nullptr) run->setHasEnteredLevel98(true);
    TowerSideScene::openWayOut();
  }
};

const Creator<QZGameScene> registration(kGuardsHall, fresh<GuardsHallScene>);

}  // namespace
