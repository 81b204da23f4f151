/*
 * Takes the game from state to state and puts the matching scene on the screen. setState() records
 * the change, and enter() looks the state up in the tables: it runs an action, shows a scene at
 * once, or has load() put up a loading screen and keep the wanted scene in next_. Progress comes
 * in through updateProgressValue(); at 100 the game goes on to the row's `next` state, which
 * brings next_ onto the screen. That state recognises its scene by previous_, so previous_ must be
 * set before enter() runs. If entering fails, setState() restores the state and the level.
 */
#include "Classes/app/game_states.h"

#include <algorithm>
#include <optional>

#include "Classes/app/debug/debug_console.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/find.h"
#include "Classes/lib/registry.h"
#include "Classes/pictures/transition_slide_in.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

namespace {

using G = QZGlobalManager;
using enum G::GLOBAL_STATE;
using enum G::SCENE_TAGS;
using enum G::SCENE_TRANSITION_TYPE;

// kNoLevel sets levelId_ to 0, while kSameLevel leaves it alone. As an unsigned, -1 is the largest
// value, so no real level may have that number.
constexpr unsigned kNoLevel = 0, kSameLevel = -1;
constexpr int kBeginning = 0, kPlaces = 100001, kTheLevel = -1;  // topics of a loading screen

/// States that show their scene at once.
constexpr struct {
  G::GLOBAL_STATE state;
  G::SCENE_TAGS scene;
} kShows[] = {
    {STATE_LOGIN, SCENE_LOGIN},
    {STATE_CREATE_ROLE, SCENE_CREATE_ROLE},
    {STATE_BATTLE_RESULT, SCENE_BATTLE_RESULT},
    {STATE_PK_RESULT, SCENE_PK_RESULT},
    {STATE_ONLINE_PK_LOBBY, SCENE_ONLINE_PK_LOBBY},
    {STATE_ONLINE_PK_ROOM, SCENE_ONLINE_PK_ROOM},
    {STATE_TEAM_LOBBY, SCENE_TEAM_LOBBY},
    {STATE_TEAM_ROOM, SCENE_TEAM_ROOM},
};

/// States that load their scene behind a loading screen. After that, the state `next` shows the scene.
constexpr struct Load {
  G::GLOBAL_STATE state;
  G::SCENE_TAGS scene;
  G::GLOBAL_STATE next;
  unsigned level;
  int presentation = kPlaces;
} kLoads[] = {
    {STATE_START_UP_AGAIN, SCENE_INIT, STATE_START_UP, kNoLevel, kBeginning},
    {STATE_TO_TOWN, SCENE_TOWN, STATE_TOWN, kNoLevel},
    {STATE_TO_GUILD_TOWN, SCENE_GUILD_TOWN, STATE_GUILD_TOWN, kNoLevel},
    {STATE_TO_GUILD_MAP, SCENE_GUILD_MAP, STATE_GUILD_MAP, kSameLevel},
    {STATE_TO_GUILD_SNATCH_MAP, SCENE_GUILD_SNATCH_MAP, STATE_GUILD_SNATCH_MAP, kSameLevel},
    // World maps
    {STATE_TO_WORLD_MAP, SCENE_WORLD_MAP, STATE_WORLD_MAP, kNoLevel},
    {STATE_PURGATORY_TO_WORLD_MAP, SCENE_WORLD_MAP, STATE_WORLD_MAP, kNoLevel},
    {STATE_SNATCH_WORLD_TO_WORLD_MAP, SCENE_WORLD_MAP, STATE_WORLD_MAP, kNoLevel},
    {STATE_TO_PURGATORY, SCENE_PURGATORY, STATE_PURGATORY, kNoLevel},
    {STATE_WORLD_MAP_TO_PURGATORY, SCENE_PURGATORY, STATE_PURGATORY, kNoLevel},
    {STATE_TO_SNATCH_WORLD, SCENE_SNATCH_WORLD, STATE_SNATCH_WORLD, kNoLevel},
    {STATE_WORLD_MAP_TO_SNATCH_WORLD, SCENE_SNATCH_WORLD, STATE_SNATCH_WORLD, kNoLevel},
    // Fights
    {STATE_TO_BATTLE, SCENE_BATTLE, STATE_BATTLE, kSameLevel, kTheLevel},
    {STATE_TO_PK, SCENE_PK, STATE_PK, kArena, kTheLevel},
    {STATE_TO_SNATCH_WAR, SCENE_SNATCH_WAR, STATE_SNATCH_WAR, kIslandArena, kTheLevel},
    {STATE_TO_GUILD_SNATCH_WAR, SCENE_GUILD_SNATCH_WAR, STATE_GUILD_SNATCH_WAR, kSameLevel},
    {STATE_TO_ONLINE_PK_HOST, SCENE_ONLINE_PK_HOST, STATE_ONLINE_PK_HOST, kArena},
    {STATE_TO_ONLINE_PK_DEPUTY, SCENE_ONLINE_PK_DEPUTY, STATE_ONLINE_PK_DEPUTY, kArena},
    {STATE_TO_WORLD_BOSS_WAR, SCENE_WORLD_BOSS_WAR, STATE_WORLD_BOSS_WAR, kArena},
};

/// Fights of several players show the players' room while they load. All others show the common loading screen.
constexpr struct {
  G::GLOBAL_STATE state;
  G::SCENE_TAGS room;
} kRooms[] = {
    {STATE_TO_ONLINE_PK_HOST, SCENE_ONLINE_PK_ROOM},
    {STATE_TO_ONLINE_PK_DEPUTY, SCENE_ONLINE_PK_ROOM},
    {STATE_TO_WORLD_BOSS_WAR, SCENE_TEAM_ROOM},
};

constexpr Color kMapBlue{0, 128, 128}, kPurgatoryRed{255, 0, 0}, kSnatchBlue{6, 35, 88};

/// Ways between two worlds. The loading screen slides in and changes its colour; then the new map slides in.
constexpr struct Journey {
  G::GLOBAL_STATE state;
  // The departure brings in the loading screen when `state` begins. The arrival brings in the map
  // one state later, when `state` has become previous_.
  G::SCENE_TRANSITION_TYPE departure, arrival;
  Color from, to;
  std::optional<Color> background = {};
} kJourneys[] = {
    {STATE_PURGATORY_TO_WORLD_MAP, TRANSITION_FROM_TOP, TRANSITION_FROM_TOP_SLOWING, kPurgatoryRed, kMapBlue},
    {STATE_WORLD_MAP_TO_PURGATORY, TRANSITION_FROM_BOTTOM, TRANSITION_FROM_BOTTOM_SLOWING, kMapBlue, kPurgatoryRed},
    {STATE_WORLD_MAP_TO_SNATCH_WORLD, TRANSITION_FROM_TOP, TRANSITION_FROM_TOP_SLOWING, kMapBlue, kSnatchBlue,
     kSnatchBlue},
    {STATE_SNATCH_WORLD_TO_WORLD_MAP, TRANSITION_FROM_BOTTOM, TRANSITION_FROM_BOTTOM_SLOWING, kSnatchBlue, kMapBlue,
     kSnatchBlue},
};

/// States that do more than show a scene.
constexpr struct {
  G::GLOBAL_STATE state;
  void (*act)(G&);
} kActs[] = {
    {STATE_START_UP, [](G& game) { game.startUp(); }},
    {STATE_UPDATE, [](G& game) { game.showUpdateScene(); }},
    {STATE_PAUSED, [](G& game) { game._pause_impl(); }},
    {STATE_RESUMED, [](G& game) { game._resume_impl(); }},
};

template <class Table>
auto find(const Table& table, G::GLOBAL_STATE state) {
  return findIf(table, [&](auto& r) { return r.state == state; });
}

bool isOneOf(G::GLOBAL_STATE state, std::initializer_list<G::GLOBAL_STATE> states) {
  return std::find(states.begin(), states.end(), state) != states.end();
}

Scene* createScene(G::SCENE_TAGS tag) {
  Scene* scene = Creator<Scene>::create(tag);
  const std::string name = "scene " + std::to_string(tag);
  // A tag that nobody registered and a maker that gave no scene are logged differently. The caller
  // just sees null and has to cope with it.
  if (!Creator<Scene>::isKnown(tag))
    logUnbuilt(name);
  else if (!scene)
    logOnce(name + " can't be made");
  return scene;
}

Scene* _getTransitionSceneByType(Scene* scene, G::SCENE_TRANSITION_TYPE type) {
  constexpr float kSeconds = 1;
  switch (type) {
    case TRANSITION_FADE:
      return FadeTransition::create(kSeconds, scene);
    case TRANSITION_FROM_TOP:
      return QZTransitionSlideInT::create(kSeconds, EASE_TYPE_IN, scene);
    case TRANSITION_FROM_TOP_SLOWING:
      return QZTransitionSlideInT::create(kSeconds, EASE_TYPE_OUT, scene);
    case TRANSITION_FROM_BOTTOM:
      return QZTransitionSlideInB::create(kSeconds, EASE_TYPE_IN, scene);
    case TRANSITION_FROM_BOTTOM_SLOWING:
      return QZTransitionSlideInB::create(kSeconds, EASE_TYPE_OUT, scene);
    // TRANSITION_NONE ends here, too: the bare scene replaces the old one without an animation.
    default:
      return scene;
  }
}

}  // namespace

