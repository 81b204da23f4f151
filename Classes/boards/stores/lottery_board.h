#pragma once
#include "Classes/features/stores/lottery_manager.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// Lotteries beside each other, a card for each, with its buttons for one draw and for ten. The card opens what can be
/// won.
class QZLotteryBoardLayer final : public GoldBoard {
 public:
  static QZLotteryBoardLayer* create() { return make<QZLotteryBoardLayer>(); }
  bool init() override;
  void onEnter() override;

  void draw(QZLotteryManager::Draws draws, int lottery);

 protected:
  void loadLayerResources() override;

 private:
  void showCards();
  Node* createCard(const QZLotteryInfo& lottery);
  void open(int lottery);

  Ref<Node> cards_;
};

/// What can be won in a lottery, the best things first.
class QZLotteryContentLayer final : public QZAlertFrameLayer {
 public:
  /// Null when the game has no pictures for it.
  static QZLotteryContentLayer* create(const QZLotteryInfo& lottery, QZLotteryBoardLayer* board) {
    return make<QZLotteryContentLayer>(lottery, board);
  }
  using QZAlertFrameLayer::init;
  bool init(const QZLotteryInfo& lottery, QZLotteryBoardLayer* board);
};
