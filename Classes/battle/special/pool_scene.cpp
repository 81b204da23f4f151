#include "Classes/battle/game_scene.h"

namespace {

/// Thieves are there for a minute. Then they run off with what they still have, and it is won all the same.
struct PoolScene : QZGameScene {
  void timeIsUp() override {}
};

const Creator<QZGameScene> byDay(700120, fresh<PoolScene>), inTheEvening(700121, fresh<PoolScene>);

}  // namespace
