#pragma once
#include "Classes/ai_heroes/copies.h"
#include "Classes/battle/duels/duel.h"
#include "Classes/features/duels/duel_setup.h"
#include "server/people.h"
#include "tests/game_tables.h"
#include "tests/world/fight.h"

/// An arena without a screen, and those of the server's people who shall fight on it.
struct Ring {
  const GameTables tables;

  static constexpr float kFrame = 1.f / 30;

  Ring() { field.setGameLayer(QZGameLayer::createFlat(800)); }
  ~Ring() {
    field.clear();
    endFrame();
  }

  /// As the server describes him: the first is the strongest.
  static Json::Value person(int number) {
    return server::profileValue(server::people()[static_cast<Json::ArrayIndex>(number)], "rival");
  }
  /// On the map, to the left or the right of its middle; null for nobody.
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
