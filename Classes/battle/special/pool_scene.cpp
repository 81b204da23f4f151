#include "Classes/battle/game_scene.h"

namespace {

/// A level in which thieves appear for a minute. Then they escape with their loot, and the level is won all the same.
struct PoolScene : QZGameScene {
  void timeIsUp() override {}
};

const Creator<QZGameScene> byDay(700120, fresh<PoolScene>), inTheEvening(700121, fresh<PoolScene>);

}  // namespace
