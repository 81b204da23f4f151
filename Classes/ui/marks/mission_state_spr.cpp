/*
 * Turns a mission's state and type into the visibility and pictures of two child marks; init and
 * setMissionItem both end in updateState, which works this out anew.
 */
#include "Classes/ui/marks/mission_state_spr.h"

bool QZMissionStateSpr::init(MissionState* mission) {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  complete_ = QZMissionCompleteSpr::create();
  acceptable_ = QZMissionAcceptableSpr::create();
  addChild(complete_);
  addChild(acceptable_);
  // Must follow the creation of both marks, since it leads to updateState, which uses them.
  setMissionItem(mission);
  return true;
}

void QZMissionStateSpr::setMissionItem(MissionState* mission) {
  mission_ = mission;
  updateState();
}

void QZMissionStateSpr::setMissionCompleteSprTexture(MISSION_COMPLETED_TYPY type) {
  complete_->setTextureWithMissionType(type);
  acceptable_->setTextureWithMissionType(type);
}

void QZMissionStateSpr::updateState() {
  // Without a mission the state is 0, so both marks are hidden and keep the textures they had.
  const int state = mission_ ? mission_->getState() : 0;
  setAcceptableSprVisible(state == MissionState::ACCEPTABLE);
  setCompleteSprVisible(state == MissionState::COMPLETED);
  if (!mission_) return;
  // Tests a single bit: type 0x81 counts as a guild mission, 0x01 as a town mission.
  const bool guild = mission_->getMissionType() & MissionState::GUILD_MISSION;
  complete_->setTextureWithMissionType(guild ? MISSION_GUILD_COMPLETED : MISSION_TOWN_COMPLETED);
  acceptable_->setTextureWithMissionType(guild ? MISSION_GUILD_ACCEPTABLE : MISSION_TOWN_ACCEPTABLE);
}
