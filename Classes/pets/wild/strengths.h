#pragma once

class QZPetObject;

/// What some kinds have as foes, in place of their own numbers.
void prepareAsEnemy(QZPetObject& pet);
void prepareAsBoss(QZPetObject& pet);
/// Only the phoenix climbs. Others are in the tower as they are everywhere.
void growInTower(QZPetObject& pet, unsigned floor);