void GameStates::setState(GLOBAL_STATE state) {
  // Asking for the current state again does nothing. To enter it anew, setStateForcely() is
  // needed.
  if (state == state_) return;
  const bool resting = state == STATE_PAUSED || state == STATE_RESUMED;
  // The alert that explains the kick-out belongs to the current scene. When it closes, setStateForcely() is used.
  if (game().isGoingToBeKickedOut() && state_ != STATE_NONE && !resting) return;
  // previous_ holds this state as well, but only until the next change overwrites it.
  if (state == STATE_PAUSED) reserved_ = state_;
  // This must be asked before state_ changes, while the battle is still the running scene.
  PausableFight* fight = state_ == STATE_BATTLE ? getFight() : nullptr;
  if (fight) fight->pauseFight();
  // `before` keeps the older previous_ for the way back. From STATE_TOWN to STATE_TO_BATTLE,
  // previous_ becomes STATE_TOWN; if that fails, state_ gets STATE_TOWN back and previous_ gets
  // `before`.
  const GLOBAL_STATE before = std::exchange(previous_, state_);
  const unsigned level = levelId_;
  state_ = state;
  if (enter(state)) return;

  // If the scene can't be created, the player stays in the old one, not on an endless loading screen.
  state_ = std::exchange(previous_, before);
  // load() writes the row's level before it knows whether the scenes can be made.
  levelId_ = level;
  // Undoes the pause from above, but a fight that the player has paused himself stays paused.
  if (fight && !fight->isPausedByPlayer()) fight->resumeFight();
  game().showGameTip(state == STATE_TO_GUILD_TOWN  ? "进入仙盟村庄出现异常"
                     : state == STATE_TO_GUILD_MAP ? "进入仙域出现异常"
                                                   : "进入场景出现异常");
}

