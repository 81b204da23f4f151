#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/battle/duels/pk_scene.h"
#include "Classes/battle/duels/report.h"
#include "Classes/battle/game_scene.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/normal_spot_info.h"
#include "Classes/levels/spots/spot_kinds.h"

// The fights for islands: a duel against another player's copy, or a level with the monster that holds the island.

namespace {

const QZPKScene::Entry copies({.scene = GameStates::SCENE_SNATCH_WAR, .level = kIslandArena, .next = [] {
                                 return pks().getDuelSetup();
                               }});

/// The checkpoint of an island's level. The monster depends on the island, not on the level; better islands have
/// stronger ones.
class IslandSpotInfo final : public QZLevelNormalSpotInfo {
  bool getEmittingEnemyInfo(GangPlace, GangEnemies& enemies) const override {
    // enemy levels added for each level of the island, and the highest level of an island
    constexpr int kStronger = 6, kGrandest = 3;
    const QZFairyIslandInfo* island = snatchWars().getSnatchingIsland();
    if (!island) return false;
    enemies.id = island->getOccupantDataID();
    enemies.level += kStronger * (std::clamp<int>(island->getIsLandLevel(), 1, kGrandest) - 1);
    return true;
  }
};
const SpotKind spot({.firstLevel = QZSnatchWarManager::kMonsterLevel,
                     .create = createSpot<IslandSpotInfo>,
                     .goesInAtOnce = true,
                     .isAlwaysNew = true});

/// The level with an island's monster. It ends like a duel, which decides who owns the island.
class IslandScene final : public QZGameScene {
  void handleLevelPassed(bool won) override { end(won, snatchWars().getDuelSetup()); }
  /// Leaving by the menu is a defeat, unless the monster is already defeated.
  void giveUp(GameStates::GLOBAL_STATE destination) override {
    DuelSetup bout = snatchWars().getDuelSetup();
    bout.goHome = [destination] { game().setState(destination); };
    setResting(PauseReason::PLAYER, true);
    end(isWon(), bout);
  }

  void end(bool won, const DuelSetup& bout) {
    if (!endFight()) return;
    setEnable(false);
    if (QZRoleObj* hero = getCurRole()) hero->setInvincibleEnabled(true, getLevelId());
    levels().resetLevelState(QZSnatchWarManager::kMonsterLevel);
    sounds().playSfx(std::string_view(won ? "SfxWin" : "SfxLose"));
    reportDuel(*this, bout, won);
  }
};
const Creator<QZGameScene> monsters(QZSnatchWarManager::kMonsterLevel, fresh<IslandScene>);

}  // namespace
