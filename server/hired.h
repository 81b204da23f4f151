#pragma once
#include "server/action.h"

namespace server {

/// Whom he has hired comes along into the level, if he wants it so.
void sendHired(Visit& visit);
/// The level is over, and he has gone.
void dismissHired(Visit& visit);

}  // namespace server
