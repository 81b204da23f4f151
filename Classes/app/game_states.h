#pragma once
#include "Classes/app/scene_interfaces.h"
#include "Classes/lib/cooked_num.h"

namespace engine {
class Scene;
}
class QZGameSceneProtocol;

/// The state of the game, which determines the screen. All changes of screen go through `setState`; game_states.cpp has
/// a row for each state. A place that takes long to build has two states: one for the loading screen (`TO_`), and one
/// for the place itself.
class GameStates : public QZProgressDelegate {
 public:
  enum GLOBAL_STATE : int {
    STATE_NONE = 0,
    STATE_START_UP = 1,
    STATE_START_UP_AGAIN = 2,
    STATE_UPDATE = 3,
    STATE_LOGIN = 4,
    STATE_CREATE_ROLE = 5,
    STATE_TO_WORLD_MAP = 8,
    STATE_PURGATORY_TO_WORLD_MAP = 9,
    STATE_WORLD_MAP = 10,
    STATE_TO_BATTLE = 11,
    STATE_BATTLE = 12,
    STATE_BATTLE_RESULT = 14,
    STATE_TO_TOWN = 15,
    STATE_TOWN = 16,
    STATE_TO_GUILD_TOWN = 17,
    STATE_GUILD_TOWN = 18,
    STATE_TO_GUILD_MAP = 19,
    STATE_GUILD_MAP = 20,
    STATE_TO_PURGATORY = 21,
    STATE_WORLD_MAP_TO_PURGATORY = 22,
    STATE_PURGATORY = 23,
    STATE_TO_PK = 24,
    STATE_PK = 25,
    STATE_PK_RESULT = 26,
    STATE_TO_ONLINE_PK_HOST = 27,
    STATE_TO_ONLINE_PK_DEPUTY = 28,
    STATE_ONLINE_PK_HOST = 29,
    STATE_ONLINE_PK_DEPUTY = 30,
    STATE_ONLINE_PK_LOBBY = 31,
    STATE_ONLINE_PK_ROOM = 32,
    STATE_PAUSED = 33,
    STATE_RESUMED = 34,
    STATE_TO_SNATCH_WORLD = 35,
    STATE_WORLD_MAP_TO_SNATCH_WORLD = 36,
    STATE_SNATCH_WORLD_TO_WORLD_MAP = 37,
    STATE_SNATCH_WORLD = 38,
    STATE_TO_SNATCH_WAR = 39,
    STATE_SNATCH_WAR = 40,
    STATE_TO_GUILD_SNATCH_MAP = 41,
    STATE_GUILD_SNATCH_MAP = 42,
    STATE_TO_GUILD_SNATCH_WAR = 43,
    STATE_GUILD_SNATCH_WAR = 44,
    STATE_TEAM_LOBBY = 45,
    STATE_TEAM_ROOM = 46,
    STATE_TO_WORLD_BOSS_WAR = 47,
    STATE_WORLD_BOSS_WAR = 48,
  };

  /// Tags of the scenes. Each scene registers a `Creator` with its tag (registry.h).
  enum SCENE_TAGS : int {
    SCENE_LOGIN = 0,
    SCENE_CREATE_ROLE = 1,
    SCENE_BATTLE = 4,  ///< runs the current level, as all battles do
    SCENE_BATTLE_RESULT = 5,
    SCENE_PK = 6,
    SCENE_PK_RESULT = 7,
    SCENE_ONLINE_PK_HOST = 8,
    SCENE_ONLINE_PK_DEPUTY = 9,
    SCENE_ONLINE_PK_LOBBY = 10,
    SCENE_ONLINE_PK_ROOM = 11,
    SCENE_LOADING = 12,
    SCENE_WORLD_TRANSITION = 13,
    SCENE_UPDATE = 15,
    SCENE_GUILD_TOWN = 16,
    SCENE_GUILD_MAP = 17,
    SCENE_GUILD_SNATCH_MAP = 19,
    SCENE_GUILD_SNATCH_WAR = 20,
    SCENE_TEAM_LOBBY = 21,
    SCENE_TEAM_ROOM = 22,
    // Scenes that are only shown after a loading screen, or at the start
    SCENE_INIT,
    SCENE_TOWN,
    SCENE_WORLD_MAP,  ///< scrolled to its top if the player comes from the snatch world
    SCENE_PURGATORY,
    SCENE_SNATCH_WORLD,
    SCENE_SNATCH_WAR,
    SCENE_WORLD_BOSS_WAR,
  };

  /// Transitions between scenes. Each one takes a second.
  enum SCENE_TRANSITION_TYPE : int {
    TRANSITION_NONE,
    TRANSITION_FADE,
    TRANSITION_FROM_TOP,  ///< slides in with rising speed
    TRANSITION_FROM_TOP_SLOWING,
    TRANSITION_FROM_BOTTOM,
    TRANSITION_FROM_BOTTOM_SLOWING,
  };

