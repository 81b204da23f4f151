#include "server/rivals.h"

#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "server/people.h"

namespace server {

/// A weapon as good as that one, for another hero.
static int weaponFor(int hero, int id) {
  for (int other = 1; other <= OutfitIds::kHeroes; ++other)
    for (int outfit = 0; outfit < OutfitIds::kOutfits; ++outfit)
      if (OutfitIds::piece(outfit, OutfitIds::weapon(other)) == id)
        return OutfitIds::piece(outfit, OutfitIds::weapon(hero));
  return id;
}

Json::Value matched(const Visit& visit, Json::Value rival, float strength) {
  constexpr const char* kValues[] = {HP,    MP,       STR,        DEF,        MAG_DEF,  LUCK,
                                     DODGE, CRITICAL, HP_RECOVER, MP_RECOVER, IMMUNITY, GODPOWER};
  for (const char* look : {"suitid", "weaponid"}) rival[look] = sayOf(rival, look);
  rival["savedata"]["role"]["rolelv"] = sayOf(visit.role, "rolelv");
  Json::Value& gear = rival["savedata"]["bag"]["item"];
  gear = sayOf(visit.role, "eqlist");
  for (Json::Value& piece : gear) {
    piece[DATA_ID] = weaponFor(getIntValueFromJson(rival["roleid"], 1), getIntValueFromJson(piece[DATA_ID], 0));
    for (const char* value : kValues)
      if (piece.isMember(value)) piece[value] = getFloatValueFromJson(piece[value], 0) * strength;
  }
  return rival;
}

}  // namespace server
