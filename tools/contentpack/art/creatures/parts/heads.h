#pragma once
#include <string>

#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

/// A head that faces right, for any body.
struct Head {
  const char* name;
  void (*draw)(const Pen& pen, const Dress& dress);
  void (*jaw)(const Pen& pen, const Dress& dress);  ///< null: the mouth doesn't open
  std::vector<Eye> eyes;
  Rect room;
  Point neck, nape;  ///< pivots; beasts and worms use the nape
  float size;        ///< scale on a body of normal size
  Dress usual;
};

/// Throws if no head has this name.
const Head& headCalled(const std::string& name);

}  // namespace art
