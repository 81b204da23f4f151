/*
 * Shows the lotteries as cards and the prizes of one lottery in a window, and starts draws from
 * both places. Entering the board requests the lotteries, and the answer lets `showCards` build
 * the cards from the manager's list. The draw buttons of the cards and of the prize window both
 * come from `layDraw` and end in `QZLotteryBoardLayer::draw`. That method sends the request,
 * rebuilds the cards and lays the animation with the winnings over the board. Handlers keep a
 * lottery's id and look it up again at the tap, because the list may have changed since the button
 * was made.
 */
#include "Classes/account/player.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/stores/lottery_draw.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/stores/lottery_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/cell_grid.h"
#include "Classes/ui/texts/count_down.h"
#include "Classes/ui/windows/alert_frame_layer.h"

using namespace ui;

namespace {

/// The lotteries, with a card for each. A card has buttons for one draw and for ten. A tap on the card itself shows the
/// prizes.
class QZLotteryBoardLayer final : public GoldBoard {
 public:
  static QZLotteryBoardLayer* create() { return make<QZLotteryBoardLayer>(); }
  bool init() override;
  void onEnter() override;

  // Public because the prize window calls it after closing itself. `lottery` is the id, not a
  // position in the list.
  void draw(QZLotteryManager::Draws draws, int lottery);

 protected:
  void loadLayerResources() override;

 private:
  void showCards();
  Node* createCard(const QZLotteryInfo& lottery);
  void open(int lottery);

  // Parent of the cards alone, so `showCards` can empty and refill it without touching the
  // background or the title.
  Ref<Node> cards_;
};

/// A window with the prizes of a lottery, the special ones first.
class QZLotteryContentLayer final : public QZAlertFrameLayer {
 public:
  /// Returns null if the game has no pictures for the lottery.
  static QZLotteryContentLayer* create(const QZLotteryInfo& lottery, QZLotteryBoardLayer* board) {
    return make<QZLotteryContentLayer>(lottery, board);
  }
  using QZAlertFrameLayer::init;
  bool init(const QZLotteryInfo& lottery, QZLotteryBoardLayer* board);
};

// `isOpen` is a function, so the state of the event is read at the time of the question and not
// when this static object is built.
const Board registration({.kind = BOARD_LOTTERY,
                          .create = QZLotteryBoardLayer::create,
                          .sign = "btn_lottery.png",
                          .isOpen = [](std::string*) { return player().isLotteryEventOpen(); }});

// Finds the pictures by the lottery's id. The result is null if there are none, and `layDraw`
// dereferences it unchecked. Callers must therefore test it first, as `showCards` and the init of
// the prize window do.
const QZLotteryData* findLook(const QZLotteryInfo& lottery) {
  return gameData().getData<QZLotteryData>(static_cast<unsigned>(lottery.id.raw()));
}

/// Positions of the texts around a draw button, relative to it.
struct DrawPlaces {
  // `price` is the place of the currency icon; the amount begins 10 to the right of it.
  Point price, note;
  Point notesSpot;  // anchor point of the note
  Color priceColor, noteColor;
};

/// Adds a draw button with its price or "free". The note below counts down to the next free draw, or names the bonus
/// for ten draws.
void layDraw(Node& parent, const QZLotteryInfo& lottery, QZLotteryManager::Draws draws, Point place,
             const DrawPlaces& places, const QZSingleButton::Handler& onTap) {
  // Multiplied with the scale that the icon already has, so a size set by `iconOf` is kept in
  // proportion.
  constexpr float kIcon = .7f;
  const bool isOne = draws == QZLotteryManager::ONE;
  const QZLotteryData& look = *findLook(lottery);
  const Cost& cost = isOne ? lottery.one : lottery.ten;
  // A cost whose item is zero gets the icon of ID_POINT_.
  Node* icon = CostLine::iconOf(cost.item ? cost.item : ID_POINT_);
  icon->setScale(icon->getScaleX() * kIcon);
  Label* amount = text(std::to_string(cost.amount), {14, places.priceColor});
  Label* note = text(isOne ? "" : lottery.tenTip, {.size = 8, .color = places.noteColor});
  // Both offsets count from the button. On a card, the button for one draw is at (-25, -55), so
  // with the price offset (45, 7) the icon comes to (20, -48) and the amount starts at x 30.
  const Point price = place + places.price, tip = place + places.note;
  lay(parent, {{button(draws, isOne ? look.one_btn : look.ten_btn, "", onTap), at(place.x, place.y)},
               {icon, at(price.x, price.y)},
               {amount, at(price.x + 10, price.y).by(kLeft)},
               {note, at(tip.x, tip.y).by(places.notesSpot)}});
  // Ten draws have no free turn, so their price stays and the note keeps the bonus text.
  if (!isOne) return;
  // The callback outlives this call, so it holds copies and no reference to `lottery` or `places`.
  // `cost` is read from the label now, because the free text later replaces it there. The returned
  // string becomes the text of the note.
  countDown(*note, lottery.freeTime, [=, cost = amount->getString(), free = lottery.freeTip](time_t left) {
    const bool isFree = left <= 0;
    icon->setVisible(!isFree);
    amount->setString(isFree ? free : cost);
    // Without the icon the text moves left to fill the gap: on a card from x 30 to x 16.
    amount->setPositionX(isFree ? price.x - 4 : price.x + 10);
    return isFree ? "" : qzConvertSeceondsToStringFormat3(left);
  });
}

}  // namespace

