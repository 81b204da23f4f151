#pragma once
#include "Classes/lib/game.h"

namespace engine {
class ParticleSystem;
}

/// "particles/7.plist", for whoever has sparks of his own; null when there is no such file. Each file is read once.
ParticleSystem* particleByID(int id);
