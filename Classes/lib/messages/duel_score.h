#pragma once
#include <algorithm>

#include "Classes/lib/messages/duel_frames.h"

namespace duel {

/// The HP and the number of attacks of both sides in an online duel. Both games and the server calculate with the same
/// numbers, and so find the same winner.
class Score {
 public:
  struct Life {
    int64_t full = 0, left = 0, told = 0;
    int64_t lost = 0;  ///< the sum of all damage, including what was healed later
    bool isKnown() const { return full > 0; }
    bool hasFallen() const { return isKnown() && left <= 0; }
  };

  /// Stores a side's HP. The first value is its full HP. Healing only counts up to three times the full HP in all. In
  /// honest duels, skills heal 1.4 times the full HP at most.
  void tell(Side side, int32_t hp) {
    Life& life = lives_[side];
    if (!life.isKnown()) life.full = life.told = std::max(hp, 1);
    const int64_t now = life.told == 0 ? 0 : std::clamp<int64_t>(hp, 0, life.full);  // a fallen hero stays fallen
    life.lost += std::max<int64_t>(0, life.told - now);
    life.told = now;
    life.left = std::clamp<int64_t>(4 * life.full - life.lost, 0, now);
  }
  /// Counts an attack if the target is near enough to be hit.
  void strikes(Side side, float distance) {
    constexpr float kBeside = 150;
    blows_[side] += distance < kBeside;
  }
  /// Returns true if a side has taken almost no damage from this many attacks. In honest duels, it has lost eight
  /// percent or more by then.
  bool isUnhurt(Side side, int blows = 20) const {
    constexpr int kLittle = 50;  // the divisor of the full HP: 2 %
    return blows_[rivalOf(side)] >= blows && lives_[side].lost * kLittle < lives_[side].full;
  }
  const Life& of(Side side) const { return lives_[side]; }
  /// Returns the side with the larger share of its HP, or NOBODY for a draw.
  Side winner() const {
    const Life &host = lives_[HOST], &deputy = lives_[DEPUTY];
    const int64_t ahead = host.left * std::max<int64_t>(deputy.full, 1) - deputy.left * std::max<int64_t>(host.full, 1);
    return ahead > 0 ? HOST : ahead < 0 ? DEPUTY : NOBODY;
  }

 private:
  // Indexed by side
  Life lives_[4];
  int blows_[4] = {};
};

}  // namespace duel
