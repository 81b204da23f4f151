/*
 * Sets the picture of a mission sign and runs its endless motion, which starts when the sign
 * enters the scene.
 */
#include "Classes/ui/marks/mission_mark_spr.h"

#include "engine/motion/actions.h"

namespace {

// Indexed by `MISSION_COMPLETED_TYPY`, so the order must match that enum.
constexpr const char* kSigns[] = {"icon_exclamation_town_mark.png", "icon_question_town_mark.png",
                                  "icon_exclamation_guild_mark.png", "icon_question_guild_mark.png"};

}  // namespace

void QZMissionMarkSpr::showSign(MISSION_COMPLETED_TYPY type) {
  if (SpriteFrame* sign = spriteFrames().find(kSigns[type])) setSpriteFrame(sign);
}

void QZMissionMarkSpr::onEnter() {
  // The pivot near the lower edge makes `runRotateAction` swing the sign about its foot.
  setAnchorPoint({.5f, .1f});
  QZSprite::onEnter();
  runDefaultAction();
}

void QZMissionMarkSpr::runJumpAction() {
  const Ease ease = ease::inOut(.5f);
  // The motions never end by themselves, so an earlier one would go on beside the new one.
  stopAllActions();
  runAction(act::forever(
      act::sequence({act::moveBy(.2f, {0, 4})->ease(ease), act::moveBy(.2f, {0, -4})->ease(ease), act::wait(1.5f)})));
}

void QZMissionMarkSpr::runRotateAction() {
  const Ease ease = ease::inOut(.5f);
  stopAllActions();
  runAction(act::forever(act::sequence({act::rotateTo(.5f, 30)->ease(ease), act::rotateTo(.5f, -30)->ease(ease)})));
}
