/*
 * Runs an enemy's life from its record to its defeat. Once the base class has accepted the record,
 * init() sets the sides, reads the skills and picks a taoism type. Defeat is a chain of states:
 * when DYING runs out, an enemy with the ghost bit in dead_info goes on to GHOST, and others
 * follow the base class. In GHOST the enemy waits for its QZGhostObj, which either calls revive()
 * or sets the state to DEAD. Buffs add to the attributes through buffPropPlus_, which cleanup()
 * resets.
 */
#include "Classes/enemies/enemy_obj.h"

#include "Classes/app/sound_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/enemies/enemy_drops.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/ghost_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/level_mode.h"
#include "engine/motion/actions.h"

namespace {
constexpr unsigned kFirstBullet = 1000;                            // smaller ids are enemies
constexpr unsigned kLeavesCorpse = 1 << 0, kLeavesGhost = 1 << 1;  // bits of "dead_info"
const QZSkilledObj::Family kFamily{.casting = QZEnemyObj::ENEMY_STATE_SKILL,
                                   .approaching = QZEnemyObj::ENEMY_STATE_APPROACH,
                                   .poses = {{"rest"}, {"walk"}, {"hurt"}, {.name = "die", .loops = false}}};
}  // namespace

QZEnemyObj::QZEnemyObj() : QZSkilledObj(kFamily) {}

// The cast is unchecked, so init() must be given a QZEnemyData. The factory makes sure of that
// with its dynamic_cast.
const QZEnemyData* QZEnemyObj::getEnemyData() const { return static_cast<const QZEnemyData*>(getData()); }

unsigned QZEnemyObj::getResourceNumber() const {
  return getEnemyData()->resource_id ? getEnemyData()->resource_id : getEnemyData()->id;
}

bool QZEnemyObj::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  // Has to come first: readSkills() and pickTaoism() read the record through getEnemyData().
  if (!QZSkilledObj::init(data, scheduler, actionManager)) return false;
  setGroupIndex(FOE_GROUP);
  setGroupIndexOfTarget(PLAYER_GROUP);
  readSkills();
  pickTaoism();
  return true;
}

void QZEnemyObj::pickTaoism() {
  const QZEnemyData& data = *getEnemyData();
  if (data.taoism_pool.empty()) return setTaoismType(0);
  constexpr int kAny = -1, kElements = 8;
  const int picked = anyOf(data.taoism_pool);
  // A -1 in the pool means one of the types 1 to 8: a random index from 0 to 7, plus 1. Other
  // entries are taken as they are, and 0 leaves the enemy without a type and without the extra
  // rates below.
  setTaoismType(picked == kAny ? static_cast<int>(qzRandomIndex(kElements)) + 1 : picked);
  if (getTaoismType() == 0) return;
  setTaoismExtraPlus(data.taoism_attack_rate);
  setTaoismExtraMinus(data.taoism_defense_rate);
}

void QZEnemyObj::cleanup() {
  // The base class may give up the last reference, and the members below are still written after
  // that.
  const Ref<Object> alive(this);
  QZSkilledObj::cleanup();
  buffPropPlus_ = {};
  summoned_ = false;
}

void QZEnemyObj::setLevelLike(const QZGameObj& other, unsigned more) {
  setLevelInMode(*this, other.getLevel() + more, other.getLevelMode());
}

QZEnemyObj* QZEnemyObj::summon(unsigned id, Point place) {
  auto* fight = QZGameSceneProtocol::running();
  QZEnemyObj* one = fight && mayAct()
                        ? QZEnemyFactory::sharedFactory()->createEnemy(id, getScheduler(), getActionManager())
                        : nullptr;
  if (!one) return nullptr;
  // The mark, level, sides and place are set before newEnemyEmitted(), so that the new enemy
  // enters the fight complete.
  one->summoned_ = true;
  one->setMaster(this);
  one->setLevelLike(*this);
  one->setGroupIndex(getGroupIndex());
  one->setGroupIndexOfTarget(getGroupIndexOfTarget());
  one->setOrientation(getOrientation());
  one->setPosition(place);
  fight->newEnemyEmitted(one, false);
  if (QZGameObj* target = getTargetOfHatred()) one->setTargetOfHatred(target);
  return one;
}

// --- Pictures and sounds

