#pragma once

class QZPetObject;

/// What some kinds have as foes, in place of their own numbers.
void prepareAsEnemy(QZPetObject& pet);
void prepareAsBoss(QZPetObject& pet);
/// False: it grows there as everywhere.
bool growInTower(QZPetObject& pet, unsigned floor);
