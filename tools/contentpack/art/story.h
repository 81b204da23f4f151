#pragma once
#include "tools/contentpack/art/hero_look.h"

namespace art {

/// A page of the introduction. The lines of the caption are at its lower edge.
void paintStory(Drawing&, const PictureEntry&);

/// Draws a whole hero, 70 units high; the pen's origin is at the neck.
void drawHero(const Pen& pen, const Look& look);

}  // namespace art
