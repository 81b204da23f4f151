#pragma once
#include "Classes/app/game_states.h"
#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/battle/battle_field.h"
#include "Classes/battle/controls/joystick_unit.h"
#include "Classes/battle/hud/buff_component.h"
#include "Classes/battle/hud/hud_layer.h"
#include "Classes/boards/options/go_back_to_scene_delegate.h"
#include "Classes/heroes/body/hero_input.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/ui/boards/board_place.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

class QZJoystickLayer;

/// Reasons for a pause. The fight continues when there is none left.
enum class PauseReason : unsigned { PLAYER = 1, BOARD = 2, CUT_IN = 4, REVIVAL = 8, APP = 16, COUNT_IN = 32 };

/// A fight on the stage: the field, and its display with controls, boards, pause and clock. Subclasses define the kind
/// of fight: a level, a duel, a replay or a team fight. A fight that is only watched has no player's hero and no
/// controls.
///   fight_scene_loading.cpp   creates it step by step behind the loading screen
///   fight_scene.cpp           frames, and events of fighters
///   fight_scene_boards.cpp    boards, and pausing the fight
class FightScene : public StepwiseScene,
                   public BattleField,
                   public PausableFight,
                   public BoardHost,
                   public QZJoystickUnitDelegate,
                   public QZMagicWeaponDelegate,
                   public QZHUDDelegate,
                   public QZWndLayerDelegate,
                   public QZGoBackToSceneDelegate {
 public:
  FightScene();
  ~FightScene() override;

  // --- Scene
  void onEnter() override;
  void onExit() override;
  Node* getScene() override { return this; }
  bool isPaused() const override { return rests_ != 0; }
  void pause() override { setResting(PauseReason::APP, true); }
  void resume() override { setResting(PauseReason::APP, false); }
  void pauseByPlayer() override { setResting(PauseReason::PLAYER, true); }
  void resumeByPlayer() override { setResting(PauseReason::PLAYER, false); }
  void pauseFight() override { pause(); }
  void resumeFight() override { resume(); }
  bool isPausedByPlayer() const override { return rests_ & ~static_cast<unsigned>(PauseReason::APP); }
  void setResting(PauseReason reason, bool rests);
  void setEnable(bool enabled) override;
  void showCutIn(const Callback<>& ended) override;
  void disturbControls(bool disturbed) override;
  void showFullBagTip() override;
  bool switchToBoard(BOARD_ENUM board, const Callback<Node*>& opened) override;
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* board, int tag) override;
  void willReturnToMainScene(QZOptionLayer*) override { giveUp(GameStates::STATE_LOGIN); }
  void willReturnToWorldMap(QZOptionLayer*) override { giveUp(GameStates::STATE_TO_WORLD_MAP); }

  // --- Input
  void raiseJoyStickEvent(int unit, int event) override;
  void joyStickButtonReleased(int unit) override;
  void hudBoardWanted(int board) override;
  void hudBoardDone() override;
  void hudBuffsTouched(Point place) override;
  void magicWeaponCDDidUpdate(QZMagicWeapon*, float elapsed, float total) override;

  // --- Events of fighters
  void objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) override;
  void objIsDead(QZGameObj* fighter) override;
  void objHPChanged(QZGameObj* fighter) override;
  void objMPChanged(QZGameObj* fighter) override;
  void objLevelChanged(QZGameObj* fighter) override;
  void objHyperEnergyChanged(QZGameObj* fighter) override;
  void objSkillCDPercentageChanged(QZGameObj* fighter, unsigned skill, float left) override;
  void updateComboCounts(QZGameObj* fighter, int hits) override;
  bool objWillApplyImpulse(QZGameObj* fighter, const QZImpulse& blow, Point origin, bool mirror, bool force) override;
  bool canObjHPChange(QZGameObj* fighter, float amount, bool critical) override;
  void enemyRanAway(QZGameObj* enemy) override;
  void curRoleChanged() override;

 protected:
  // --- Defined by each kind of fight
  virtual QZGameLayer* makeMap() = 0;  ///< null: the player sees a message and returns to the world map
  /// puts all fighters in their places and activates them; use `setRole` for the player's hero
  virtual void makeFighters() = 0;
  virtual QZHUDLayer* makeHUD();
  virtual void fightGoesOn(float /*seconds*/) {}  ///< called once a frame, after the fighters
  virtual void heroFell() = 0;                    ///< the player's hero was defeated; `objIsDead` reports others
  virtual void giveUp(GameStates::GLOBAL_STATE destination) = 0;  ///< called when the player leaves by the menu

  /// The loading steps that all fights need. Subclasses add their own; steps run in the order of their progress values.
  std::vector<Step> loadingSteps() override;
  /// Returns a loading step. If `work` returns false, loading stops, the player sees a message and returns to the world
  /// map.
  Step needs(float progress, std::function<bool()> work);
  /// Called in each frame, also while the fight is paused.
  virtual void updateGameSchedule(float seconds);
  /// Releases everything. Also called for a scene that was loaded but never shown.
  virtual void leaveFight();

  bool isRole(const QZGameObj* fighter) const;
  /// Limits the area of the hero, the pet and the camera.
  void limit(const Rect& region);
  void refreshSkills();
  void refreshMagicWeapon();
  void refreshPet();
  /// Shows "3, 2, 1" while the fight is paused.
  void countIn(unsigned seconds);
  /// Hit stop: slows the fight's clock for a moment, but not the rendering.
  void slowDown(float seconds, float share);
  void jolt();
  /// Stops the fight's clock. Input is still accepted.
  void stopTime(bool stops);

  Ref<QZHUDLayer> hud_;
  Ref<QZJoystickLayer> controls_;
  HeroInput input_;
  Ref<QZMagicWeapon> weapon_;
  BoardPlace boards_;
  bool over_ = false;  ///< no more boards can be opened

 private:
  bool loadMap();
  void setClocks(Scheduler* scheduler, ActionManager* actionManager);
  void loadHUD();
  void loadControls();
  void loadLooks();
  void loadSounds();
  void refreshControls();
  bool isAnybodyIn(const Rect& place) const;  ///< a rectangle in the window

  QZMovableObj::Samples samples_;  // preloads what the skills of hero and pet show
  unsigned rests_ = 0;
  bool petHasChanged_ = false;  // another pet may fight now, or the pet may have evolved
  std::vector<Callback<>> afterCutIn_;
  float slow_ = 0, slowShare_ = 1, joltedAt_ = 0;
  std::vector<unsigned> icons_;  // icons of the hero's buffs
};
