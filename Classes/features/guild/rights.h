#pragma once
#include <json/value.h>

#include <map>

/// An action that needs a right, either in a part of the guild's business or towards another member.
struct GuildRight {
  enum Scope : int { AFFAIRS = 5, APPLICANTS = 6, WAR = 9, ISLANDS = 10, MEMBERS = 0 };
  int bit = 0;  ///< bit in the permissions of a rank; 0: no right is needed
  Scope scope = AFFAIRS;
};

namespace guild_rights {

using enum GuildRight::Scope;
inline constexpr GuildRight LET_IN{2, APPLICANTS}, REFUSE{4, APPLICANTS}, KICK_OUT{8, MEMBERS}, PROMOTE{16, MEMBERS},
    DEMOTE{32, MEMBERS}, SEE_APPLICANTS{64, AFFAIRS}, EXTERNAL_ANNOUNCEMENT{128, AFFAIRS},
    INTERNAL_ANNOUNCEMENT{256, AFFAIRS}, CONSTRUCT{512, AFFAIRS}, UPGRADE{1024, AFFAIRS}, DEPLOY{2048, WAR},
    MORE_BLESSINGS{4096, AFFAIRS}, MORE_PURCHASES{8192, AFFAIRS}, MORE_DUNGEONS{16384, AFFAIRS},
    JOIN_SNATCH_WAR{32768, ISLANDS}, CHANGE_LINEUP{65536, ISLANDS}, APPLY_SETTING{131072, AFFAIRS},
    RENAME{262144, AFFAIRS};

}  // namespace guild_rights

/// The rights of each rank, as sent by the server.
class GuildRights {
 public:
  /// Reads the permission bits of each rank, by scope or other rank: {"1": {"5": 449, …}, …}
  void read(const Json::Value& table);
  bool has(int position, GuildRight right) const { return getPermission(position, right.scope) & right.bit; }
  bool has(int position, GuildRight right, int otherPosition) const {
    return getPermission(position, otherPosition) & right.bit;
  }
  /// Returns all bits of a rank for another rank or a scope.
  int getPermission(int position, int target) const;

 private:
  using Table = std::map<int, std::map<int, int>>;
  static const Table& usual();
  Table table_ = usual();
};
