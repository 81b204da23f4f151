/*
 * Hangs up to two signs on a button, one for each kind of mission that has a completed one.
 */
#include "Classes/worldmap/mission_marks.h"

#include "Classes/features/missions/mission_manager.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/mission_mark_spr.h"

void addMissionMarks(const QZSingleButton& button) {
  const auto mark = [&](MISSION_COMPLETED_TYPY kind, float x) {
    auto* sign = QZMissionCompleteSpr::create();
    sign->setTextureWithMissionType(kind);
    ui::lay(*button.getCore(), {{sign, ui::at(ui::kCentre, x, 15)}});
  };
  // The offsets 15 and -15 keep the two signs on either side of the centre, so both can be
  // visible.
  if (missions().isAnyGuildMissionComplete()) mark(MISSION_GUILD_COMPLETED, 15);
  if (missions().isAnyTownMissionComplete()) mark(MISSION_TOWN_COMPLETED, -15);
}
