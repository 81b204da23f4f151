#pragma once
#include <map>
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/lib/shared_manager.h"
#include "engine/stage/node.h"

/// Posted with a node that the player has touched: its red point goes.
inline constexpr std::string_view QZ_EVENT_WARN_CONTAINER_TOUCHED = "EVENT_WARN_CONTAINER_TOUCHED";

/// The badges, red points on buttons behind which something new waits. A button that opens further ones keeps its point
/// until none of these has one.
///
/// A screen says which of its buttons belong to a kind of news, and shows their points when there is some.
class QZWarnMaskManager : public Object, public SharedManager<QZWarnMaskManager> {
 public:
  using WARN_TYPE = int;  ///< the kind of news; screens choose the numbers

  /// `parent`: the button that opens what this one is in.
  void addContainer(WARN_TYPE type, Node* button, Node* parent = nullptr);
  void showWarn(WARN_TYPE type);
  /// For screens that leave.
  void cleanContainerMap();

 private:
  friend SharedManager<QZWarnMaskManager>;
  struct Warn {
    Weak<Node> button, parent, point;
  };
  using Warns = std::vector<Warn>;

  void init() {}
  static Warn& warnOf(Warns& warns, Node* button);
  static void show(Warn& warn);
  static void hide(Warns& warns, Node* button);
  void touched(Object* node);

  std::map<WARN_TYPE, Warns> warns_;
};
