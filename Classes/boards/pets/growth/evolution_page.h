#pragma once
#include <array>
#include <string>
#include <string_view>

#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/pets/pet_page.h"
#include "Classes/pets/pet.h"

class ItemSlots;

/// Positions of the page's parts, and the name of its slots.
struct StarLook {
  std::array<Point, 7> places;
  std::string_view ground;
  Point groundPlace, buttonPlace;
  std::string_view title;  ///< picture on the button
  const char* slot;
};

/// The page on which nirvana pills give a pet its last evolution. An evolved pet can eat more of them, with a permanent
/// effect.
class QZPetSuperEvolutionLayerVer2 : public PetPage, QZItemPageDelegate {
 public:
  bool init() override;
  bool init(const StarLook& look);
  void show(Pet* pet) override;

  // --- Targets of the lessons
  Rect putPill(QZItem* pill);  ///< puts a pill into the first slot, and returns the slot's box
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
  std::vector<Ref<QZItemPageCell>> eaten_;  // the eaten pills, which cover their slots: they aren't in the bag any more
  Ref<QZSingleButton> button_;
};
