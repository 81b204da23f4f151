#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/fighters/skilled_obj.h"
#include "Classes/world/map/game_layer.h"

// The effects of a step, as its row defines them.

/// Returns the kind of sound for a step. Most steps share a few common sounds.
static QZGameObj::GAME_EFFECT_SFX_TYPE soundOf(const Step& step) {
  if (step.sound || step.fires.empty()) return QZGameObj::SFX_BY_ID;
  return step.shake.times ? QZGameObj::SFX_SHAKES_GROUND : QZGameObj::SFX_SWINGS;
}

void QZSkilledObj::skillStep(unsigned id, unsigned short number) {
  const FighterSkill* skill = kind().findSkill(id);
  if (!skill || number >= skill->steps.size()) return endStep();  // the kind has no row for it
  const Step& step = skill->steps[number];
  if (step.needsTarget && !isFightable(getTargetOfHatred())) return endStep();
  const Ref<QZSkilledObj> alive(this);

  protect(id, step.guard == AS_ITS_SKILL ? skill->guard : step.guard, step.hides);
  setFloating(step.floats);
  move(step);
  const bool posed = showPose(id, step.pose < 0 ? number : static_cast<unsigned>(step.pose), paceOf(id, step));
  for (const unsigned buff : step.buffs) give(buff, *this);
  if (number == 0) playEffectSfx_impl(SFX_BEGINS, id);
  playEffectSfx_impl(soundOf(step), step.sound);
  shakeMap(step.shake);
  for (const Fire& one : step.fires) fire(id, one);

  if (currSkillID_ != id || currSkillPhase_ != number) return;  // reflected damage has interrupted the skill
  const bool held = std::any_of(step.fires.begin(), step.fires.end(), [](const Fire& one) { return one.holds; });
  if (held || carrier_ || step.runs != 0) scheduleObjSelector(&QZSkilledObj::updateStep, kMoveInterval);
  holds_ = held && step.lasts == kWithPose;
  if (step.lasts == kAtOnce) return endStep();
  if (step.lasts > 0) return endStepAfter(step.lasts);
  if (holds_)
    endsWithPose_ = false;
  else if (!posed)
    endStepAfter(step.dashes);
}

/// Moves the fighter to the step's place, turns it, and starts its dash or run.
void QZSkilledObj::move(const Step& step) {
  if (step.appears != Spot{}) {
    setPosition(placeOf(step.appears));
    if (getGravity() != 0 && !isOnTerraReally()) setIsOnTerra(false), startFalling();
  }
  if (step.turnsToTarget) turnToTarget();
  moves_ = step.dashes > 0 || step.runs != 0;
  runs_ = step.runs;
  if (moves_) clearImpulse(), destination_ = kNoPlace;
  if (step.dashes > 0) movingWithOffset({forward(step.dash.x), step.dash.y}, step.dashes, true);
}

/// Ends what belongs to this step only: its timers and its movement. It no longer waits for bullets.
void QZSkilledObj::leaveStep() {
  unscheduleObjSelector(&QZSkilledObj::manualCurrentStateEndTimer);
  unscheduleObjSelector(&QZSkilledObj::updateStep);
  holding_.clear();
  carrier_ = nullptr;
  if (!std::exchange(moves_, false)) return;
  destination_ = kNoPlace;
  if (!isPushed()) setVelocity({impulse_.x, getGravity() != 0 ? getVelocity().y : impulse_.y});
}

/// Updates the running step in each frame: follows its carrier, continues moving, waits for bullets.
void QZSkilledObj::updateStep(float) {
  const auto gone = [](const auto& bullet) { return bullet->getState() == QZBulletObj::VANISHED; };
  if (carrier_ && gone(carrier_)) carrier_ = nullptr;
  if (carrier_) {
    const Point seat = carrier_->getPosition() + offsetFromCarrier_;
    setPosition({seat.x, getGravity() != 0 ? getPosition().y : seat.y});
  }
  if (runs_ != 0) keepRunning();
  std::erase_if(holding_, gone);
  if (holds_ && holding_.empty()) endStep();
}

/// Keeps running, and turns round at the edge of the picture or of the fighter's region.
void QZSkilledObj::keepRunning() {
  const QZGameLayer* layer = getGameLayer();
  if (!layer) return;
  const auto* fight = QZGameSceneProtocol::running();
  const Rect level = layer->getLevelTotalRegion(), own = getLimitationRegion();
  Rect room = fight && fight->avoidRandomIfPossible() ? level : layer->cameraRegionToMapSpace().intersection(level);
  if (own.size != Size{}) room = room.intersection(own);
  const Size body = getBodyRect().size;
  const float x = getPosition().x, half = body.width / 2;
  const bool atEnd = getOrientation() == 1 ? x + half >= room.maxX() : x - half <= room.minX();
  if (atEnd && room.size.width > body.width) setOrientation(1 - getOrientation());
  setVelocity({forward(runs_), getVelocity().y});
}

// --- Parts of a step

bool QZSkilledObj::showPose(unsigned skill, unsigned number, float pace) {
  const auto& poses = kind().poses;
  const auto pose =
      std::find_if(poses.begin(), poses.end(), [&](const Pose& one) { return one.skill == skill && number-- == 0; });
  if (pose == poses.end()) return false;
  const int key = firstSkillPose() + static_cast<int>(pose - poses.begin());
  QZAnimation* frames = getAnimationByKey(key);
  if (frames && pace > 0) frames->setDelayPerUnit(pace);
  switchAnimation(key, true);
  return true;
}

/// Returns the seconds per frame of a pose that belongs to a melee hit, so that both move together; 0 if there is none.
float QZSkilledObj::paceOf(unsigned skill, const Step& step) const {
  for (const Fire& one : step.fires)
    if (const auto* record = one.flies ? nullptr : gameData().getBulletDataByID(one.numberIn(skill));
        record && record->aniInterval > 0)
      return record->aniInterval;
  return 0;
}

void QZSkilledObj::protect(unsigned skill, int guards, bool hides) {
  setSuperArmorEnabled(guards & ARMOUR, skill);
  setInvincibleEnabled(guards & SAFE, skill);
  setUndragable(guards & FIRM, skill);
  const bool away = hides && guards & SAFE;
  if (hides == std::exchange(hides_, hides) && away == away_) return;
  away_ = away;
  showPresence();
}

void QZSkilledObj::setFloating(bool floats) {
  if (floats != std::exchange(floats_, floats)) setGravityEffectEnabled(!floats);
}

void QZSkilledObj::turnToTarget() {
  if (const QZGameObj* target = getTargetOfHatred()) setOrientation(target->getPosition().x > getPosition().x ? 1 : 0);
}

void QZSkilledObj::shakeMap(const Shake& shake) const {
  QZGameLayer* layer = getGameLayer();
  if (layer && shake.times)
    layer->shakeMap(static_cast<MAP_SHAKE_DIRECTION>(shake.direction), shake.times, shake.amplitude, shake.delay,
                    false);
}
