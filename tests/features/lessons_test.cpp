// What the town teaches, followed by somebody who touches only what the guide points to.
#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/town/town_scene.h"
#include "engine/touch/touch_dispatcher.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr int kHelp = 5, kForged = 511202;

struct LessonsTest : RoleAtPlay {
  LessonsTest() { player().finishShowHelp(kHelp); }

  void enterTown() {
    town = QZTownScene::create();
    town->startLoading();
    runFrames(80);
    director().replaceScene(town);
    runFrames(10);
  }
  QZGuideLayer* guide() const {
    for (const auto& child : town->getChildren())
      if (auto* guide = dynamic_cast<QZGuideLayer*>(child.get())) return guide;
    return nullptr;
  }
  /// Until nobody has taught him anything for a while, or for so many touches.
  void follow(int touches = 100) {
    constexpr int kFrame = 1, kPatience = 10;
    for (int quiet = 0; touches > 0 && quiet < kPatience;) {
      runFrames(20);
      QZGuideLayer* lesson = guide();
      quiet = lesson ? 0 : quiet + 1;
      if (!lesson) continue;
      const Node* target = lesson->getChildByTag(kFrame);
      const Point place = target->isVisible() ? target->toWorld({}) : Point{5, 5};
      director().touches().began(1, place);
      director().touches().ended(1, place);
      --touches;
    }
    EXPECT_GT(touches, 0) << "locked in step " << player().getCurrentGuideStepID();
  }
  static unsigned owned(int id) {
    unsigned worn = 0;
    for (const auto& piece : bag().getEquipedItems()) worn += piece->getData()->id == static_cast<unsigned>(id);
    return getAmountInBag(id) + worn;
  }
  static Hero& hero() { return *player().getHero(); }

  Ref<QZTownScene> town;
};

TEST_F(LessonsTest, NoneLocksTheScreen) {
  for (const int level : {1, 2, 3, 4, 5, 6, 8, 35, 40}) {
    hero().setLevel(level);
    if (level > 1) player().markGuideSequenceComplete(900000);      // on the map
    for (int visit = 0; visit < 3; ++visit) enterTown(), follow();  // some lead out of it
    EXPECT_EQ(player().getCurrentGuideSequenceID(), 0u) << level;
  }
  for (const unsigned lesson : {900021, 900018, 900022, 900023, 900037, 900020, 900024, 900015, 900026, 900036, 900038})
    EXPECT_TRUE(player().isGuideSequenceComplete(lesson)) << lesson;
  EXPECT_EQ(owned(kForged), 1u);
}

TEST_F(LessonsTest, EachOfTheTablesHasAStarter) {
  for (const auto& record : QZDataManager::sharedManager()->queryDataListByType(GUIDE_SEQUENCE_DATA))
    EXPECT_TRUE(Lessons::hasStarter(record->id)) << record->id;
}

TEST_F(LessonsTest, WhoeverSkipsAllHasWhatHisLevelOpens) {
  for (const auto& record : QZDataManager::sharedManager()->queryDataListByType(GUIDE_SEQUENCE_DATA))
    player().skipGuideSequence(record->id);
  EXPECT_TRUE(player().isPetModuleOpen());
  EXPECT_FALSE(player().isKarmaOpened() || player().isArtifactOpen());
  hero().setLevel(QZPlayer::ARTIFACT_OPENS);
  EXPECT_TRUE(player().isKarmaOpened() && player().isArtifactOpen());
}

}  // namespace
