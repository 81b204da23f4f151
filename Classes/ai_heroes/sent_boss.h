#pragma once
#include <json/value.h>

#include "Classes/lib/game.h"

namespace engine {
class ActionManager;
class Scheduler;
}  // namespace engine
class QZRoleObj;

// Bosses 101 to 118: another player whom the server sends into a level. The smaller the number, the stronger he is.

constexpr bool isSentBoss(int roleId) { return roleId >= 101 && roleId <= 118; }
/// Null when the server has sent nobody.
QZRoleObj* createSentBoss(int id, const Json::Value& described, Scheduler* scheduler, ActionManager* actionManager);

/// One of those who wait for the player one after another: harder to beat than his owner, and he strikes softly.
QZRoleObj* createRival(const Json::Value& described);
