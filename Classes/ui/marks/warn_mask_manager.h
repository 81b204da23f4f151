#pragma once
#include <set>
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/lib/shared_manager.h"
#include "engine/stage/node.h"

/// The player has touched this node: its red point is removed.
inline constexpr Event<Node> QZ_EVENT_WARN_CONTAINER_TOUCHED{"EVENT_WARN_CONTAINER_TOUCHED"};

/// Manages the red points on buttons that lead to something new. A button that opens other buttons has a point as long
/// as one of them has.
///
/// Menus register their buttons with the kind of board that each opens. So code with news only calls
/// `showWarn(BOARD_MAIL)`, whatever is on the screen. The point stays until the player opens that board. If only a tap
/// on a part of the board should remove it, the board registers that part.
class QZWarnMaskManager : public Object, public SharedManager<QZWarnMaskManager> {
 public:
  using WARN_TYPE = int;  ///< a BOARD_ENUM, or another number

  /// `parent` is the button that leads to this one.
  void addContainer(WARN_TYPE type, Node* button, Node* parent = nullptr);
  /// Registers a part of a board. The board's button keeps its point until that part posts
  /// QZ_EVENT_WARN_CONTAINER_TOUCHED.
  void addInside(WARN_TYPE type, Node* part);
  void showWarn(WARN_TYPE type);
  /// Removes the point after the player has opened the board, unless a part of it is still new.
  void seen(WARN_TYPE type);
  /// Forgets all buttons and news. Points that are visible stay.
  void cleanContainerMap();

 private:
  friend SharedManager<QZWarnMaskManager>;
  static constexpr WARN_TYPE kMenu = -1;  // for buttons that only lead to others
  struct Warn {
    Weak<Node> button, parent, point;
    WARN_TYPE type = kMenu;
    bool isInside = false, isNew = false;
  };

  void init();
  Warn& warnOf(Node* button);
  void enter(WARN_TYPE type, Node* button, Node* parent, bool isInside);
  void touched(const Node* node);
  void forgetSeen(WARN_TYPE type);
  bool hasPoint(const Warn& warn) const;
  void refresh();

  std::vector<Warn> warns_;
  std::set<WARN_TYPE> news_;  // may contain types whose buttons don't exist yet
};

/// Shows a red point on all buttons that lead to this board.
inline void showWarn(int board) { QZWarnMaskManager::sharedManager()->showWarn(board); }