  /// Boards and places that the next scene opens automatically. Some need a datum.
  enum UI_AUTO_DEST : int {
    DEST_NONE = 0,
    DEST_GUILD_DUNGEON = 1,
    DEST_GUILD_NPC = 2,  ///< the guild's resident in the home town
    /// 3 to 9 are the guild's first seven buildings, ordered by id. Any building's id is a destination, too.
    DEST_GUILD_HALL = 3,
    DEST_GHOST_TOWN = 10,      ///< datum: the tab
    DEST_SNATCH_REPLAYS = 11,  ///< datum: the snatch record
    DEST_STORE = 12,           ///< datum: the tab
    DEST_MYSTERIOUS_STORE = 13,
    DEST_GUILD_STORE = 14,
    DEST_SUPER_LEVEL = 15,  ///< datum: the sub-level's id
    DEST_DUELS = 16,        ///< datum: the board from which the player started the duel
  };

  /// Changes the state and shows its scene. Does nothing if the game is already in that state, or during a kick-out.
  void setState(GLOBAL_STATE state);
  void setStateForcely(GLOBAL_STATE state);  ///< works even if the game is already in that state
  void setStateWithDelay(GLOBAL_STATE state, float delay);
  GLOBAL_STATE getState() const { return state_; }
  /// Returns the state in which the game was paused.
  GLOBAL_STATE getStateReserved() const { return reserved_; }
  /// Sets the state without showing its scene, to continue a scene that is still there.
  void assumeState(GLOBAL_STATE state) { state_ = state; }

  void gotoPlayLevel(unsigned levelId);
  unsigned getCurrentLevelId() const { return levelId_; }
  void setCurrentLevelId(unsigned id) { levelId_ = id; }

  GLOBAL_STATE getPreviousState() const { return previous_; }

  bool isInLogin() const { return state_ == STATE_LOGIN || state_ == STATE_CREATE_ROLE; }
  bool isInGameScene() const;
  /// Returns the running fight. Null without one, and while one is loading.
  QZGameSceneProtocol* currentGameScene() const;
  bool isInLoadingScene() const;

  /// Returns the running scene if it is a fight, otherwise null.
  PausableFight* getFight() const;

  /// Returns the running scene. During a transition, this is already the new scene.
  Scene* getRunningSceneExceptTransitionScene() const;
  Scene* _getRunningScene() const { return getRunningSceneExceptTransitionScene(); }
  Scene* getNextScene() const;  ///< the scene that is being loaded, or null
  void dropNextScene();
  void pauseCurSceneSchedule();

  /// Passes the loading progress on to the loading screen. At 100, shows the loaded scene.
  void updateProgressValue(float progress) override;
  using QZProgressDelegate::updateProgressValue;
  QZProgressDelegate* getProgressDelegate() const { return progress_; }
  void setProgressDelegate(QZProgressDelegate* delegate) { progress_ = delegate; }

  /// Opens a board over a battle, a town or a guild's town. Returns false elsewhere, or if that scene has no such
  /// board.
  bool switchToBoard(BOARD_ENUM board, const Callback<Node*>& opened = {});

  void setAutoReachUI(UI_AUTO_DEST destination, Object* datum = nullptr);
  UI_AUTO_DEST getUIAutoDestination() const { return destination_; }
  Object* getUIAutoDestUserData() const { return destinationDatum_; }
  void markUIDestinationReached() { setAutoReachUI(DEST_NONE); }

  /// Creates and shows a scene. Returns null if that fails: then the old scene stays.
  Scene* _show_scene(SCENE_TAGS tag, SCENE_TRANSITION_TYPE transition);
  Scene* _show_next_scene(SCENE_TRANSITION_TYPE transition);

  // --- Public API, unused in this repository
  void setStateReserved(GLOBAL_STATE state) { reserved_ = state; }
  /// Sets whether the current loading ends in the login scene.
  void setUserLogoutMask(bool leave) { leaving_ = leave; }
  bool getUserLogoutMask() const { return leaving_; }
  /// A flag for scenes, which the app core itself doesn't use.
  bool getGlobalTouchMoveLock() const { return touchMoveLock_; }
  void setGlobalTouchMoveLock(bool locked) { touchMoveLock_ = locked; }

 private:
  bool enter(GLOBAL_STATE state);
  bool load(GLOBAL_STATE state);
  void replaceScene(Scene* scene, SCENE_TRANSITION_TYPE transition);
  void endInLogin();
  void _autoSwitchState(float);

  GLOBAL_STATE state_ = STATE_NONE, reserved_ = STATE_NONE, previous_ = STATE_NONE, delayed_ = STATE_NONE;
  QZCookedNum<unsigned> levelId_;
  Weak<QZProgressDelegate> progress_;
  Weak<Scene> current_;
  Ref<Scene> next_;
  bool leaving_ = false;
  UI_AUTO_DEST destination_ = DEST_NONE;
  Ref<Object> destinationDatum_;
  bool touchMoveLock_ = false;
};

GameStates& gameStates();
