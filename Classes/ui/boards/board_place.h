#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "Classes/ui/boards/board.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Opens boards over a scene, one at a time. Its owner asks in each frame whether the player has closed the board, so
/// boards don't need to know their owner.
class BoardPlace {
 public:
  static constexpr int kAboveAll = 9000;

  /// Creates a board while the scene loads, and keeps it after it was closed.
  void keep(BOARD_ENUM kind);
  /// Opens a board in place of the current one. Returns false if there is no such board, or if it is already open.
  /// `opened` is called with the board before it is shown.
  bool open(Node& scene, BOARD_ENUM kind, const Callback<Node*>& opened = {});
  void close();
  /// Returns null when none is open. A board that the player has closed is returned until the next `hasClosed`.
  Node* getBoard() const { return board_; }
  /// Returns true once after the player has closed the board.
  bool hasClosed();
  /// Removes all boards, when the scene ends.
  void clear();

 private:
  std::map<BOARD_ENUM, Ref<Node>> kept_;
  Ref<Node> board_;
  BOARD_ENUM kind_{};  // the kind of the open board
};
