#pragma once

/// The lessons that run in the alchemy board, and what the player does in each of their steps there.
struct AlchemyLessons {
  static constexpr unsigned kForging = 900020, kComposing = 900015;
  static constexpr unsigned kFreeCells = 5;  ///< required in the bag: the player gets new items there
  static constexpr unsigned kForge = 900175, kTakeForged = 900210, kOpenEnhancing = 900211, kEnhance = 900118,
                            kSeeEnhanced = 900119;
  static constexpr int kForged = 511202;  ///< that piece
  static constexpr unsigned kCompose = 900143, kTakeComposed = 900150;
};
