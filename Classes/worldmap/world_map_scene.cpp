/*
 * Creates the scenes of the main map and of purgatory and leads the player from loading to
 * leaving. Loading builds the map and then the buttons; entering prepares a tutorial. After the
 * transition, and after a pending unlocking animation, arrive lets openWhatIsWanted choose what to
 * show and saves if nothing was chosen. An open window keeps buttons and map disabled until it
 * reports its closing to the scene as its delegate.
 */
#include "Classes/worldmap/world_map_scene.h"

#include "Classes/account/player.h"
#include "Classes/account/role_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/time_limits.h"
#include "Classes/net/error.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/worldmap/mission_marks.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

Scene* createMainMap() {
  const bool fromAbove = game().getState() == GameStates::STATE_SNATCH_WORLD_TO_WORLD_MAP;
  return QZWorldMapScene::createWithDesc(qzGetWorldMapDesc(WORLD_MAP_MAIN), fromAbove ? MAP_CENTRE | MAP_TOP : 0);
}
const Creator<Scene> mainMap(GameStates::SCENE_WORLD_MAP, createMainMap);
const Creator<Scene> purgatory(GameStates::SCENE_PURGATORY,
                               [] { return QZWorldMapScene::createWithDesc(qzGetWorldMapDesc(WORLD_MAP_PURGATORY)); });

// --- Tutorials that begin here; the first possible one is used

constexpr int kFirstPlace = 100001, kNextPlace = 100002;
constexpr int kFirstLevel = 700001, kNextLevel = 700002, kLevelBehind = 700003;
constexpr unsigned kLearnPlaces = 900000, kLearnNextPlace = 900025, kLearnWeapon = 900016, kLearnReturn = 900035,
                   kLearnKarma = 900036;  // in the town

bool hasWon(int level) { return levels().isSubLevelPassed(level); }

// The second and third conditions exclude each other: with place 100002 open, the second holds
// until level 700002 is won, and from then on the third holds until 700003 is won.
const Lessons kLessons{
    {kLearnPlaces},
    {kLearnNextPlace, 1, [] { return !levels().isSuperLevelLocked(kNextPlace) && !hasWon(kNextLevel); }},
    {kLearnWeapon, 1, [] { return hasWon(kNextLevel) && !hasWon(kLevelBehind); }},
    {kLearnReturn, 35, [] { return player().isGuideSequenceAvailable(kLearnKarma); }}};
const LessonKnown knowsPlaces(kLearnPlaces, [] { return hasWon(kFirstLevel); }),
    hasNoWeapon(kLearnWeapon, [] { return !player().equipRequiredItemForGuide(kLearnWeapon); });

constexpr unsigned kTouchReturn = 900296;
constexpr int kBehind = -1;
constexpr struct {
  unsigned step;
  int place;
} kTouchPlace[] = {{900102, kFirstPlace}, {900251, kNextPlace}, {900153, kNextPlace}};

}  // namespace

// A null desc returns false before the base class's init, since the loading steps dereference
// desc_.
bool QZWorldMapScene::init(const QZWorldMapDesc_* desc, int alignment) {
  desc_ = desc;
  alignment_ = alignment;
  return desc && StepwiseScene::init();
}

std::vector<StepwiseScene::Step> QZWorldMapScene::loadingSteps() {
  return {{12, {"interface/window_com"}},
          {16, {desc_->sheet}},
          {36, {"interface/components"}},
          {39, {"interface/ui_texts"}},
          {72,
           {},
           [this] {
             map_ = QZWorldMapLayer::createWithDesc(desc_, alignment_, this);
             addChild(ColorLayer::create(desc_->beyond), kBehind);
             addChild(map_);
           }},
          {75, {}, [this] { addButtons(); }},
          {100}};
}

void QZWorldMapScene::addButtons() {
  // The number of buttons so far serves as tag and sets the position: tag 0 is placed at x = 30,
  // tag 1 at x = 90.
  const auto add = [this](const char* frame, void (QZWorldMapScene::*tapped)(Object*)) {
    const int tag = static_cast<int>(buttons_.size());
    buttons_.push_back(QZSingleButton::createWithDarkenSelectedEffect(tag, picture(frame), nullptr, {this, tapped}));
    lay(*this, {{buttons_.back(), at(30 + 60 * static_cast<float>(tag), 30)}});
  };
  // Has to be added first, because the mission marks and the guide of step 900296 reach this
  // button as buttons_[0].
  add("btn_return_town.png", &QZWorldMapScene::returnToTown);
  add("btn_bg_hire.png", &QZWorldMapScene::hire);
  addMissionMarks(*buttons_[0]);
}

void QZWorldMapScene::returnToTown(Object*) {
  finishLessonStep(kTouchReturn);
  game().setState(GameStates::STATE_TO_TOWN);
}

void QZWorldMapScene::hire(Object*) {
  if (!Board::admits(BOARD_HIRE)) return;
  Node* board = Board::create(BOARD_HIRE);
  if (auto* window = dynamic_cast<QZAlertFrameLayer*>(board)) window->setWndDelegate(this);
  showAlert(board);
}

