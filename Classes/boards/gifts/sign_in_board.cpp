/*
 * Builds the board for the daily sign-in and registers it under BOARD_SIGN_IN. init() lays out the
 * fixed parts and calls update(), so the board first shows what the gift manager already holds;
 * onEnter() then asks for the list and names update() as what follows. update() drops the old grid
 * and lets showDays() build a new one. The board keeps no data about the days itself: rewards,
 * month, count and the flag for the stamp animation are read from gifts(), and showDays() clears
 * the flag once the cells exist.
 */
#include <algorithm>

#include "Classes/boards/gifts/sign_in_cell.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "engine/text/bitmap_label.h"

using namespace ui;

namespace {

/// The daily sign-in. It has a cell with rewards for each sign-in of the month. Opening the board signs the player in
/// once a day, and stamps the next cell.
class QZSignInBoardLayer final : public QZGoldAlertFrameLayer {
 public:
  static QZSignInBoardLayer* create() { return make<QZSignInBoardLayer>(); }
  bool init() override;
  void loadLayerResources() override;
  void onEnter() override;

 private:
  void update();
  void showDays();

  Ref<Label> month_;
  Ref<BitmapLabel> count_;
  Ref<QZScrollView> grid_;
};

const Board registration({.kind = BOARD_SIGN_IN, .create = QZSignInBoardLayer::create, .sign = "btn_signin.png"});

constexpr Size kFrame{375, 272}, kView{325, 176};
constexpr int kInARow = 5;
constexpr const char* kNumbers = "fonts/font_3_orange.fnt";

/// Returns an additional text for the board, or null if the game's distribution channel has none.
const QZExtraTipData* findTip() {
  constexpr unsigned kSignIn = 903000;
  constexpr int kChannel = 102;
  const auto* tip = gameData().findData<QZExtraTipData>(kSignIn);
  // A record that doesn't list this channel is treated like a missing one, so init() then uses the
  // layout without a tip.
  return tip && std::ranges::count(tip->support_channel, kChannel) ? tip : nullptr;
}

}  // namespace

void QZSignInBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_signin_board/sign_in_stamp_ani/sign_in_stamp_ani.plist");
}

bool QZSignInBoardLayer::init() {
  constexpr Color kOrange{228, 96, 34};
  if (!initWithFrameSize(kFrame)) return false;
  Node& window = getWindowNode();
  lay(*this, {{&window, at(kCentre, 0, -10)}});

  const QZExtraTipData* tip = findTip();
  Node* badge = picture("text_bg_sign_in_month.png");
  Node* words = picture("text_sign_in_month.png");
  Node* line = text("本月已累计签到            次", {12});
  month_ = text("x", {15, kOrange});
  // This can be null, so each later use of count_ tests it first, and init() names the font in a
  // tip.
  count_ = BitmapLabel::create("0", kNumbers);
  // With a tip, the badge moves left by 66 and the line right by 64, so both share the row at -28
  // and the tip fits below at -48. Without one, the line takes the place at -48.
  lay(window, {{picture("title_sign_in.png"), at(kTop, 0, 12)},
               {badge, at(kTop, tip ? -66 : 0, -28)},
               {line, tip ? at(kTop, 64, -28) : at(kTop, 0, -48)},
               {text("每日早上5点开始新的签到", {11, kRed}), at(kBottom, 0, 20)},
               {patch("frm_board_border.png", {kView.width + 8, kView.height + 8}), at(21, 28).by(kBottomLeft)}});
  lay(*badge, {{words, at(kCentre, 5, 0)}, {month_, at(kCentre, -40, 0)}});
  if (count_) lay(*line, {{count_, at(kCentre, 37, 0)}});
  if (!count_) showTip("资源丢失(" + std::string(kNumbers) + ")");
  if (tip) {
    const Color color{uint8_t(tip->color_r), uint8_t(tip->color_g), uint8_t(tip->color_b)};
    lay(window, {{text(tip->content, {9, color}), at(kTop, 0, -48)}});
  }
  update();
  return true;
}

void QZSignInBoardLayer::onEnter() {
  QZGoldAlertFrameLayer::onEnter();
  askThen(*this, [] { return gifts().fetchSignInList(); }, {this, &QZSignInBoardLayer::update});
}

void QZSignInBoardLayer::update() {
  // update() runs more than once, so the old grid has to go before a new one is laid over it.
  if (grid_) grid_->removeFromParent();
  grid_ = nullptr;
  // Without a list the labels keep their texts, at first the "x" and "0" from init(), and there is
  // no grid.
  if (gifts().getSignInRewardList().empty()) return;
  month_->setString(std::to_string(gifts().getSignInMonth()));
  if (count_) count_->setString(std::to_string(gifts().getSignInCount()));
  showDays();
}

/// Shows the rewards in rows of five, scrolled to the row that the player has reached.
void QZSignInBoardLayer::showDays() {
  constexpr float kSide = QZSignInRewardCell::kSide;
  const auto& days = gifts().getSignInRewardList();
  const int count = gifts().getSignInCount(), all = static_cast<int>(days.size());
  // Rounds up, so that a started row counts: 31 days give (31 + 4) / 5 = 7 rows.
  const int rows = (all + kInARow - 1) / kInARow;
  Node* grid = Node::create();
  grid->setContentSize({kInARow * kSide, static_cast<float>(rows) * kSide});
  // Fills the last row completely. With 31 days there are 35 cells, and the last four get an empty
  // list, which leaves only their background.
  for (int i = 0; i < rows * kInARow; ++i) {
    const int day = i + 1;
    auto* cell = QZSignInRewardCell::create(i < all ? days[static_cast<size_t>(i)] : QZGiftManager::Items(), day);
    const Point place{static_cast<float>(i % kInARow), static_cast<float>(i / kInARow)};
    lay(*grid, {{cell, at(kTopLeft, place.x * kSide, -place.y * kSide).by(kTopLeft)}});
    if (day == count && gifts().getIsNeedToShowSignInAni())
      cell->playStampAni();
    else if (day <= count)
      cell->setIsAccepted();
  }
  // Must come after the loop, which reads the flag. The next update() then stamps the day without
  // the animation, unless the flag is set again.
  gifts().setIsNeedToShowSignInAni(false);
  grid_ = QZScrollView::createForReading(kView, grid);
  // Counts the height to scroll past in whole rows: 17 sign-ins give 17 / 5 - 1 = 2 rows, or 130,
  // which leaves day 17 in the second visible row.
  const float past = static_cast<float>(std::max(0, count / kInARow - 1)) * kSide;
  // Seven rows are 455 high, so 176 - 455 = -279 shows the top, and 130 more gives -149. The limit
  // of 0 stops at the bottom: 31 sign-ins would otherwise give -279 + 325 = 46.
  grid_->setContentOffset({0, std::min(0.f, kView.height - grid->getContentSize().height + past)});
  lay(getWindowNode(), {{grid_, at(25, 32), Node::kNoTag, 100}});
}
