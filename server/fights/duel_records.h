#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

namespace server {

/// The duels that are on, and those whose results haven't been counted yet. The functions can be called from any
/// thread: fights have one, and the server's actions, which count the results, have another.
class DuelRecords {
 public:
  enum Result { WON = 1, LOST, DRAWN };  ///< as games report them
  struct Duel;
  struct Ended {
    std::array<int, 2> uids;        ///< the host's first
    std::array<Result, 2> results;  ///< in the order of `uids`
  };

  static std::shared_ptr<Duel> begin(std::array<int, 2> uids, std::array<double, 2> savedHP = {});
  // These two inform the duel's `Verdict`: a game has sent a frame, or its connection has ended.
  static bool heard(Duel& duel, int seat, std::string& frame, double now, double latency = 0);
  static void gone(Duel& duel, int seat);

  /// Stores the result that a client reports for its last duel.
  static void reported(int uid, Result result);
  /// Returns the duels that have ended since the last call.
  static std::vector<Ended> takeEnded();
};

}  // namespace server
