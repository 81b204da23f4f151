#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/boards/board_protocol.h"

namespace engine {
class Node;
}

/// The boards that the player can open have changed, for example after the last letter was deleted. The button bar
/// of towns then updates itself. Not posted when the player closes a board.
inline constexpr Event<> QZ_EVENT_OPEN_BOARDS_CHANGED{"OPEN_BOARDS_CHANGED"};

/// A kind of board, registered by a row in the board's own file. Menus, residents and the map create boards through
/// this class.
///   const Board registration({.kind = BOARD_BAG,
///                        .create = QZBagBoardLayer::create,
///                        .sign = "btn_pop_bag.png",
///                        .inFights = true,
///                        .kept = true});
class Board {
 public:
  /// The rows of the towns' button bar.
  enum Bar { NOT_IN_TOWN, UPPER, LOWER };
  struct Row {
    BOARD_ENUM kind;
    std::function<QZBoardProtocol*()> create;  ///< may return null if something other than a board opens
    const char* sign = "";                     ///< the picture of its button in all menus
    /// Returns whether the board is open to the player yet; none = always. If not, it can write a reason into
    /// `why`, which may be null.
    bool (*isOpen)(std::string* why) = nullptr;
    bool inFights = false;  ///< can be opened during fights
    bool kept = false;      ///< created with the town: it opens at once, in the state in which it was closed
    /// The row of the towns' button bar in which the board gets a button. Boards that are listed in
    /// social_button_layer.cpp come first, and don't need this value.
    Bar bar = NOT_IN_TOWN;
    bool replaces = false;  ///< for tests: takes the place of another board with the same number
  };

  explicit Board(Row row);  ///< throws an error if the number is taken, unless `replaces` is set
  ~Board();                 ///< restores the previous row of that kind
  Board(const Board&) = delete;

  /// Returns null if no such board is registered. The log names each missing one once.
  static const Row* find(BOARD_ENUM kind);
  static engine::Node* create(BOARD_ENUM kind);
  static std::vector<const Row*> all();
  /// Returns the boards of a menu that are registered and open to the player.
  static std::vector<const Row*> shown(std::span<const BOARD_ENUM> menu);
  /// Returns whether the player may open a board. If it isn't open to them yet, a tip shows the reason.
  static bool admits(BOARD_ENUM kind);

 private:
  Row row_;
  const Row* before_;
};
