#pragma once
#include "tools/contentpack/world/outfits.h"

namespace contentpack {

/// What somebody leaves, by the words that places use: ids, "outfit" (a piece of what heroes wear there), "manual" (how
/// to forge what he wears soon), "ore" (which goes into that), "fruit", "karma 8" (a piece of that path), "fragment 2"
/// (which an artifact of that level feeds on), "pet book 1" (of that quality), "pet
/// pill 1" and "pet gear 1"; each with its chance. An
/// id may be that of a pet, which is left alive. One of all foes leaves food for the hero's own.
using Leaves = std::map<std::string, float>;

/// How strong foes get from level to level, and what those who stand in the world's levels give: experience, spirit and
/// things, a third of the first two by whoever ends the level.
class Foes {
 public:
  static constexpr int kHighestLevel = 90;  ///< of heroes

  /// Refuses rows that say themselves how their foe grows.
  Foes(const Yardstick& yardstick, const Outfits& outfits, const Tables& tables, Problems& problems);
  /// Reports unknown words and numbers in a place's "leaves", and chances that aren't between 0 and 1.
  void check(const Json::Value& leaves, const std::string& file, Problems& problems) const;
  /// `leaves` has "all", "end", and what only one kind leaves, by its number.
  void giveFor(const Json::Value& level, const Json::Value& leaves);
  void writeTo(Tables& tables) const;
  /// Where anybody leaves it.
  const std::set<unsigned>& levelsOf(unsigned thing) const;

 private:
  void grow(Json::Value& row) const;
  void give(Json::Value& row, const Json::Value& level, float exp, float spirit, const Leaves& leaves);
  std::map<unsigned, float> chancesOf(const Leaves& leaves, int level) const;
  std::map<unsigned, float> petsOf(const Leaves& leaves) const;

  const Yardstick& yardstick_;
  const Outfits& outfits_;
  std::map<unsigned, Json::Value> rows_;           // of all foes
  std::set<unsigned> things_, pets_;               // that anybody may leave
  std::map<unsigned, std::set<unsigned>> levels_;  // by what is left in them
  std::vector<float> exp_;                         // what a hero's level takes; those of the first hero
};

}  // namespace contentpack
