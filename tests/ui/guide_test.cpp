/*
 * Tests guided lessons: the order of their steps, what ends a step, skipping, and the conditions
 * under which a lesson may start. The fixture writes its own step and lesson records into the game
 * data, and teach() joins a sequence, its layer and a delegate called Screen. When a step begins,
 * the sequence tells Screen, which logs it and sends back the position of the target; the button
 * then posts the event that completes the step. Player and game data are shared, so they are
 * purged before and after each test.
 */
#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/guild_town_judgers.h"
#include "Classes/ui/layout/layout.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

constexpr unsigned kLesson = 7, kNext = 8, kLast = 9;
constexpr unsigned kPlace = 900102;  // a step on the world map, which sets the step's target
enum Steps : unsigned { READ = 71, PRESS = 72, WATCH = 73, LOST = 74 };

/// A screen with one button, and a lesson about it.
struct GuideTest : UiTest {
  GuideTest() {
    QZPlayer::purgePlayer();
    QZDataManager::purgeSharedManager();
    // READ, PRESS and WATCH get records here. LOST gets none on purpose, so lessons that name it
    // can show what happens to a step that can't be found.
    add<QZGuideStepData>(READ, [](auto& step) { step.text = "读一读"; });
    add<QZGuideStepData>(PRESS, [](auto& step) {
      step.text = "点击按钮";
      step.target_type = 1 << 4;
      // The target has a size but no position. Screen sends the position when the step begins.
      step.target_w = step.target_h = 40;
    });
    add<QZGuideStepData>(WATCH, [](auto& step) { step.auto_play_secs = 1.5f; });
    // The button itself reports that the step is done, as a real screen would. taps counts the
    // touches that get through the guide to it.
    button_ = button(0, "btn_common_green_m.png", "btn_text_confirm.png", [this](Object*) {
      ++taps;
      events().post(QZGuideSequence::getGuideStepCompleteEventNameByID(PRESS));
    });
    lay(*scene, {{QZBackgroundSpr::create(), at(kCentre)}, {button_, at(200, 200)}});
    // Screen needs the test to find the button, so this must be set before a lesson starts.
    screen_->test = this;
  }
  ~GuideTest() override {
    QZPlayer::purgePlayer();
    QZDataManager::purgeSharedManager();
  }

  template <class Record>
  void add(unsigned id, const std::function<void(Record&)>& fill) {
    const Ref<Record> record(new Record);
    record->id = id;
    record->type = Record::TABLE;
    // The id and the type are set first, so fill() only has to name the fields that matter to its
    // test.
    fill(*record);
    ASSERT_TRUE(gameData().addNewData(record));
  }
  void addLesson(unsigned id, std::vector<unsigned> steps, unsigned required = 0) {
    add<QZGuideSeqData>(id, [&](auto& lesson) {
      lesson.steps = steps;
      lesson.required_seq_id = required;
    });
  }
  /// Starts a lesson on the screen.
  void teach(unsigned id) {
    lesson_ = QZGuideSequence::create(_GUIDE_SEQ_DATA_BY_ID(id));
    // A failed assertion leaves teach() here, before the missing lesson is used.
    ASSERT_TRUE(lesson_);
    // The delegate must be in place before start(), or the first step would not be heard.
    lesson_->setDelegate(screen_);
    guide_ = QZGuideLayer::createWithGuideSequence(lesson_);
    scene->addChild(guide_);
    guide_->start();
  }
  // 0 means that the lesson has no current step, so no test step may use 0 as its id.
  unsigned current() const { return lesson_->getCurrentStep() ? lesson_->getCurrentStep()->getID() : 0; }
  static bool knows(unsigned id) { return player().isGuideSequenceComplete(id); }

  /// Moves the target to the button's current position.
  struct Screen : Object, QZGuideSequenceDelegate {
    // Runs at each change of step. A null step means that the lesson is over, and it is logged as
    // "end".
    void flowToNextStep(QZGuideSequence*, QZGuideStep* step) override {
      heard += (step ? std::to_string(step->getID()) : "end") + ' ';
      if (step && step->getID() == kPlace) aimGuide({{200, 200}, {40, 40}});
      if (step && step->getID() == PRESS)
        post(GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS, box(middleOf(test->button_->getCore())));
    }
    // The screen passes the skip on to the player, who then counts this lesson and those that
    // require it as known.
    void guideSequenceWasSkipped(QZGuideSequence* lesson) override {
      heard += "skipped ";
      player().skipGuideSequence(lesson->getID());
    }
    GuideTest* test = nullptr;
    std::string heard;
  };

