#pragma once
#include <memory>

#include "Classes/battle/duels/duel.h"
#include "Classes/battle/fight_scene.h"
#include "Classes/features/duels/bout.h"

class QZPKHUDLayer;

/// One against one, on the stage: "3, 2, 1", a minute at most, and then what the bout says. The kinds that there are
/// differ in a row, which their rooms enter:
///   const QZPKScene::Entry island({.scene = GameStates::SCENE_SNATCH_WAR,
///                                  .level = 700117,
///                                  .next = []() -> const Bout& { return snatchWars().getBout(); }});
/// A fight of two copies is only watched: nobody has thumbs in it, and it goes the same way everywhere. One between two
/// devices derives from it.
class QZPKScene : public FightScene {
 public:
  struct Kind {
    GameStates::SCENE_TAGS scene;
    unsigned level;         ///< whose ground and music it has
    const Bout& (*next)();  ///< who meets whom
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
  /// Decided; the fight still rests on the stage.
  virtual void ended(Duel::Result result);

  QZGameLayer* makeMap() override;
  void makeFighters() override;
  std::vector<Step> loadingSteps() override;
  QZHUDLayer* makeHUD() override;
  void fightGoesOn(float seconds) override;
  void heroFell() override {}  // the duel sees it
  void giveUp(GameStates::GLOBAL_STATE) override { surrender(); }
  void leaveFight() override;

  bool isWatched() const { return bout_.left.desc; }
  Duel* getDuel() const { return duel_.get(); }

  Bout bout_;
  Ref<QZRoleObj> left_, right_;

 private:
  void surrender();
  void showEnd(float);

  Kind kind_{};
  std::unique_ptr<Duel> duel_;
  Ref<QZPKHUDLayer> bars_;
};
