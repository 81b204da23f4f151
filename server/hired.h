#pragma once
#include "server/action.h"

namespace server {

/// Notes in the level's entry (entries.h) whether the hired hero comes along, and adds it to the reply. Does nothing if
/// the player hasn't been let in.
void sendHired(RequestContext& context);
/// For a level with an answer of its own:
///   {"levelenter 700115", kLetIn, withHired<enterLane>}
template <void (*letIn)(RequestContext&)>
void withHired(RequestContext& context) {
  letIn(context);
  sendHired(context);
}
/// Ends the hire if the hero with that "rid" is still the hired one. `rid` is 0 for a level without a hired hero.
void dismissHired(const RequestContext& context, int rid);

}  // namespace server
