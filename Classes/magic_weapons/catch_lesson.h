#pragma once

/// The lessons in which the player catches a wild pet: the second one comes if the first pet got away.
struct CatchLesson {
  static constexpr unsigned kFirst = 900008, kAgain = 900017;
  // Their steps: he sees it, hears which weapon catches it, and does so, which never fails then.
  static constexpr unsigned kMeet = 900155, kWeapon = 900156, kCatch = 900158;
};
