/*
 * Gives the characters of a town their body and mission mark. Each of the two kinds loads its
 * body, from frames or from a skeleton, and hands it with its size to initNPC, which builds the
 * common part. If the file is missing or the body can't be made, init returns false before that.
 * The mark stays hidden until showMark is called.
 */
#include "Classes/town/npc_obj.h"

#include "Classes/features/missions/mission_manager.h"
#include "Classes/lib/sheets.h"

bool TownNPC::initNPC(unsigned id, QZAnimation* body, Size size) {
  id_ = id;
  body_ = body;
  setContentSize(size);
  // The anchor is the middle of the bottom edge, so a position means the character's feet.
  setAnchorPoint({.5f, 0});
  if (body) addChild(body);
  mark_ = QZMissionStateSpr::create();
  mark_->setVisible(false);
  mark_->setPosition(size.width / 2, size.height);
  addChild(mark_, 1);
  return true;
}

void TownNPC::setPosition(Point place) {
  Node::setPosition(place);
  // Whoever stands lower is drawn in front: y 75 gives -75, which is above the -115 of y 115.
  setZOrder(static_cast<int>(-place.y));
}

void TownNPC::setBodyVisible(bool visible) {
  if (body_) body_->setVisible(visible);
}

void TownNPC::showMark(bool acceptable, bool complete) {
  mark_->setVisible(true);
  mark_->setAcceptableSprVisible(acceptable);
  mark_->setCompleteSprVisible(complete);
}

void TownNPC::updateMissionMask(bool inGuildTown) {
  const bool complete = inGuildTown ? missions().isAnyGuildMissionComplete() : missions().isAnyTownMissionComplete();
  mark_->setMissionCompleteSprTexture(inGuildTown ? MISSION_GUILD_COMPLETED : MISSION_TOWN_COMPLETED);
  // In the town, the acceptable sign appears whenever nothing is complete; for the guild it is
  // never shown.
  showMark(!complete && !inGuildTown, complete);
}

// --- Characters made of frames

bool QZNPCObj::init(unsigned id, unsigned skin) {
  constexpr float kFrame = .2f;
  // Skin 0 falls back to the id: 600004 then reads npcs/600004/600004.plist.
  const std::string number = std::to_string(skin ? skin : id), sheet = "npcs/" + number + "/" + number + ".plist";
  if (!isFileExist(sheet)) return false;
  auto* body = QZAnimation::create({QZAnimationDesc::create(sheet)}, nullptr, kFrame);
  if (!body) return false;
  body->setIfLoop(true);
  body->play(0, 0);
  const Size size = body->getBoundingBoxByFrameIndex(0).size;
  body->setPosition(size.width / 2, size.height / 2);
  return initNPC(id, body, size);
}

// --- Characters with a skeleton

bool QZSkeletonNPCObj::init(unsigned id, unsigned skin) {
  static const QZSkeletonAnimation::KeyMap kKeys{
      {REST, {"rest", true}}, {RUN, {"ran", true}}, {JUMP, {"tiao"}}, {WALK, {"walk", true}}};
  const std::string file = "skeleton/" + std::to_string(skin ? skin : id) + ".json";
  auto* body = isFileExist(file) ? QZSkeletonAnimation::createWithAnimationKeyMap(file, kKeys) : nullptr;
  if (!body) return false;
  body->setDelegate(this);
  body->setAnimationByKey(REST);
  const Size size = body->getBoundingBoxByFrameIndex(0).size;
  // Here y is 0, whereas a body made of frames is placed at half its height.
  body->setPosition(size.width / 2, 0);
  return initNPC(id, body, size);
}

void QZSkeletonNPCObj::palyAnimationByKey(int key) {
  if (QZAnimation* body = getBody()) static_cast<QZSkeletonAnimation*>(body)->setAnimationByKey(key);
}

void QZSkeletonNPCObj::onEnter() {
  TownNPC::onEnter();
  // Returns the character to its resting animation whenever it enters the stage.
  palyAnimationByKey(REST);
}