void GameStates::setStateForcely(GLOBAL_STATE state) {
  // STATE_NONE gets past both early returns in setState(): the one for an unchanged state and the
  // one for a coming kick-out.
  state_ = STATE_NONE;
  setState(state);
}

void GameStates::setStateWithDelay(GLOBAL_STATE state, float delay) {
  if (delay <= 0) return setState(state);
  // There is room for one delayed state: a later call with a delay replaces the one still waiting.
  delayed_ = state;
  Scheduler* scheduler = director().getScheduler();
  scheduler->cancel(&game(), &GameStates::_autoSwitchState);  // a running timer would keep its own delay
  scheduler->once(delay, &game(), &GameStates::_autoSwitchState);
}

void GameStates::_autoSwitchState(float) { setState(delayed_); }

void GameStates::gotoPlayLevel(unsigned levelId) {
  savedGame().keepUnsentUserData();  // the phone may kill the game during the fight
  // The level has to be set first: the row of STATE_TO_BATTLE keeps levelId_ as it is, and the
  // loading screen picks its topic by it.
  levelId_ = levelId;
  setState(STATE_TO_BATTLE);
}

bool GameStates::enter(GLOBAL_STATE state) {
  // This table goes first: STATE_START_UP runs startUp() even after STATE_START_UP_AGAIN, so the
  // last branch doesn't show next_ then.
  if (const auto* row = find(kActs, state)) {
    row->act(game());
  } else if (find(kLoads, state)) {
    return load(state);
  } else if (const auto* row = find(kShows, state)) {
    if (state == STATE_LOGIN) levelId_ = 0;
    dropNextScene();  // stops loading a scene that is no longer wanted
    return _show_scene(row->scene, TRANSITION_FADE) != nullptr;
  } else if (const Load* row = find(kLoads, previous_); row && row->next == state) {
    const Journey* journey = find(kJourneys, previous_);
    _show_next_scene(journey ? journey->arrival : TRANSITION_FADE);
  }
  // A state without a matching row counts as entered, though the screen stays as it was:
  // STATE_TOWN, say, when it doesn't follow STATE_TO_TOWN.
  return true;
}

