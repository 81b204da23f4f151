/*
 * Carries a bullet from its launch to its end. launch wakes it, places its sprite, starts the
 * visual effects and then lets it join the fight. From there setState drives it: LAUNCHED starts
 * the repeated hit tests, COLLISION_OVER stops them while the bullet stays on the map, and
 * VANISHED takes it out of the fight's pool and cleans up. Abilities and their numbers come from
 * the bullet's record, and getBulletFactorByType looks the numbers up.
 */
#include "Classes/world/bullets/bullet_obj.h"

#include <bit>

#include "Classes/data/built_in_data.h"
#include "Classes/data/data_manager.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/sheets.h"
#include "Classes/pictures/particles.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/figures/motion_streak.h"
#include "engine/figures/particle_system.h"
#include "engine/motion/actions.h"

namespace {

/// Creates the bullet's particles. The record can change values of the particle file. Returns null if there are none.
ParticleSystem* createParticle(const QZBulletData& data) {
  ParticleSystem* particle = particleByID(data.particle_id);
  if (!particle) return nullptr;
  ParticleValues& values = particle->values();
  // A negative number keeps the sizes of the particle file, while 0 is a real scale.
  if (const float scale = data.particle_scale_on_whole_size; scale >= 0) {
    if (values.mode == ParticleValues::Mode::gravity) values.positionVariance = values.positionVariance * scale;
    values.gravity = values.gravity * scale;
    for (auto* size : {&values.startSize, &values.endSize, &values.startRadius, &values.endRadius})
      size->value *= scale, size->variance *= scale;
  }
  if (data.particle_emiter_angle >= 0) values.angle.value = data.particle_emiter_angle;
  if (data.particle_emiter_angle_var >= 0) values.angle.variance = data.particle_emiter_angle_var;
  values.position = static_cast<ParticleValues::Position>(std::clamp(data.particle_pos_type, 0, 2));
  return particle;
}

}  // namespace

QZBulletObj::QZBulletObj() = default;
QZBulletObj::~QZBulletObj() = default;

bool QZBulletObj::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  // Checked before the base class gets the record, because the code below reads it as bullet data.
  // A null record fails the cast as well and is replaced too.
  if (!dynamic_cast<const QZBulletData*>(data)) {
    reportFailure(AfterFailure::worldMap, "数据已损坏,将返回大地图!(10004)");
    data = getDefaultDataByType(BULLET_DATA);
  }
  if (!QZMovableObj::init(data, scheduler, actionManager)) return false;
  setBulletZorder(bulletData()->zOrder);
  setPredefinedVelocity(bulletData()->movingVec);
  return true;
}

void QZBulletObj::cleanup() {
  const Ref<Object> alive(this);
  // Set first, so that a setState(VANISHED) during the cleanup returns at once and
  // addThisBulletToPool refuses the bullet.
  state_ = VANISHED;
  if (launcher_) holdThisFrame(launcher_);  // the launcher may call this, and the bullet may hold its last reference
  setLauncher(nullptr);
  target_ = nullptr;
  hits_.clear();
  setBulletDelegate(nullptr);
  QZMovableObj::cleanup();
}

// Without the ability, the result is 0. `missing` only stands in when the bullet has the ability
// but the record has no such factor.
float QZBulletObj::getBulletFactorByType(unsigned ability, unsigned short key, float missing) const {
  if (!bulletCapabilityTest(ability)) return 0;
  const auto& factors = bulletData()->specialFactors;
  // The key in the table is the bit number of the ability times 100, plus `key`. Ability 8 is bit
  // 3, so its key 2 is looked up as 302. This needs an ability with exactly one bit set.
  const auto at = factors.find(static_cast<unsigned>(std::countr_zero(ability)) * 100 + key);
  return at == factors.end() ? missing : at->second;
}

int QZBulletObj::countOf(ABILITY ability, unsigned short key) const {
  const float count = getBulletFactorByType(ability, key);
  constexpr float kCountless = 1e9;
  // A negative count means no limit. Huge ones are caught too, as converting a float beyond the
  // range of int is undefined. A count of 3.7 becomes 3.
  return count < 0 || count > kCountless ? INT_MAX : static_cast<int>(count);
}

