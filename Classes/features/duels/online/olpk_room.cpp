/*
 * Keeps the players of a room by seat, with the host on seat 0 and the deputies behind. A seat is
 * free if its `uid` is `kNobody`, and searches have to respect that. Numbers from other devices
 * are brought into range when they are stored, so readers needn't check them. Changes for a player
 * who isn't in the room are ignored.
 */
#include "Classes/features/duels/online/olpk_room.h"

#include <algorithm>

#include "Classes/lib/role_ids.h"
#include "Classes/lib/texts.h"

using duel_lobby::kNobody;

namespace {

constexpr int kMax = 1'000'000'000;

// Replaces or limits what can't be valid: an unknown role becomes 1, and a level of 0 becomes 1.
QZOLPKRoomInfo::Player read(const duel_lobby::PlayerInRoom& info) {
  const auto& player = info.player;
  return {.uid = player.uid,
          .roleId = isRoleIDValid(player.roleId) ? player.roleId : 1,
          .level = std::clamp(player.level, 1, kMax),
          .power = std::clamp(player.point, 0, kMax),
          .latency = std::clamp(info.latency, 0, kMax),
          .name = qzForeignName(textOf(player.name))};
}

}  // namespace

const QZOLPKRoomInfo::Player* QZOLPKRoomInfo::getPlayerInfoBySeate(int seat) const {
  // A negative seat becomes a huge index and fails the same comparison as one that is too high.
  const auto at = static_cast<size_t>(seat);
  return at < seats_.size() && seats_[at].uid != kNobody ? &seats_[at] : nullptr;
}

const QZOLPKRoomInfo::Player* QZOLPKRoomInfo::getPlayerInfoByUID(int uid) const {
  // Searching for `kNobody` would find a free seat, so it is excluded.
  const auto* player = uid == kNobody ? seats_.end() : std::ranges::find(seats_, uid, &Player::uid);
  return player == seats_.end() ? nullptr : player;
}

QZOLPKRoomInfo::Player* QZOLPKRoomInfo::find(int uid) { return const_cast<Player*>(getPlayerInfoByUID(uid)); }

bool QZOLPKRoomInfo::areAllDeputiesGotPrepared() const {
  const auto isThere = [](const Player& one) { return one.uid != kNobody; };
  const auto* deputies = seats_.begin() + 1;
  // At least one deputy is required, since the second condition alone also holds if the host is
  // alone.
  return std::any_of(deputies, seats_.end(), isThere) &&
         std::all_of(deputies, seats_.end(), [&](const Player& one) { return !isThere(one) || one.isPrepared; });
}

bool QZOLPKRoomInfo::areAllInGame() const {
  // Seats 0 and 1 must be taken, or a single player would count as complete.
  return getHost() && getPlayerInfoBySeate(1) &&
         std::ranges::all_of(seats_, [](const Player& one) { return one.uid == kNobody || one.isInGame; });
}

void QZOLPKRoomInfo::enter(const PlayerInRoom& info) {
  if (info.player.uid <= 0) return;
  // A player who is already here keeps the seat and is updated, which prevents duplicates. Others
  // get the seat they ask for if it is free, otherwise the first free one; in a full room they are
  // dropped.
  Player* seat = find(info.player.uid);
  const auto wanted = static_cast<size_t>(info.seat);
  if (!seat && wanted < seats_.size() && seats_[wanted].uid == kNobody) seat = &seats_[wanted];
  if (!seat) seat = std::ranges::find(seats_, kNobody, &Player::uid);
  if (seat != seats_.end()) *seat = read(info);
}

// Frees the seat, then moves the new host to seat 0. If host 7 leaves and 9 on seat 1 takes over,
// 9 ends on seat 0 and seat 1 is free. The new host starts unprepared. If `newHost` isn't in the
// room, the seats stay as they are.
void QZOLPKRoomInfo::leave(int uid, int newHost) {
  if (Player* gone = find(uid)) *gone = {};
  Player* host = find(newHost);
  if (!host) return;
  host->isPrepared = host->isInGame = false;
  std::swap(*host, seats_[0]);
}

void QZOLPKRoomInfo::setPrepared(int uid, bool prepared) {
  if (Player* player = find(uid)) player->isPrepared = prepared;
}

void QZOLPKRoomInfo::setInGame(int uid, bool inGame) {
  if (Player* player = find(uid)) player->isInGame = inGame;
}

void QZOLPKRoomInfo::setLatency(int uid, int latency) {
  if (Player* player = find(uid)) player->latency = std::clamp(latency, 0, kMax);
}

void QZOLPKRoomInfo::leaveGame() {
  for (Player& player : seats_) player.isInGame = false;
}

void QZOLPKRoomInfo::resetAllPreparation() {
  for (Player& player : seats_) player.isPrepared = player.isInGame = false;
}
