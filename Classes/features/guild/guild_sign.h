#pragma once

class QZRoleSpr;

/// Shows the guild's name above the player's hero, in the colour of its rank, with the player's title. Both are updated
/// when they change.
void showGuildOver(QZRoleSpr& hero);
