#include "Classes/app/account_roles.h"

#include "Classes/app/registry.h"

namespace {

template <class Role>
Role& provided() {
  static Role nobody;
  Role* role = Provider<Role>::get();
  return role ? *role : nobody;
}

}  // namespace

SavedGame& savedGame() { return provided<SavedGame>(); }
Session& session() { return provided<Session>(); }
PlayerRecord& playerRecord() { return provided<PlayerRecord>(); }
