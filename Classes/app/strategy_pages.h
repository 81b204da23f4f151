#pragma once
#include <string>
#include <string_view>

#include "Classes/lib/game.h"

inline constexpr std::string_view TAG_REQUEST_OPEN_STRATEGY = "REQUEST_OPEN_STRATEGY";

/// The guide's web pages, opened over the game.
class StrategyPages : public virtual Watchable {
 public:
  /// Types: 1 a hero, 2 a pet, 3 a level, 5 a building, 6 the hero in battle. An id of 0 means the type's
  /// first page, a role of 0 the player's own.
  std::string getGuideUrl(int type, int id, int roleId) const;
  void openStrategyWebView(int type, int id, int roleId = 0);
};
