#pragma once
#include <functional>

#include "Classes/data/obj_data.h"

class QZItem;

/// Registers a reward that takes effect at once, and never lies in the bag:
///   const Reward pet({.type = PET_DATA,
///                     .take = [](QZItem& item) { return pets().catchPet(static_cast<QZPetItem&>(item).getPet()); }});
/// reward.cpp registers experience, HP and MP. Currencies belong to the wallet.
class Reward {
 public:
  struct Entry {
    int id = 0;                              ///< the id of the item's record
    DATA_TYPE type = NO_DATA;                ///< for all items with this type of record
    std::function<bool(QZItem& item)> take;  ///< returns false if nothing has happened
    /// Returns whether there is room for this many; null = always.
    std::function<bool(unsigned count)> fits = nullptr;
    const char* full = "背包已满";  ///< the message if there is no room
  };
  explicit Reward(Entry entry);
  /// Returns null for items that lie in the bag.
  static const Entry* find(const QZObjData& data);
};
