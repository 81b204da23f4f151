#pragma once
#include "engine/stage/node.h"

/// What the server offers after a lost fight: a gift pack that he can buy once. Null when there is none.
engine::Node* createPackOffer();
