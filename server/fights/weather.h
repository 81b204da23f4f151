#pragma once
#include <json/forwards.h>

namespace server {

/// What happens to the frames of a duel on their way from game to game: nothing, unless a script wants something else.
///   server fights {"lag": 9, "lose": 0.05}   until the next such line; {} is well
struct Weather {
  int lag = 0;                              ///< frames that each is under way
  double clump = 0, lose = 0, doubled = 0;  ///< shares of them that hold up those behind them, vanish, come twice
  int mute = 0, cut = 0;  ///< 1 the host, 2 the deputy: nothing that he says arrives; he is hung up on

  static void change(const Json::Value& wanted);
  static Weather today();
  bool isFine() const { return lag == 0 && clump + lose + doubled == 0; }
};

}  // namespace server
