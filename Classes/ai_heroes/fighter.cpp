#include "Classes/ai_heroes/fighter.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/enemies/enemy_drops.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/random.h"
#include "Classes/world/field/game_scene_protocol.h"

// --- What he can

bool Fighter::hasLearnt(unsigned skill) const {
  return std::find(skills_.begin(), skills_.end(), skill) != skills_.end();
}

unsigned Fighter::getLastBlow() const { return hero_->getLastBlow(); }

/// Duels may have rows of their own; another weapon's form, too.
const QZRoleSkillDescData* Fighter::describe(unsigned skill) const {
  for (const unsigned row : {hero_->formOf(skill), skill})
    for (unsigned variant = hero_->getIsOnPK() ? 1 : 0; variant < 2; --variant)
      if (const auto* how = gameData().findData<QZRoleSkillDescData>(row * 10 + variant)) return how;
  return nullptr;
}

/// He has no thumb for the last button.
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

// --- What he hears

void Fighter::entered(QZRoleObj& hero) {
  hero_ = &hero;
  if (!hero.getGameLayer()) return;
  ways_ = &CopyKind::of(static_cast<int>(hero.looksLike()));
  prepareSkills();
  if (!hero.getIsOnPK()) {  // nobody is met with everything at once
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

// --- What he is asked

/// Levels get a copy that strikes like a person, now sooner, now later.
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

// --- Whom he fights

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

/// Who waits until his rival has done hops from one foot to the other.
void Fighter::stayLively(float seconds) {
  constexpr float kTimeout = 1;
  stands_ = hero_->getState() == QZGameObj::IDLE ? stands_ + seconds : 0;
  if (stands_ > kTimeout) jumpNaturally(BehaviorTree::kUp);
}

/// Who stands below him he can't reach from up there.
bool Fighter::comesDown(Point way) {
  constexpr float kDeep = 60, kNear = 100;
  return way.y < -kDeep && std::abs(way.x) < kNear && hero_->fallFromTerrace();
}

// --- What he does

bool Fighter::normalAttackNaturally() { return hero_->attack(); }
bool Fighter::enterHyperNaturally() { return hero_->enterHyperState(); }
bool Fighter::isFloatingNaturally() const { return hero_->isFloatingNaturally(); }

/// The second time only when he doesn't rise any more: so he comes highest.
bool Fighter::jumpNaturally(int orientation) {
  if (hero_->getVelocity().y > 0) return false;
  const int side = orientation == 1 ? QZRoleObj::JUMP_RIGHT : orientation == 0 ? QZRoleObj::JUMP_LEFT : 0;
  return hero_->jump(QZRoleObj::JUMP_UP | side);
}

bool Fighter::castSkillNaturally(int id) {
  const auto skill = static_cast<unsigned>(id);
  if (id <= 0) return std::any_of(skills_.begin(), skills_.end(), [&](unsigned one) { return hero_->castSkill(one); });
  if (!hasLearnt(skill) || !hero_->castSkill(skill)) return false;
  if (hero_->getCurrSkillPhase()) hero_->refreshSkillCD(skill);  // it was the second press
  return true;
}

bool Fighter::dodgeNaturally(unsigned asked) {
  return std::any_of(ways_->dodges.begin(), ways_->dodges.end(), [&](const CopyWays::Dodge& one) {
    return one.asked == asked && !hero_->isSkillOnCD(one.skill) && (!one.when || one.when(*hero_)) &&
           castSkillNaturally(static_cast<int>(one.skill));
  });
}
