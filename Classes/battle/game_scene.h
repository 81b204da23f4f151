#pragma once
#include <memory>

#include "Classes/account/scenes/stepwise_scene.h"
#include "Classes/app/game_result.h"
#include "Classes/app/game_states.h"
#include "Classes/app/scene_interfaces.h"
#include "Classes/battle/battle_field.h"
#include "Classes/battle/controls/joystick_unit.h"
#include "Classes/battle/hud/buff_component.h"
#include "Classes/battle/hud/hud_layer.h"
#include "Classes/battle/level_course.h"
#include "Classes/battle/level_things.h"
#include "Classes/boards/options/go_back_to_scene_delegate.h"
#include "Classes/heroes/body/hero_input.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/ui/boards/board_place.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

class QZJoystickLayer;
class QZPortal;
class QZSubLevelData;
enum LEAVE_LEVEL_MODE : int;

/// Why a fight rests. It goes on when none is left.
enum class PauseReason : unsigned { PLAYER = 1, BOARD = 2, CUT_IN = 4, REVIVAL = 8, APP = 16 };

/// A level being played: the field, and around it the picture, the controls and the road from the first step to the
/// result. How each part works stands in a file of its own:
///   loading.cpp   builds it, step by step, behind the loading screen
///   fight.cpp     each frame, and what the fighters tell
///   boards.cpp    what opens over it, and why it rests
///   ending.cpp    death, revival, victory and the way out
class QZGameScene : public StepwiseScene,
                    public BattleField,
                    public PausableFight,
                    public BoardHost,
                    public QZJoystickUnitDelegate,
                    public QZMagicWeaponDelegate,
                    public QZHUDDelegate,
                    public QZWndLayerDelegate,
                    public QZGameLayerCameraDelegate,
                    public QZGoBackToSceneDelegate {
 public:
  /// Null when there is no such level.
  static QZGameScene* createWithLevelID(unsigned levelId);
  QZGameScene();
  ~QZGameScene() override;
  virtual bool initWithLevelID(unsigned levelId);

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
  void willReturnToMainScene(QZOptionLayer*) override;
  void willReturnToWorldMap(QZOptionLayer*) override;

  // --- The player
  void raiseJoyStickEvent(int unit, int event) override;
  void joyStickButtonReleased(int unit) override;
  void hudBoardWanted(int board) override;
  void hudBuffsTouched(Point place) override;
  void magicWeaponCDDidUpdate(QZMagicWeapon*, float elapsed, float total) override;

  // --- What fighters tell
  void objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) override;
  void objIsDead(QZGameObj* fighter) override;
  void objHPChanged(QZGameObj* fighter) override;
  void objMPChanged(QZGameObj* fighter) override;
  void objLevelChanged(QZGameObj* fighter) override;
  void objHyperEnergyChanged(QZGameObj* fighter) override;
  void objFinishedCastingSkill(QZGameObj* fighter, unsigned skill) override;
  void objSkillCDPercentageChanged(QZGameObj* fighter, unsigned skill, float left) override;
  void updateComboCounts(QZGameObj* fighter, int hits) override;
  bool objWillApplyImpulse(QZGameObj* fighter, const QZImpulse& blow, Point origin, bool mirror, bool force) override;
  bool canObjHPChange(QZGameObj* fighter, float amount, bool critical) override;
  void enemyRanAway(QZGameObj* enemy) override;
  void cameraMovingFinished(Point camera) override;
  void curRoleChanged() override;
  float getHPIncreaseCoeff() const override { return healing_; }

 protected:
  std::vector<Step> loadingSteps() override;
  /// Once a frame, also while the fight rests.
  virtual void updateGameSchedule(float seconds);

 private:
  // --- loading.cpp
  bool loadMap();
  bool loadRole();
  void loadHUD();
  void loadControls();
  void refreshMagicWeapon();
  void loadLooks();
  void loadCourse();
  void loadSection();
  void loadSounds();

  // --- fight.cpp
  void follow(LevelCourse::News news);
  void limit(const Rect& region);
  void lookAhead();
  void refreshControls();
  void fighterHurt(Object* info);
  bool isRole(const QZGameObj* fighter) const;
  /// The weight of a blow: the fight, not the picture, slows down for a moment.
  void slowDown(float seconds, float share);
  void jolt();

  // --- ending.cpp
  void askForRevival(float);
  void buyRevival();
  void reviveRole();
  void openWayOut();
  void bringLoot(float);
  void watchPortal(float seconds);
  bool goTo(Point place);
  void goThrough(const QZPortal& portal);
  void giveUp(GameStates::GLOBAL_STATE destination);
  void leave(LEAVE_LEVEL_MODE mode, GameStates::GLOBAL_STATE destination);
  void handleLevelPassed(bool won);
  void levelDone(float) { handleLevelPassed(true); }
  void showResult(float);
  void leaveFight();

  Ref<const QZSubLevelData> level_;
  Ref<QZHUDLayer> hud_;
  Ref<QZJoystickLayer> controls_;
  BoardPlace boards_;
  HeroInput input_;
  Ref<QZMagicWeapon> weapon_;
  std::unique_ptr<LevelCourse> course_;
  std::unique_ptr<LevelThings> things_;
  QZMovableObj::Samples samples_;  // of what the hero's skills show
  unsigned rests_ = 0;
  std::vector<Callback<>> afterCutIn_;
  float healing_ = 1;
  float slow_ = 0, slowShare_ = 1, joltedAt_ = 0;
  std::vector<unsigned> icons_;  // of the hero's buffs
  Point fallenAt_;
  float inPortal_ = 0;  // he has stood in one for so many seconds
  bool over_ = false, won_ = false, revived_ = false;
};
