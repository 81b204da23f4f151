#pragma once
#include <json/forwards.h>

namespace server {

/// Network faults for the messages that games send each other in a fight. Scripts set them:
///   server fights {"lag": 9, "lose": 0.05}   until the next such line; {} removes all faults
struct NetworkConditions {
  int lag = 0;         ///< delay of each message in frames
  double clump = 0;    ///< share of messages that hold up the connection for six frames
  double lose = 0;     ///< share of a duel's frames that get lost
  double doubled = 0;  ///< share of a duel's frames that arrive twice
  /// Players whose messages are ignored, or whose connection is closed. In duels 1 is the host, 2 the deputy. In teams
  /// these are the seats, from 1 on.
  int mute = 0, cut = 0;

  static void change(const Json::Value& wanted);
  static NetworkConditions getCurrent();
  bool isFine() const { return lag == 0 && clump + lose + doubled == 0; }
};

}  // namespace server
