#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

namespace server {

/// Duels that go on, and those that haven't been counted yet. Fights have a thread of their own, and the server's
/// actions, which count them, have another.
class DuelRecords {
 public:
  enum Result { WON = 1, LOST, DRAWN };  ///< as games report them
  struct Duel;
  struct Ended {
    std::array<int, 2> uids;        ///< the host's first
    std::array<Result, 2> results;  ///< of each
  };

  static std::shared_ptr<Duel> begin(std::array<int, 2> uids, std::array<double, 2> savedHP = {});
  // Pass on to the duel's `Verdict` what a game has sent, and that its connection is closed.
  static bool heard(Duel& duel, int seat, std::string& frame, double now, double latency = 0);
  static void gone(Duel& duel, int seat);

  /// How his last one has ended, says his game.
  static void reported(int uid, Result result);
  /// Each once.
  static std::vector<Ended> takeEnded();
};

}  // namespace server
