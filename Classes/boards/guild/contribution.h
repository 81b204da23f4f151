#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

namespace engine {
class Label;
}

/// A label with the player's guild contribution. It updates itself.
class GuildContribution final : public Node {
 public:
  static GuildContribution* create() { return make<GuildContribution>(); }
  bool init() override;
  void onEnter() override;
  void update(float) override;

 private:
  Ref<Label> number_;
  int shown_ = -1;
};
