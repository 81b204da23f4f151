#pragma once
#include "server/action.h"

namespace server {

/// After a lost fight: a pack that helps with the next one, until he has bought it.
void offerGiftPack(Visit& visit);

}  // namespace server