bool GameStates::load(GLOBAL_STATE state) {
  const Load& row = *find(kLoads, state);
  const Journey* journey = find(kJourneys, state);
  const auto* meeting = find(kRooms, state);
  if (row.level != kSameLevel) levelId_ = row.level;

  // A players' room goes before a journey, and a journey before the common loading screen.
  Scene* screen = createScene(meeting ? meeting->room : journey ? SCENE_WORLD_TRANSITION : SCENE_LOADING);
  Scene* scene = createScene(row.scene);
  auto* loading = dynamic_cast<LoadingScreen*>(screen);
  auto* target = dynamic_cast<QZLoadingTarget*>(scene);
  // Both scenes must exist and have the right interface before anything on the screen changes. On
  // failure the old scene stays, and whichever of the two was made is cleaned up, as nobody else
  // will do it.
  if (!loading || !target) {
    if (screen) screen->cleanup();
    if (scene) scene->cleanup();
    return false;
  }

  replaceScene(screen, meeting ? TRANSITION_NONE : journey ? journey->departure : TRANSITION_FADE);
  // levelId_ already holds the row's level here: for STATE_TO_PK, the topic is kArena.
  loading->getPresentation(row.presentation == kTheLevel ? static_cast<int>(levelId_) : row.presentation);
  if (journey) {
    loading->tintFromTo(journey->from, journey->to);
    if (journey->background) loading->setBackgroundColor(*journey->background);
    target->showMapTransistionOnEnter();
  }
  // Set before the target learns of its delegate, so that its first report already finds the
  // screen.
  progress_ = loading;
  target->setProgressDelegate(this);
  loading->setLoadingTarget(target);
  // A load may begin while another is under way. The other's scene is given up only now that the
  // new one can't fail any more.
  dropNextScene();
  next_ = scene;
  return true;
}

void GameStates::dropNextScene() {
  // next_ is emptied before the cleanup, so nothing that runs during it finds the dropped scene
  // there.
  if (Ref<Scene> scene = std::exchange(next_, nullptr)) scene->cleanup();
}

void GameStates::updateProgressValue(float progress) {
  const Ref<Object> screen = keepAlive(progress_.get());  // keeps the loading screen alive during the call
  if (progress_) progress_->updateProgressValue(progress);
  if (progress < 100) return;
  // Cleared before the state changes, as a finished screen gets no more reports.
  progress_ = nullptr;
  // Leaving waits for the load to end and then goes to the login instead of the loaded scene. The
  // exchange resets the flag for the next load.
  if (std::exchange(leaving_, false)) return endInLogin();
  const Load* row = find(kLoads, state_);
  auto* target = dynamic_cast<QZLoadingTarget*>(next_.get());
  // state_ is still the loading state here. From STATE_TO_TOWN it goes on to STATE_TOWN, and
  // enter() fades next_ in. If loadingFinished() answers false, the state stays.
  if (row && target && target->loadingFinished()) setState(row->next);
}