/// Returns for example "enemies/enemy_301/enemy_301_bo/enemy_301_bo.plist".
std::string QZEnemyObj::sheetOf(const std::string& part) const {
  const std::string name = "enemy_" + std::to_string(getResourceNumber());
  return "enemies/" + name + "/" + name + "_" + part + "/" + name + "_" + part + ".plist";
}

QZMovableObj::Samples QZEnemyObj::preloadSkillResource() {
  Samples samples = sampleLoots(*getEnemyData());
  // Names the base class's version on purpose. The virtual one would collect the summoned enemies
  // again for each enemy, without end if two kinds summon each other.
  const auto add = [&](QZEnemyObj& one) { samples.add(one.QZSkilledObj::preloadSkillResource()); };
  add(*this);
  // Adds the enemies that this one summons, and those that they summon in turn.
  std::vector<unsigned> all{getEnemyData()->id};
  // Enters each id once and passes over bullets. Enemy 418, for example, brings only 238042 and
  // 415031, so it adds nothing here.
  const auto enter = [&](const FighterKind& one) {
    for (const unsigned id : one.brings)
      if (id < kFirstBullet && std::find(all.begin(), all.end(), id) == all.end()) all.push_back(id);
  };
  enter(kind());
  // The list grows during the loop, hence the index instead of iterators. It starts at 1, as this
  // enemy is already added. If 301 brings 302, and 302 brings 301 and 303, the list ends as 301,
  // 302, 303.
  for (size_t i = 1; i < all.size(); ++i) {
    const Ref<QZEnemyObj> one = QZEnemyFactory::sharedFactory()->createEnemy(all[i]);
    if (!one) continue;
    one->getSprite(true);
    samples.emplace_back(one);
    add(*one);
    enter(one->kind());
  }
  return samples;
}

// Being a boss depends on the running fight's pool, not on the kind, so the same kind may be a
// boss in one fight and not in another.
bool QZEnemyObj::isBoss() const {
  auto* fight = QZGameSceneProtocol::running();
  if (!fight) return false;
  const auto& bosses = fight->getCurElementPoolCluster().getStagedPoolByType(POOL_BOSSES);
  return std::any_of(bosses.begin(), bosses.end(), [this](const auto& one) { return one.get() == this; });
}

void QZEnemyObj::playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) {
  // The type is the index, so the order must match GAME_EFFECT_SFX_TYPE. SFX_BY_ID is passed on
  // before the array is read.
  constexpr const char* kSounds[] = {"SfxEnemyGetHurt", "SfxEnemySwing", "SfxEnemyThud", "SfxEnemyFalls",
                                     "SfxBossRoar"};
  if (type == SFX_BY_ID) return QZSkilledObj::playEffectSfx_impl(type, sound);
  // For SFX_BEGINS, `sound` holds a skill's id. The first skill in the kind's row is the usual
  // blow, so that row must have at least one.
  const auto isUsualBlow = [&](unsigned skill) { return skill == kind().skills.front().id; };
  // only bosses announce their skills with a sound
  if (type == SFX_BEGINS && (isUsualBlow(sound) || !isBoss())) return;
  sounds().playSfx(std::string_view(kSounds[type]));
}

float QZEnemyObj::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  // Only shows the deflection; the base class still decides about the damage.
  if (getInvincibleEnabled() && !isDead() && !silent) {
    addEffectToken_impl(TOKEN_SPARK);
    sounds().playSfx("SfxGlanceOff");
  }
  return QZSkilledObj::takeDamageFromAttacker(attacker, type, value, critical, silent);
}

// --- Attributes. The server may check how strong a boss was.

float QZEnemyObj::getSumHPBase() const {
  // Passes on at least 1, however low the bonus gets: 50 with a bonus of -80 counts as 1, not -30.
  return battleRecord().recordBossMinHPBase(this, std::max(1.f, base_.hp + buffPropPlus_.hpPlus));
}

float QZEnemyObj::getSumDef() const { return battleRecord().recordBossMinDef(this, base_.def + buffPropPlus_.defPlus); }

float QZEnemyObj::getSumMagDefRate() const {
  return battleRecord().recordBossMinMagDef(this, base_.magDefRate + buffPropPlus_.magDefRatePlus);
}

// --- Defeat, and what follows

bool QZEnemyObj::leavesSomething() const { return getEnemyData()->dead_info & (kLeavesCorpse | kLeavesGhost); }

bool QZEnemyObj::hasGhost() const { return getEnemyData()->dead_info & kLeavesGhost; }

