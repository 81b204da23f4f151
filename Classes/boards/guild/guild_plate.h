#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// A guild's level and name, side by side.
Node* createGuildPlate(int level, const std::string& name);
