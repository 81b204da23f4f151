/*
 * Finds a hero's counterpart of the first hero's gear by trying fixed distances between ids, and
 * accepts a candidate only if its record is restricted to that hero.
 */
#include "Classes/items/gear/gear_for_hero.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"

unsigned gearForHero(unsigned id, unsigned hero) {
  const auto restriction = [](unsigned thing) {
    const auto* data = QZDataManager::sharedManager();
    const auto* manual = data->getData<QZForgeManualData>(thing);
    // A manual counts as the piece that it makes.
    const auto* piece = data->getData<QZEquipData>(manual ? manual->output_id.raw() : thing);
    return piece ? piece->role_id_restricted : 0u;
  };
  if (hero <= 1 || restriction(id) != 1) return id;
  // For hero 3, id + 2000 is tried first, then id + 2.
  for (const unsigned step : {1000u, 1u})  // from one hero's to the next one's
    if (const unsigned other = id + (hero - 1) * step; restriction(other) == hero) return other;
  return id;
}
