#pragma once
#include "Classes/items/item.h"
#include "Classes/pets/pet.h"

/// A pet as an item, for rewards and for showing it to others. Its values are those at the moment of its creation. If
/// it was created from a record only, the pet is born, with random values, when the player receives it.
class QZPetItem final : public QZItem {
 public:
  /// Returns null if there is no pet.
  static QZPetItem* create(Pet* pet);
  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  Pet* getPet() const { return pet_; }

  /// Returns the data of the pet, or, before its birth, that of an item.
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  void show(Pet* pet);

  Ref<Pet> pet_;
};
