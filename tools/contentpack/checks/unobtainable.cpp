// Finds items that players can't get.
#include "Classes/lib/item_ids.h"
#include "tools/contentpack/checks/checks.h"
#include "tools/contentpack/checks/supply.h"

namespace contentpack {
namespace {

constexpr int kGuildProsperity = 503064;

/// Items that need no origin: currencies, items that take effect at once, gift packs, and the core that every player
/// has.
const std::set<int> kUncounted{ID_REWARD_SPIRIT_,
                               ID_REWARD_EXP_,
                               ID_REWARD_AURA_,
                               ID_POINT_,
                               ID_EXPLOITS_,
                               ID_GUILD_CONTRIBUTION_,
                               ID_GHOST_COIN_,
                               ID_HP_INCREASE_ITEM_,
                               ID_MP_INCREASE_ITEM_,
                               ID_GIFT_PACK_,
                               ID_DEFAULT_ARTIFACT_CORE_,
                               kGuildProsperity};

}  // namespace

void checkObtainable(const Tables& tables, const Supply& supply, Problems& problems) {
  tables.forEachThing([&](const std::string& table, const std::string& name, unsigned id) {
    if (!supply.has(id) && !kUncounted.contains(static_cast<int>(id)))
      problems.push_back(tables.problem(
          table, name, "nobody gives it: no foe, level or recipe, and no shop or prize of item_illustrated"));
  });
}

}  // namespace contentpack
