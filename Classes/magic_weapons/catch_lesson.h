#pragma once

/// The tutorials in which the player catches a wild pet. The second one is used if the first pet escaped.
struct CatchLesson {
  static constexpr unsigned kFirst = 900008, kAgain = 900017;
  // Steps of both tutorials: the player meets the pet, is told which weapon catches it, and catches it, which always
  // succeeds here.
  static constexpr unsigned kMeet = 900155, kWeapon = 900156, kCatch = 900158;
};
