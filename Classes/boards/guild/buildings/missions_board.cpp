/*
 * Puts the guild's daily and time-limited missions on a building board, with a sign for the
 * house's name and level above the list. The mission list does its own work; the code here chooses
 * the kinds of missions and loads the pictures.
 */
#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/boards/missions/mission_page.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/board.h"

using namespace ui;

namespace {

/// The guild's missions for its members: daily ones, and others with a time limit.
class MissionsBoard final : public BuildingBoard {
 public:
  MissionsBoard() : BuildingBoard(GUILD_MISSIONS) {}

 private:
  void loadLayerResources() override {
    // The base loads the sheets of the building boards, so this call has to stay beside the
    // additional sheet.
    BuildingBoard::loadLayerResources();
    loadResources("interface/layers/layer_mission_board/critical_ani.plist");
  }
  std::vector<Tab> tabs() override {
    auto* missions = QZMissionListLayer::create({MissionKind::GUILD_DAILY, MissionKind::GUILD_TIME_LIMITED});
    lay(*missions, {{createSign(), at(208, 243)}});
    return {{"tab_text_gmission", missions}, help()};
  }
  static Node* createSign() {
    const QZGuildBuildingInfo* house = guilds().getGuildBuildingInfo(GUILD_MISSIONS);
    auto* sign = patch("lab_common_name_bg.png", {140, 18});
    // Without info the sign stays blank. Its text is set once, when tabs() runs.
    if (house)
      lay(*sign,
          {{text(house->getBuildingName() + "  Lv " + std::to_string(house->getBuildingLevel()), {13, {255, 255, 255}}),
            at(kCentre)}});
    return sign;
  }
};

const Board registration({.kind = BOARD_GUILD_MISSIONS, .create = [] { return make<MissionsBoard>(); }});

}  // namespace
