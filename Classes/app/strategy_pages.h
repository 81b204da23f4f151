#pragma once
#include <string>
#include <string_view>

#include "Classes/lib/game.h"

inline constexpr std::string_view TAG_REQUEST_OPEN_STRATEGY = "REQUEST_OPEN_STRATEGY";

/// Web pages with hints, which open over the game.
class StrategyPages : public virtual Watchable {
 public:
  /// Returns a page's address. Types: 1 a hero, 2 a pet, 3 a level, 5 a building, 6 the hero in battle. If `id` is 0,
  /// returns the type's first page. If `roleId` is 0, the page is about the player's own hero. With type 6, the address
  /// only names a hero if `id` is 0.
  std::string getGuideUrl(int type, int id, int roleId) const;
  void openStrategyWebView(int type, int id, int roleId = 0);
};
