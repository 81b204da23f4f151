#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

namespace engine {
class Label;
class ParticleSystem;
class ProgressBar;
class Sprite;
}  // namespace engine

/// The progress and remaining time of construction, above a building, with an animated star.
class QZGuildProgressBar final : public Node {
 public:
  static QZGuildProgressBar* create() { return make<QZGuildProgressBar>(); }
  bool init() override;

  void setPercentage(float percent);
  void setString(std::string_view words);

 private:
  Ref<ProgressBar> bar_;
  Ref<Sprite> star_;
  Ref<ParticleSystem> tail_;
  Ref<Label> words_;
};