  Ref<Screen> screen_{fresh<Screen>()};
  Ref<QZSingleButton> button_;
  Ref<QZGuideSequence> lesson_;
  Ref<QZGuideLayer> guide_;
  int taps = 0;
};

TEST_F(GuideTest, StepsFollowEachOther) {
  addLesson(kLesson, {READ, LOST, PRESS, WATCH});
  teach(kLesson);
  EXPECT_EQ(player().getCurrentGuideSequenceID(), kLesson);
  play(.5f);
  tap({10, 10});
  EXPECT_EQ(current(), READ) << "nobody has read it yet";
  play(.6f);
  // The tap lands on the button, but the guide takes it to end READ: taps is still 0 at the check
  // below.
  tap(button_->getCore());
  EXPECT_EQ(current(), PRESS) << "the step without a record is passed over";

  tap(button_->getCore());
  EXPECT_EQ(taps, 0) << "a tap right after a step doesn't end the next one";
  play(1);
  tap({10, 10});
  EXPECT_EQ(current(), PRESS);
  tap(button_->getCore());
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(current(), WATCH);

  // WATCH ends by itself after 1.5 seconds. At 1.4 a tap changes nothing, and at 1.6 the step and
  // with it the lesson are over.
  play(1.4f);
  tap(button_->getCore());
  EXPECT_EQ(current(), WATCH);
  EXPECT_FALSE(knows(kLesson));
  play(.2f);
  EXPECT_EQ(screen_->heard, "71 72 73 end ");
  EXPECT_TRUE(knows(kLesson));
  EXPECT_EQ(player().getCurrentGuideSequenceID(), 0u);
  play(.6f);
  EXPECT_FALSE(guide_->getParent());
  tap(button_->getCore());
  EXPECT_EQ(taps, 2) << "the screen is free again";
}

TEST_F(GuideTest, AFastReaderNeedntWait) {
  addLesson(kLesson, {READ, PRESS});
  teach(kLesson);
  play(.5f);
  tap({10, 10});
  EXPECT_EQ(current(), READ);
  // No time has passed since the first tap, so it is the second tap that ends the step, not the
  // clock.
  tap({10, 10});
  EXPECT_EQ(current(), PRESS);
}

TEST_F(GuideTest, TheTextDoesntCoverTheTarget) {
  constexpr unsigned kBeside = 75, kOver = 76;
  // The target covers the heights 180 to 220. Text at 60 is clear of it and stays; text at 210
  // would lie on it and is moved to the mirrored height, which is 110 on a scene 320 high.
  for (const auto& [id, high] : {std::pair{kBeside, 60}, {kOver, 210}})
    add<QZGuideStepData>(id, [y = static_cast<float>(high)](auto& step) {
      step.text = "点击按钮";
      step.text_x = 240;
      step.text_y = y;
      step.target_type = 1 << 4;
      step.target_x = step.target_y = 180;
      step.target_w = step.target_h = 40;
    });
  for (const unsigned step : {kBeside, kOver}) {
    addLesson(kLesson + step, {step});
    teach(kLesson + step);
    const Node* tip = guide_->getChildByTag(2);
    EXPECT_FLOAT_EQ(tip->getPosition().y, step == kBeside ? 60 : scene->getContentSize().height - 210);
    guide_->removeFromParent();
  }
}

/// Otherwise the text would cover what the player has just opened.
TEST_F(GuideTest, HidesUntilTheNextStep) {
  addLesson(kLesson, {PRESS, READ});
  teach(kLesson);
  play(1);
  const Node* tip = guide_->getChildByTag(2);
  EXPECT_TRUE(tip->isVisible());
  // The guide hides its text, but keeps the touches until the step's event arrives: the tap on the
  // button below must not count.
  post(GUIDE_SEQUENCE_EVENT_STEP_ASIDE);
  EXPECT_FALSE(tip->isVisible());
  tap(button_->getCore());
  EXPECT_EQ(taps, 0) << "the step is already complete";
  events().post(QZGuideSequence::getGuideStepCompleteEventNameByID(PRESS));
  EXPECT_EQ(current(), READ);
  EXPECT_TRUE(tip->isVisible());
}

