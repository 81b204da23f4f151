/*
 * Keeps the looks of lands by name: constructing a Land completes its distant objects and stores
 * it, and landOf looks it up.
 */
#include "tools/contentpack/art/lands/land.h"

#include <stdexcept>

namespace art {

// Built on first use, so Land constants in other files can register before main in whatever order
// they are initialised.
static std::map<std::string, LandLook, std::less<>>& all() {
  static std::map<std::string, LandLook, std::less<>> lands;
  return lands;
}

Land::Land(LandLook look) {
  // A land's own distant object wins, then its near one, then that of sceneryOf; whichever is
  // chosen gets faded.
  for (const auto& [sign, far] : {std::pair('T', 't'), std::pair('h', 'p')}) {
    const auto own = look.things.find(far), near = look.things.find(sign);
    const Scenery& thing = own != look.things.end()    ? own->second
                           : near != look.things.end() ? near->second
                                                       : sceneryOf(sign);
    look.things[far] = thing.inTheDistance(look.air);
  }
  // Emplace keeps the first entry if a name is registered twice.
  all().emplace(look.name, look);
}

const LandLook& landOf(std::string_view name) {
  const auto at = all().find(name);
  if (at == all().end()) throw std::runtime_error("there is no land " + std::string(name));
  return at->second;
}

}  // namespace art
