#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// The looks of a path of karma, 1 to 8. 0 is for players without a path, and for unknown values from the server.
struct TaoismLook {
  const char* sign;      ///< the name of a picture; "" for none
  Color ground, circle;  ///< behind the hero's figure, and the circle below it
};
const TaoismLook& taoismLook(int path);

/// The sign of a player's path of karma, next to their picture.
///   lay(*this, {{TaoismBadge::create(person->getTaoismType()), at(kTopRight, -10, -10)}});
class TaoismBadge : public Node {
 public:
  static TaoismBadge* create(int path) { return make<TaoismBadge>(path); }
  using Node::init;
  bool init(int path);
  void show(int path);
};
