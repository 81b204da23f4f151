/*
 * Decides what happens once the hero has arrived at a building of the player's own guild. An
 * attack is handled first, then a table gives the reaction for the building's state; where it has
 * none for a house, the server is asked for the building's data and the board opens on the reply.
 * gotoBuildingAndShowBoard joins that last path without a touch, after placing the hero in front
 * of the building.
 */
#include "Classes/boards/guild/buildings/works/building_deeds.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/town/guild/guild_town_scene.h"
#include "Classes/ui/layout/ask.h"

// Reactions when the hero has reached a building of the player's own guild.

namespace {

using B = QZGuildBuildingInfo;

template <class Words>
constexpr BuildingDeed says = [](Node&, int) { ui::showTip(Words::kWords); };
struct NotBuilt {
  static constexpr const char* kWords = "请先建造该建筑";
};
struct StillWorks {
  static constexpr const char* kWords = "建造中不可打开面板";
};

/// Reactions by state of the building. Null: a house opens its board, a billboard does nothing.
constexpr struct {
  BuildingDeed house, billboard;
} kDeeds[] = {{says<NotBuilt>, constructBuilding},
              {says<StillWorks>, nullptr},
              {nullptr, upgradeBuilding},
              {nullptr, upgradeBuilding},
              {finishUpgrade, finishUpgrade}};

}  // namespace

void QZGuildTownScene::touched(int building, bool billboard) {
  if (guilds().isVisitingOthersGuildTown()) return;
  const B* info = guilds().getGuildBuildingInfo(building);
  if (!info) return ui::showTip("神秘建筑敬请期待");
  learntAt(building);
  // Comes before the table, so a touch on a building under attack neither builds, upgrades nor
  // opens it.
  if (info->isUnderAttack()) return (billboard ? protectBuilding : defendBuilding)(*this, building);
  // Clamping keeps the index within the five rows: a state of 7 uses the last row, -1 the first.
  const auto state = static_cast<size_t>(std::clamp(info->getBuildingState(), 0, 4));
  if (const BuildingDeed deed = billboard ? kDeeds[state].billboard : kDeeds[state].house)
    deed(*this, building);
  else if (!billboard)
    showBuildingBoard(building);
}

void QZGuildTownScene::showBuildingBoard(int building) {
  ui::ask(
      *this, [&] { return guilds().requestGuildBuildingInfo(building); },
      [this, building](const QZError* error) {
        // Looked up again instead of being captured, since the building may have changed while the
        // request was under way.
        const B* info = guilds().getGuildBuildingInfo(building);
        if (!error && guilds().getBuildingTold() == building && info && info->isBuilt() &&
            switchToBoard(info->getKind().board, {}))
          teachAt(building);
      });
}

bool QZGuildTownScene::gotoBuildingAndShowBoard(int building) {
  const B* info = guilds().getGuildBuildingInfo(building);
  if (guilds().isVisitingOthersGuildTown() || !info || !info->isBuilt()) return false;
  getRoleInTown()->setPosition(ground_->getBuildingPosInTownLayer(building));
  showBuildingBoard(building);
  return true;
}
