#pragma once

class QZRoleSpr;

/// Over the player's hero stands his guild's name, in the colour of its rank, and what he is there. Both follow
/// whatever becomes of him.
void showGuildOver(QZRoleSpr& hero);
