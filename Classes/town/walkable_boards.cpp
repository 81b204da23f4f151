/*
 * Opens boards from the menu, the button bar, the chat and characters, and handles their closing.
 * Opening stops the hero and blocks touches below; updateTown later notices that a board has
 * closed and calls boardClosed, which refreshes the town and saves. The open board and menuIsOpen_
 * together decide which controls react, so refreshEnabled must run after either changes.
 */
#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/chat/tiny_chat_board.h"
#include "Classes/boards/options/option_layer.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/net/error.h"
#include "Classes/town/walkable_scene.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/menus/board_menu.h"
#include "Classes/ui/menus/social_button_layer.h"
#include "Classes/ui/windows/answer.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

// Opening and closing boards over a town.

namespace {

constexpr BOARD_ENUM kToTheLeft[] = {BOARD_MISSIONS, BOARD_FRIENDS, BOARD_GUILD, BOARD_ARTIFACT, BOARD_OPTIONS},
                     kDown[] = {BOARD_PETS, BOARD_MAGIC_WEAPONS, BOARD_SKILLS, BOARD_BAG, BOARD_ROLE};

constexpr Point kBarShown{0, -12}, kBarHidden{0, 120};
// Seconds that the bar takes to slide in or out.
constexpr float kBarMoves = .2f;

}  // namespace

void WalkableScene::loadMenus() {
  bar_ = QZSocialButtonLayer::create();
  bar_->setButtonTouchedCallback([this](int board) { openBoard(board); });
  bar_->setPosition(kBarShown);
  addChild(bar_, MENUS);
  chat_ = QZTinyChatBoardLayer::create([this] { openBoard(BOARD_CHAT); });
  addChild(chat_, MENUS);
  loadPopMenu();
}

// Builds the menu anew, dropping the old one, so that it matches the boards available now. The
// result may be null, so users of popMenu_ check it.
void WalkableScene::loadPopMenu() {
  if (popMenu_) popMenu_->removeFromParent();
  popMenu_ = createBoardMenu(QZPopMenuLayer::POP_LEFT | QZPopMenuLayer::POP_DOWN, {kToTheLeft, kDown}, this);
  if (!popMenu_) return;
  const Size window = director().getWinSize();
  // The place is given for a window of 480 x 320 and scaled: at 960 x 640 it is {902, 580}.
  popMenu_->setPosition(window.width * 451 / 480, window.height * 290 / 320);
  popMenu_->enableMaskBack(true);
  addChild(popMenu_, MENUS);
}

// Anything visible above the menus counts as lying over the town, not only boards. An open menu
// has its own flag, since it lies at MENUS itself.
bool WalkableScene::isIdle() const {
  const auto liesOver = [](const auto& node) { return node->getZOrder() > MENUS && node->isVisible(); };
  return !menuIsOpen_ && std::ranges::none_of(getChildren(), liesOver) && role_->getVelocity() == Point{};
}

Rect WalkableScene::showInMenu(BOARD_ENUM board) {
  // Rebuilt first, so that a board which has just become available has a button to point at.
  loadPopMenu();
  if (!popMenu_) return {};
  popMenu_->pop();
  return popMenu_->getButtonTarget(board);
}

void WalkableScene::closeMenu() {
  if (popMenu_) popMenu_->shrink();
}

// --- Opening

bool WalkableScene::switchToBoard(BOARD_ENUM kind, const Callback<Node*>& opened) {
  // If the board doesn't open, the hero keeps walking and nothing else changes. The calls below
  // rely on it being open: refreshEnabled asks boards_ for it.
  if (!boards_.open(*this, kind, opened)) return false;
  role_->setVelocity(Point{}, false);
  role_->setStateInTown(QZRoleObj::IDLE);
  town_->hideMarks();
  refreshEnabled();
  return true;
}

void WalkableScene::functionButtonTouched(QZPopMenuLayer*, int board) {
  // The menu folds up only after missions or friends have really opened; for other boards it stays
  // popped.
  if (openBoard(board) && (board == BOARD_MISSIONS || board == BOARD_FRIENDS)) popMenu_->shrink();
}

void WalkableScene::onComponentTouchedByTag(Layer* board, int tag) {
  auto* options = dynamic_cast<QZOptionLayer*>(board);
  if (!options || tag != QZOptionLayer::TAG_CALL_BOARD) return;
  // The options close before the call board is shown on the same scene.
  options->close();
  game().showCallBoard(nullptr, this);
}

void WalkableScene::menuStartPoping(QZPopMenuLayer*) {
  menuIsOpen_ = true;
  refreshEnabled();
}

void WalkableScene::menuShrinked(QZPopMenuLayer*) {
  menuIsOpen_ = false;
  refreshEnabled();
}

/// Hides the bar while the menu is open, and during tutorials, which may point to something behind it.
void WalkableScene::moveBar() {
  const bool shows = !menuIsOpen_ && !player().getCurrentGuideSequenceID();
  // This runs at each update, so the new state is stored and compared, and the bar is animated
  // only when it changes.
  if (shows == std::exchange(barShows_, shows)) return;
  // A move that is still running would otherwise compete with the new one for the bar's position.
  bar_->stopAllActions();
  bar_->runAction(act::moveTo(kBarMoves, shows ? kBarShown : kBarHidden)->ease(ease::sineOut()));
}

// --- Closing

/// Enables what reacts to touches: nothing below an open board, and only the menu while it is open.
void WalkableScene::refreshEnabled() {
  const bool free = !boards_.getBoard();
  // The menu ignores menuIsOpen_, or it would disable itself as soon as it popped.
  if (popMenu_) popMenu_->setEnabled(free);
  town_->setTouchEnabled(free && !menuIsOpen_);
  bar_->setEnabled(free && !menuIsOpen_);
  chat_->setEnabled(free && !menuIsOpen_);
}

// Runs in the update after a board has closed, and again when the player confirms a retry. If
// there is nothing to send, the callback still runs, so a wish to return to the login isn't lost.
void WalkableScene::boardClosed() {
  refreshEnabled();
  refreshRoleEquipAndPet();
  bar_->refresh();
  updateMarks();
  missions().checkAllMissionCondition();
  // Saves the changes that the player has made on the board.
  ui::ask(
      *this, [] { return savedGame().sendUserDataToServer({}); },
      [this](const QZError* error) {
        // The wish is taken out at once, so that after a failed save, closing some other board
        // later doesn't lead to the login. Only confirming the retry sets it again.
        const bool leaves = std::exchange(returnsToLogin_, false);
        if (error && leaves)
          return ui::confirm(*this, error->getDesc(), [this] { returnsToLogin_ = true, boardClosed(); });
        if (error) game().showErrorAlert(const_cast<QZError*>(error), true, QZGlobalManager::ALERT_OK_CANCEL);
        if (error || !leaves) return;
        // The save is flushed before the state changes to the login.
        savedGame().flush();
        game().setState(GameStates::STATE_LOGIN);
      },
      ui::IfNothingSent::callNow);
}
