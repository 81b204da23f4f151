#pragma once
#include <memory>

#include "Classes/battle/duels/duel.h"
#include "Classes/battle/fight_scene.h"
#include "Classes/features/duels/duel_setup.h"

class QZPKHUDLayer;

/// One against one, on the stage: "3, 2, 1", a minute at most, and then what the bout says. The kinds that there are
/// differ in a row, which their rooms enter:
///   const QZPKScene::Entry island({.scene = GameStates::SCENE_SNATCH_WAR,
///                                  .level = kIslandArena,
///                                  .next = []() -> const DuelSetup& { return snatchWars().getDuelSetup(); }});
/// A fight of two copies is only watched: nobody has thumbs in it, and it goes the same way everywhere. One between two
/// devices derives from it.
class QZPKScene : public FightScene {
 public:
  struct Kind {
    GameStates::SCENE_TAGS scene;
    unsigned level;              ///< whose ground and music it has
    const DuelSetup& (*next)();  ///< who meets whom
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
  // --- What one between two devices says in its own way
  virtual QZRoleObj* makeRival(const Rival& rival);
  virtual Duel::Rules getRules() const { return {}; }
  /// Seconds from the last blow to the result: one sees how he falls.
  virtual float getLastMoment() const { return left_->isDead() || right_->isDead() ? 1 : 0; }
  /// Decided; the fight still rests on the stage.
  virtual void ended(Duel::Result result);
  virtual void surrender();

  QZGameLayer* makeMap() override;
  void makeFighters() override;
  virtual Ref<QZRoleObj> makeFighter(const Rival& who);
  std::vector<Step> loadingSteps() override;
  QZHUDLayer* makeHUD() override;
  void fightGoesOn(float seconds) override;
  void heroFell() override {}  // the duel sees it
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
