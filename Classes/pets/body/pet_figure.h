#pragma once
#include "Classes/lib/game.h"

class QZSkeletonAnimation;

/// Creates an animated pet of this kind for a board. Its content size is that of the picture. Returns null if there is
/// no picture.
QZSkeletonAnimation* createPetFigure(int id);