/// Otherwise the screen would stay locked.
TEST_F(GuideTest, AStepWithoutItsTargetIsSkipped) {
  constexpr unsigned kNowhere = 75, kOutside = 76;
  // This target has no size, and the next one lies far outside the screen. The player could tap
  // neither, so both must be passed over without a touch.
  add<QZGuideStepData>(kNowhere, [](auto& step) { step.target_type = 1 << 4; });
  add<QZGuideStepData>(kOutside, [](auto& step) {
    step.target_type = 1 << 4;
    step.target_w = step.target_h = 40;
    step.target_x = 2000;
  });
  addLesson(kLesson, {kNowhere, kOutside, READ});
  teach(kLesson);
  play(.2f);
  EXPECT_EQ(current(), READ);
}

/// The lesson can start again later.
TEST_F(GuideTest, LeavingTheScreenEndsTheLesson) {
  addLesson(kLesson, {PRESS});
  teach(kLesson);
  guide_->removeFromParent();
  EXPECT_EQ(player().getCurrentGuideSequenceID(), 0u);
  EXPECT_FALSE(knows(kLesson));
}

TEST_F(GuideTest, TheFirstStepHasASkipButton) {
  addLesson(kLesson, {WATCH, READ});
  // The lessons form a chain, kLast after kNext after kLesson. Skipping the first must therefore
  // reach the last through two links.
  addLesson(kNext, {READ}, kLesson);
  addLesson(kLast, {READ}, kNext);
  EXPECT_TRUE(player().isGuideSequenceAvailable(kLesson));
  EXPECT_FALSE(player().isGuideSequenceAvailable(kNext));
  teach(kLesson);
  play(.5f);
  tap(guide_->getChildByTag(3)->getChildren().front());
  EXPECT_EQ(screen_->heard, "73 skipped end ");
  EXPECT_TRUE(knows(kLesson) && knows(kNext) && knows(kLast)) << "with all that builds on it";
  // Two seconds are longer than the 1.5 of WATCH, so a clock that was still running would add to
  // the log.
  play(2);
  EXPECT_EQ(screen_->heard, "73 skipped end ") << "its time doesn't run on";
  EXPECT_FALSE(guide_->getParent());

  // The same lesson is taught again, this time without a skip, to see that the button is hidden
  // once the first step is over.
  teach(kLesson);
  play(1.6f);
  EXPECT_EQ(current(), READ);
  EXPECT_FALSE(guide_->getChildByTag(3)->isVisible());
}

TEST_F(GuideTest, ALessonWithoutStepsEndsAtOnce) {
  EXPECT_TRUE(knows(900001)) << "a built-in one";
  EXPECT_FALSE(player().isGuideSequenceAvailable(900001));
  // There is no lesson with this id, so no sequence is made. That differs from the lesson below,
  // which exists but has no step that can be shown.
  EXPECT_FALSE(QZGuideSequence::create(_GUIDE_SEQ_DATA_BY_ID(1)));
  addLesson(kLesson, {LOST});
  teach(kLesson);
  EXPECT_EQ(screen_->heard, "end ");
  EXPECT_TRUE(knows(kLesson));
  play(.6f);
  EXPECT_FALSE(guide_->getParent());
}

TEST_F(GuideTest, TargetsFollowTheDesignInAWiderWindow) {
  director().setFrameSize({1136, 640});
  director().setDesignSize({480, 320}, Director::Keep::height);
  ASSERT_EQ(director().getWinSize(), (Size{568, 320}));
  // The window is 1136 / 2 = 568 wide, 88 more than the design. Modes 0 and 4 move the target by
  // half of that, 100 + 44 = 144, mode 1 by the whole, 188, and mode 3 not at all. Mode 2 scales
  // the middle of the target, 120 * 568 / 480 = 142, and then takes off half its width, which
  // gives 122.
  const struct {
    unsigned mode;
    float x;
  } cases[] = {{0, 144}, {1, 188}, {2, 120 * 568.f / 480 - 20}, {3, 100}, {4, 144}};
  for (auto [mode, x] : cases) {
    const Ref<QZGuideStepData> record(new QZGuideStepData);
    record->target_type = mode;
    record->target_x = 100;
    record->target_w = record->target_h = 40;
    const Rect target = QZGuideStep::create(record)->getTargetRect();
    EXPECT_FLOAT_EQ(target.origin.x, x) << mode;
    EXPECT_FLOAT_EQ(target.origin.y, 0) << mode;
  }
}

