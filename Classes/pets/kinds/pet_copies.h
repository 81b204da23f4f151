#pragma once
#include "Classes/lib/game.h"

class QZPetObject;

/// How a copy differs from the pet that sends it.
struct PetCopy {
  float ahead;         ///< where it comes, seen from the pet
  float strength;      ///< a part of the pet's
  float seconds = 60;  ///< then it leaves; at the latest with the pet
};

/// A paler one comes to the pet's side. It has learnt, wears and has left what the pet has, but casts only what is
/// "clone_castable" by the table pet_skill, and its death costs no life. Null where nobody fights.
///   double_ = sendCopy(*this, {.ahead = -40, .strength = .5f, .seconds = 12});   a Weak<QZPetObject>
/// Before its time it leaves with dismissAlly (world/fighters/ally.h).
QZPetObject* sendCopy(QZPetObject& pet, const PetCopy& how);
