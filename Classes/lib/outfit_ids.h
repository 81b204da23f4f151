#pragma once
#include <set>

/// The ids of heroes' gear, as the packer assigns them. There are ten outfits; the first is for beginners. Each has
/// eleven pieces: a weapon for each hero, five armours and a charm. All but the first also have manuals to forge them.
/// An eleventh outfit has the legends: players can't find or forge them, only upgrade other pieces to them.
struct OutfitIds {
  static constexpr int kOutfits = 10, kHeroes = 5, kPieces = 2 * kHeroes + 1;
  static constexpr int weapon(int hero) { return hero - 1; }
  /// Armours fit all heroes. `which` starts at 1.
  static constexpr int armour(int which) { return kHeroes + which - 1; }
  static constexpr int kCharm = 2 * kHeroes;
  static constexpr int kLegends = kOutfits;  ///< the index of the outfit with the legends

  static constexpr int piece(int outfit, int piece) {
    return outfit + (piece < kHeroes ? 1300 + 1000 * piece : piece < kCharm ? 1500 + 1000 * (piece - kHeroes) : 511210);
  }
  static constexpr int manual(int outfit, int piece) { return 515000 + 20 * outfit + piece; }

  /// Returns the id for another hero: tables contain the first hero's weapons and manuals, which are replaced by those
  /// of the player's hero. Other ids stay the same.
  static constexpr int forHero(int id, int hero) {
    for (int outfit = 0; outfit < kOutfits; ++outfit)
      for (const auto idOf : {piece, manual})
        if (id == idOf(outfit, weapon(1))) return idOf(outfit, weapon(hero));
    return id;
  }
  static std::set<int> ofEachHero(int id) {
    std::set<int> all;
    for (int hero = 1; hero <= kHeroes; ++hero) all.insert(forHero(id, hero));
    return all;
  }
};
