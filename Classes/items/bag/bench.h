#pragma once
#include "Classes/items/lists/item_data_source.h"
#include "Classes/lib/registry.h"

/// Who wears things of the player's that aren't in his bag then, as pets do, derives from this and enters itself with a
/// Provider. Boards improve these things, too.
class OtherWearers {
 public:
  virtual ~OtherWearers() = default;
  virtual bool wear(const QZItem*) const { return false; }
};

/// What lies in the slots of a board's page. It is only reserved: the bag keeps it, so that nothing needs a way back
/// when the board closes, the phone rings or the game is killed. What the bag no longer has drops out.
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

  /// In place of what lies in that slot. False, and nothing changes, when fewer are left.
  bool reserve(QZItem* item, unsigned amount = 1, int slot = kNextSlot);
  void clear(int slot);
  void clear();

  /// By their numbers. Whoever shows them looks again when his items have changed.
  const std::vector<Slot>& getSlots() const;
  QZItem* itemAt(int slot) const;  ///< null when it's empty
  unsigned amountAt(int slot) const;

  /// How many of it aren't reserved.
  unsigned left(const QZItem* item) const;
  /// That list without what is reserved. It follows both.
  QZItemDataSource* left(QZItemDataSource* list) const;

 private:
  struct Reserved;
  Ref<Reserved> reserved_;  // lists look at it, too
};
