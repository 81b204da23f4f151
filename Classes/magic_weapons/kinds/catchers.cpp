/*
 * Strikes with a bullet and decides what happens to the target it hits. A wild pet has to pass
 * several checks before it leaves the fight and joins the player's pets; a ghost, which just one
 * of the weapons can catch, needs only luck. Both successes end in the same step, which stops the
 * bullet and finishes the lesson step.
 */
#include "Classes/account/player.h"
#include "Classes/app/notices.h"
#include "Classes/enemies/ghost_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/random.h"
#include "Classes/magic_weapons/catch_lesson.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"

// Magic weapons that catch wild pets. One also catches souls.

namespace {

class Catcher final : public QZMagicWeapon {
 public:
  explicit Catcher(bool catchesGhosts) : catchesGhosts_(catchesGhosts) {}

 private:
  void castSkill_impl() override { strike(500101); }
  void bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) override {
    if (auto* pet = dynamic_cast<QZPetObject*>(target)) return catchPet(*bullet, *pet);
    auto* ghost = catchesGhosts_ ? dynamic_cast<QZGhostObj*>(target) : nullptr;
    if (!ghost || !isLucky()) return;
    ghost->beCatched(getMaster());
    caught(*bullet);
  }
  void catchPet(QZRoleBullet& bullet, QZPetObject& body) const {
    const auto* fight = QZGameSceneProtocol::running();
    // This reference keeps the pet alive when its body leaves the fight, as it is still stored and
    // named afterwards.
    const Ref<Pet> pet(&body.getPet());
    if (pet->isOwned() || body.getIsClone()) return;
    // The first reason that applies is shown. Luck is drawn last, and an online fight fails with
    // the same words as bad luck.
    const char* why = !body.getPetData().can_be_catched           ? "该宠物不能直接捕捉 "
                      : pets().isPetsFull()                       ? "宠物已满，捕捉失败 "
                      : !fight || fight->isOnline() || !isLucky() ? "捕捉失败"
                                                                  : nullptr;
    if (why) {
      notices().showGameTip(why);
      return;
    }
    body.leaveFight(true);
    pets().catchPet(pet);
    caught(bullet);
    notices().showGameTip("获得宠物 " + pet->getName());
  }
  bool isLucky() const {
    // The lesson's step succeeds without a draw. Otherwise the effect value is the chance: a draw
    // of .35 succeeds at .4 and fails at .3.
    return player().getCurrentGuideStepID() == CatchLesson::kCatch || qzChance() <= getEffectValue();
  }
  static void caught(QZRoleBullet& bullet) {
    // Without this, the same blow could go on to catch another target.
    bullet.setCollisionEnabled(false);
    notices().showGameTip("捕捉成功");
    finishLessonStep(CatchLesson::kCatch);
  }
  bool catchesGhosts_;
};

constexpr MagicWeaponKind catcher(float mp) {
  return {.power = .4f, .fiveElements = 2, .mp = mp, .cooldown = 15, .bullets = {500101}, .inPK = false};
}
const MagicWeaponClass<Catcher> weapon500001(500001, catcher(0), false), weapon500007(500007, catcher(20), true);

}  // namespace
