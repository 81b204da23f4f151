#pragma once

class QZPetObject;

/// Changes the attributes of the few kinds that have other ones as an enemy, or as a boss.
void prepareAsEnemy(QZPetObject& pet);
void prepareAsBoss(QZPetObject& pet);
/// Scales the phoenix with the tower's floor. Other pets don't change.
void growInTower(QZPetObject& pet, unsigned floor);
