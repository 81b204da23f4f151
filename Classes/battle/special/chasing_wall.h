#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}
class BattleField;

/// A wall that follows the hero from the left. It kills enemies that it reaches. From the hero it takes a share of the
/// HP, then it falls back.
class ChasingWall {
 public:
  explicit ChasingWall(BattleField& field);
  ~ChasingWall();

  /// Call this once a frame. The wall stops at `end`.
  void advance(float seconds, float end);
  /// Returns the seconds until it reaches the hero's position.
  float getSecondsLeft() const;
  float getFront() const { return front_; }
  /// Call this when the hero has defeated an enemy. Otherwise the damage grows each time the wall reaches the hero.
  void heroHasWon() { catches_ = 0; }

 private:
  void takeFoes();
  void takeHero();

  BattleField& field_;
  float front_, shown_;  // the edge that does damage, and the one that is drawn
  float rumbles_ = 0;
  int catches_ = 0;
  Ref<engine::Node> picture_;
};
