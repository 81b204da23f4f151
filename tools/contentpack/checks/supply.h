#pragma once
#include "tools/contentpack/tables.h"

namespace contentpack {

/// A way to make an item from others.
struct Making {
  struct Source {
    std::string column;
    std::set<unsigned> anyOf;
  };
  std::string table, row;
  unsigned output = 0;
  std::vector<Source> sources;  // one of each is needed
};
/// Returns all recipes for forging and composing.
std::vector<Making> makings(const Tables& tables);

/// Collects all items that a player can get: drops of enemies, items in levels, shops and rewards according to the
/// handbook, and everything that can be made of those.
class Supply {
 public:
  explicit Supply(const Tables& tables);
  bool has(unsigned thing) const { return all_.contains(thing); }
  bool hasAny(const std::set<unsigned>& things) const;

 private:
  void findInLevels(const Tables& tables);
  void findInShops(const Tables& tables);

  std::set<unsigned> all_;
};

}  // namespace contentpack
