#pragma once
#include <array>
#include <string_view>

#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/pets/pet_page.h"

class QZPetSuitBenefitLayerVer2;

/// Where its parts stand.
struct GearLook {
  Point middle;
  std::array<Point, 8> ring;  ///< from there, by type
  std::string_view ground;
  std::string_view signs;  ///< of empty cells; # is the type
  float scale;
  bool hasStrip;  ///< with what all of it gives
};

/// The eight diagrams: what a pet in its last stage wears, in a ring, and below it what all of it gives together.
class QZPetEquipLayerVer2 : public PetPage, QZItemPageDelegate {
 public:
  bool init() override;
  bool init(const GearLook& look);
  void show(Pet* pet) override;
  Pet* getPet() const { return pet_; }

  // --- For lessons
  Rect getBoxOf(int type) const;
  Rect getBoxOfBenefits() const;

 private:
  QZItemPageCell* cellOf(int type) const;
  void pageCellTouched(QZItemPage*, QZItemPageCell* cell, int type) override;
  void choose(int type);
  bool wear(QZItem* piece);
  void wearAllElse();

  Weak<Pet> pet_;
  Ref<QZPetSuitBenefitLayerVer2> benefits_;
};
