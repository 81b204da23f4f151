#pragma once
#include "tools/contentpack/art/drawing.h"
#include "tools/contentpack/wanted.h"

namespace art {

using contentpack::Wanted;

/// Draws what the picture's name tells.
engine::Image paint(const Wanted& wanted);

// A function for each kind; paint.cpp says which names belong to it.
using Painter = void (*)(Drawing&, const Wanted&);

// buttons.cpp
void paintButton(Drawing&, const Wanted&);  ///< to put words on; those with a caption have them on already
void paintListItem(Drawing&, const Wanted&);
void paintMedal(Drawing&, const Wanted&);  ///< round, with a sign, and the caption under it
void paintTab(Drawing&, const Wanted&);
void paintSignButton(Drawing&, const Wanted&);  ///< the sign alone: arrow, plus, magnifier

// words.cpp
void paintWords(Drawing&, const Wanted&);
void paintTabWords(Drawing&, const Wanted&);
void paintTitle(Drawing&, const Wanted&);
void paintStamp(Drawing&, const Wanted&);  ///< red ink, a little askew

// panels.cpp
void paintPaper(Drawing&, const Wanted&);       ///< to write on
void paintBoard(Drawing&, const Wanted&);       ///< a window's ground with its frame
void paintBoardPiece(Drawing&, const Wanted&);  ///< of a frame put together from nine
void paintWoodPiece(Drawing&, const Wanted&);
void paintCornerOrnament(Drawing&, const Wanted&);
void paintGoldBorder(Drawing&, const Wanted&);
void paintLabel(Drawing&, const Wanted&);  ///< a dark plate for light words
void paintRibbon(Drawing&, const Wanted&);
void paintLine(Drawing&, const Wanted&);

// icons.cpp
void paintSlot(Drawing&, const Wanted&);  ///< where an item lies
void paintItem(Drawing&, const Wanted&);  ///< an item, skill or face: its character in a frame of its grade
void paintIcon(Drawing&, const Wanted&);  ///< a sign or a coin with a character
void paintStar(Drawing&, const Wanted&);
void paintBar(Drawing&, const Wanted&);
void paintBarGround(Drawing&, const Wanted&);

// scenery.cpp
void paintLandscape(Drawing&, const Wanted&);
void paintBuilding(Drawing&, const Wanted&);
void paintIsland(Drawing&, const Wanted&);
void paintCloud(Drawing&, const Wanted&);

// effects.cpp
void paintRays(Drawing&, const Wanted&);
void paintSpark(Drawing&, const Wanted&);
void paintMagicCircle(Drawing&, const Wanted&);
void paintBall(Drawing&, const Wanted&);
void paintWater(Drawing&, const Wanted&);

}  // namespace art
