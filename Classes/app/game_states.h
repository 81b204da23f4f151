#pragma once
#include "Classes/app/scene_interfaces.h"
#include "Classes/lib/cooked_num.h"

namespace engine {
class Scene;
}
class QZGameSceneProtocol;

/// Where the player is. Every change of screen goes through `setState`; what each state shows is a row
/// in game_states.cpp. A place that takes long to build has two states: the way there (`TO_`), behind a
/// loading screen, and the place.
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

  /// The scenes. Each one's own file enters its creator (creator.h) under its tag.
  enum SCENE_TAGS : int {
    SCENE_LOGIN = 0,
    SCENE_CREATE_ROLE = 1,
    SCENE_BATTLE = 4,  ///< of the current level id, like all battles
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
    // Only ever shown behind a loading screen, or at the start
    SCENE_INIT,
    SCENE_TOWN,
    SCENE_WORLD_MAP,  ///< entered at its point 19 in STATE_SNATCH_WORLD_TO_WORLD_MAP, else at 0
    SCENE_PURGATORY,
    SCENE_SNATCH_WORLD,
    SCENE_SNATCH_WAR,
    SCENE_WORLD_BOSS_WAR,
  };

  /// All take a second.
  enum SCENE_TRANSITION_TYPE : int {
    TRANSITION_NONE,
    TRANSITION_FADE,
    TRANSITION_FROM_TOP,  ///< slides in, faster and faster
    TRANSITION_FROM_TOP_SLOWING,
    TRANSITION_FROM_BOTTOM,
    TRANSITION_FROM_BOTTOM_SLOWING,
  };

  /// What the next scene opens by itself.
  enum UI_AUTO_DEST : int {
    DEST_NONE = 0,
    DEST_GUILD_DUNGEON = 1,
    DEST_GUILD_NPC = 2,        ///< in the town
    DEST_GUILD_HALL = 3,       ///< 3 to 9: the guild's first buildings, in the order of their ids; any of them: its id
    DEST_GHOST_TOWN = 10,      ///< datum: the tab
    DEST_SNATCH_REPLAYS = 11,  ///< datum: the snatch record
    DEST_STORE = 12,           ///< datum: the tab
    DEST_MYSTERIOUS_STORE = 13,
    DEST_GUILD_STORE = 14,
    DEST_SUPER_LEVEL = 15,  ///< datum: the sub-level's id
    DEST_DUELS = 16,        ///< datum: the board from which he went to fight
  };

  /// To be called with the state that already is does nothing.
  void setState(GLOBAL_STATE state);
  void setStateForcely(GLOBAL_STATE state);  ///< even then
  void setStateWithDelay(GLOBAL_STATE state, float delay);
  GLOBAL_STATE getState() const { return state_; }
  /// The state under the pause.
  GLOBAL_STATE getStateReserved() const { return reserved_; }
  /// Without entering it: for what goes on where it stopped.
  void assumeState(GLOBAL_STATE state) { state_ = state; }

  void gotoPlayLevel(unsigned levelId);
  unsigned getCurrentLevelId() const { return levelId_; }
  void setCurrentLevelId(unsigned id) { levelId_ = id; }

  /// The state that led to this one.
  GLOBAL_STATE getPreviousState() const { return previous_; }

  bool isInLogin() const { return state_ == STATE_LOGIN || state_ == STATE_CREATE_ROLE; }
  bool isInGameScene() const;
  /// The running fight; null elsewhere, even while it loads.
  QZGameSceneProtocol* currentGameScene() const;
  bool isInLoadingScene() const;

  /// Null when the running scene is no fight.
  PausableFight* getFight() const;

  /// The scene that stays, even while a transition still leads there.
  Scene* getRunningSceneExceptTransitionScene() const;
  Scene* _getRunningScene() const { return getRunningSceneExceptTransitionScene(); }
  Scene* getNextScene() const;  ///< loading behind the running one
  void dropNextScene();
  void pauseCurSceneSchedule();

  /// Loading progress: whoever loads tells it here, and the loading screen hears it from here.
  void updateProgressValue(float progress) override;
  using QZProgressDelegate::updateProgressValue;
  QZProgressDelegate* getProgressDelegate() const { return progress_; }
  void setProgressDelegate(QZProgressDelegate* delegate) { progress_ = delegate; }

  /// Opens a board over the battle, the town or the guild town; elsewhere nothing happens.
  bool switchToBoard(BOARD_ENUM board, const Callback<Node*>& opened = {});

  void setAutoReachUI(UI_AUTO_DEST destination, Object* datum = nullptr);
  UI_AUTO_DEST getUIAutoDestination() const { return destination_; }
  Object* getUIAutoDestUserData() const { return destinationDatum_; }
  void markUIDestinationReached() { setAutoReachUI(DEST_NONE); }

  /// The new scene, or null when it can't be made: then the old one stays.
  Scene* _show_scene(SCENE_TAGS tag, SCENE_TRANSITION_TYPE transition);
  Scene* _show_next_scene(SCENE_TRANSITION_TYPE transition);

  // --- Public API, unused in this repository
  void setStateReserved(GLOBAL_STATE state) { reserved_ = state; }
  /// The load under way ends in the login scene.
  void setUserLogoutMask(bool leave) { leaving_ = leave; }
  bool getUserLogoutMask() const { return leaving_; }
  /// A mark that scenes set and read; nothing here depends on it.
  bool getGlobalTouchMoveLock() const { return touchMoveLock_; }
  void setGlobalTouchMoveLock(bool locked) { touchMoveLock_ = locked; }

 private:
  bool enter(GLOBAL_STATE state);
  bool load(GLOBAL_STATE state);
  void takeStage(Scene* scene, SCENE_TRANSITION_TYPE transition);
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

/// The game's.
GameStates& gameStates();
