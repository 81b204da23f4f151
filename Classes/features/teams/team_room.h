#pragma once
#include <array>
#include <string>

#include "Classes/heroes/role_info_desc.h"
#include "Classes/lib/messages/team.h"

/// A room in the lobby's list.
struct TeamRoomEntry {
  uint32_t id = 0, map = 0;
  int players = 0;
  int status = team::Room::OPEN;
  std::string name;  ///< name of its host

  explicit TeamRoomEntry(const team::Room& room);
  TeamRoomEntry() = default;
};

/// The player's room.
struct TeamRoom : TeamRoomEntry {
  struct Player {
    Ref<QZRoleInfoDesc> desc;  ///< null: empty seat
    int state = team::Player::UNREADY;
    int latency = 0;  ///< in milliseconds
  };

  /// Returns `nullopt` if the message is too short or contains invalid seats.
  static std::optional<TeamRoom> read(std::string_view message);

  /// Returns null for an empty seat.
  const Player* getPlayerInfoBySeatIndex(int seat) const;
  const Player* getPlayerInfoByRid(uint32_t rid) const;
  int getSeatOf(uint32_t rid) const;  ///< -1: not in this room
  bool isPlayerTheHost(uint32_t rid) const { return rid == host; }
  int countPlayers() const;
  std::array<Ref<QZRoleInfoDesc>, team::kSeats> getHeroes() const;  ///< by seat

  uint32_t host = 0, battle = 0;
  std::array<Player, team::kSeats> seats;
};