void QZWorldMapScene::onComponentTouchedByTag(Layer*, int tag) {
  constexpr int kClosed = 0;
  if (tag == kClosed) setEnable(true);
}

void QZWorldMapScene::showAlert(Node* window) {
  setEnable(false);
  addChild(window);
}

// Needs map_, which is null until the loading step that creates the map has run.
void QZWorldMapScene::setEnable(bool enabled) {
  for (const auto& button : buttons_) button->setEnabled(enabled);
  map_->setEnabled(enabled);
}

// --- Entering

void QZWorldMapScene::onEnter() {
  StepwiseScene::onEnter();
  sounds().switchBgm(desc_->music, true);
  if (!prepareLesson(*this, kLessons)) QZRoleManager::sharedManager()->raiseAlertToUnlockExpiredRoleIfNeccessary();
  for (const auto& button : buttons_) button->setOpacity(0), button->runAction(act::fadeIn(1));
}

void QZWorldMapScene::onEnterTransitionFinished() {
  // Asked once, before the base class's call, so that either the event or the last line starts
  // arrive, not both. The observer is registered before that call too, or an animation ending
  // within it would go unnoticed.
  const bool unlocks = levels().isAnySuperLevelRequierUnlocking();
  if (unlocks) observe(this, QZ_EVENT_UNLOCKING_ANI_END, &QZWorldMapScene::arrive);
  StepwiseScene::onEnterTransitionFinished();
  if (!unlocks) arrive(nullptr);
}

void QZWorldMapScene::arrive(Object*) {
  // Later unlocking animations must not open windows again or add a second observer below.
  forget(this, QZ_EVENT_UNLOCKING_ANI_END);
  const bool busy = openWhatIsWanted();
  if (!busy) save();
  // Animates only if nothing else claims the player's attention. Changes after this first refresh
  // go through refreshIslands, which never animates.
  map_->refreshTimeLimitOpenLevelIsland(!busy);
  observe(this, QZ_EVENT_TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE, &QZWorldMapScene::refreshIslands);
}

void QZWorldMapScene::save() {
  ui::ask(
      *this, [this] { return game().tryCommitUserDataOnScene(this, {}); },
      [](const QZError* error) {
        if (error) game().showErrorAlert(const_cast<QZError*>(error), true, QZGlobalManager::ALERT_OK_CANCEL);
      });
}

/// Opens one window at most: a tutorial, the player's destination, news, or the place that has just opened.
bool QZWorldMapScene::openWhatIsWanted() {
  const auto wish = game().getUIAutoDestination();
  if (isTeaching()) {
    game().setToShowCallBoardWhenEnterWorldMapOrTown(false);
    if (wish == GameStates::DEST_GHOST_TOWN) game().markUIDestinationReached();
    // Locked before the lesson starts, as its first step may already aim at a place. lessonEnded
    // unlocks the map.
    map_->setMapMovingEnabled(false);
    startLesson();
  } else if (wish == GameStates::DEST_GHOST_TOWN) {
    game().setToShowCallBoardWhenEnterWorldMapOrTown(false);
    map_->showSuperLevelBoardLayer(kGhostTown);
  } else if (const int* id = unbox<int>(game().getUIAutoDestUserData()); wish == GameStates::DEST_SUPER_LEVEL && id) {
    // The destination holds the id of a sub-level, but the board needs the id of its place, hence
    // the lookup. An id without a record opens nothing, though the destination still counts as
    // reached.
    const auto* level = gameData().getData<QZSubLevelData>(*id);
    game().markUIDestinationReached();
    if (level) map_->showSuperLevelBoardLayer(static_cast<int>(level->level_id.raw()));
  } else if (game().getToShowCallBoardWhenEnterWorldMapOrTown() && game().showCallBoard(nullptr, this)) {
  } else if (levels().getNextSuperLevelID()) {
    // Also reached when showCallBoard returns false, as that call is part of the condition above.
    // onExit resets the id, so the place doesn't open again on the next visit.
    map_->showSuperLevelBoardLayer(levels().getNextSuperLevelID());
  } else {
    return false;
  }
  return true;
}

// --- Tutorials

void QZWorldMapScene::lessonStepBegins(unsigned step) {
  if (step == kTouchReturn) aimGuide(boxOnStage(*buttons_[0]->getCore()));
  // showPlace has to come first: it may scroll the map, and a box measured before that would send
  // the guide to the wrong spot. Step 900102, for example, aims at place 100001.
  for (const auto& touch : kTouchPlace)
    if (touch.step == step) map_->showPlace(touch.place), aimGuide(map_->getLevelBoxInWorld(touch.place));
}

void QZWorldMapScene::lessonEnded() { map_->setMapMovingEnabled(true); }

// --- Leaving

void QZWorldMapScene::onExitTransitionStarted() {
  StepwiseScene::onExitTransitionStarted();
  for (const auto& button : buttons_) button->runAction(act::fadeOut(.4f));
}

void QZWorldMapScene::onExit() {
  // Drops what is still observed: the end of the unlocking animation if the player leaves before
  // it, otherwise the changes of time limits.
  events().forget(this);
  levels().resetNextSuperLevelID();
  StepwiseScene::onExit();
}
