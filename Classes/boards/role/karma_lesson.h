#pragma once

/// The lesson that opens karma: the hero gets his first six pieces, sees which path they put him on, pours spirit into
/// them, and hears how one of them grows.
struct KarmaLesson {
  static constexpr unsigned kSequence = 900036;
  // Its steps. Between them he reads what he has opened.
  static constexpr unsigned kTurn = 900298, kTurnBack = 900299;  ///< to karma; and how he gets back
  static constexpr unsigned kNoPath = 900300, kPath = 900302;    ///< he looks at himself, without it and with it
  static constexpr unsigned kRelations = 900304, kOnePath = 900306, kLeaveRelations = 900308;
  static constexpr unsigned kOpen = 900309, kPour = 900310, kBall = 900311, kClose = 900313;
  static constexpr unsigned kPiece = 900314, kExtract = 900315, kEnd = 900317;
};
