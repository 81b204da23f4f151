#pragma once
#include "Classes/app/game_result.h"
#include "Classes/app/scenes/common_scene.h"

namespace engine {
class Label;
}
class QZError;
class QZGiftCell;
class QZItem;

/// The result of a fight, and its reward. The player draws one of several visible cards at random. Cards that are
/// tapped before are removed, which makes the draw more expensive.
class QZGameResultScene : public QZCommonScene {
 public:
  static QZGameResultScene* create(const GameResultInfo* result) { return make<QZGameResultScene>(result); }
  using QZCommonScene::init;
  virtual bool init(const GameResultInfo* result);
  void onEnterTransitionFinished() override;

 protected:
  void prepareResFiles() override;
  /// Reports the result to the server. Then the player gets the reward, if there is one, and `showWays` shows the
  /// buttons.
  virtual void report();
  virtual void showWays();

  GameResultInfo result_;
  Ref<Node> ways_;

 private:
  unsigned countStars() const;
  void showRecord();
  void showStar(unsigned index);
  void reported(const QZError* error);
  void showCards();
  void cardTapped(QZGiftCell* card);
  void showCost();
  void draw();
  void drawn(const QZError* error);
  void runLight();
  void showPrizes();
  void putCardsAway();
  void goOn(Object* way);
  void dressAndEnter();
  void enter();

  /// the player's progress as text; empty in levels that don't show it. Read before the final report, which resets it
  std::string howFar_;
  int goesTo_ = 0;  ///< the chosen destination
  Ref<Node> cards_;
  std::vector<Ref<QZItem>> prizes_;
  Ref<Label> cost_;
};
