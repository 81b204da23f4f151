#pragma once
#include <json/forwards.h>

namespace server {

/// What happens to a fight's messages on their way from game to game: nothing, unless a script wants something else.
///   server fights {"lag": 9, "lose": 0.05}   until the next such line; {} is well
struct NetworkConditions {
  int lag = 0;                              ///< frames that each is under way
  double clump = 0, lose = 0, doubled = 0;  ///< shares of them that hold up those behind them, vanish, come twice
  /// 1 a duel's host, 2 the deputy; in a team 1 to 4 by the seats. Nothing that he says arrives; he is hung up on.
  int mute = 0, cut = 0;

  static void change(const Json::Value& wanted);
  static NetworkConditions getCurrent();
  bool isFine() const { return lag == 0 && clump + lose + doubled == 0; }
};

}  // namespace server
