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

/// Why a fight rests. It goes on when none is left.
enum class PauseReason : unsigned { PLAYER = 1, BOARD = 2, CUT_IN = 4, REVIVAL = 8, APP = 16, COUNT_IN = 32 };

/// A fight on the stage: the field, and around it the picture, the player's controls, boards, pause and clock. What it
/// is about says the kind of fight: a level, a duel, a replay. A fight that is only watched has no hero of the
/// player's, and no controls.
///   fight_scene_loading.cpp   builds it, step by step, behind the loading screen
///   fight_scene.cpp           each frame, and what the fighters tell
///   fight_scene_boards.cpp    what opens over it, and why it rests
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

  // --- On stage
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

  // --- The player
  void raiseJoyStickEvent(int unit, int event) override;
  void joyStickButtonReleased(int unit) override;
  void hudBoardWanted(int board) override;
  void hudBoardDone() override;
  void hudBuffsTouched(Point place) override;
  void magicWeaponCDDidUpdate(QZMagicWeapon*, float elapsed, float total) override;

  // --- What fighters tell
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
  // --- What each kind of fight says
  virtual QZGameLayer* makeMap() = 0;  ///< null: the tip, and back to the world map
  virtual void makeFighters() = 0;     ///< each in his place, awake; the player's hero with `setRole`
  virtual QZHUDLayer* makeHUD();
  virtual void fightGoesOn(float /*seconds*/) {}                  ///< once a frame, after the fighters
  virtual void heroFell() = 0;                                    ///< the player's; of others `objIsDead` tells
  virtual void giveUp(GameStates::GLOBAL_STATE destination) = 0;  ///< from the menu

  /// What all fights need. A kind adds its own, between them or after them: they run in the order of their progress.
  std::vector<Step> loadingSteps() override;
  /// One that ends the loading where it answers false: the player reads so, and gets back to the world map.
  Step needs(float progress, std::function<bool()> work);
  /// Once a frame, also while the fight rests.
  virtual void updateGameSchedule(float seconds);
  /// Nothing stays. Also when it has loaded for nobody.
  virtual void leaveFight();

  bool isRole(const QZGameObj* fighter) const;
  /// Where hero and pet may go, and the camera with them.
  void limit(const Rect& region);
  void refreshSkills();
  void refreshMagicWeapon();
  void refreshPet();
  /// "3, 2, 1": until then the fight rests.
  void countIn(unsigned seconds);
  /// The weight of a blow: the fight, not the picture, slows down for a moment.
  void slowDown(float seconds, float share);
  void jolt();
  /// Nobody moves, but the player can still begin something.
  void stopTime(bool stops);

  Ref<QZHUDLayer> hud_;
  Ref<QZJoystickLayer> controls_;
  HeroInput input_;
  Ref<QZMagicWeapon> weapon_;
  BoardPlace boards_;
  bool over_ = false;  ///< nobody opens anything any more

 private:
  bool loadMap();
  void setClocks(Scheduler* scheduler, ActionManager* actionManager);
  void loadHUD();
  void loadControls();
  void loadLooks();
  void loadSounds();
  void refreshControls();
  bool isAnybodyIn(const Rect& place) const;  ///< of the window

  QZMovableObj::Samples samples_;  // of what the skills of hero and pet show
  unsigned rests_ = 0;
  bool petHasChanged_ = false;  // another one fights, or it has become another kind
  std::vector<Callback<>> afterCutIn_;
  float slow_ = 0, slowShare_ = 1, joltedAt_ = 0;
  std::vector<unsigned> icons_;  // of the hero's buffs
};
