#pragma once
#include "tools/contentpack/world/outfits.h"

namespace contentpack {

/// The drops of an enemy with their probabilities, in the words that places use: ids, "outfit" (a piece of what heroes
/// wear there), "manual" (for forging the next gear), "ore" (a material for that), "fruit", "karma 8" (a piece of that
/// path), "fragment 2" (for an artifact of that level), "pet book 1" (of that quality), "pet pill 1" and "pet gear 1".
/// An id may also be that of a pet, which appears alive. An item with the probability 1 excludes the others. On
/// average, one enemy in each run also drops food for the hero's pet.
using Leaves = std::map<std::string, float>;

/// The strength of enemies at each level, and what they give: experience, spirit and items. The bosses of a level give
/// a third of its experience and spirit.
class Foes {
 public:
  static constexpr int kHighestLevel = 90;  ///< highest level of heroes

  /// Reports enemies whose row sets columns that are calculated here, such as "base_hp_factor".
  Foes(const Yardstick& yardstick, const Outfits& outfits, const Tables& tables, Problems& problems);
  /// Reports unknown words and numbers in a place's "leaves", and probabilities that aren't between 0 and 1.
  void check(const Json::Value& leaves, const std::string& file, Problems& problems) const;
  /// Adds the rewards of a level to the rows of its enemies. `leaves` has the drops of bosses ("end") and of "all"
  /// other enemies. Single kinds, by id, may have further drops. If an item is in both lists, the common probability
  /// counts.
  void giveFor(const Json::Value& level, const Json::Value& leaves);
  void writeTo(Tables& tables) const;
  /// Returns the levels in which an item is dropped.
  const std::set<unsigned>& levelsOf(unsigned thing) const;

 private:
  void grow(Json::Value& row) const;
  void give(Json::Value& row, const Json::Value& level, float exp, float spirit, const Leaves& leaves);
  std::map<unsigned, float> chancesOf(const Leaves& leaves, int level) const;
  std::map<unsigned, float> petsOf(const Leaves& leaves) const;

  const Yardstick& yardstick_;
  const Outfits& outfits_;
  std::map<unsigned, Json::Value> rows_;           // rows of all enemies
  std::set<unsigned> things_, pets_;               // items and pets that any enemy may drop
  std::map<unsigned, std::set<unsigned>> levels_;  // levels by dropped item
  std::vector<float> exp_;                         // experience needed for each level, for the first hero
};

}  // namespace contentpack
