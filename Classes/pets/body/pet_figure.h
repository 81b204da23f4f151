#pragma once
#include "Classes/lib/game.h"

class QZSkeletonAnimation;

/// A pet of this kind on a board: it stands there and breathes. It is as large as it looks. Null without a picture.
QZSkeletonAnimation* createPetFigure(int id);
