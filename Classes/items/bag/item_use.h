#pragma once
#include <functional>
#include <string>

class QZItem;

/// What happens when the player uses an item. Whoever makes it happen enters it:
///   const ItemUse fireworks({.id = 503200, .use = [](QZItem*, int, std::string& message) {
///     message = "…";
///     return ItemUse::spent;
///   }});
/// The bag's own ones are in item_use.cpp.
class ItemUse {
 public:
  enum Result {
    refused,
    kept,  ///< something has begun that will take the item, or there was nothing to do
    spent  ///< one of them
  };
  struct Entry {
    int id = 0;       ///< the item's
    int useType = 0;  ///< or of all whose record has this; an item's own row comes first
    /// `message` is for the player.
    std::function<Result(QZItem* item, int amount, std::string& message)> use;
  };
  explicit ItemUse(Entry entry);
  static const Entry* find(const QZItem& item);
};
