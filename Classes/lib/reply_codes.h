#pragma once

/// The values of "code" in the server's replies.
namespace codes {
enum Code : int {
  agreed = 1000,
  refused = 1001,
  busy = 1002,
  thrownOut = 1010,
  towerReset = 1100,
  maintenance = 1101,
  pricesChanged = 1102,
  ghostTownReset = 1103,
  tooFewPoints = 1104,
  playedElsewhere = 1105
};
}
