#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// What comes out of graves, and hangs over them.

void ghoul(const Pen& pen, const Dress& dress);  ///< a head, put together of others
void ghoulJaw(const Pen& pen, const Dress& dress);
void grasp(const Pen& pen, const Dress& dress);  ///< an arm of bones, along the ground
void soul(const Pen& pen, const Dress& dress);   ///< burns above who has fallen
void mound(const Pen& pen, const Dress& dress);  ///< earth, and hands out of it
void web(const Pen& pen, const Dress& dress);

}  // namespace art