// GHOST can be entered from states other than DEAD and GHOST itself, and left only for DEAD,
// neither while getSleep() holds. That is why revive() has to force its change to IDLE.
bool QZEnemyObj::newStateFilter_impl(int state) const {
  const int now = getState();
  if (state == ENEMY_STATE_GHOST) return !getSleep() && now != ENEMY_STATE_DEAD && now != ENEMY_STATE_GHOST;
  if (now == ENEMY_STATE_GHOST) return !getSleep() && state == ENEMY_STATE_DEAD;
  return QZSkilledObj::newStateFilter_impl(state);
}

bool QZEnemyObj::currStateInterruptTest_impl(int state) const {
  return state == ENEMY_STATE_GHOST || QZSkilledObj::currStateInterruptTest_impl(state);
}

float QZEnemyObj::getStateLasting_impl(int state) const {
  constexpr float kRoleSkill = 1.5f;
  // No timer ends this state, since the ghost decides when it is over.
  return state == ENEMY_STATE_GHOST        ? kForever
         : state == ENEMY_STATE_ROLE_SKILL ? kRoleSkill
                                           : QZSkilledObj::getStateLasting_impl(state);
}

void QZEnemyObj::setState_impl() {
  // The base class's reaction to the new state may release this enemy, and its state is still read
  // afterwards.
  const Ref<Object> alive(this);
  QZSkilledObj::setState_impl();
  if (getState() == DYING) playEffectSfx_impl(SFX_FALLS, 0);
  if (getState() == ENEMY_STATE_GHOST) leaveGhost();
}

void QZEnemyObj::endOfStateLasting_impl(int state) {
  // Must come before the base class, which would otherwise end the dying in its own way.
  if (state == ENEMY_STATE_DYING && hasGhost()) return void(setState(ENEMY_STATE_GHOST));
  if (state == ENEMY_STATE_GHOST) return void(setState(ENEMY_STATE_DEAD));
  QZSkilledObj::endOfStateLasting_impl(state);
}

void QZEnemyObj::selfDestruct() {
  // Asks for one point more than is left, for example 121 at 120 HP, and names the target as the
  // attacker.
  takeDamageThroughGuards(getTargetOfHatred(), UNREDUCED, getHP() + 1, false);
  if (!isDead()) setState(DYING);  // a buff may have reduced the damage
}

void QZEnemyObj::die() {
  QZMovableSpr* body = getSprite();
  if (body && getEnemyData()->dead_info & kLeavesCorpse) {
    body->setUserObject(this);  // other enemies may use the corpse
    // The corpse is handed over before the enemy gives up its sprite, and both happen before
    // cleanup().
    battles().leaveCorpse(body);
    releaseSprite();
  }
  cleanup();
}

void QZEnemyObj::leaveLoot(Point place) {
  // With a ghost, QZGhostObj::beCatched() drops the loot. A drop here as well would pay twice for
  // one defeat, and again after each revival.
  if (!hasGhost()) dropEnemyLoots(*this, place);
}

// The body can't be hit from now on and bobs 10 points up and down until revive() stops it. The
// ghost holds a reference to this enemy.
void QZEnemyObj::leaveGhost() {
  setCollisionEnabled(false);
  if (QZMovableSpr* body = getSprite())
    body->runAction(act::forever(act::sequence({act::moveBy(1, {0, 10}), act::moveBy(1, {0, -10})})));
  auto* ghost = QZGhostObj::create(this);
  if (auto* fight = QZGameSceneProtocol::running(); fight && ghost) fight->newEnemyEmitted(ghost, false);
  if (ghost) ghost->setUndragable(true, ghost->getObjID());
}

void QZEnemyObj::revive() {
  constexpr float kHPShare = .1f;
  // The bobbing may stop up to 10 points above the enemy's place, so the position is set anew
  // right after it.
  if (QZMovableSpr* body = getSprite()) body->stopAllActions();
  updateMovableNodePosition();
  changeStateValueForcibly(ENEMY_STATE_IDLE);
  switchAnimation(POSE_REST);
  setCollisionEnabled(true);
  // The level rises by one before the HP are set, so that their tenth is taken from the sum at the
  // new level: 200 of 2000.
  setLevelLike(*this, 1);
  setHP(kHPShare * getSumHPBase());
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objHPChanged(this), delegate->objMPChanged(this);
}