TEST_F(GuideTest, TheHandIsAnimated) {
  enum { PRESSES, MOVES = 2, PAUSES = 1 };
  const Ref<QZGuideStepData> record(new QZGuideStepData);
  // The press lasts 1 second and runs twice, so the move starts at 2.0, the pause at 2.6, and the
  // end comes at 3.2. The checks fall at 0.4, 0.8, 1.2 and 1.6 in the presses, at 2.3 half-way
  // through the move from 0 to 30, at 2.9 in the pause, when the hand is hidden, and at 3.3 after
  // the end.
  record->finger_actions = {{5, 5, 5, 5, 1, PRESSES}, {0, 0, 30, 0, .6f, MOVES}, {0, 0, 0, 0, .6f, PAUSES}};
  record->finger_action_repeat_times = 1;
  Node* hand = ui::picture("btn_text_confirm.png");
  scene->addChild(hand);
  hand->runAction(QZGuideStep::create(record)->getFingerAction());
  for (float x : {15, 5, 15, 5}) {  // the whole press is repeated
    play(.4f);
    EXPECT_NEAR(hand->getPositionX(), x, .1f);
  }
  play(.7f);
  EXPECT_NEAR(hand->getPositionX(), 15, .1f);
  EXPECT_EQ(hand->getOpacity(), 255);
  play(.6f);
  EXPECT_FALSE(hand->isVisible());
  play(.4f);
  EXPECT_TRUE(hand->isVisible());
  EXPECT_EQ(hand->getRunningActionCount(), 0u);
}

TEST_F(GuideTest, LessonsInTheGuildsTownHaveConditions) {
  struct Town : GuildTown {
    bool isVisitingOthersGuildTown() const override { return visiting; }
    // Only building 601004 can count as built here, and only once built is set.
    bool isBuildingNeverBeenConstructed(unsigned building) const override { return building != 601004 || !built; }
    bool isAllowedToConstructBuilding() const override { return true; }
    bool hasAnyBuildingBeingAttacked() const override { return true; }
    bool visiting = false, built = false;
  };
  // It is static so that the function below can return it without capturing anything.
  static Town town;
  const Provider<GuildTown> registration([]() -> GuildTown* { return &town; });
  // Asks the same four questions each time: whether 900031 may start, whether it is to be skipped,
  // and whether 900034 and 900000 may start.
  const auto answers = [] {
    const auto* judges = QZGuideManager::sharedManager();
    return std::vector<bool>{judges->isGuideSequenceBootable(900031), judges->isGuideSequenceNeedToBeSkipped(900031),
                             judges->isGuideSequenceBootable(900034), judges->isGuideSequenceBootable(900000)};
  };
  EXPECT_EQ(answers(), (std::vector{true, false, true, false}));
  town.built = true;
  // Once the building stands, 900031 has nothing left to teach: it may no longer start and is to
  // be skipped. A visit to another guild's town then turns every answer to false.
  EXPECT_EQ(answers(), (std::vector{false, true, true, false}));
  town.visiting = true;
  EXPECT_EQ(answers(), (std::vector{false, false, false, false}));
  // Both flags go back to false, so the change in the last answers comes from the completed lesson
  // 900032 alone.
  town = {};
  player().markGuideSequenceComplete(900032);
  EXPECT_EQ(answers(), (std::vector{true, true, true, false}));
}

// To look at the pictures:  PICTURES=/tmp ./test guidetest
TEST_F(GuideTest, TheFirstLesson) {
  // Loads the game's own records, because the fixture has added only those of the test steps.
  ASSERT_TRUE(gameData().loadDataBases());
  teach(900000);
  play(1.2f);
  tap({10, 10});
  play(1.5f);
  EXPECT_EQ(current(), kPlace);
}

}  // namespace
