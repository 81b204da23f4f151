#pragma once
#include "Classes/items/gear/gear.h"

class QZPetEquipData;

/// A piece that pets wear. It has no id of its own until the bag takes it in.
class QZPetEquipItem final : public Gear {
 public:
  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  const QZPetEquipData* getPetEquipData() const;
  int getEquipType() const;  ///< where it is worn, 1 to 8

  Gear* clone() const override;

 private:
  void initAttributes(Values values) override;
  float getHighest(std::string_view key) const override;
};
