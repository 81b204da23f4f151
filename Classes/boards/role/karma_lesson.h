#pragma once

/// The tutorial that unlocks karma: the hero gets its first six pieces, the player sees the resulting path, adds spirit
/// to them, and learns how to improve a piece.
struct KarmaLesson {
  static constexpr unsigned kSequence = 900036;
  // Steps of the tutorial. Between them the player reads explanations.
  static constexpr unsigned kTurn = 900298, kTurnBack = 900299;  ///< turns the cards to karma; shows how to turn back
  static constexpr unsigned kNoPath = 900300, kPath = 900302;  ///< shows the hero's values without a path, and with one
  static constexpr unsigned kRelations = 900304, kOnePath = 900306, kLeaveRelations = 900308;
  static constexpr unsigned kOpen = 900309, kPour = 900310, kBall = 900311, kClose = 900313;
  static constexpr unsigned kPiece = 900314, kExtract = 900315, kEnd = 900317;
};
