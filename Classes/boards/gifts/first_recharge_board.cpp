/*
 * Registers and builds the window for the first-recharge gift. init lays out the fixed parts and
 * an empty container; the button and the gift's items come from updateLayer, which runs after the
 * list has been requested on entering and again after a claim. The state held by gifts() decides
 * which button appears, and so whether a tap claims the gift or leads to the recharge board.
 */
#include "Classes/account/save_load_manager.h"
#include "Classes/app/game_states.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/features/gifts/gift_manager.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "engine/text/bitmap_label.h"

using namespace ui;

namespace {

/// The gift for a player's first purchase of points. The button opens the recharge board before that purchase, and
/// claims the gift after it.
class QZGiftLayer final : public QZAlertFrameLayer {
 public:
  static QZGiftLayer* create() { return make<QZGiftLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void updateLayer();
  void addGiftFrame();
  void receive(Object*);
  void recharge(Object*);

  // button_ is null until the first updateLayer. It is a plain Node because a claimed gift shows a
  // picture there instead of a button.
  Ref<Node> giftContainer_, button_;
};

const Board registration({.kind = BOARD_FIRST_RECHARGE,
                          .create = QZGiftLayer::create,
                          .sign = "btn_first_recharge.png",
                          .isOpen = [](std::string*) {
                            return gifts().getIsFirstRechargeOffered() && saves().isFirstRechargeGiftSwitchOn();
                          }});

constexpr Size kFrame{440, 280}, kGoods{410, 158};

// If the label can't be created, an empty node takes its place, so the callers can lay it out
// without a test.
Node* number(const char* digits, float scale) {
  Node* label = BitmapLabel::create(digits, "fonts/font_3_orange.fnt");
  if (!label) return Node::create();
  label->setScale(scale);
  return label;
}

}  // namespace

bool QZGiftLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  giftContainer_ = Node::create();
  giftContainer_->setContentSize(kGoods);
  Node* title = picture("gift_title_text.png");
  // The runs of spaces leave room for the two numbers, which are laid over the text at x = 73 and
  // x = 182. A change to the wording or the font size means that these positions must be adjusted
  // too.
  Node* promise = text("首次充值满         元再送价值                       点券的道具 ", {12});
  lay(*promise, {{number("1", .6f), at(kLeft, 73, 0)}, {number("20000", .7f), at(kLeft, 182, 0)}});
  lay(getWindowNode(), {{patch("myst_goods_bg.png", kGoods), at(kBottom, 0, 14).by(kBottom)},
                        {picture("gift_decorate_0.png"), at(kTopLeft, 46, -62)},
                        {picture("gift_decorate_1.png"), at(kTopRight, -46, -62)},
                        {picture("title_color_bar_0.png"), at(kTop, -70, -4)},
                        {picture("title_color_bar_1.png"), at(kTop, 70, -4)},
                        {title, at(kTop, 0, -4)},
                        {text("首次充值点券", {16}), at(kTop, -30, -36)},
                        {text("翻倍！", {20, kRed}), at(kTop, 50, -36)},
                        {promise, at(kTop, 0, -62)},
                        {text("※ 每个服的第一次充值才有点券翻倍 ", {11, kRed}), at(kTop, 0, -86)},
                        {giftContainer_, at(kBottom, 0, 14).by(kBottom)}});
  return true;
}

void QZGiftLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  askThen(*this, [] { return gifts().fetchFirstRechargeList(); }, {this, &QZGiftLayer::updateLayer});
}

void QZGiftLayer::updateLayer() {
  // updateLayer runs more than once, so the former button has to go before button_ is overwritten,
  // or both would stay on the window.
  if (button_) button_->removeFromParent();
  switch (gifts().getFirstRechargeState()) {
    case QZGiftManager::CLAIMABLE:
      button_ = button(3, "btn_common_light_orange_m.png", "gift_text_receive.png", {this, &QZGiftLayer::receive});
      break;
    case QZGiftManager::CLAIMED:
      button_ = picture("btn_common_mono.png");
      lay(*button_, {{picture("btn_text_claimed.png"), at(kCentre)}});
      break;
    // Every state other than CLAIMABLE and CLAIMED leads to the recharge board.
    default:
      button_ = button(2, "btn_recharge_now.png", "", {this, &QZGiftLayer::recharge});
  }
  lay(getWindowNode(), {{button_, at(kBottomRight, -80, 44).by(kCentre)}});
  addGiftFrame();
}

/// Shows the items of the gift, four in a row.
void QZGiftLayer::addGiftFrame() {
  // Offsets from the container's top left corner; the negative y step leads downwards. Item 5 is
  // in column 1 of row 1, at x = 48 + 104 = 152 and y = -42 - 75 = -117. A third row would be at
  // -192, below the container's height of 158.
  constexpr Point kFirst{48, -42}, kStep{104, -75};
  giftContainer_->removeAllChildren();
  const auto& items = gifts().getFirstRechargeList();
  for (size_t i = 0; i < items.size(); ++i) {
    const Point place{static_cast<float>(i % 4), static_cast<float>(i / 4)};
    lay(*giftContainer_,
        {{QZGiftCell::create(items[i]), at(kTopLeft, kFirst.x + place.x * kStep.x, kFirst.y + place.y * kStep.y)}});
  }
}

void QZGiftLayer::receive(Object*) {
  // The room is checked before the request, so with a full bag nothing is asked and the gift stays
  // claimable.
  if (!hasRoomFor(gifts().getFirstRechargeList())) return showTip("背包没有足够的空间 ");
  askThen(*this, [] { return gifts().acquireFirstRecharge(); }, {this, &QZGiftLayer::updateLayer});
}

void QZGiftLayer::recharge(Object*) {
  // Closing the window may release the last other reference to it. This one keeps the object alive
  // until the method returns.
  const Ref<Object> held = this;
  closeWindow();
  gameStates().switchToBoard(BOARD_RECHARGE);
}
