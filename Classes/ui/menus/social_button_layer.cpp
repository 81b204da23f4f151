/*
 * Lays out two rows of board buttons below the top edge and passes a tap on as a board number.
 * refresh() throws all buttons away and builds both rows again: init() runs it once, and each
 * QZ_EVENT_OPEN_BOARDS_CHANGED runs it again. What must outlive the buttons, such as the callback
 * and enabled_, is therefore kept in the layer.
 */
#include "Classes/ui/menus/social_button_layer.h"

#include "Classes/lib/find.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/effects/wiggle.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr BOARD_ENUM kUpper[] = {BOARD_SIGN_IN,  BOARD_RANKS,   BOARD_CAMPAIGN,           BOARD_PK,
                                 BOARD_RECHARGE, BOARD_WELFARE, BOARD_TIME_LIMITED_STORE, BOARD_ACTIVITIES},
                     kLower[] = {BOARD_TEAM_DUNGEON, BOARD_RECHARGE_CAMPAIGN, BOARD_LOTTERY, BOARD_MAIL,
                                 BOARD_FIRST_RECHARGE};
constexpr struct {
  Board::Bar bar;
  std::span<const BOARD_ENUM> first;  // boards that name this row in their own file follow
} kRows[] = {{Board::UPPER, kUpper}, {Board::LOWER, kLower}};

}  // namespace

bool QZSingleButtonShineWrapper::init(QZSingleButton* button) {
  constexpr float kLarger = 1.5f, kTurn = 12;
  setContentSize({kSide, kSide});
  QZSprite* shine = picture("icon_shine.png");
  shine->setScale(kLarger);
  shine->runAction(act::forever(act::rotateBy(kTurn, 360)));
  const Size size = shine->getContentSize();
  // The size is the unscaled one, hence the factor: a picture 40 points wide gets its middle at 40
  // / 2 * 1.5 = 30.
  const Place middle = at(size.width / 2 * kLarger, size.height / 2 * kLarger);
  lay(*this, {{shine, middle}, {button, middle}});
  return true;
}

bool QZSocialButtonLayer::init() {
  observe(this, QZ_EVENT_OPEN_BOARDS_CHANGED, [this](Object*) { refresh(); });
  refresh();
  return true;
}

QZSingleButton* QZSocialButtonLayer::createButton(int board, const char* sign) {
  // Captures the layer and not the callback, because init() makes the first buttons before an
  // owner can set touched_.
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(board, picture(sign), nullptr,
                                                                [this, board](Object*) { touched_(board); });
  // Without this, a refresh() while the bar is disabled would bring back buttons that react.
  button->setEnabled(enabled_);
  if (board == BOARD_TIME_LIMITED_STORE) button->getCore()->runAction(wiggle(1.2f));
  QZWarnMaskManager::sharedManager()->addContainer(board, button);
  return buttons_.emplace_back(button);
}

void QZSocialButtonLayer::refresh() {
  removeAllChildren();
  buttons_.clear();
  constexpr float kMargin = 10;  // the town's menu button has the same margin
  // Distance of a row from the top edge: 50 + 10 = 60 for the first row, 110 for the second.
  float below = QZSingleButtonShineWrapper::kSide + kMargin;
  for (const auto& [bar, first] : kRows) {
    std::vector<BOARD_ENUM> row(first.begin(), first.end());
    for (const Board::Row* board : Board::all())
      if (board->bar == bar) row.push_back(board->kind);
    // Grows only with boards that are shown, so a closed one leaves no gap.
    float x = 0;
    for (const Board::Row* board : Board::shown(row)) {
      auto* place = QZSingleButtonShineWrapper::create(createButton(board->kind, board->sign));
      lay(*this, {{place, at(kTopLeft, x, -below)}});
      x += QZSingleButtonShineWrapper::kSide;
    }
    below += QZSingleButtonShineWrapper::kSide;
  }
}

// The result belongs to the current set of buttons: fetch it again after a refresh().
QZSingleButton* QZSocialButtonLayer::getButtonByTag(int board) const {
  return findIf(buttons_, [&](const auto& button) { return button->getTag() == board; });
}

void QZSocialButtonLayer::setEnabled(bool enabled) {
  enabled_ = enabled;
  for (const auto& button : buttons_) button->setEnabled(enabled);
}
