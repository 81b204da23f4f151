#pragma once

/// The tutorials on the alchemy board, and what the player does in their steps.
struct AlchemyLessons {
  static constexpr unsigned kForging = 900020, kComposing = 900015;
  static constexpr unsigned kFreeCells = 5;  ///< needed in the bag for the new items
  static constexpr unsigned kForge = 900175, kTakeForged = 900210, kOpenEnhancing = 900211, kEnhance = 900118,
                            kSeeEnhanced = 900119;
  static constexpr int kForged = 511202;  ///< the piece that is made
  static constexpr unsigned kCompose = 900143, kTakeComposed = 900150;
};
