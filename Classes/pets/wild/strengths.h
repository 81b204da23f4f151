#pragma once

class QZPetObject;

/// Some kinds have other attributes as enemies.
void prepareAsEnemy(QZPetObject& pet);
void prepareAsBoss(QZPetObject& pet);
/// Scales the phoenix with the tower's floor. Other pets don't change.
void growInTower(QZPetObject& pet, unsigned floor);
