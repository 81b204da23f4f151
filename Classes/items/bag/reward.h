#pragma once
#include <functional>

#include "Classes/data/obj_data.h"

class QZItem;

/// Something that is given like an item but never lies in a bag: it happens to the player at once. Whoever makes it
/// happen enters it:
///   const Reward pets({.type = PET_DATA, .take = [](QZItem& item) { return pets().catchPet(item); }});
/// The hero's own ones are in reward.cpp; currencies are the wallet's.
class Reward {
 public:
  struct Entry {
    int id = 0;                              ///< the item's
    DATA_TYPE type = NO_DATA;                ///< or of all whose record has this
    std::function<bool(QZItem& item)> take;  ///< false: nothing has happened
    /// Whether there is room for so many; without it there always is.
    std::function<bool(unsigned count)> fits = nullptr;
    const char* full = "背包已满";  ///< what he reads when there is none
  };
  explicit Reward(Entry entry);
  /// Null when it is a thing to carry.
  static const Entry* find(const QZObjData& data);
};