void GameStates::endInLogin() {
  savedGame().clearUserdata(true);
  if (Ref<Scene> scene = std::exchange(next_, nullptr)) {
    // Unlike in dropNextScene(), the scene goes through the exit calls before its cleanup. It must
    // be out of next_ by then, since entering STATE_LOGIN drops whatever is left there.
    scene->onExitTransitionStarted();
    scene->onExit();
    scene->cleanup();
  }
  setState(STATE_LOGIN);
}

// --- Changing the scene

Scene* GameStates::_show_scene(SCENE_TAGS tag, SCENE_TRANSITION_TYPE transition) {
  Scene* scene = createScene(tag);
  if (scene) replaceScene(scene, transition);
  return scene;
}

Scene* GameStates::_show_next_scene(SCENE_TRANSITION_TYPE transition) {
  // next_ is emptied only after replaceScene(), when the director has taken over the scene: a raw
  // pointer alone wouldn't keep it alive.
  Scene* scene = next_;
  if (scene) replaceScene(scene, transition);
  next_ = nullptr;
  return scene;
}

/// Moves the developers' console to the new scene. The console only exists with GAME_CONSOLE=1.
static void moveConsoleTo(Scene& scene) {
  static const bool wanted = !appConfig().get("console").empty();
  // Created at most once and held by a reference that is never destroyed, so the console outlives
  // each scene it is hung into.
  static const auto& console = *new Ref<Node>(wanted ? QZDebugConsole::create() : nullptr);
  if (!console) return;
  // A node has one parent at a time, so it must leave the old scene first.
  console->removeFromParent();
  scene.addChild(console, INT_MAX);
}

void GameStates::replaceScene(Scene* scene, SCENE_TRANSITION_TYPE transition) {
  moveConsoleTo(*scene);
  director().replaceScene(_getTransitionSceneByType(scene, transition));
  // Remembers the scene itself, not the transition wrapped around it, which is what the director
  // runs at first.
  current_ = scene;
}

Scene* GameStates::getRunningSceneExceptTransitionScene() const {
  // Until the first replaceScene(), only the director knows a scene.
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
  // A fight against the world boss has a game scene, too, though isInGameScene() says no to it.
  return isInGameScene() || state_ == STATE_WORLD_BOSS_WAR ? Provider<QZGameSceneProtocol>::get() : nullptr;
}

bool GameStates::isInLoadingScene() const {
  // This list is narrower than kLoads: STATE_TO_PURGATORY, for one, gives false. A new loading
  // state doesn't count until it is added here.
  return isOneOf(state_, {STATE_TO_WORLD_MAP, STATE_TO_BATTLE, STATE_TO_TOWN, STATE_TO_GUILD_TOWN, STATE_TO_GUILD_MAP,
                          STATE_TO_PK, STATE_TO_ONLINE_PK_HOST, STATE_TO_ONLINE_PK_DEPUTY, STATE_TO_SNATCH_WAR});
}

PausableFight* GameStates::getFight() const { return dynamic_cast<PausableFight*>(_getRunningScene()); }

bool GameStates::switchToBoard(BOARD_ENUM board, const Callback<Node*>& opened) {
  auto* host = dynamic_cast<BoardHost*>(_getRunningScene());
  // Without a host, or in another state, the answer is false and `opened` isn't passed on to
  // anyone.
  return host && isOneOf(state_, {STATE_BATTLE, STATE_TOWN, STATE_GUILD_TOWN}) && host->switchToBoard(board, opened);
}

void GameStates::setAutoReachUI(UI_AUTO_DEST destination, Object* datum) {
  // Nothing is opened here. Both values are kept together, and the next call replaces them both,
  // even with a null datum.
  destination_ = destination;
  destinationDatum_ = datum;
}
