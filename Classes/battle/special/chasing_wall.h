#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}
class BattleField;

/// The wall that comes after the hero from the left. Whom it reaches it takes: foes for good, of him a part, and then
/// it starts from farther back.
class ChasingWall {
 public:
  explicit ChasingWall(BattleField& field);
  ~ChasingWall();

  /// Once a frame. It stops where the way ends.
  void advance(float seconds, float end);
  /// For how long he is safe where he stands.
  float getSecondsLeft() const;
  float getFront() const { return front_; }
  /// He has beaten a foe himself. Until then each time that it reaches him costs him more.
  void heroHasWon() { catches_ = 0; }

 private:
  void takeFoes();
  void takeHero();

  BattleField& field_;
  float front_, shown_;  // where it bites, and as the player sees it
  float rumbles_ = 0;
  int catches_ = 0;
  Ref<engine::Node> picture_;
};
