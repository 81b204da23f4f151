#pragma once
#include "Classes/lib/game.h"

class QZPetObject;

/// The differences between a copy and its pet.
struct PetCopy {
  float ahead;         ///< offset from the pet
  float strength;      ///< share of the pet's strength
  float seconds = 60;  ///< until it disappears; it also leaves with the pet
};

/// Creates a paler copy beside the pet. It has the same skills, gear, HP and MP, but casts only skills with
/// "clone_castable" in the table pet_skill. Its defeat costs no life points. Returns null outside of fights.
///   double_ = sendCopy(*this, {.ahead = -40, .strength = .5f, .seconds = 12});   a Weak<QZPetObject>
/// Use dismissAlly (world/fighters/ally.h) to remove it early.
QZPetObject* sendCopy(QZPetObject& pet, const PetCopy& how);
