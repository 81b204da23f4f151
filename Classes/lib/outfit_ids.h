#pragma once
#include <set>

/// How the packer numbers what heroes wear: ten outfits, the first for beginners, each with eleven pieces. These are a
/// weapon for each hero, five armours and a charm; all but the first outfit also have manuals to forge them. An
/// eleventh one, which nobody finds or forges, has the legends that pieces become.
struct OutfitIds {
  static constexpr int kOutfits = 10, kHeroes = 5, kPieces = 2 * kHeroes + 1;
  static constexpr int weapon(int hero) { return hero - 1; }
  static constexpr int armour(int which) { return kHeroes + which - 1; }  ///< from 1 on; they fit everybody
  static constexpr int kCharm = 2 * kHeroes;
  static constexpr int kLegends = kOutfits;  ///< an outfit's number

  static constexpr int piece(int outfit, int piece) {
    return outfit + (piece < kHeroes ? 1300 + 1000 * piece : piece < kCharm ? 1500 + 1000 * (piece - kHeroes) : 511210);
  }
  static constexpr int manual(int outfit, int piece) { return 515000 + 20 * outfit + piece; }

  /// Tables name the first hero's weapons, and the manuals for them; each hero finds his own. All else stays what it
  /// is.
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
