#pragma once
#include "tools/contentpack/art/creatures/creature.h"

namespace art {

// What people wear on their heads, and in their faces.
void sageHair(const Pen& pen, Coat coat);
void officialHair(const Pen& pen, Coat coat);
void warriorHair(const Pen& pen, Coat coat);
void maidenHair(const Pen& pen, Coat coat);
void elderHair(const Pen& pen, Coat coat);

}  // namespace art
