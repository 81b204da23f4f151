#pragma once
#include "server/action.h"

namespace server {

/// After a lost fight: offers a pack that helps with the next one. Does nothing if the player has bought it before.
void offerGiftPack(RequestContext& context);

/// Returns what a pack holds: souls, worth two won levels at the player's level.
Json::Value contentsOfPack(const RequestContext& context);

}  // namespace server
