#include <algorithm>
#include <climits>

#include "Classes/account/hiring.h"
#include "Classes/battle/game_scene.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"

// What the player learns in the middle of a level, once nobody is left to beat there. The fight rests meanwhile.

namespace {

constexpr unsigned kSkills = 900004;

bool canLearn(long long spirit) {
  const auto& skills = *QZSkillManager::sharedManager();
  return std::ranges::any_of(skills.getInitiativeSkills(), [&](auto& skill) {
    return skills.checkSkillCanLearn(skill->getSkillID(), spirit) == QZSkillManager::CanLearn;
  });
}

const Lessons kLessons{{kSkills, 1, [] { return canLearn(bag().getSpirit()); }}};
const LessonKnown hasAll(kSkills, [] { return !canLearn(LLONG_MAX); });

}  // namespace

void QZGameScene::beginLesson(float) {
  if (over_ || isPaused() || isTeaching() || hiring().getIsUsingHireRole()) return;
  if (!prepareLesson(*this, kLessons)) return;
  setResting(PauseReason::PLAYER, true);  // as if he had paused it to read
  startLesson();
}

void QZGameScene::lessonStepBegins(unsigned step) {
  if (aimLesson(step, boards_, *this)) setResting(PauseReason::BOARD, true);
}

void QZGameScene::lessonEnded() {
  setResting(PauseReason::PLAYER, false);
  hudBoardDone();
}
