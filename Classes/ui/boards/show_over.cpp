#include "Classes/ui/boards/show_over.h"

#include "Classes/ui/boards/board_protocol.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

namespace {

constexpr int kAboveAll = 9934;

/// Returns the outermost board around a node. A window in between might close before the new one.
Node& boardOf(Node& part) {
  Node *board = nullptr, *top = &part;
  for (Node* node = &part; node; node = node->getParent()) {
    if (dynamic_cast<QZBoardProtocol*>(node)) board = node;
    top = node;
  }
  return board ? *board : *top;
}

}  // namespace

void ui::showOver(Node& part, Node* window) {
  if (!window) return;
  director().touches().setModal(window, true);
  boardOf(part).addChild(window, kAboveAll);
}

void ui::removeWindows(Node& board) {
  const std::vector<Ref<Node>> children(board.getChildren().begin(), board.getChildren().end());
  for (const auto& child : children)
    if (child->getZOrder() == kAboveAll) child->removeFromParent();
}
