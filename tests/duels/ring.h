#pragma once
#include "Classes/ai_heroes/copies.h"
#include "Classes/battle/duels/duel.h"
#include "Classes/features/duels/duel_setup.h"
#include "server/people.h"
#include "tests/game_tables.h"
#include "tests/world/fight.h"

/// An arena without a screen, with heroes from the stand-in server.
struct Ring {
  const GameTables tables;

  static constexpr float kFrame = 1.f / 30;

  Ring() { field.setGameLayer(QZGameLayer::createFlat(800)); }
  ~Ring() {
    field.clear();
    endFrame();
  }

  /// Returns the server's description of a player; number 0 is the strongest.
  static Json::Value person(int number) {
    return server::profileValue(server::people()[static_cast<Json::ArrayIndex>(number)], "rival");
  }
  /// Puts the hero on the map, left or right of its centre. Returns null if the description is invalid.
  Ref<QZRoleObj> enter(const Json::Value& who, bool right) {
    const Ref<QZRoleObj> copy =
        createDuelist(Rival::read(who).desc, field.getFightScheduler(), field.getFightActionManager());
    if (!copy) return copy;
    right ? field.placeEnemy(copy, {480, 8}) : field.placeFriend(copy, {320, 8});
    copy->setLimitationRegion({160, 0, 480, 460});
    return copy;
  }

  AnyFight field;
};
