#pragma once
#include "Classes/items/item.h"
#include "Classes/pets/pet.h"

/// A pet among items: as a reward, or to show it to others. Its values are those of the moment in which it was made.
/// One made of its record alone isn't born: what it will be is drawn once the player gets it.
class QZPetItem final : public QZItem {
 public:
  /// Null without one.
  static QZPetItem* create(Pet* pet);
  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  Pet* getPet() const { return pet_; }

  /// A pet's own, or, before its birth, as of any item.
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  void show(Pet* pet);

  Ref<Pet> pet_;
};
