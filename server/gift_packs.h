#pragma once
#include "server/action.h"

namespace server {

/// After a lost fight: a pack that helps with the next one, until he has bought it.
void offerGiftPack(RequestContext& context);

/// Returns what a pack holds: souls, worth two won levels at the level of whoever asks.
Json::Value contentsOfPack(const RequestContext& context);

}  // namespace server
