#pragma once
#include "tools/contentpack/world/outfits.h"

namespace contentpack {

/// What somebody leaves, by the words that places use: ids, "outfit" (a piece of what heroes wear there), "manual" (how
/// to forge one) and "fruit"; each with its chance.
using Leaves = std::map<std::string, float>;

/// How strong foes get from level to level, and what those who stand in the world's levels give: experience, spirit and
/// things, a third of the first two by whoever ends the level.
class Foes {
 public:
  Foes(const Yardstick& yardstick, const Outfits& outfits, Tables& tables)
      : yardstick_(yardstick), outfits_(outfits), tables_(tables) {}
  void growEvenly();
  /// `leaves` has "all", "end", and what only one kind leaves, by its number.
  void giveFor(const Json::Value& level, const Json::Value& leaves);

 private:
  void give(unsigned foe, const Json::Value& level, float exp, float spirit, const Leaves& leaves);
  std::map<unsigned, float> chancesOf(const Leaves& leaves, const Outfit& outfit) const;

  const Yardstick& yardstick_;
  const Outfits& outfits_;
  Tables& tables_;
};

}  // namespace contentpack