void QZBulletObj::setLauncher(QZMovableObj* launcher) {
  launcher_ = launcher;
  fighter_ = dynamic_cast<QZGameObj*>(launcher);
  if (!launcher) return;
  // The bullet joins the group that its launcher aims at. With a null launcher, the group and the
  // collision delegate stay as they were.
  setGroupIndex(launcher->getGroupIndexOfTarget());
  if (!getCollisionDelegate()) setCollisionDelegate(launcher->getCollisionDelegate());
}

void QZBulletObj::setTarget(QZGameObj* target) { target_ = target; }
QZGameObj* QZBulletObj::getTarget() const { return target_; }

float QZBulletObj::getSumDamage() const {
  // With an effect value of 1.5, a coefficient of 200 and extras of 10 and 5, this is 315.
  return bulletData()->effectValue * getDamageCoefficient() + getExtraDamage() + getSkillExtraDamage();
}

// --- Launch, states and end

void QZBulletObj::launch(Point start) {
  awake();
  enterMap(start);
  playLaunchEffects();
  enterFight();
}

void QZBulletObj::enterMap(Point start, Point offset) {
  const QZBulletData& data = *bulletData();
  Point scale{1, 1};
  // The start is the first of these that exists: the argument, getStart(), the launcher's centre,
  // the bullet's own position, the origin.
  if (start == kNoPlace) start = getStart();
  if (launcher_) {
    lastLauncherPosition_ = launcher_->getPosition();
    if (start == kNoPlace) start = launcher_->getObjCenter();
    scale = {launcher_->getScaleX(), launcher_->getScaleY()};
  } else if (start == kNoPlace) {
    start = hasPosition() ? getPosition() : Point{};
  }
  const Point way = data.offset + offset;
  const Point own{presetScale_.x == kUnset ? scale.x : presetScale_.x,
                  presetScale_.y == kUnset ? scale.y : presetScale_.y};
  QZMovableObj::setScaleX(own.x * data.scale_x);
  QZMovableObj::setScaleY(own.y * data.scale_y);
  // The offset follows the launcher's scale, not the preset one. A launcher mirrored by a scale x
  // of -1 turns an offset of 30 into -30, so the bullet starts on its other side.
  addSpriteToMap(launcher_ ? launcher_->getGameLayer() : nullptr, start + Point{way.x * scale.x, way.y * scale.y});
}

void QZBulletObj::playLaunchEffects(float delay) {
  if (bulletCapabilityTest(FOLLOWS_LAUNCHER)) setFollowLauncherEnabled(true);
  Node* sprite = getSprite();
  if (bulletCapabilityTest(FADES_IN)) {
    sprite->setOpacity(0);
    sprite->runAction(act::sequence({act::wait(delay), act::fadeIn(getBulletFactorByType(FADES_IN, 0, 0))}));
  }
  // Factor 0 is the wait and factor 1 the length of the fade: 2 and 0.5 fade the bullet out
  // between 2 and 2.5 seconds from here.
  if (bulletCapabilityTest(FADES_OUT))
    sprite->runAction(act::sequence(
        {act::wait(getBulletFactorByType(FADES_OUT, 0, 0)), act::fadeOut(getBulletFactorByType(FADES_OUT, 1, 0))}));
  if (bulletCapabilityTest(SCALES)) {
    const Point to = scaled({getBulletFactorByType(SCALES, 1, 1), getBulletFactorByType(SCALES, 2, 1)});
    sprite->runAction(act::sequence({act::wait(delay), act::scaleTo(getBulletFactorByType(SCALES, 0, 0), to.x, to.y)}));
  }
}

void QZBulletObj::enterFight() {
  switchAnimation(0, true, bulletData()->aniPreDelay);
  // This can run the first hit test at once, and the bullet may vanish in it. So the pool comes
  // last and checks the state.
  setState(LAUNCHED);
  addThisBulletToPool();
}

void QZBulletObj::addThisBulletToPool() {
  if (auto* fight = QZGameSceneProtocol::running(); fight && state_ != VANISHED)
    fight->addElementToPool(POOL_BULLETS, this, true);
}

