#include "Classes/account/player.h"
#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/role/karma_lesson.h"
#include "Classes/data/guide_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/town/town_scene.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/guide/lesson_step.h"

// What the player learns in the town, when he comes and is old enough for it: one lesson at a time.

namespace {

constexpr unsigned kAlchemist = 600000;
constexpr struct {
  unsigned sequence;
  int level;                     // from here on he can wear what he makes
  unsigned room;                 // in the bag, for what it gives him
  unsigned npc = 0, visits = 0;  // to whom it leads, in which step
  unsigned given = 0;            // from this step on he has what he made, and must not make it again
} kLessons[] = {{AlchemyLessons::kForging, 5, 6, kAlchemist, 900189, AlchemyLessons::kTakeForged},
                {AlchemyLessons::kComposing, 8, 2, kAlchemist, 900191, AlchemyLessons::kTakeComposed},
                {KarmaLesson::kSequence, 35, 0}};

}  // namespace

bool QZTownScene::beginLesson() {
  if (boards_.getBoard()) return false;
  for (const auto& lesson : kLessons) {
    const bool isReady = player().getHero()->getLevel() >= lesson.level && bag().bagFreeVolume() >= lesson.room;
    if (!isReady || !player().isGuideSequenceAvailable(lesson.sequence)) continue;
    if (player().isGuideSequenceNeedToBeSkipped(lesson.sequence)) {
      player().skipGuideSequence(lesson.sequence);
      continue;
    }
    auto* sequence = QZGuideSequence::create(_GUIDE_SEQ_DATA_BY_ID(lesson.sequence));
    sequence->setDelegate(this);
    auto* guide = QZGuideLayer::createWithGuideSequence(sequence);
    addChild(guide);
    guide->start();
    return true;
  }
  return false;
}

void QZTownScene::flowToNextStep(QZGuideSequence*, QZGuideStep* step) {
  if (!step) {
    // Closing saves what he has made.
    if (auto* board = dynamic_cast<QZBoardProtocol*>(boards_.getBoard())) board->close();
    return;
  }
  constexpr Size kPerson{60, 90};
  for (const auto& lesson : kLessons) {
    if (lesson.given == step->getID()) player().markGuideSequenceComplete(lesson.sequence);
    if (lesson.visits == step->getID())
      aimGuide({home_->getNPCPosInWorldById(lesson.npc) - Point{kPerson.width / 2, kPerson.height / 2}, kPerson});
  }
  aimLesson(step->getID(), boards_, *this);
}

void QZTownScene::finishVisit(unsigned npc) {
  for (const auto& lesson : kLessons)
    if (lesson.npc == npc) finishLessonStep(lesson.visits);
}

void QZTownScene::guideSequenceWasSkipped(QZGuideSequence* sequence) { player().skipGuideSequence(sequence->getID()); }
