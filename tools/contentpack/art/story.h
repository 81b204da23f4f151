#pragma once
#include "tools/contentpack/art/hero_look.h"

namespace art {

/// A page of how it all began. The caption's lines stand at its foot.
void paintStory(Drawing&, const PictureEntry&);

/// From head to foot, 70 units high; his neck is at the pen's place.
void drawHero(const Pen& pen, const Look& look);

}  // namespace art