void QZBulletObj::setState(int state) {
  // Repeating a state does nothing, so the hit tests aren't scheduled twice.
  if (state == state_) return;
  const QZBulletData& data = *bulletData();
  state_ = state;
  switch (state) {
    case LAUNCHED:
      if (data.boudingCount) scheduleObjSelector(&QZBulletObj::bulletBoundingUpdater, kMoveInterval);
      scheduleObjSelector(&QZBulletObj::updateSensorBBSchedule,
                          bulletCapabilityTest(IS_LAUNCHERS_BODY) ? 0 : std::max(0.f, data.hurtInterval));
      if (data.collideInstantly) updateSensorBBSchedule(0);
      return;
    case COLLISION_OVER:
      return unscheduleObjSelector(&QZBulletObj::updateSensorBBSchedule);
    case VANISHED:
      if (auto* fight = QZGameSceneProtocol::running()) fight->removeElementFromPool(POOL_BULLETS, this, true);
      return cleanup();
  }
}

void QZBulletObj::setSleep(bool sleep) {
  QZMovableObj::setSleep(sleep);
  // Comes after the base class, so that nothing done there on waking turns collisions back on.
  if (!sleep && bulletCapabilityTest(TOUCHES_NOBODY)) setCollisionEnabled(false);
}

// --- Appearance

void QZBulletObj::addSamples(unsigned number, unsigned count, Samples& samples,
                             QZBulletObj* (*create)(const QZBulletData* record)) {
  for (unsigned id = number + 1; id <= number + count; ++id)
    if (const auto* record = gameData().getData<QZBulletData>(id)) {
      QZBulletObj* bullet = create(record);
      bullet->getSprite(true);
      samples.emplace_back(bullet);
      for (const unsigned buff : record->buffIDList) QZBuffFactory::sharedFactory()->addSample(buff, samples);
    }
}

unsigned QZBulletObj::getResourceId() const {
  return bulletData()->resource_id ? bulletData()->resource_id : bulletData()->id.raw();
}

int QZBulletObj::zOrderForMapSpriteAdding() const {
  constexpr int kBullets = 700;
  return getBulletZorder() == kDefaultZ ? kBullets : getBulletZorder();
}

void QZBulletObj::loadFrameStyleImgResource_impl() {
  const QZBulletData& data = *bulletData();
  if (bulletCapabilityTest(INVISIBLE)) return;
  std::vector<QZAnimationDesc::SubPart> parts;
  for (const auto& [first, last, loops] : data.aniSubPartsInfo) {
    // The first negative start ends the list, even if more parts follow.
    if (first < 0) break;
    parts.push_back({first, last, static_cast<unsigned>(std::max(loops, 0))});
  }
  const std::string path = getImgResPath().empty() ? imgResPath_impl() : getImgResPath();
  if (auto* description = QZAnimationDesc::create(path, {}, parts)) {
    auto* animation = QZAnimation::create({description}, this, data.aniInterval);
    // A negative repeat count means an endless loop, and the number passed on below is then 0.
    animation->setIfLoop(data.aniRepeatTimes < 0);
    animation->setRepeatTimes(static_cast<unsigned>(std::max<int>(data.aniRepeatTimes, 0)));
    addAnimation(animation, 0);
  }
  if (data.particle_id) setParticle(createParticle(data));
}

void QZBulletObj::addSpriteToMap(QZGameLayer* layer, Point position) {
  if (auto* fight = QZGameSceneProtocol::running(); fight && !layer) layer = fight->getCurGameLayer();
  QZMovableObj::addSpriteToMap(layer, position);
  const QZBulletData& data = *bulletData();
  if (streak_ || !data.streak_enable || !layer) return;
  streak_ = MotionStreak::create(data.streak_fade, data.streak_minSeg, data.streak_stroke, {255, 255, 255},
                                 data.streak_resource);
  if (!streak_) return;
  streak_->setScheduler(getScheduler());
  streak_->setScale(getScaleX(), getScaleY());
  streak_->setPosition(position);
  // The streak is a node of its own on the layer, one step behind the bullet. So
  // removeSpriteFromMap and setPosition must handle it separately from the sprite.
  layer->addGameNodeToMap(streak_, zOrderForMapSpriteAdding() - 1);
}

void QZBulletObj::removeSpriteFromMap(bool release) {
  QZMovableObj::removeSpriteFromMap(release);
  // Cleared so that the next addSpriteToMap creates a new streak.
  if (streak_) streak_->removeFromParent(), streak_ = nullptr;
}

void QZBulletObj::setPosition(Point position) {
  QZMovableObj::setPosition(position);
  if (streak_) streak_->setPosition(getNextPositionForStreak());
}
