/*
 * Creates the enemies of a gang in advance and releases them one by one on a timer. emitNext takes
 * an enemy from the queue, and emit either places it at once or launches a fireball that carries
 * it as its launcher. The ball's callbacks bring the enemy back, whether the ball lands or
 * vanishes before. All ways end in enter, which gives the enemy to the delegate; without a
 * delegate it would leave the queue and reach no fight.
 */
#include "Classes/levels/sections/enemy_gang.h"

#include <cmath>

#include "Classes/app/game_states.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/section_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/level_mode.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/figures/particle_system.h"
#include "engine/time/scheduler.h"

QZEnemyGang* QZEnemyGang::create(const QZEnemyGangInfo& info, Scheduler* scheduler) {
  return make<QZEnemyGang>(info, scheduler);
}

bool QZEnemyGang::init(const QZEnemyGangInfo& info, Scheduler* scheduler) {
  scheduler_ = scheduler;
  entrance_ = {info.x, info.y};
  entry_ = info.emit_effect_type;
  delay_ = static_cast<float>(info.delay);
  // A negative gap keeps the usual one of 3 seconds.
  if (info.invasion_gap_secs >= 0) setInvasionGapSeconds(info.invasion_gap_secs);

  // The level manager decides the number, level and HP share of the enemies. In the loop, only the
  // values for running away still come from the table.
  const GangEnemies who = levels().processGangInfo(static_cast<int>(gameStates().getCurrentLevelId()), info);
  isMain_ = who.isMain;
  hpShare_ = who.hpShare;
  for (int i = 0; i < who.count; ++i) {
    QZGameObj* enemy = GangMember::create(who);
    // All members are created from the same description, so the others would hardly succeed. The
    // gang is then shorter or empty, but finishCreatingGang still has to run.
    if (!enemy) break;
    if (who.mode != NORMAL_LEVEL) setLevelInMode(*enemy, static_cast<unsigned>(who.level), who.mode);
    enemy->setRunAwayHpPercent(info.run_away_hp_percent);
    enemy->setRunAwaySecIdx(info.run_away_sec_idx);
    enemy->setRunAwayTime(info.run_away_time);
    levels().recordBornedGameObjectInfoForCurGang(enemy);
    push(enemy);
  }
  levels().finishCreatingGang();
  return true;
}

void QZEnemyGang::invasionStart() {
  if (delay_ > 0)
    scheduler_->once(delay_, this, &QZEnemyGang::start);
  else
    start(0);
}

void QZEnemyGang::start(float) {
  // The timer is set before the direct call, because emitNext cancels it when the queue is empty.
  // In the other order, a gang of one enemy would leave a timer behind with nothing to release.
  scheduler_->schedule(this, &QZEnemyGang::emitNext, {.interval = getInvasionGapSeconds()});
  emitNext(0);
}

void QZEnemyGang::emitNext(float) {
  const QZEnemyEmitterDelegate* delegate = getDelegate();
  // A refused turn leaves the queue as it is; the timer tries again after the next gap.
  if (delegate && !delegate->isEnemyEmittingAllowed()) return;
  if (!enemies_.empty()) {
    // Holds the enemy, since pop_front drops the queue's reference. For the last enemy, isClear()
    // is already true while it is being emitted or falls.
    const Ref<QZGameObj> enemy = enemies_.front();
    enemies_.pop_front();
    emit(*enemy);
  }
  // An enemy pushed after this would wait in vain. The section therefore pushes only into a wave
  // that hasn't started.
  if (enemies_.empty()) scheduler_->cancel(this, &QZEnemyGang::emitNext);
}

Point atEdgeOfPicture(const QZGameSceneProtocol& fight, Point place, float margin) {
  const QZGameLayer* layer = fight.getCurGameLayer();
  if (!layer) return place;
  const Rect picture = layer->cameraRegionToMapSpace();
  // With a picture from 1000 to 1800 and a margin of 30, a place at 2500 moves to 1830, while one
  // at 1700 stays.
  const Point edge{std::clamp(place.x, picture.minX() - margin, picture.maxX() + margin), place.y};
  const auto ground = [&](Point at) { return layer->isMapPostitionSoild(at, false); };
  // The edge is used only if both points are solid or both are open. Otherwise the enemy could
  // start inside the ground or above a gap.
  return ground(edge) == ground(place) ? edge : place;
}

void QZEnemyGang::emit(QZGameObj& enemy) {
  constexpr float kOutside = 30;
  auto* fight = QZGameSceneProtocol::running();
  auto* delegate = getDelegate();
  if (!falls() || !fight || !delegate)
    return enter(enemy, fight ? atEdgeOfPicture(*fight, entrance_, kOutside) : entrance_);
  // Announces the enemy before it falls: it has left the queue and isn't on the map yet, so
  // isClear() no longer accounts for it.
  delegate->newEnemyWillBeEmitted(&enemy);
  if (entry_ == FALLS) return fall(enemy);
  // The references keep the gang and the enemy alive until the cut-in calls back.
  fight->showCutIn([self = Ref(this), enemy = Ref(&enemy)] { self->fall(*enemy); });
}

void QZEnemyGang::enter(QZGameObj& enemy, Point place) {
  enemy.setPosition(place);
  if (auto* delegate = getDelegate()) delegate->newEnemyEmitted(&enemy, isMain_);
  // This has to follow newEnemyEmitted, where the section may still change the level and sets the
  // enemy's delegate, which is told about the HP here. With a share of 0.25, 8000 HP become 2000;
  // a tiny share still leaves 1.
  if (hpShare_ >= 1) return;
  enemy.setHP(std::max(1.f, enemy.getSumHPBase() * hpShare_));  // after creation it has full HP
  if (auto* fight = enemy.getDelegate()) fight->objHPChanged(&enemy);
}

