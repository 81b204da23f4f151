#include "Classes/pictures/particles.h"

#include <map>
#include <string>

#include "Classes/lib/sheets.h"
#include "engine/figures/particle_system.h"

/// Keeps the first system of each file, so that no file is read during a fight.
ParticleSystem* particleByID(int id) {
  static auto& known = *new std::map<int, Ref<ParticleSystem>>;
  const auto [at, isNew] = known.try_emplace(id);
  const std::string file = "particles/" + std::to_string(id) + ".plist";
  if (isNew && isFileExist(file)) at->second = ParticleSystem::create(file);
  return at->second ? at->second->copy() : nullptr;
}
