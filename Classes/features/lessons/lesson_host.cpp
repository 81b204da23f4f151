/*
 * Picks the first lesson in a scene's list whose conditions hold, adds its guide layer to the
 * screen and passes the guide's step and skip events on to the scene and the player. Each list
 * also records its sequence ids in one shared set, which hasStarter queries.
 */
#include "Classes/features/lessons/lesson_host.h"

#include <set>

#include "Classes/account/hero_stats.h"
#include "Classes/account/player.h"
#include "Classes/data/guide_data.h"

// The set is created on first use, so lists that are static objects in other files can register
// during start-up in whatever order they are built.
static std::set<unsigned>& startable() {
  static std::set<unsigned> all;
  return all;
}

Lessons::Lessons(std::initializer_list<Lesson> rows) : vector(rows) {
  for (const Lesson& lesson : rows) startable().insert(lesson.sequence);
}
bool Lessons::hasStarter(unsigned sequence) { return startable().contains(sequence); }

bool LessonHost::prepareLesson(Node& screen, const Lessons& lessons) {
  for (const auto& [id, level, isDue, comesFirst] : lessons) {
    if (!player().isGuideSequenceAvailable(id) || playerHero().getLevel() < level || (isDue && !isDue())) continue;
    if (comesFirst && hasTaught_) continue;
    if (player().isGuideSequenceNeedToBeSkipped(id)) {  // tutorials that depend on this one aren't skipped
      player().markGuideSequenceComplete(id);
      continue;
    }
    auto* sequence = QZGuideSequence::create(_GUIDE_SEQ_DATA_BY_ID(id));
    sequence->setDelegate(this);
    guide_ = QZGuideLayer::createWithGuideSequence(sequence);
    screen.addChild(guide_);
    hasTaught_ = true;
    return true;
  }
  return false;
}

void LessonHost::flowToNextStep(QZGuideSequence*, QZGuideStep* step) {
  step ? lessonStepBegins(step->getID()) : lessonEnded();
}

void LessonHost::guideSequenceWasSkipped(QZGuideSequence* lesson) { player().skipGuideSequence(lesson->getID()); }
