#pragma once
#include "tools/contentpack/art/creatures/creature.h"

namespace art {

// Hair, hats and faces of people.
void sageHair(const Pen& pen, Coat coat);
void officialHair(const Pen& pen, Coat coat);
void warriorHair(const Pen& pen, Coat coat);
void maidenHair(const Pen& pen, Coat coat);
void elderHair(const Pen& pen, Coat coat);

}  // namespace art
