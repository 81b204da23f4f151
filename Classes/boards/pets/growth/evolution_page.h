#pragma once
#include <array>
#include <string>
#include <string_view>

#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/pets/pet_page.h"
#include "Classes/pets/pet.h"

class ItemSlots;

/// Where its parts stand, and what a slot is called there.
struct StarLook {
  std::array<Point, 7> places;
  std::string_view ground;
  Point groundPlace, buttonPlace;
  std::string_view title;  ///< the button's
  const char* slot;
};

/// With nirvana pills a pet takes its last step. It goes on eating them afterwards, each for good.
class QZPetSuperEvolutionLayerVer2 : public PetPage, QZItemPageDelegate {
 public:
  bool init() override;
  bool init(const StarLook& look);
  void show(Pet* pet) override;

  // --- For lessons
  Rect offer(QZItem* pill);  ///< lays it there; answers where
  Rect getBoxOfButton() const;

 private:
  bool hasEvolved() const { return pet_ && pet_->getStage() >= Pet::LAST_STAGE; }
  bool suits(int slot, const QZItem* pill) const;
  void pillsChanged();
  void pageCellTouched(QZItemPage*, QZItemPageCell* eaten, int slot) override;

  void askPrice(int slot);
  void offer(int slot);
  void evolve(Object*);

  Weak<Pet> pet_;
  std::string slotWord_;
  Ref<ItemSlots> slots_;
  std::vector<Ref<QZItemPageCell>> eaten_;  // in place of their slots: these pills lie in no bag
  Ref<QZSingleButton> button_;
};
