#pragma once
#include "Classes/app/game_result.h"
#include "Classes/app/scenes/common_scene.h"

namespace engine {
class Label;
}
class QZError;
class QZGiftCell;
class QZItem;

/// How a fight ended, and what the player gets for it. Of the cards that he sees he draws one blindly; those that he
/// taps before are thrown away, and make the draw dearer.
class QZGameResultScene : public QZCommonScene {
 public:
  static QZGameResultScene* create(const GameResultInfo* result) { return make<QZGameResultScene>(result); }
  using QZCommonScene::init;
  virtual bool init(const GameResultInfo* result);
  void onEnterTransitionFinished() override;

 protected:
  void prepareResFiles() override;
  /// The server hears of it. Then the player sees what he has got, and where he can go.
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

  std::string howFar_;  ///< he came, where that counts; the report of the end clears it
  int goesTo_ = 0;      ///< once he has chosen
  Ref<Node> cards_;
  std::vector<Ref<QZItem>> prizes_;
  Ref<Label> cost_;
};
