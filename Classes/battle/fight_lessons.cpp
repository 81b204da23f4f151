#include <algorithm>
#include <climits>

#include "Classes/account/hiring.h"
#include "Classes/account/player.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/game_scene.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/magic_weapons/catch_lesson.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"

// Tutorials during a level. They begin when no enemies are left, and the fight pauses.

namespace {

constexpr unsigned kSkills = 900004;

bool canLearn(long long spirit) {
  const auto& skills = *QZSkillManager::sharedManager();
  return std::ranges::any_of(skills.getInitiativeSkills(), [&](auto& skill) {
    return skills.checkSkillCanLearn(skill->getSkillID(), spirit) == QZSkillManager::CanLearn;
  });
}

const Lessons kOnTheWay{{kSkills, 1, [] { return canLearn(bag().getSpirit()); }}};
const LessonKnown hasAll(kSkills, [] { return !canLearn(LLONG_MAX); });

// --- Catching a wild pet

/// Returns a magic weapon that can catch pets: the one that the hero wears, or one from the bag if it wears none.
QZItem* catcher() {
  constexpr unsigned kCatchers[] = {500001, 500007};
  QZItem* worn = bag().equipedItem(QZEquipItem::MAGIC_WEAPON);
  for (const unsigned id : kCatchers)
    if (QZItem* one = worn && worn->getData()->id == id ? worn : bag().anyItemByDataID(id);
        one && (!worn || one == worn))
      return one;
  return nullptr;
}

/// Returns whether the pet can be caught, and the hero is close enough.
bool isInReach(const QZGameObj& hero, const QZPetObject& wild) {
  constexpr float kAside = 60, kUp = 30;
  const Point way = wild.getPosition() - hero.getPosition();
  return std::abs(way.x) < kAside && std::abs(way.y) < kUp && wild.getPetData().can_be_catched && !wild.getIsClone() &&
         !wild.isDead() && !wild.hasBuff(QZGameObj::AFTER_REVIVAL);
}

/// Returns a wild pet within reach if no enemies are left.
const QZPetObject* tiredPet() {
  auto* fight = QZGameSceneProtocol::running();
  const QZGameObj* hero = fight ? fight->getCurRole() : nullptr;
  if (!hero || hero->isDead()) return nullptr;
  const QZPetObject* tired = nullptr;
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
    for (const auto& element : fight->getCurElementPoolCluster().getStagedPoolByType(pool)) {
      const auto& foe = static_cast<const QZGameObj&>(*element);
      if (foe.holdsUpLevel() && !foe.isDead()) return nullptr;
      if (const auto* wild = dynamic_cast<const QZPetObject*>(&foe); wild && isInReach(*hero, *wild)) tired = wild;
    }
  return tired;
}

bool canCatchOne() {
  const QZItem* weapon = catcher();
  return !pets().isPetsFull() && weapon && !weapon->getIsCoolingDown() && tiredPet();
}

const Lessons kWildPets{{CatchLesson::kFirst, 1, canCatchOne}, {CatchLesson::kAgain, 1, canCatchOne}};
/// Each hero has one pet from the start.
bool hasCaughtOne() { return pets().getPets().size() > 1; }
const LessonKnown catches[] = {{CatchLesson::kFirst, hasCaughtOne}, {CatchLesson::kAgain, hasCaughtOne}};

}  // namespace

void QZGameScene::teach(const Lessons& lessons) {
  if (over_ || isPaused() || isTeaching() || hiring().getIsUsingHireRole()) return;
  if (!prepareLesson(*this, lessons)) return;
  setResting(PauseReason::PLAYER, true);  // counts as a pause by the player
  startLesson();
}

void QZGameScene::learnOnTheWay(float) { teach(kOnTheWay); }
void QZGameScene::meetWildPet(float) { teach(kWildPets); }

void QZGameScene::lessonStepBegins(unsigned step) {
  using L = CatchLesson;
  if (step == L::kMeet) {
    Pet::promiseElite();  // the player gets an elite pet early
    if (const QZPetObject* wild = tiredPet()) {
      const Rect& box = wild->getAABB();
      aimGuide({box.origin - getCurGameLayer()->cameraRegionToMapSpace().origin, box.size});
    }
  }
  if (step == L::kWeapon) {
    bag().equipItem(catcher(), false);
    refreshMagicWeapon();
  }
  if (step == L::kWeapon || step == L::kCatch)
    aimGuide(weapon_ && weapon_->isReady() ? controls_->getBoxOf(UNIT_MAGIC) : Rect());
  if (step == L::kCatch) {  // the controls are needed, while the pet must stay in place
    stopTime(true);
    setResting(PauseReason::PLAYER, false);
  }
  if (aimLesson(step, boards_, *this)) setResting(PauseReason::BOARD, true);
}

void QZGameScene::raiseJoyStickEvent(int unit, int event) {
  constexpr float kFlies = 1;
  FightScene::raiseJoyStickEvent(unit, event);
  if (event != JOYSTICK_MAGIC || player().getCurrentGuideStepID() != CatchLesson::kCatch) return;
  stopTime(false);
  scheduleOnce(&QZGameScene::catchIsOver, kFlies);
}

/// Finishes the lesson, also if the pet has escaped.
void QZGameScene::catchIsOver(float) { finishLessonStep(CatchLesson::kCatch); }

/// Ignores the back key during a tutorial, which may need the open board.
void QZGameScene::hudBoardDone() {
  if (!isTeaching()) FightScene::hudBoardDone();
}

void QZGameScene::lessonEnded() {
  stopTime(false);
  setResting(PauseReason::PLAYER, false);
  FightScene::hudBoardDone();
}
