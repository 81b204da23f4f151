/*
 * Picks a hero's weapons from the equipment records, one for each distinct extra_info, and creates
 * a hero that holds a given one, so that a test can go through them in turn.
 */
#pragma once
#include <map>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/body/role_factory.h"

/// Returns one weapon of each kind that the hero can use, since attacks and skills depend on it.
inline std::vector<int> weaponsOf(int hero) {
  constexpr int kWeapon = 0;
  // emplace() keeps the first weapon found of each kind, and the map sorts the result by kind.
  std::map<float, int> kinds;
  for (const auto& row : gameData().queryDataListByType(EQUIP_DATA))
    if (const auto* piece = dynamic_cast<const QZEquipData*>(row.get()))
      if (piece->equip_type == kWeapon && piece->role_id_restricted == static_cast<unsigned>(hero))
        kinds.emplace(piece->extra_info, static_cast<int>(piece->id));
  std::vector<int> weapons;
  for (const auto& [kind, weapon] : kinds) weapons.push_back(weapon);
  return weapons;
}

inline QZRoleObj* heroWith(int weapon, int hero, Scheduler* scheduler, ActionManager* actionManager) {
  QZRoleObj* one = createRoleByID(hero, scheduler, actionManager);
  one->getRoleInfoDesc()->setWeaponID(weapon);
  return one;
}
