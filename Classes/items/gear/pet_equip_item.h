#pragma once
#include "Classes/items/gear/gear.h"

class QZPetEquipData;

/// A piece of a pet's gear. It gets an id when it is put into the bag.
class QZPetEquipItem final : public Gear {
 public:
  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  const QZPetEquipData* getPetEquipData() const;
  int getEquipType() const;  ///< the slot in which the piece is worn, 1 to 8

  Gear* clone() const override;

 private:
  void initAttributes(Values values) override;
  float getHighest(std::string_view key) const override;
};
