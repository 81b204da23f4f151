#pragma once
#include <array>
#include <string_view>

#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/pets/pet_page.h"

class QZPetSuitBenefitLayerVer2;

/// Positions and pictures of the page's parts.
struct GearLook {
  Point middle;
  std::array<Point, 8> ring;  ///< offsets from `middle`, one for each type of gear
  std::string_view ground;
  std::string_view signs;  ///< pictures in empty cells, with # for the type
  float scale;
  bool hasStrip;  ///< whether the bonuses for a full set of gear are shown below
};

/// The page with the gear of a pet: eight pieces in a ring. Only a pet of the last stage can wear them.
class QZPetEquipLayerVer2 : public PetPage, QZItemPageDelegate {
 public:
  bool init() override;
  bool init(const GearLook& look);
  void show(Pet* pet) override;
  Pet* getPet() const { return pet_; }

  // --- Targets of the lessons
  Rect getBoxOf(int type) const;
  Rect getBoxOfBenefits() const;

 private:
  QZItemPageCell* cellOf(int type) const;
  void pageCellTouched(QZItemPage*, QZItemPageCell* cell, int type) override;
  void choose(int type);
  bool wear(QZItem* piece);
  void wearOtherTypes();

  Weak<Pet> pet_;
  Ref<QZPetSuitBenefitLayerVer2> benefits_;
};
