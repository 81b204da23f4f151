#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// How a path of karma looks, 1 to 8; 0 for who follows none, and whatever else the server says.
struct TaoismLook {
  const char* sign;      ///< a picture; "" for none
  Color ground, circle;  ///< what his figure stands before, and the circle under it
};
const TaoismLook& taoismLook(int path);

/// The sign of somebody's path, at his picture.
///   lay(*this, {{TaoismBadge::create(person->getTaoismType()), at(kTopRight, -10, -10)}});
class TaoismBadge : public Node {
 public:
  static TaoismBadge* create(int path) { return make<TaoismBadge>(path); }
  using Node::init;
  bool init(int path);
  void show(int path);
};
