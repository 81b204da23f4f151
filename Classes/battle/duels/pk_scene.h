#pragma once
#include <memory>

#include "Classes/battle/duels/duel.h"
#include "Classes/battle/fight_scene.h"
#include "Classes/features/duels/duel_setup.h"

class QZPKHUDLayer;

/// The scene of a duel. It counts "3, 2, 1", lasts at most a minute, and then follows the settings of the bout. The
/// kinds of duels are rows, which their modules register:
///   const QZPKScene::Entry island({.scene = GameStates::SCENE_SNATCH_WAR,
///                                  .level = kIslandArena,
///                                  .next = [] { return pks().getDuelSetup(); }});
/// The player only watches a fight of two copies, which is the same on all devices. Online duels derive from this
/// class.
class QZPKScene : public FightScene {
 public:
  struct Kind {
    GameStates::SCENE_TAGS scene;
    unsigned level;       ///< level or place with the map and the music
    DuelSetup (*next)();  ///< returns the two heroes and the settings
  };
  struct Entry {
    explicit Entry(const Kind& kind);
  };

  QZPKScene();
  ~QZPKScene() override;
  using FightScene::init;
  bool init(const Kind& kind);

  void onEnter() override;
  void onEnterTransitionFinished() override;
  void hudBoardWanted(int board) override;
  void raiseJoyStickEvent(int unit, int event) override;
  bool switchToBoard(BOARD_ENUM, const Callback<Node*>&) override { return false; }

  bool isPetAllowed() const override { return false; }
  bool avoidRandomIfPossible() const override { return isWatched() || FightScene::avoidRandomIfPossible(); }
  float calcLevelExtraDamage(const QZGameObj* attacker, const QZGameObj* target, float damage) const override;

  void objHPChanged(QZGameObj* fighter) override;
  void objMPChanged(QZGameObj* fighter) override;
  void objHyperEnergyChanged(QZGameObj* fighter) override;

 protected:
  // --- Functions that online duels override
  virtual QZRoleObj* makeRival(const Rival& rival);
  virtual Duel::Rules getRules() const { return {}; }
  /// Returns the seconds between the last hit and the result, so that the player sees the hero fall.
  virtual float getLastMoment() const { return left_->isDead() || right_->isDead() ? 1 : 0; }
  /// Called with the result, before the scene is left.
  virtual void ended(Duel::Result result);
  virtual void surrender();

  QZGameLayer* makeMap() override;
  void makeFighters() override;
  virtual Ref<QZRoleObj> makeFighter(const Rival& who);
  std::vector<Step> loadingSteps() override;
  QZHUDLayer* makeHUD() override;
  void fightGoesOn(float seconds) override;
  void heroFell() override {}  // `Duel` checks this
  void giveUp(GameStates::GLOBAL_STATE) override { surrender(); }
  void leaveFight() override;

  bool isWatched() const { return bout_.left.desc && bout_.right.desc; }
  Duel* getDuel() const { return duel_.get(); }

  DuelSetup bout_;
  Ref<QZRoleObj> left_, right_;
  Ref<QZPKHUDLayer> bars_;

 private:
  void placeFighter(const Rival& who, QZRoleObj& hero, Point place);
  void showBoth();
  void showEnd(float);

  Kind kind_{};
  std::unique_ptr<Duel> duel_;
};
