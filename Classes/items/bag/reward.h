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
    std::function<bool()> fits = nullptr;    ///< whether there is room; without it there always is
  };
  explicit Reward(Entry entry);
  /// Null when it is a thing to carry.
  static const Entry* find(const QZObjData& data);
};
