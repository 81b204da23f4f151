#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// Returns a plate with a guild's level and name.
Node* createGuildPlate(int level, const std::string& name);
