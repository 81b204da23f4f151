#include "tools/contentpack/art/lands/land.h"

#include <stdexcept>

namespace art {

static std::map<std::string, LandLook, std::less<>>& all() {
  static std::map<std::string, LandLook, std::less<>> lands;
  return lands;
}

Land::Land(LandLook look) {
  constexpr float kHaze = .5f;
  for (const auto& [sign, far] : {std::pair('T', 't'), std::pair('h', 'p')})
    if (const auto near = look.things.find(sign); near != look.things.end() && !look.things.contains(far))
      (look.things[far] = near->second).haze = kHaze;
  all().emplace(look.name, look);
}

const LandLook& landOf(std::string_view name) {
  const auto at = all().find(name);
  if (at == all().end()) throw std::runtime_error("there is no land " + std::string(name));
  return at->second;
}

}  // namespace art
