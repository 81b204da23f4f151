#pragma once
#include <array>
#include <string>

#include "Classes/heroes/role_info_desc.h"
#include "Classes/lib/messages/team.h"

/// A room of the lobby's list.
struct TeamRoomEntry {
  uint32_t id = 0, map = 0;
  int players = 0;
  int status = team::Room::OPEN;
  std::string name;  ///< its host's

  explicit TeamRoomEntry(const team::Room& room);
  TeamRoomEntry() = default;
};

/// The room that the player is in.
struct TeamRoom : TeamRoomEntry {
  struct Player {
    Ref<QZRoleInfoDesc> desc;  ///< null: nobody sits there
    int state = team::Player::UNREADY;
    int latency = 0;  ///< milliseconds
  };

  /// Nothing when the message is too short, or names seats that there aren't.
  static std::optional<TeamRoom> read(std::string_view message);

  /// Null where nobody sits.
  const Player* getPlayerInfoBySeatIndex(int seat) const;
  const Player* getPlayerInfoByRid(uint32_t rid) const;
  int getSeatOf(uint32_t rid) const;  ///< -1: he isn't here
  bool isPlayerTheHost(uint32_t rid) const { return rid == host; }
  int countPlayers() const;
  std::array<Ref<QZRoleInfoDesc>, team::kSeats> getHeroes() const;  ///< by seat

  uint32_t host = 0, battle = 0;
  std::array<Player, team::kSeats> seats;
};
