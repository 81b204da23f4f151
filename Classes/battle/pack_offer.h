#pragma once
#include "engine/stage/node.h"

/// Shows a gift pack that the server offers after a lost fight, and that can be bought once. Returns null if there is
/// none.
engine::Node* createPackOffer();
