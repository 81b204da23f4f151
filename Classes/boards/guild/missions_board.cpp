/*
 * Registers the board of the guild's missions, with one tab that lists the daily and the
 * time-limited missions together, and a help tab.
 */
#include "Classes/boards/guild/building_board.h"
#include "Classes/boards/missions/mission_page.h"
#include "Classes/features/guild/buildings/building.h"
#include "Classes/ui/boards/board.h"

namespace {

/// What the guild wants its members to do: each day, and for a while.
class MissionsBoard final : public BuildingBoard {
 public:
  MissionsBoard() : BuildingBoard(GUILD_MISSIONS) {}

 private:
  void loadLayerResources() override {
    // This override replaces the one of the base class, so it has to call that itself, or the
    // resources common to building boards would not be loaded.
    BuildingBoard::loadLayerResources();
    loadResources("interface/layers/layer_mission_board/critical_ani.plist");
  }
  std::vector<Tab> tabs() override {
    return {{"tab_text_gmission",
             QZMissionListLayer::create({MissionKind::GUILD_DAILY, MissionKind::GUILD_TIME_LIMITED})},
            help()};
  }
};

const Board entered({.kind = BOARD_GUILD_MISSIONS, .create = [] { return make<MissionsBoard>(); }});

}  // namespace
