/*
 * Builds a looping sprite effect for one piece of equipment, or returns null when its record asks
 * for none or no frames are found. The record's conditions are checked before any picture is
 * loaded. The frames come from an animation description whose path contains the role id, and the
 * caller gets a node that is already animated and only has to be added to a parent.
 */
#include "Classes/heroes/body/equip_glow.h"

#include "Classes/data/items/equip_data.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/pictures/animation.h"
#include "Classes/pictures/sprite.h"
#include "engine/draw/sprite_frame.h"
#include "engine/motion/actions.h"
#include "engine/motion/animation.h"

namespace {

/// Returns whether the piece shows its effect. Some have to be enhanced first.
bool glows(const QZEquipItem& piece) {
  constexpr int kDragon = 1, kEnhancement = 1;
  const QZEquipData& data = *piece.getEquipData();
  // A record without an entry for this key sets no minimum. With an entry of 7, an enhancement of
  // 6 isn't enough, and a piece without the attribute counts as 0.
  const auto needed = data.effect_play_condition.find(kEnhancement);
  const float enhancement = piece.isAttributeAvailable(ENHANCEMENT) ? piece.getAttribute(ENHANCEMENT) : 0;
  return data.equip_effect_type == kDragon &&
         (needed == data.effect_play_condition.end() || enhancement >= needed->second);
}

}  // namespace

Node* createEquipGlow(const QZEquipItem& piece, int roleId, ActionManager* clock) {
  constexpr float kFrame = .1f, kAtOnce = .01f, kRest = 3;
  if (!glows(piece)) return nullptr;
  const std::string name = "eq_eff_dragon_rise_" + std::to_string(roleId);
  const auto* description = QZAnimationDesc::create("roles/equip_effects/" + name + "/ani_" + name + ".plist");
  if (!description) return nullptr;
  spriteFrames().addSheet(description->path);
  Animation* rise = Animation::create({}, kFrame);
  for (const auto& frame : description->findFrames()) rise->addFrame(frame);
  // The sprite below starts with the first frame, so an empty list has to end here.
  if (rise->getFrames().empty()) return nullptr;
  auto* glow = QZSprite::createWithSpriteFrame(rise->getFrames()[0].picture);
  glow->setActionManager(clock);
  glow->runAction(
      act::forever(act::sequence({act::fadeIn(kAtOnce), act::animate(rise), act::fadeOut(kAtOnce), act::wait(kRest)})));
  return glow;
}
