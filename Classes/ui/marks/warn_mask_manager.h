#pragma once
#include <set>
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/lib/shared_manager.h"
#include "engine/stage/node.h"

/// The player has touched it: its red point goes.
inline constexpr Event<Node> QZ_EVENT_WARN_CONTAINER_TOUCHED{"EVENT_WARN_CONTAINER_TOUCHED"};

/// The badges, red points on buttons behind which something new waits. A button that opens further ones has a point as
/// long as one of these has.
///
/// Menus enter their buttons below the kind of board that each opens. So whoever has news says `showWarn(BOARD_MAIL)`,
/// wherever the player is, and the point stays until he opens that board. Where only a tap on a part of it shall take
/// the point away, the board adds that part.
class QZWarnMaskManager : public Object, public SharedManager<QZWarnMaskManager> {
 public:
  using WARN_TYPE = int;  ///< a BOARD_ENUM, or a number of one's own

  /// `parent`: the button that opens what this one is in.
  void addContainer(WARN_TYPE type, Node* button, Node* parent = nullptr);
  /// A part of a board that posts QZ_EVENT_WARN_CONTAINER_TOUCHED. Until then the board's button keeps its point.
  void addInside(WARN_TYPE type, Node* part);
  void showWarn(WARN_TYPE type);
  /// He has opened that board; what waits inside is still new.
  void seen(WARN_TYPE type);
  /// Forgets all buttons, and what was new.
  void cleanContainerMap();

 private:
  friend SharedManager<QZWarnMaskManager>;
  static constexpr WARN_TYPE kMenu = -1;  // has no news of its own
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
  std::set<WARN_TYPE> news_;  // also for buttons that are still to come
};

/// All that somebody who has news says.
inline void showWarn(int board) { QZWarnMaskManager::sharedManager()->showWarn(board); }
