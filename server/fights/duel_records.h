#pragma once
#include <array>
#include <memory>
#include <string_view>
#include <vector>

namespace server {

/// Duels that go on, and those whose end somebody hasn't heard of yet. Fights have a thread of their own, and the
/// server's actions, which ask for the end, have another.
class DuelRecords {
 public:
  enum Result { WON = 1, LOST, DRAWN };
  struct Duel;

  static std::shared_ptr<Duel> begin(std::array<int, 2> uids);  ///< the host's first
  // What the one in that seat says, and that he has hung up. False: he says too much.
  static bool heard(Duel& duel, int seat, std::string_view frame, double now, double latency = 0);
  static void gone(Duel& duel, int seat);

  /// How his duels have ended. He hears of each once.
  static std::vector<Result> takeNews(int uid);
};

}  // namespace server