// --- The board

void QZLotteryBoardLayer::loadLayerResources() {
  constexpr const char* kSheets[] = {"layer_recharge_campaign_ver2/layer_recharge_campaign_ver2",
                                     "layer_lottery_board/layer_lottery_board"};
  // The loop variable is a std::string because the path is joined with `+`, which cannot add a
  // literal to a plain character pointer.
  for (const std::string sheet : kSheets) loadResources("interface/layers/" + sheet + ".plist");
}

bool QZLotteryBoardLayer::init() {
  if (!GoldBoard::init()) return false;
  // Remains empty until the answer to the request in `onEnter` arrives.
  cards_ = Node::create();
  lay(*this, {{patch("frm_bg_sec.png", {400, 240}), at(kCentre, 0, -10)},
              {picture("frm_title_lottery.png"), at(kTop, 0, -25)},
              {cards_, at(kCentre, 0, -10)}});
  return true;
}

void QZLotteryBoardLayer::onEnter() {
  GoldBoard::onEnter();
  springOpen(*this);
  ask(
      *this, [] { return lotteries().requestLotteryInfo(); },
      [this](const QZError* error) {
        if (error) return;
        // A successful answer can still hold no lottery. The player then gets a message instead of
        // an empty board.
        if (lotteries().getLotteryInfos().empty()) return showTip("抽奖信息错误！");
        showCards();
      });
}

// Places the cards from left to right at x -130, 0 and 130. `x` moves on after a card has been
// laid, so a lottery without pictures is skipped and leaves no gap.
void QZLotteryBoardLayer::showCards() {
  constexpr float kStep = 130;
  cards_->removeAllChildren();
  float x = -kStep;
  for (const QZLotteryInfo& lottery : lotteries().getLotteryInfos()) {
    if (!findLook(lottery)) continue;
    lay(*cards_, {{createCard(lottery), at(x, 0)}});
    x += kStep;
  }
}

Node* QZLotteryBoardLayer::createCard(const QZLotteryInfo& lottery) {
  constexpr DrawPlaces kPlaces{{45, 7}, {40, -13}, kBottomLeft, kYellow, kWhite};
  // The handlers below copy this id. A reference to `lottery` could dangle once the manager
  // replaces its list.
  const int id = lottery.id;
  // Makes a tap handler for the given number of draws, so both buttons share the same code.
  const auto drawOnTap = [=, this](QZLotteryManager::Draws draws) { return [=, this](Object*) { draw(draws, id); }; };
  QZSingleButton* card = button(id, findLook(lottery)->img_path, "", [this, id](Object*) { open(id); });
  // A closed lottery is grey but keeps its handler, and `open` then tells the player that it
  // hasn't started.
  card->setGray(!lottery.isOpen);
  Node* all = Node::create();
  lay(*all, {{card, at(0, 0)}});
  if (!lottery.isOpen) {
    lay(*all, {{picture("frm_lottery_locked.png"), at(0, 0)}});
    return all;
  }
  layDraw(*all, lottery, QZLotteryManager::ONE, {-25, -55}, kPlaces, drawOnTap(QZLotteryManager::ONE));
  layDraw(*all, lottery, QZLotteryManager::TEN, {-25, -95}, kPlaces, drawOnTap(QZLotteryManager::TEN));
  return all;
}

