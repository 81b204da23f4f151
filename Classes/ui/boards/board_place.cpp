/*
 * Shows one board at a time in a scene and learns by polling that the player has closed it: a
 * board without a parent counts as closed. `open` takes a kept board or creates a new one, lets
 * the caller prepare it, and only then closes the current board and adds the new one.
 */
#include "Classes/ui/boards/board_place.h"

#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/marks/warn_mask_manager.h"

void BoardPlace::keep(BOARD_ENUM kind) {
  if (Node* board = Board::create(kind)) kept_[kind] = board;
}

bool BoardPlace::open(Node& scene, BOARD_ENUM kind, const Callback<Node*>& opened) {
  if (board_ && board_->getParent() && kind == kind_) return false;
  const auto kept = kept_.find(kind);
  const Ref<Node> board = kept == kept_.end() ? Board::create(kind) : kept->second.get();
  if (!board) return false;
  ui::removeWindows(*board);  // windows that were still open when another board replaced this one
  opened(board);
  close();
  board->removeFromParent();
  board_ = board;
  kind_ = kind;
  scene.addChild(board, kAboveAll);
  QZWarnMaskManager::sharedManager()->seen(kind);
  return true;
}

void BoardPlace::close() {
  // The field is emptied first, so `getBoard` already returns null while the board closes.
  const Ref<Node> board = std::exchange(board_, nullptr);
  if (!board) return;
  if (auto* closable = dynamic_cast<QZBoardProtocol*>(board.get())) closable->close();
  board->removeFromParent();  // `close` may only have started an animation or a request
}

bool BoardPlace::hasClosed() {
  if (!board_ || board_->getParent()) return false;
  board_ = nullptr;
  return true;
}

void BoardPlace::clear() {
  if (board_) board_->removeFromParent();
  board_ = nullptr;
  kept_.clear();
}
