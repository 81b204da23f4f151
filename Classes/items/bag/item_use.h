#pragma once
#include <functional>
#include <string>

class QZItem;

/// Registers what happens when the player uses an item:
///   const ItemUse fireworks({.id = 503200, .use = [](QZItem*, int, std::string& message) {
///     message = "…";
///     return ItemUse::spent;
///   }});
/// item_use.cpp registers the common items.
class ItemUse {
 public:
  enum Result {
    refused,
    kept,  ///< the item stays: either it will be taken later, or there was nothing to do
    spent  ///< one item is used up
  };
  struct Entry {
    int id = 0;       ///< the id of the item's record
    int useType = 0;  ///< for all items whose record has this "use_type"; a row with the item's id has priority
    /// `message` is shown to the player.
    std::function<Result(QZItem* item, int amount, std::string& message)> use;
  };
  explicit ItemUse(Entry entry);
  static const Entry* find(const QZItem& item);
};
