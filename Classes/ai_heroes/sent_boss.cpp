#include "Classes/ai_heroes/sent_boss.h"

#include "Classes/ai_heroes/copies.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"

namespace {

/// Ranks 1 (weakest) to 18 in three classes. The weakest do little damage and never evade.
struct Class {
  int highest;
  float strength, dodge;  ///< `dodge`: added to a low probability of evading; 0: the boss never evades
};
constexpr Class kClasses[] = {{8, .05f, 0}, {15, .2f, .1f}, {18, .5f, .2f}};

const Class& classOf(int rank) {
  const Class* found = kClasses;
  while (rank > found->highest) ++found;
  return *found;
}

void strengthen(QZRoleObj& boss, int rank) {
  constexpr float kHP = 70000, kStrength = .05f, kSize = .01f, kRarely = .2f;
  const auto steps = static_cast<float>(rank);
  const auto& [highest, stronger, evades] = classOf(rank);
  const float dodge = boss.getSumDodge(), strength = boss.getSumStr();
  RolePropPlus& extra = boss.getRoleInfoDesc()->getExtraPropPlus();
  extra.hpBase += kHP * steps;
  extra.str += strength * (kStrength * steps + stronger - 1);
  extra.dodge += evades == 0 ? -dodge : dodge < kRarely ? evades : 0;
  boss.setScale(1.08f + kSize * steps);
}

/// Adds the magic weapon, with this share of its power.
void arm(QZRoleObj& boss, float share) {
  QZItem* item = boss.getRoleInfoDesc()->getEquipedItem(QZEquipItem::MAGIC_WEAPON);
  QZMagicWeapon* weapon = QZMagicWeapon::createMagicWeaponByItem(item, boss.getScheduler(), boss.getActionManager());
  if (!weapon) return;
  weapon->setEffectValue(weapon->getEffectValue() * share);
  boss.getMind()->setMagicWeapon(weapon);
}

/// Creates the hero from the server's description, with its equipment and companions.
template <class Strengthen>
QZRoleObj* createDescribed(const Json::Value& described, float weapon, Strengthen strengthen, Scheduler* scheduler,
                           ActionManager* actionManager) {
  QZRoleInfoDesc* desc = QZRoleInfoDesc::create();
  if (!desc->deserializeFromJsonValueOfLocalPKInfo(described)) return nullptr;
  QZRoleObj* boss = createDummyRoleByRoleInfoDesc(desc, scheduler, actionManager);
  if (!boss) return nullptr;
  desc->showFashion();
  strengthen(*boss);
  arm(*boss, weapon);
  const Ref<Pet> pet(described["pet"].isObject() ? Pet::createFromJson(described["pet"]) : nullptr);
  boss->getMind()->setPet(QZPetFactory::sharedFactory()->createPet(pet));
  static_cast<QZRoleSpr*>(boss->getSprite(true))->setRoleNameVisible(true);
  return boss;
}

}  // namespace

QZRoleObj* createSentBoss(int id, const Json::Value& described, Scheduler* scheduler, ActionManager* actionManager) {
  constexpr int kNext = 119;
  constexpr float kWeapon = .5f;
  return createDescribed(
      described, kWeapon, [&](QZRoleObj& boss) { strengthen(boss, kNext - id); }, scheduler, actionManager);
}

QZRoleObj* createRival(const Json::Value& described) {
  constexpr float kMoreHP = 9, kStrength = .5f;
  const auto strengthen = [](QZRoleObj& rival) {
    RolePropPlus& extra = rival.getRoleInfoDesc()->getExtraPropPlus();
    extra.hpBase += kMoreHP * rival.getSumHPBase();
    extra.str -= (1 - kStrength) * rival.getSumStr();
  };
  return createDescribed(described, 1, strengthen, nullptr, nullptr);
}
