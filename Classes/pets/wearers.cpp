#include <algorithm>

#include "Classes/items/bag/bench.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/pet_manager.h"

// Registers the gear of the player's pets with the bag: boards list it, and improvements take effect at once.

namespace {

struct Wearers : Object, OtherWearers {
  Wearers() { observe(this, QZ_EVENT_ITEM_INFO_CHANGED, &Wearers::itemImproved); }

  static bool wears(const Pet& pet, const Object* item) {
    const auto& gear = pet.getPetEquips();
    return std::find(gear.begin(), gear.end(), item) != gear.end();
  }
  bool wear(const QZItem* item) const override {
    const auto& all = pets().getPets();
    return std::any_of(all.begin(), all.end(), [&](auto& pet) { return wears(*pet, item); });
  }
  /// Updates the pet that wears the item; without an item, all pets.
  void itemImproved(Object* item) {
    const auto all = pets().getPets();
    for (const auto& pet : all) {
      if (item ? !wears(*pet, item) : pet->getPetEquips().empty()) continue;
      pet->refreshEquipPropertiesToPet();
      post(QZ_EVENT_PET_INFO_CHANGED, pet);
    }
  }
};
const Ref<Wearers> wearers(new Wearers);
const Provider<OtherWearers> registration([]() -> OtherWearers* { return wearers; });

}  // namespace
