#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/motion/action.h"
#include "engine/stage/node.h"

/// The settings of a flying thing: how it flies, and the trail that it leaves.
struct QZStreakConfig {
  std::string imageFile, streakTexture;
  Point position;
  float rotation = 0;                   ///< of the image
  Ref<Action> action;                   ///< the flight
  float imageDelay = 0, headDelay = 0;  ///< before the image, and its trail, take off
  float lifeTime = 0;                   ///< seconds until it leaves
};

class QZStreakEffectSprite : public Node {
 public:
  static QZStreakEffectSprite* create(const QZStreakConfig& config) { return make<QZStreakEffectSprite>(config); }
  using Node::init;
  bool init(const QZStreakConfig& config);
  void update(float seconds) override;

 private:
  Ref<Node> head_, trail_;
};
