#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/motion/action.h"
#include "engine/stage/node.h"

/// The settings of a flying picture and its trail.
struct QZStreakConfig {
  std::string imageFile, streakTexture;
  Point position;
  float rotation = 0;                   ///< of the image
  Ref<Action> action;                   ///< moves the image
  float imageDelay = 0, headDelay = 0;  ///< seconds before the image and the trail start to move
  float lifeTime = 0;                   ///< seconds until it is removed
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
