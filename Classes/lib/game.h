#pragma once
#include "engine/core/box.h"
#include "engine/core/events.h"
#include "engine/core/handles.h"
#include "engine/core/make.h"

// The game uses the engine's classes without a prefix. Many of its own classes begin with QZ. All headers of the game
// may include this file: keep it small.
using namespace engine;
