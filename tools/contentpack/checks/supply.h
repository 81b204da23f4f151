#pragma once
#include "tools/contentpack/tables.h"

namespace contentpack {

/// What a player makes of something else.
struct Making {
  struct Source {
    std::string column;
    std::set<unsigned> anyOf;
  };
  std::string table, row;
  unsigned output = 0;
  std::vector<Source> sources;  // one of each
};
/// Forging and composing, by the rows of their tables.
std::vector<Making> makings(const Tables& tables);

/// All that a player can come by: what foes leave, what lies in levels and what shops and prizes give, by the handbook;
/// and whatever can be made of that.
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
