#include "Classes/ai_heroes/fighter.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/enemies/enemy_drops.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/random.h"

// --- Skills

bool Fighter::hasLearnt(unsigned skill) const {
  return std::find(skills_.begin(), skills_.end(), skill) != skills_.end();
}

unsigned Fighter::getLastBlow() const { return hero_->getLastBlow(); }

/// Returns the description of a skill. Duels and other weapons may have rows of their own.
const QZRoleSkillDescData* Fighter::describe(unsigned skill) const {
  for (const unsigned row : {hero_->formOf(skill), skill})
    for (unsigned variant = hero_->getIsOnPK() ? 1 : 0; variant < 2; --variant)
      if (const auto* how = gameData().findData<QZRoleSkillDescData>(row * 10 + variant)) return how;
  return nullptr;
}

/// Collects the hero's active skills. The AI doesn't use the last slot.
void Fighter::prepareSkills() {
  constexpr int kLastButton = 5;
  skills_.clear();
  for (const auto& [id, slot] : hero_->getRoleInfoDesc()->getInitiativeSkillList()) {
    const auto skill = static_cast<unsigned>(id.raw());
    if (slot == kLastButton || !hero_->isSkillCastable(skill)) continue;
    if (!describe(skill)) return reportFailure(AfterFailure::worldMap, "数据已损坏,将返回大地图!(10023)");
    skills_.push_back(skill);
  }
}

// --- Events

void Fighter::entered(QZRoleObj& hero) {
  hero_ = &hero;
  if (!hero.getGameLayer()) return;
  ways_ = &CopyKind::of(static_cast<int>(hero.looksLike()));
  prepareSkills();
  // in levels, skills start with a cooldown, so that the player isn't attacked with all of them at once
  if (!hero.getIsOnPK()) {
    hero.refreshSkillCD(getLastBlow());
    for (const unsigned skill : skills_) hero.refreshSkillCD(skill);
  }
  plantTree();
  bringCompanions();
}

void Fighter::enableBehaviorTree(bool enabled) {
  usesTree_ = enabled;
  if (hero_ && hero_->getGameLayer()) plantTree();
}

void Fighter::plantTree() { setTree(usesTree_ ? tree() : BehaviorTree::Branch()); }

void Fighter::left(QZRoleObj&) {
  dismissCompanions();
  setTree({});
  target_ = nullptr;
  setTargetOfDefault(nullptr);
}

void Fighter::hurtDuring(QZRoleObj& hero, unsigned skill) {
  if (hasLearnt(skill)) hero.refreshSkillCD(skill);
}

void Fighter::leaveLoot(QZRoleObj& hero, Point place) {
  dropLootsOfCopy(hero, static_cast<const QZRoleData&>(*hero.getData()).drop_spirit_counts, place);
}

// --- Properties

/// Returns the seconds until the next cast. In levels, the pause after a combo is random.
float Fighter::waitingTime(unsigned skill, float usual) const {
  constexpr float kShortest = .5f;
  const auto* how = hero_ ? describe(skill) : nullptr;
  if (!how) return usual;
  if (skill == getLastBlow() && !hero_->getIsOnPK()) return kShortest + qzChance() * (how->cd - kShortest);
  const bool wasPressedAgain = hero_->getCurrSkillID() && hero_->getCurrSkillPhase();
  return wasPressedAgain ? how->cd_next_phase : how->cd;
}

float Fighter::bulletFactor(unsigned bullet) const {
  if (!ways_ || !hero_->getIsOnPK()) return 1;
  const auto factor = ways_->onPK.find(bullet);
  return factor == ways_->onPK.end() ? 1 : factor->second;
}

// --- Movement

void Fighter::setTargetOfHatred(QZGameObj* target) {
  target_ = target;
  if (target && !getTargetOfDefault()) setTargetOfDefault(target);
}

void Fighter::chooseTarget() {
  if (!QZGameObj::isFightable(target_)) setTargetOfHatred(hero_->nextTarget(getTargetOfDefault()));
}

void Fighter::decide(QZRoleObj& hero, float seconds) {
  if (!hero.getGameLayer() || hero.isDead() || hero.getIsPaused()) return;
  chooseTarget();
  if (!target_) return void(hero.stopPacing());
  if (hero.getIsOutOfControl() || comesDown(target_->getPosition() - hero.getPosition())) return;
  if (!think(hero, seconds)) pursue();
  stayLively(seconds);
}

/// Jumps after a second without movement.
void Fighter::stayLively(float seconds) {
  constexpr float kTimeout = 1;
  stands_ = hero_->getState() == QZGameObj::IDLE ? stands_ + seconds : 0;
  if (stands_ > kTimeout) jumpNaturally(BehaviorTree::kUp);
}

/// Drops through a platform if the target is below it.
bool Fighter::comesDown(Point way) {
  constexpr float kDeep = 60, kNear = 100;
  return way.y < -kDeep && std::abs(way.x) < kNear && hero_->fallFromTerrace();
}

// --- Actions

bool Fighter::normalAttackNaturally() { return hero_->attack(); }
bool Fighter::enterHyperNaturally() { return hero_->enterHyperState(); }
bool Fighter::isFloatingNaturally() const { return hero_->isFloatingNaturally(); }

/// The second jump starts at the highest point of the first.
bool Fighter::jumpNaturally(int orientation) {
  if (hero_->getVelocity().y > 0) return false;
  const int side = orientation == 1 ? QZRoleObj::JUMP_RIGHT : orientation == 0 ? QZRoleObj::JUMP_LEFT : 0;
  return hero_->jump(QZRoleObj::JUMP_UP | side);
}

bool Fighter::castSkillNaturally(int id) {
  const auto skill = static_cast<unsigned>(id);
  if (id <= 0) return std::any_of(skills_.begin(), skills_.end(), [&](unsigned one) { return hero_->castSkill(one); });
  if (!hasLearnt(skill) || !hero_->castSkill(skill)) return false;
  if (hero_->getCurrSkillPhase()) hero_->refreshSkillCD(skill);  // after a second press, the cooldown starts again
  return true;
}

bool Fighter::dodgeNaturally(unsigned asked) {
  return std::any_of(ways_->dodges.begin(), ways_->dodges.end(), [&](const CopyWays::Dodge& one) {
    return one.asked == asked && !hero_->isSkillOnCD(one.skill) && (!one.when || one.when(*hero_)) &&
           castSkillNaturally(static_cast<int>(one.skill));
  });
}
