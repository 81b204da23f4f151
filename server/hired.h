#pragma once
#include "server/action.h"

namespace server {

/// If the reply lets the player into a level: stores in the level's entry (entries.h) whether the hired hero comes
/// along, and adds this hero to the reply.
void sendHired(RequestContext& context);
/// Calls `letIn`, then sendHired. For levels with a handler of their own:
///   {"levelenter 700115", kLetIn, withHired<enterLane>}
template <void (*letIn)(RequestContext&)>
void withHired(RequestContext& context) {
  letIn(context);
  sendHired(context);
}
/// Ends the hire of the hero with this id, if it is still hired. `rid` is 0 after a level without a hired hero.
void dismissHired(const RequestContext& context, int rid);

}  // namespace server
