#pragma once
#include <string>

#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

/// A head that looks to the right, for any body.
struct Head {
  const char* name;
  void (*draw)(const Pen& pen, const Dress& dress);
  void (*jaw)(const Pen& pen, const Dress& dress);  ///< null: its mouth stays as it is
  std::vector<Eye> eyes;                            ///< where they squeeze shut when it hurts
  Rect room;
  Point neck, nape;  ///< where it sits on who stands upright, and on who goes on all fours
  float size;        ///< of it on a body of the usual size
  Dress usual;
};

/// Throws when there is none.
const Head& headCalled(const std::string& name);

}  // namespace art
