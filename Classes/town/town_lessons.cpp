#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/account/player.h"
#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/boards/role/karma_lesson.h"
#include "Classes/boards/stores/store_lesson.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/town/town_scene.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"

// The tutorials in the home town. They begin one after the other, while no board is open.

namespace {

constexpr unsigned kFirstWay = 900021, kBackToFight = 900024, kFurther = 900026, kPassiveSkills = 900023,
                   kPets = 900018, kMissions = 900037, kArtifact = 900038;
constexpr unsigned kPlaces = 900000;  // the tutorial on the world map
constexpr unsigned kForEachDay[] = {kPets, StoreLesson::kSequence, kMissions};
constexpr int kFirstLevel = 700001;

/// Returns whether the player can begin with alchemy: knows the sources of the daily materials, and has room in the
/// bag.
bool isReadyToWork() {
  return bag().bagFreeVolume() >= AlchemyLessons::kFreeCells &&
         std::ranges::all_of(kForEachDay, [](unsigned lesson) { return player().isGuideSequenceComplete(lesson); });
}

const Lessons kLessons{{kFirstWay},  // leaving by a gate
                                     // the hero can wear forged gear from this level on
                       {AlchemyLessons::kForging, 5, isReadyToWork, true},
                       {kBackToFight, 5},                                     // leaving by the other gate
                       {AlchemyLessons::kComposing, 8, isReadyToWork, true},  // combining stones
                       {kFurther, 8},                                         // leaving by the other gate again
                       {kPets, 2},                                            // the fighting pet
                       {StoreLesson::kSequence, 4},                           // the first purchase
                       {kPassiveSkills, 3},                                   // learning a passive skill
                       {kMissions, 4},                                        // the way to the missions
                       PetLessons::kEvolution,                                // as soon as a pet can evolve
                       PetLessons::kGear,
                       {KarmaLesson::kSequence, 35},  // wearing six pieces of karma
                       {kArtifact, QZPlayer::ARTIFACT_OPENS}};

/// Returns whether the player is experienced, and knows the gates.
bool isOldHand() { return playerHero().getLevel() > 12; }
const LessonKnown knows[] = {
    {kFirstWay,
     [] { return isOldHand() || levels().isSubLevelPassed(kFirstLevel) || player().isGuideSequenceComplete(kPlaces); }},
    {kBackToFight, isOldHand},
    {kFurther, isOldHand},
    {kPassiveSkills,
     [] {
       const auto& all = QZSkillManager::sharedManager()->getPassiveSkills();
       return std::ranges::any_of(all, [](auto& skill) { return skill->getGrade() > 1; });
     }},
    {kArtifact,
     [] { return player().getHero() && player().getHero()->getRoleInfoDesc().getArtifact().getArtifactLevel() > 1; }}};

/// Targets on the street: characters by id, or a gate.
constexpr unsigned kAlchemist = 600000, kMissionBoard = 600006, kShopkeeper = 600004;
constexpr int kGates = 2;
constexpr struct {
  unsigned step, where;
} kWays[] = {{900187, 0},          {900250, 1},          {900256, 1},
             {900189, kAlchemist}, {900191, kAlchemist}, {900318, kMissionBoard},
             {900195, kShopkeeper}};

}  // namespace

const Lessons& QZTownScene::lessons() const { return kLessons; }

void QZTownScene::lessonStepBegins(unsigned step) {
  unschedule(&QZTownScene::followStreet);
  for (const auto& way : kWays)
    if (way.step == step) {
      aimGuide(showOnStreet(shown_ = way.where));
      schedule(&QZTownScene::followStreet);
    }
  TeachingTown::lessonStepBegins(step);
}

/// Returns the rectangle of a character or a gate.
Rect QZTownScene::boxOnStreet(unsigned where) const {
  constexpr Size kPerson{60, 80};
  const float above = where == kMissionBoard ? 14 : 0;  // height of the mission board's sign
  if (where < kGates) return home_->getPortalBoxInWorld(static_cast<int>(where));
  return {home_->getNPCPosInWorldById(where) - Point{kPerson.width / 2, kPerson.height / 2 - above}, kPerson};
}

/// Returns the rectangle of a target on the street. If it isn't visible, the hero is moved there first.
Rect QZTownScene::showOnStreet(unsigned where) {
  constexpr float kBeside = 100;
  home_->hush();
  const Rect window({}, getContentSize()), box = boxOnStreet(where);
  if (!window.contains(box.origin) || !window.contains(box.origin + Point{box.size.width, 0})) {
    const Point place =
        where < kGates ? home_->getPortalPosByIndex(static_cast<int>(where)) : home_->getNPCPosInMapByID(where);
    goBeside(place.x - kBeside, *home_);
  }
  return boxOnStreet(where);
}

/// Updates the target while the street scrolls.
void QZTownScene::followStreet(float) { post(GUIDE_SEQUENCE_EVENT_TARGET_MOVED, box(boxOnStreet(shown_))); }

/// Closes the board, except the mission board if a reward can be claimed there.
void QZTownScene::lessonEnded() {
  unschedule(&QZTownScene::followStreet);
  const bool isRewarded = std::exchange(shown_, 0) == kMissionBoard && missions().isAnyTownMissionComplete();
  if (!isRewarded) TeachingTown::lessonEnded();
}

void QZTownScene::wentTo(unsigned where) {
  for (const auto& way : kWays)
    if (way.where == where || (way.where < kGates && where < kGates)) finishLessonStep(way.step);
}
