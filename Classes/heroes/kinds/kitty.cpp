#include "Classes/heroes/kinds/kitty.h"

#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/kinds/kitty_cat.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_record_manager.h"

static const HeroClass<QZKitty> kitty{5};

const HeroSkillSet& QZKitty::skillSet() const {
  using K = QZKitty;
  constexpr HeroSkill::Animations held{.count = 2, .loops = 1};  // the first animation loops until the next phase
  static const HeroSkillSet skillSet{
      .combo = {5000, 5010, 5020},
      .jumpAttack = 5010,
      .skills = {{5000, 0, 0, 1, .45f},
                 {5010, 0, 0, 1, .45f},
                 {5020, 0, 0, 1, .7f},
                 // MP, cooldown, cooldown in duels, duration
                 {5100, 30, .8f, 5, .3f, as(&K::_skill_5100)},
                 {5110, 50, 1, 9, 1, as(&K::_skill_5110), {.next = {1}}, {.count = 2}},
                 {5120, 60, 0, 4, kForever, as(&K::_skill_5120), {.next = {1}}, held, HeroSkill::InAir},
                 {5130, 70, 0, 7, kForever, as(&K::_skill_5130), {.next = {1, 2}}, {.count = 3, .loops = 2}},
                 {5140, 200, 4.2f, 13, 4, as(&K::_skill_5140), {.next = {1, 2}}, {}, HeroSkill::OnGround},
                 {5210, 40, 0, 6, kForever, as(&K::_skill_5210), {}, {}, HeroSkill::OnGround},
                 {5220, 30, 0, 5, kForever, as(&K::_skill_5220), {.next = {1, 2}}, {.count = 3}},
                 {5230, 50, 1.3f, 0, kForever, as(&K::callOrbs), {.next = {1}}, {.loops = 1}},
                 {52300, 0, 0, 8, kForever, as(&K::fireOrbs), {}, {.count = 0}},
                 {5240, 100, 1.8f, 0, kForever, as(&K::takeStance), {.next = {1}}, held, {}, {200127, 200134}},
                 {52400, 0, 0, 10, kForever, as(&K::strikeFromStance)}}};
  return skillSet;
}

/// Returns false for the cat skill while a cat is on the map.
bool QZKitty::mayBegin(unsigned skill, int) const { return skill != 5210 || !controllableObjByID(QZKittyCat::kRecord); }

QZMovableObj* QZKitty::createHelper() { return make<QZKittyCat>(this); }

// --- Damage

/// With the skill "bite back" the hero gains strength as it loses HP.
float QZKitty::getSumStr() const {
  constexpr int kBiteBack = 5200;
  constexpr float kGain = 5;  // for each 2 % of its HP
  const float str = QZRoleObj::getSumStr();
  if (!getRoleInfoDesc()->isInitiativeSkillLearned(kBiteBack)) return str;
  const float lost = std::clamp(1 - getHP() / getSumHPBase(), 0.f, 1.f);
  return battleRecord().recordMaxPlayerStr(this, str + std::floor(lost * 50) * kGain);
}

float QZKitty::getCriticalBonusFactor() const {
  return QZRoleObj::getCriticalBonusFactor() + (getHyperEnabled() ? .05f : 0);
}

void QZKitty::arm(QZRoleBullet& bullet) const {
  constexpr float kThirst = .03f;
  QZRoleObj::arm(bullet);
  if (getHyperEnabled()) bullet.setCriticalBloodSuckingRate(bullet.getCriticalBloodSuckingRate() + kThirst);
}

/// The dash of skill 5220 does little damage, whatever the hero's strength.
float QZKitty::getBulletDamageCoefByID(unsigned bullet) const { return bullet == 5221 ? 1 : getAttackValue(); }
