#pragma once
#include "Classes/data/obj_data.h"

/// The position of a trap or a plate in a level or a piece of landscape.
struct QZTrapPlace {
  static const Fields<QZTrapPlace>& fields();

  unsigned id = 0;
  float x = 0, y = 0;
  auto parts() { return std::tie(id, x, y); }
};
