#include "Classes/app/game_states.h"

#include <algorithm>
#include <optional>

#include "Classes/app/account_roles.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/registry.h"
#include "Classes/world/pictures/transition_slide_in.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

namespace {

using G = QZGlobalManager;

constexpr unsigned kSameLevel = -1, kPKLevel = 100902, kSnatchWarLevel = 700117;
constexpr int kPlaces = 100001, kTheLevel = -1;  // what a loading screen presents

/// States whose scene shows at once.
constexpr struct {
  G::GLOBAL_STATE state;
  G::SCENE_TAGS scene;
} kShows[] = {
    {G::STATE_LOGIN, G::SCENE_LOGIN},
    {G::STATE_CREATE_ROLE, G::SCENE_CREATE_ROLE},
    {G::STATE_BATTLE_RESULT, G::SCENE_BATTLE_RESULT},
    {G::STATE_PK_RESULT, G::SCENE_PK_RESULT},
    {G::STATE_ONLINE_PK_LOBBY, G::SCENE_ONLINE_PK_LOBBY},
    {G::STATE_ONLINE_PK_ROOM, G::SCENE_ONLINE_PK_ROOM},
    {G::STATE_TEAM_LOBBY, G::SCENE_TEAM_LOBBY},
    {G::STATE_TEAM_ROOM, G::SCENE_TEAM_ROOM},
};

/// States whose scene loads behind a screen. Once it has, the next state shows it.
constexpr struct Load {
  G::GLOBAL_STATE state;

  G::SCENE_TAGS screen;
  G::SCENE_TRANSITION_TYPE transition;
  G::SCENE_TAGS target;
  G::GLOBAL_STATE next;
  unsigned level;
  int presentation = kPlaces;
} kLoads[] = {
    {G::STATE_START_UP_AGAIN, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_INIT, G::STATE_START_UP, 0, 0},
    {G::STATE_TO_TOWN, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_TOWN, G::STATE_TOWN, 0},
    {G::STATE_TO_GUILD_TOWN, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_GUILD_TOWN, G::STATE_GUILD_TOWN, 0},
    {G::STATE_TO_GUILD_MAP, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_GUILD_MAP, G::STATE_GUILD_MAP, kSameLevel},
    {G::STATE_TO_GUILD_SNATCH_MAP, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_GUILD_SNATCH_MAP,
     G::STATE_GUILD_SNATCH_MAP, kSameLevel},
    {G::STATE_TO_GUILD_SNATCH_WAR, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_GUILD_SNATCH_WAR,
     G::STATE_GUILD_SNATCH_WAR, kSameLevel},
    // Maps of the world
    {G::STATE_TO_WORLD_MAP, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_WORLD_MAP, G::STATE_WORLD_MAP, 0},
    {G::STATE_TO_PURGATORY, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_PURGATORY, G::STATE_PURGATORY, 0},
    {G::STATE_TO_SNATCH_WORLD, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_SNATCH_WORLD, G::STATE_SNATCH_WORLD, 0},
    {G::STATE_PURGATORY_TO_WORLD_MAP, G::SCENE_WORLD_TRANSITION, G::TRANSITION_FROM_TOP, G::SCENE_WORLD_MAP,
     G::STATE_WORLD_MAP, 0},
    {G::STATE_SNATCH_WORLD_TO_WORLD_MAP, G::SCENE_WORLD_TRANSITION, G::TRANSITION_FROM_BOTTOM, G::SCENE_WORLD_MAP,
     G::STATE_WORLD_MAP, 0},
    {G::STATE_WORLD_MAP_TO_PURGATORY, G::SCENE_WORLD_TRANSITION, G::TRANSITION_FROM_BOTTOM, G::SCENE_PURGATORY,
     G::STATE_PURGATORY, 0},
    {G::STATE_WORLD_MAP_TO_SNATCH_WORLD, G::SCENE_WORLD_TRANSITION, G::TRANSITION_FROM_TOP, G::SCENE_SNATCH_WORLD,
     G::STATE_SNATCH_WORLD, 0},
    // Fights
    {G::STATE_TO_BATTLE, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_BATTLE, G::STATE_BATTLE, kSameLevel, kTheLevel},
    {G::STATE_TO_PK, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_PK, G::STATE_PK, kPKLevel, kTheLevel},
    {G::STATE_TO_SNATCH_WAR, G::SCENE_LOADING, G::TRANSITION_FADE, G::SCENE_SNATCH_WAR, G::STATE_SNATCH_WAR,
     kSnatchWarLevel, kTheLevel},
    // Fights of several players load behind the room in which they have met.
    {G::STATE_TO_ONLINE_PK_HOST, G::SCENE_ONLINE_PK_ROOM, G::TRANSITION_NONE, G::SCENE_ONLINE_PK_HOST,
     G::STATE_ONLINE_PK_HOST, kPKLevel},
    {G::STATE_TO_ONLINE_PK_DEPUTY, G::SCENE_ONLINE_PK_ROOM, G::TRANSITION_NONE, G::SCENE_ONLINE_PK_DEPUTY,
     G::STATE_ONLINE_PK_DEPUTY, kPKLevel},
    {G::STATE_TO_WORLD_BOSS_WAR, G::SCENE_TEAM_ROOM, G::TRANSITION_NONE, G::SCENE_WORLD_BOSS_WAR,
     G::STATE_WORLD_BOSS_WAR, kPKLevel},
};

/// Levels that are no common battle.
constexpr struct {
  unsigned level;
  G::SCENE_TAGS scene;
} kSpecialLevels[] = {{700097, G::SCENE_ENDLESS_LEVEL}, {700133, G::SCENE_RUNNING_LEVEL}};

constexpr Color kMapBlue{0, 128, 128}, kPurgatoryRed{255, 0, 0}, kSnatchBlue{6, 35, 88};

/// Ways between the worlds: the screen changes its colour, and the new map slides in as the screen did.
constexpr struct Journey {
  G::GLOBAL_STATE state;
  G::SCENE_TRANSITION_TYPE arrival;
  Color from, to;
  std::optional<Color> background = {};
} kJourneys[] = {
    {G::STATE_PURGATORY_TO_WORLD_MAP, G::TRANSITION_FROM_TOP_SLOWING, kPurgatoryRed, kMapBlue},
    {G::STATE_WORLD_MAP_TO_PURGATORY, G::TRANSITION_FROM_BOTTOM_SLOWING, kMapBlue, kPurgatoryRed},
    {G::STATE_WORLD_MAP_TO_SNATCH_WORLD, G::TRANSITION_FROM_TOP_SLOWING, kMapBlue, kSnatchBlue, kSnatchBlue},
    {G::STATE_SNATCH_WORLD_TO_WORLD_MAP, G::TRANSITION_FROM_BOTTOM_SLOWING, kSnatchBlue, kMapBlue, kSnatchBlue},
};

/// States that do more than show a scene.
constexpr struct {
  G::GLOBAL_STATE state;
  void (*act)(G&);
} kActs[] = {
    {G::STATE_START_UP, [](G& game) { game.startUp(); }},
    {G::STATE_UPDATE, [](G& game) { game.showUpdateScene(); }},
    {G::STATE_PAUSED, [](G& game) { game._pause_impl(); }},
    {G::STATE_RESUMED, [](G& game) { game._resume_impl(); }},
};

template <class Table>
auto find(const Table& table, G::GLOBAL_STATE state) {
  const auto row = std::find_if(std::begin(table), std::end(table), [&](auto& r) { return r.state == state; });
  return row == std::end(table) ? nullptr : row;
}

bool isOneOf(G::GLOBAL_STATE state, std::initializer_list<G::GLOBAL_STATE> states) {
  return std::find(states.begin(), states.end(), state) != states.end();
}

Scene* createScene(G::SCENE_TAGS tag) {
  Scene* scene = Creator<Scene>::create(tag);
  if (!scene)
    logOnce("scene " + std::to_string(tag) + (Creator<Scene>::isKnown(tag) ? " can't be made" : " isn't there yet"));
  return scene;
}

G::SCENE_TAGS sceneOfLevel(unsigned level) {
  for (const auto& special : kSpecialLevels)
    if (special.level == level) return special.scene;
  return G::SCENE_BATTLE;
}

Scene* inTransition(Scene* scene, G::SCENE_TRANSITION_TYPE type) {
  constexpr float kSeconds = 1;
  switch (type) {
    case G::TRANSITION_FADE:
      return FadeTransition::create(kSeconds, scene);
    case G::TRANSITION_FROM_TOP:
      return QZTransitionSlideInT::create(kSeconds, EASE_TYPE_IN, scene);
    case G::TRANSITION_FROM_TOP_SLOWING:
      return QZTransitionSlideInT::create(kSeconds, EASE_TYPE_OUT, scene);
    case G::TRANSITION_FROM_BOTTOM:
      return QZTransitionSlideInB::create(kSeconds, EASE_TYPE_IN, scene);
    case G::TRANSITION_FROM_BOTTOM_SLOWING:
      return QZTransitionSlideInB::create(kSeconds, EASE_TYPE_OUT, scene);
    default:
      return scene;
  }
}

}  // namespace

