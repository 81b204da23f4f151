#pragma once

/// Who comes on that floor of the tower is as strong as elsewhere at this level.
constexpr float strengthOfFloor(unsigned floor) {
  constexpr float kBeforeFirst = 25, kEachFloor = .5f;
  return kBeforeFirst + kEachFloor * static_cast<float>(floor);
}