void QZLotteryBoardLayer::open(int id) {
  const QZLotteryInfo* lottery = lotteries().find(id);
  if (!lottery) return showTip("抽奖信息错误！");
  if (!lottery->isOpen) return showTip("该活动暂未开启!");
  // `create` can return null for a lottery without pictures, but `showCards` makes no card for
  // such a one.
  showOver(*this, QZLotteryContentLayer::create(*lottery, this));
}

void QZLotteryBoardLayer::draw(QZLotteryManager::Draws draws, int id) {
  const QZLotteryInfo* lottery = lotteries().find(id);
  if (!lottery) return showTip("抽奖信息错误！");
  // Shared between the request, which receives it for the winnings, and the answer, which reads
  // `things` from it.
  const Ref<QZLotteryManager::Won> won = fresh<QZLotteryManager::Won>();
  // The first function refers to the locals, so it is valid only while `draw` runs. The second
  // runs when the answer comes and therefore holds its own reference to `won`.
  ask(
      *this, [&] { return lotteries().requestDrawLottery(draws, *lottery, won); },
      [this, won](const QZError* error) {
        if (error) return;
        // Rebuilt before the animation covers the board, so that prices and the time of the next
        // free draw come from the current list.
        showCards();
        showOver(*this, LotteryDraw::create(won->things));
      });
}

// --- The window with the prizes

bool QZLotteryContentLayer::init(const QZLotteryInfo& lottery, QZLotteryBoardLayer* board) {
  constexpr DrawPlaces kPlaces{{-15, 25}, {0, -20}, kCentre, kBrown, kBrown};
  constexpr Size kFrame{380, 260}, kView{301, 120};
  constexpr int kColumns = 5;
  // The pictures are checked before anything is built, since `layDraw` needs them further down. A
  // false result makes `create` return null.
  if (!findLook(lottery) || !initWithFrameSize(kFrame)) return false;
  std::vector<Ref<Node>> cells;
  for (const auto* prizes : {&lottery.special, &lottery.normal})
    for (const auto& prize : *prizes) {
      constexpr float kCell = 50, kGround = 64;
      // The loop runs over the addresses of the two lists, so comparing the address tells which
      // list the prize belongs to.
      const bool isSpecial = prizes == &lottery.special;
      const char* ground = isSpecial ? "gift_cell_bg.png" : "item_common_bg.png";
      QZGiftCell* cell = QZGiftCell::create(prize, {.ground = ground, .hasPlate = true});
      if (prize->getAmount() == 1) cell->setGiftNum(0);
      // Shrinks the special cell by 50 / 64, about 0.78, so a ground 64 wide is shown 50 wide.
      if (isSpecial) cell->setScale(kCell / kGround);
      cells.emplace_back(cell);
    }
  CellGrid* grid = CellGrid::create(kView, kColumns);
  grid->show(cells);
  Node* ground = patch("frm_board_substrate.png", {340, 150});
  lay(*ground, {{grid, at(20, 15).by(kBottomLeft)}});
  lay(getWindowNode(), {{ground, at(kCentre, 0, 25)}});
  // The board is held weakly, so the window neither keeps it alive nor calls it after it is gone.
  // The id is copied because `lottery` is only a reference.
  const auto drawOnTap = [this, board = Weak<QZLotteryBoardLayer>(board), id = lottery.id.raw()](auto draws) {
    return [=, this](Object*) {
      // Closing may drop the last reference to the window, and with it the button that owns this
      // handler. Without `alive`, reading `board`, `draws` and `id` afterwards could touch freed
      // memory.
      const Ref<Node> alive(this);
      // Closed first, so that the animation of the draw appears over the board without this
      // window.
      closeWindow();
      if (board) board->draw(draws, id);
    };
  };
  // Half of 380 is 190, which puts the buttons at x 90 and 290.
  const float middle = kFrame.width / 2;
  layDraw(getWindowNode(), lottery, QZLotteryManager::ONE, {middle - 100, 40}, kPlaces,
          drawOnTap(QZLotteryManager::ONE));
  layDraw(getWindowNode(), lottery, QZLotteryManager::TEN, {middle + 100, 40}, kPlaces,
          drawOnTap(QZLotteryManager::TEN));
  return true;
}
