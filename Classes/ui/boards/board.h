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

/// A board has become open to the player, or is no longer, and he hasn't just closed one: the towns' bar lays itself
/// anew.
inline constexpr Event<> QZ_EVENT_OPEN_BOARDS_CHANGED{"OPEN_BOARDS_CHANGED"};

/// A kind of board, entered by one row in its own file. All that opens boards asks here: menus, townspeople, the map.
///   const Board registration({.kind = BOARD_BAG,
///                        .create = QZBagBoardLayer::create,
///                        .sign = "btn_pop_bag.png",
///                        .inFights = true,
///                        .kept = true});
class Board {
 public:
  struct Row {
    BOARD_ENUM kind;
    std::function<QZBoardProtocol*()> create;  ///< null: it went another way, and no board opens
    const char* sign = "";                     ///< its button, in whichever menu has it
    /// Whether the player has come so far; none = always. Otherwise he may hear why not.
    bool (*isOpen)(std::string* why) = nullptr;
    bool inFights = false;  ///< opens over them, too
    bool kept = false;      ///< made along with the town, so that it opens at once, and as it was left
  };

  explicit Board(Row row);
  ~Board();  ///< who had that kind before has it again
  Board(const Board&) = delete;

  /// Null until somebody has made such a board; the log names each that is missing, once.
  static const Row* find(BOARD_ENUM kind);
  static engine::Node* create(BOARD_ENUM kind);
  static std::vector<const Row*> all();
  /// Of a menu's boards those that there are, and that are open to the player.
  static std::vector<const Row*> shown(std::span<const BOARD_ENUM> menu);
  /// The player wants to open it. If he can't yet, he reads why.
  static bool admits(BOARD_ENUM kind);

 private:
  Row row_;
  const Row* before_;
};
