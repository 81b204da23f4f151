#include "tools/contentpack/art/creatures/kinds.h"

namespace art {

const std::vector<Creature>& creatures() {
  static const std::vector<Creature> all{frog(), wolf(), archer(), flyingArrow()};
  return all;
}

}  // namespace art