void GameStates::setState(GLOBAL_STATE state) {
  if (state == state_) return;
  const bool resting = state == STATE_PAUSED || state == STATE_RESUMED;
  // The alert that tells him why lies over this scene; what it leads to comes by force.
  if (G::sharedManager()->isGoingToBeKickedOut() && state_ != STATE_NONE && !resting) return;
  if (state == STATE_PAUSED) reserved_ = state_;
  PausableFight* fight = state_ == STATE_BATTLE ? getFight() : nullptr;
  if (fight) fight->pauseFight();
  const GLOBAL_STATE before = std::exchange(previous_, state_);
  state_ = state;
  if (enter(state)) return;

  // The player stays where he is, rather than before a screen that never ends.
  state_ = std::exchange(previous_, before);
  if (fight && !fight->isPausedByPlayer()) fight->resumeFight();
  G::sharedManager()->showGameTip(state == STATE_TO_GUILD_TOWN  ? "进入仙盟村庄出现异常"
                                  : state == STATE_TO_GUILD_MAP ? "进入仙域出现异常"
                                                                : "进入场景出现异常");
}

void GameStates::setStateForcely(GLOBAL_STATE state) {
  state_ = STATE_NONE;
  setState(state);
}

void GameStates::setStateWithDelay(GLOBAL_STATE state, float delay) {
  if (delay <= 0) return setState(state);
  delayed_ = state;
  Scheduler* scheduler = director().getScheduler();
  scheduler->cancel(G::sharedManager(), &GameStates::_autoSwitchState);  // else the time of an older one would count
  scheduler->once(delay, G::sharedManager(), &GameStates::_autoSwitchState);
}

