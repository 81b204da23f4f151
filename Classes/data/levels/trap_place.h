#pragma once
#include "Classes/data/obj_data.h"

/// Where a level or a piece of landscape has a trap or a plate.
struct QZTrapPlace {
  static const Fields<QZTrapPlace>& fields();

  unsigned id = 0;
  float x = 0, y = 0;
  auto parts() { return std::tie(id, x, y); }
};
