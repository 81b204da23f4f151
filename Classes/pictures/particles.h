#pragma once
#include "Classes/lib/game.h"

namespace engine {
class ParticleSystem;
}

/// Returns a new copy of the particle system "particles/ID.plist", or null if there is no such file. Each file is read
/// only once.
ParticleSystem* particleByID(int id);
