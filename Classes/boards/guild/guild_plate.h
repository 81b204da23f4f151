/*
 * Declares the maker of the plate with a guild's level and name.
 */
#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

Node* createGuildPlate(int level, const std::string& name);
