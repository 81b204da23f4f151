#pragma once

/// For who works on a level: the game signs in as a guest, makes a hero when there is none, and goes there by itself.
void goStraightToLevel(int levelId);
