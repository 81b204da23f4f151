#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// Undead creatures and their graves.

void ghoul(const Pen& pen, const Dress& dress);  ///< a head sewn together from two pieces
void ghoulJaw(const Pen& pen, const Dress& dress);
void grasp(const Pen& pen, const Dress& dress);  ///< an arm of bones along the ground
void soul(const Pen& pen, const Dress& dress);   ///< a flame above a defeated enemy
void mound(const Pen& pen, const Dress& dress);  ///< earth with hands reaching out
void web(const Pen& pen, const Dress& dress);

}  // namespace art