void GameStates::_autoSwitchState(float) { setState(delayed_); }

void GameStates::gotoPlayLevel(unsigned levelId) {
  levelId_ = levelId;
  setState(STATE_TO_BATTLE);
}

bool GameStates::enter(GLOBAL_STATE state) {
  if (const auto* row = find(kActs, state)) {
    row->act(*G::sharedManager());
  } else if (find(kLoads, state)) {
    return load(state);
  } else if (const auto* row = find(kShows, state)) {
    if (state == STATE_LOGIN) levelId_ = 0;
    dropNextScene();  // it would go on loading for nobody
    return _show_scene(row->scene, TRANSITION_FADE) != nullptr;
  } else if (const Load* row = find(kLoads, previous_); row && row->next == state) {
    const Journey* journey = find(kJourneys, previous_);
    _show_next_scene(journey ? journey->arrival : TRANSITION_FADE);
  }
  return true;
}

bool GameStates::load(GLOBAL_STATE state) {
  const Load& row = *find(kLoads, state);
  if (row.level != kSameLevel) levelId_ = row.level;
  Scene* screen = createScene(row.screen);
  Scene* scene = createScene(row.target == SCENE_BATTLE ? sceneOfLevel(levelId_) : row.target);
  auto* loading = dynamic_cast<LoadingScreen*>(screen);
  auto* target = dynamic_cast<QZLoadingTarget*>(scene);
  if (!loading || !target) {
    if (screen) screen->cleanup();
    if (scene) scene->cleanup();
    return false;
  }
  takeStage(screen, row.transition);
  loading->getPresentation(row.presentation == kTheLevel ? static_cast<int>(levelId_) : row.presentation);
  if (const Journey* journey = find(kJourneys, row.state)) {
    loading->tintFromTo(journey->from, journey->to);
    if (journey->background) loading->setBackgroundColor(*journey->background);
    target->showMapTransistionOnEnter();
  }
  progress_ = loading;
  target->setProgressDelegate(this);
  loading->setLoadingTarget(target);
  dropNextScene();
  next_ = scene;
  return true;
}

