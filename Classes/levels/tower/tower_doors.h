#pragma once

// The levels behind the tower's doors. No request is sent: one fight follows the other within the same run.

/// Enters the hall of the guards (98) or the treasury (99) from the tower.
void goThroughTowerDoor(int level);
/// Returns to the floor that the player came from.
void returnToTower();
/// Call this when the player has finished the corridor, which skips a block: the run continues on the first floor of
/// the next block, once that was reported.
void updateEndlessSpotInfoFromCorridor();
