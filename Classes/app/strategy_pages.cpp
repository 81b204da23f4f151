#include "Classes/app/strategy_pages.h"

#include "Classes/app/sound_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/shell/app.h"
#include "Classes/net/addresses.h"

std::string StrategyPages::getGuideUrl(int type, int id, int roleId) const {
  // Name of each type's id in the address, and whether the address has the hero, too.
  constexpr struct {
    int type;
    const char* id;
    bool role;
  } kPages[] = {{1, "roleid", false}, {2, "petid", true}, {3, "levelid", true}, {5, "bid", false}, {6, nullptr, false}};

  std::string url = getReleaseGuideUrl() + "?type=" + std::to_string(type);
  bool withRole = true;
  for (const auto& page : kPages) {
    if (page.type != type || id == 0) continue;
    if (page.id) url += std::string("&") + page.id + "=" + std::to_string(id);
    withRole = page.role;
  }
  if (roleId == 0) roleId = session().getCurrentRoleDataID();
  return withRole ? url + "&roleid=" + std::to_string(roleId) : url;
}

void StrategyPages::openStrategyWebView(int type, int id, int roleId) {
  qzOpenStrategyWebView(getGuideUrl(type, id, roleId), std::string(TAG_REQUEST_OPEN_STRATEGY));
  // Mutes the game until the page is closed.
  sounds().turnSfxOffSystemic();
  sounds().turnBgmOffSystemic();
}
