#pragma once
#include "tools/contentpack/art/hero_look.h"

namespace art {

/// A page of the introduction. The lines of the caption are in its lower part.
void paintStory(Drawing&, const PictureEntry&);

/// Draws a whole hero, 70 units high; the pen's origin is at the centre of the head.
void drawHero(const Pen& pen, const Look& look);

}  // namespace art
