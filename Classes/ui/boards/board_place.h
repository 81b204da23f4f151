#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "Classes/ui/boards/board.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// The place where boards open over a scene: one at a time. Whoever has the place asks it each frame whether the player
/// has closed his board; boards needn't know who opened them.
class BoardPlace {
 public:
  static constexpr int kAboveAll = 9000;

  /// Made now, while the scene loads, and kept from one time to the next.
  void keep(BOARD_ENUM kind);
  /// In place of the one that is open. False when there is no such board, or it is open already. `opened` gets it
  /// before it shows.
  bool open(Node& scene, BOARD_ENUM kind, const Callback<Node*>& opened = {});
  void close();
  Node* getBoard() const { return board_; }  ///< null when none is open
  /// True once after the player has closed it.
  bool hasClosed();
  /// For scenes that leave the stage.
  void clear();

 private:
  std::map<BOARD_ENUM, Ref<Node>> kept_;
  Ref<Node> board_;
  BOARD_ENUM kind_{};  // that one's
};
