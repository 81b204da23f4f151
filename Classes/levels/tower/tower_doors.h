#pragma once

// What lies behind the tower's doors. Nothing is sent: one fight follows the other, and the run goes on.

/// From the tower into the hall of the guards (98) or the treasury (99).
void goThroughTowerDoor(int level);
/// To the floor that he has come from.
void returnToTower();
/// Whoever has come through the corridor has skipped a block of the tower: his run goes on at the next one's first
/// floor, once that is reported.
void updateEndlessSpotInfoFromCorridor();
