#pragma once
#include <algorithm>

#include "Classes/lib/messages/duel_frames.h"

namespace duel {

/// What both sides have told of their HP, and how often they have struck. Both games and the server reckon with the
/// same numbers, and so name the same winner.
class Score {
 public:
  struct Life {
    int64_t full = 0, left = 0, told = 0;
    int64_t lost = 0;  ///< all wounds together, also those that have healed
    bool isKnown() const { return full > 0; }
    bool hasFallen() const { return isKnown() && left <= 0; }
  };

  /// The first that he tells is all that he has. Skills heal some of it (honest players up to two thirds), never more
  /// than that once.
  void tell(Side side, int32_t hp) {
    Life& life = lives_[side];
    if (!life.isKnown()) life.full = life.told = std::max(hp, 1);
    const int64_t now = life.told == 0 ? 0 : std::clamp<int64_t>(hp, 0, life.full);  // nobody rises again
    life.lost += std::max<int64_t>(0, life.told - now);
    life.told = now;
    life.left = std::clamp<int64_t>(2 * life.full - life.lost, 0, now);
  }
  /// So far he stands from whom he strikes at: only who is near should feel it.
  void strikes(Side side, float distance) {
    constexpr float kBeside = 150;
    blows_[side] += distance < kBeside;
  }
  /// Whatever strikes him, he loses next to nothing. After so many blows honest players have lost eight percent and
  /// more.
  bool isUnhurt(Side side, int blows = 20) const {
    constexpr int kLittle = 50;  // a fiftieth of what he has
    return blows_[rivalOf(side)] >= blows && lives_[side].lost * kLittle < lives_[side].full;
  }
  const Life& of(Side side) const { return lives_[side]; }
  /// Who has the larger share left. NOBODY: a draw.
  Side winner() const {
    const Life &host = lives_[HOST], &deputy = lives_[DEPUTY];
    const int64_t ahead = host.left * std::max<int64_t>(deputy.full, 1) - deputy.left * std::max<int64_t>(host.full, 1);
    return ahead > 0 ? HOST : ahead < 0 ? DEPUTY : NOBODY;
  }

 private:
  // By side
  Life lives_[4];
  int blows_[4] = {};
};

}  // namespace duel
