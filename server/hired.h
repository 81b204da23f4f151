#pragma once
#include "server/action.h"

namespace server {

/// Whom he has hired comes along into the level, if he wants it so and has been let in.
void sendHired(Visit& visit);
/// For a level with an answer of its own:
///   {"levelenter 700115", kLetIn, withHired<enterLane>}
template <void (*letIn)(Visit&)>
void withHired(Visit& visit) {
  letIn(visit);
  sendHired(visit);
}
/// The level is over, and he has gone.
void dismissHired(Visit& visit);

}  // namespace server