void QZEnemyGang::cleanup() {
  // Also cancels a start that is still waiting for its delay.
  scheduler_->cancelAll(this);
  for (const auto& enemy : std::exchange(enemies_, {})) enemy->cleanup();
}

// --- Falling enemies

template <class Bullet>
Bullet* QZEnemyGang::createFire(unsigned id) {
  const auto* fight = QZGameSceneProtocol::running();
  const auto* record = gameData().getData<QZBulletData>(id);
  // Callers have to expect null: fall then lets the enemy enter without a ball, and a landing has
  // no blast.
  if (!fight || !record) return nullptr;
  auto* fire = make<Bullet>(record, fight->getFightScheduler(), fight->getFightActionManager());
  const std::string name = "bul_" + std::to_string(id);
  fire->setImgResPath("magic_weapons/bullet/" + name + "/" + name + ".plist");
  return fire;
}

/// Creates the embers on an enemy that has landed. Only the first ones are read from the file; the others are copies.
static ParticleSystem* createEmbers() {
  // Runs once, so a failed load is kept too and later calls return null. The reference is never
  // freed, so no destructor runs at program exit.
  static const auto& first = *new Ref<ParticleSystem>(ParticleSystem::create("particles/384004.plist"));
  return first ? first->copy() : nullptr;
}

QZMovableObj::Samples QZEnemyGang::sampleFire() {
  // The result is dropped; the call only reads the particle file before the first landing needs
  // it.
  createEmbers();
  QZMovableObj::Samples samples;
  for (const unsigned id : {kFireBall, kBlast})
    if (auto* fire = createFire<QZEnemyBulletClose>(id)) fire->getSprite(true), samples.emplace_back(fire);
  return samples;
}

/// Lets a fireball fall diagonally to the ground. Its launcher is the enemy inside.
void QZEnemyGang::fall(QZGameObj& enemy) {
  constexpr float kNearest = 200, kFarthest = 284, kTurn = -30;
  auto* ball = createFire<QZEnemyBulletProjectile>(kFireBall);
  if (!ball) return enter(enemy, entrance_);
  const float away = qzBetween(kNearest, kFarthest);
  const float side = qzChance() < .5f ? -1 : 1;
  const Point speed = ball->getPredefinedVelocity();
  // Only the size of the table's speed counts, not its signs. With side 1 and a distance of 240,
  // the ball starts 240 to the right of the entrance and flies left and down.
  ball->setPredefinedVelocity({-side * std::abs(speed.x), -std::abs(speed.y)});
  // Both callbacks find the enemy again through the launcher.
  ball->setLauncher(&enemy);
  ball->setCollisionDelegate(QZGameSceneProtocol::running());
  ball->setHitTerraTypeStopMoving(QZBulletObj::TERRA_STOPS_CENTER);
  ball->setBulletDelegate(this);
  ball->setEnemyBulletDelegate(this);
  ball->launch(entrance_ + Point{side * away, 0});
  ball->runRotateAction(.1f, kTurn);
}

void QZEnemyGang::bulletCenterHitTerra(QZBulletObj* ball) {
  constexpr float kLowest = 8, kOnGround = 10;
  const Ref<QZBulletObj> alive(ball);
  const Ref<QZGameObj> enemy(ball->getFighter());
  // Both delegates are removed before vanish(), which could otherwise report to bulletVinished and
  // let the enemy enter a second time.
  static_cast<QZEnemyBullet*>(ball)->setEnemyBulletDelegate(nullptr);
  ball->setBulletDelegate(nullptr);
  // The enemy is placed one body height above the point of impact. With a height of 60 and an
  // impact at -70, y would be -10, which is below 8 and becomes 10.
  Point place = ball->getPosition() + Point{0, enemy->getBodyRect().size.height};
  if (place.y < kLowest) place.y = kOnGround;
  ball->vanish();
  shakeHero();
  enter(*enemy, place);

  QZMovableSpr* body = enemy->getSprite();
  if (ParticleSystem* embers = body ? createEmbers() : nullptr) {
    embers->setPosition(0, enemy->getBodyRect().size.height / 2);
    // Needs enter() to have run: there the section gives the enemy a scheduler if it has none.
    embers->setScheduler(enemy->getScheduler());
    body->addChild(embers);
  }

  auto* blast = createFire<QZEnemyBulletClose>(kBlast);
  // Without a blast the map doesn't shake either, but the hero has already been hurt.
  if (!blast) return;
  blast->setLauncher(enemy);
  blast->launch();
  if (QZGameLayer* layer = enemy->getGameLayer()) layer->shakeMap(SHAKE_VERTICAL, 1, 4, 0, false);
}

/// Takes a tenth of the hero's HP if it stands on the ground, at any distance.
void QZEnemyGang::shakeHero() {
  constexpr float kShare = .1f;
  QZRoleObj* hero = QZRoleObj::fighting();
  if (!QZGameObj::isFightable(hero) || hero->isFloatingNaturally()) return;
  // The share is taken from the current HP, so each landing takes less than the one before: of 500
  // HP 50, then of 450 HP 45. The value that takeDamage returns is the one recorded.
  const float damage = hero->takeDamage(QZGameObj::UNREDUCED, hero->getHP() * kShare, false, false);
  battleRecord().recordSufferDamage(damage, hero, kFireBall);
}

/// Lets the enemy appear if its fireball has disappeared without landing.
void QZEnemyGang::bulletVinished(QZEnemyBullet* ball) {
  if (const Ref<QZGameObj> enemy = ball->getFighter()) enter(*enemy, entrance_);
}
