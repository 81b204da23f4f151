#pragma once
#include "Classes/items/lists/item_data_source.h"
#include "Classes/lib/registry.h"

/// Interface for wearers of items that aren't in the bag, such as pets. Boards can improve these items, too.
/// Implementations register themselves with a Provider.
class OtherWearers {
 public:
  virtual ~OtherWearers() = default;
  virtual bool wear(const QZItem*) const { return false; }
};

/// The items in the slots of a board's page. They are only reserved and stay in the bag, so nothing must be undone if
/// the board closes or the game ends. Items that leave the bag are removed from their slot.
///   bench_.reserve(stone, 2);
///   chooseItem(*this, bench_.left(list(20)), …);
class Bench {
 public:
  struct Slot {
    int number;
    Ref<QZItem> item;
    unsigned amount;
  };
  static constexpr int kNextSlot = -1;

  Bench();
  Bench(const Bench&) = delete;
  Bench& operator=(const Bench&) = delete;

  /// Replaces the content of a slot. Returns false and changes nothing if there are too few unreserved items.
  bool reserve(QZItem* item, unsigned amount = 1, int slot = kNextSlot);
  void clear(int slot);
  void clear();

  /// Sorted by number, without empty slots. Read them again after a change of the player's items.
  const std::vector<Slot>& getSlots() const;
  QZItem* itemAt(int slot) const;  ///< null if the slot is empty
  unsigned amountAt(int slot) const;

  /// Returns how many of this item aren't reserved.
  unsigned left(const QZItem* item) const;
  /// Returns the list without reserved items. It follows changes of `list` and of the slots.
  QZItemDataSource* left(QZItemDataSource* list) const;

 private:
  struct Reserved;
  Ref<Reserved> reserved_;  // shared with the lists that `left` returns
};