void GameStates::dropNextScene() {
  if (Ref<Scene> scene = std::exchange(next_, nullptr)) scene->cleanup();
}

void GameStates::updateProgressValue(float progress) {
  if (Ref<Object> screen = dynamic_cast<Object*>(progress_.get())) progress_->updateProgressValue(progress);
  if (progress < 100) return;
  progress_ = nullptr;
  if (std::exchange(leaving_, false)) return endInLogin();
  const Load* row = find(kLoads, state_);
  auto* target = dynamic_cast<QZLoadingTarget*>(next_.get());
  if (row && target && target->loadingFinished()) setState(row->next);
}

void GameStates::endInLogin() {
  savedGame().clearUserdata(true);
  if (Ref<Scene> scene = std::exchange(next_, nullptr)) {
    scene->onExitTransitionStarted();
    scene->onExit();
    scene->cleanup();
  }
  setState(STATE_LOGIN);
}

// --- The stage

Scene* GameStates::_show_scene(SCENE_TAGS tag, SCENE_TRANSITION_TYPE transition) {
  Scene* scene = createScene(tag);
  if (scene) takeStage(scene, transition);
  return scene;
}

Scene* GameStates::_show_next_scene(SCENE_TRANSITION_TYPE transition) {
  Scene* scene = next_;
  if (scene) takeStage(scene, transition);
  next_ = nullptr;
  return scene;
}

void GameStates::takeStage(Scene* scene, SCENE_TRANSITION_TYPE transition) {
  director().replaceScene(inTransition(scene, transition));
  current_ = scene;
}

Scene* GameStates::getRunningSceneExceptTransitionScene() const {
  return current_ ? current_.get() : director().getRunningScene();
}

Scene* GameStates::getNextScene() const { return next_; }

void GameStates::pauseCurSceneSchedule() {
  if (next_) next_->pause();
  if (current_) current_->pause();
}

bool GameStates::isInGameScene() const {
  return isOneOf(state_, {STATE_BATTLE, STATE_PK, STATE_ONLINE_PK_HOST, STATE_ONLINE_PK_DEPUTY, STATE_SNATCH_WAR,
                          STATE_GUILD_SNATCH_WAR});
}

QZGameSceneProtocol* GameStates::currentGameScene() const {
  return isInGameScene() || state_ == STATE_WORLD_BOSS_WAR ? Provider<QZGameSceneProtocol>::get() : nullptr;
}

bool GameStates::isInLoadingScene() const {
  return isOneOf(state_, {STATE_TO_WORLD_MAP, STATE_TO_BATTLE, STATE_TO_TOWN, STATE_TO_GUILD_TOWN, STATE_TO_GUILD_MAP,
                          STATE_TO_PK, STATE_TO_ONLINE_PK_HOST, STATE_TO_ONLINE_PK_DEPUTY, STATE_TO_SNATCH_WAR});
}

PausableFight* GameStates::getFight() const { return dynamic_cast<PausableFight*>(_getRunningScene()); }

bool GameStates::switchToBoard(BOARD_ENUM board, const Callback<Node*>& opened) {
  auto* host = dynamic_cast<BoardHost*>(_getRunningScene());
  return host && isOneOf(state_, {STATE_BATTLE, STATE_TOWN, STATE_GUILD_TOWN}) && host->switchToBoard(board, opened);
}

void GameStates::setAutoReachUI(UI_AUTO_DEST destination, Object* datum) {
  destination_ = destination;
  destinationDatum_ = datum;
}
