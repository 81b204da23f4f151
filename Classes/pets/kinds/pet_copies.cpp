/*
 * Creates an ally from a copy of a pet's data, weakens it by a rate and makes it half transparent.
 * A small timer object then goes with it: the scheduler calls it until the time is used up or one
 * of the two sleeps, and it dismisses the copy.
 */
#include "Classes/pets/kinds/pet_copies.h"

#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/world/fighters/ally.h"
#include "Classes/world/objects/movable_spr.h"

namespace {

/// Removes a copy when its time is over.
class Stay final : public Object {
 public:
  static void begin(QZPetObject& copy, QZPetObject& pet, float seconds) {
    const Ref<Stay> one(fresh<Stay>());
    one->copy_ = &copy;
    one->pet_ = &pet;
    one->left_ = seconds;
    one->clock_ = copy.getScheduler();
    one->clock_->schedule(one.get(), &Stay::watch);
  }

 private:
  void watch(float seconds) {
    left_ -= seconds;
    if (left_ > 0 && !copy_->getSleep() && !pet_->getSleep()) return;
    // The scheduler may hold the last reference to this object. Without `alive`, cancelling could
    // destroy it before the next line reads `copy_`.
    const Ref<Object> alive(this);
    clock_->cancelAll(this);
    dismissAlly(*copy_);
  }

  // Strong references, so that `watch` can still ask both after they have left the field.
  Ref<QZPetObject> copy_, pet_;
  Weak<Scheduler> clock_;
  float left_ = 0;
};

}  // namespace

QZPetObject* sendCopy(QZPetObject& pet, const PetCopy& how) {
  constexpr int kPale = 128;
  QZPetObject* copy = QZPetFactory::sharedFactory()->createPet(pet.getPet().copy());
  if (!copy) return nullptr;
  copy->setIsClone(true);
  copy->multiplyStrWithRate(how.strength);
  // Without a place there is no timer either: the copy is given up before anything is scheduled
  // for it.
  if (!placeAlly(*copy, pet, how.ahead)) return nullptr;
  copy->getSprite()->setOpacity(kPale);
  copy->setTargetOfHatred(pet.getTargetOfHatred());
  Stay::begin(*copy, pet, how.seconds);
  return copy;
}
