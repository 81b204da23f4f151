#pragma once
#include "engine/core/box.h"
#include "engine/core/events.h"
#include "engine/core/handles.h"
#include "engine/core/make.h"

// The game names the engine's classes without a prefix; its own carry QZ. Every header of the game
// may begin with this one: it is small and stays so.
using namespace engine;
