/*
 * Builds a boss from the JSON description of a player. The description fills a role record of the
 * boss's own, from which the role object is made; then its rank, derived from the id, decides how
 * much health, strength, dodge and size it gains. Last come a magic weapon at half effect, the pet
 * and a visible name. The record has to be read first, because the role, the suit and the weapon
 * are taken from it.
 */
#include "Classes/copies/sent_boss.h"

#include "Classes/copies/copies.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"

namespace {

/// From 1 to 18, in three classes: the weak ones hit softly and never evade.
struct Class {
  // The last rank of the class. The table must be sorted by it, since classOf() takes the first
  // class that reaches the rank.
  int highest;
  float strength, dodge;  ///< so much more often he evades who rarely does; 0 = never
};
constexpr Class kClasses[] = {{8, .05f, 0}, {15, .2f, .1f}, {18, .5f, .2f}};

const Class& classOf(int rank) {
  // The rank may be at most 18, because the loop counts on finding a class. Rank 9 passes the
  // class up to 8 and stops at the one up to 15.
  const Class* found = kClasses;
  while (rank > found->highest) ++found;
  return *found;
}

void strengthen(QZRoleObj& boss, int rank) {
  constexpr float kHP = 70000, kStrength = .05f, kSize = .01f, kRarely = .2f;
  const auto steps = static_cast<float>(rank);
  const auto& [highest, stronger, evades] = classOf(rank);
  // Both sums are read before the extras change, so the bonuses build on his values as a player.
  const float dodge = boss.getSumDodge(), strength = boss.getSumStr();
  RolePropPlus& extra = boss.getRoleInfoDesc()->getExtraPropPlus();
  extra.hpBase += kHP * steps;
  // The extra is added to the strength he has, hence the - 1. Rank 10 gives .05 * 10 + .2 - 1 =
  // -.3, which takes away 30%; rank 18 gives .9 + .5 - 1 = .4, which adds 40%.
  extra.str += strength * (kStrength * steps + stronger - 1);
  // A class with 0 loses its whole dodge. Otherwise only a dodge below .2 is raised: at rank 12,
  // .05 gains .1, while .25 stays as it is.
  extra.dodge += evades == 0 ? -dodge : dodge < kRarely ? evades : 0;
  boss.setScale(1.08f + kSize * steps);
}

/// Only half as good as its owner's.
void arm(QZRoleObj& boss) {
  QZItem* item = boss.getRoleInfoDesc()->getEquipedItem(QZEquipItem::MAGIC_WEAPON);
  QZMagicWeapon* weapon = QZMagicWeapon::createMagicWeaponByItem(item, boss.getScheduler(), boss.getActionManager());
  // Without a weapon the boss simply fights on without one.
  if (!weapon) return;
  weapon->setEffectValue(weapon->getEffectValue() / 2);
  boss.getMind()->setMagicWeapon(weapon);
}

}  // namespace

QZRoleObj* createSentBoss(int id, const Json::Value& described, Scheduler* scheduler, ActionManager* actionManager) {
  // Ids count against the rank: 118 is rank 1, and 101 is rank 18.
  constexpr int kNext = 119;
  QZRoleInfoDesc* desc = QZRoleInfoDesc::create();  // of his own: he gets stronger than that player
  // Null tells the caller that the description couldn't be read, or below, that no role could be
  // made from it.
  if (!desc->deserializeFromJsonValueOfLocalPKInfo(described)) return nullptr;
  QZRoleObj* boss = createDummyRoleByRoleInfoDesc(desc, scheduler, actionManager);
  if (!boss) return nullptr;
  if (const auto* fashion = desc->getEquipedItem(QZEquipItem::FASHION))
    desc->setSuitID(static_cast<int>(fashion->getData()->id));
  strengthen(*boss, kNext - id);
  arm(*boss);
  // If the description has no pet object, the factory is handed null.
  const Ref<Pet> pet(described["pet"].isObject() ? Pet::createFromJson(described["pet"]) : nullptr);
  boss->getMind()->setPet(QZPetFactory::sharedFactory()->createPet(pet));
  static_cast<QZRoleSpr*>(boss->getSprite(true))->setRoleNameVisible(true);
  return boss;
}
