#pragma once

/// Returns the level that corresponds to the strength of enemies on a floor of the tower.
constexpr float strengthOfFloor(unsigned floor) {
  constexpr float kBeforeFirst = 25, kEachFloor = .5f;
  return kBeforeFirst + kEachFloor * static_cast<float>(floor);
}
