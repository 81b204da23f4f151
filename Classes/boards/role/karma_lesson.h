#pragma once

/// The lesson that opens karma: the hero gets his first six pieces, and pours spirit into them.
struct KarmaLesson {
  static constexpr unsigned kSequence = 900036;
  /// Its steps: he turns to his karma, opens the ball, pours, and closes it.
  static constexpr unsigned kTurn = 900298, kOpen = 900309, kPour = 900310, kClose = 900313;
};
