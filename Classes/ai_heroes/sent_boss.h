#pragma once
#include <json/value.h>

#include "Classes/lib/game.h"

namespace engine {
class ActionManager;
class Scheduler;
}  // namespace engine
class QZRoleObj;

// Bosses 101 to 118: the hero of another player, whom the server has chosen for this level. Smaller numbers are
// stronger.

constexpr bool isSentBoss(int roleId) { return roleId >= 101 && roleId <= 118; }
/// Returns null if the server has sent none.
QZRoleObj* createSentBoss(int id, const Json::Value& described, Scheduler* scheduler, ActionManager* actionManager);

/// Creates one of several opponents that the player fights one after the other. It has more HP than the original, and
/// does less damage.
QZRoleObj* createRival(const Json::Value& described);
