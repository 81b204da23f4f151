/*
 * Turns a binary room message into a TeamRoom with a described hero per occupied seat, and answers
 * questions about seats and players. read takes the records in a fixed order: the room, its
 * players, then their looks, which are matched to the seats by rid. A seat without a desc counts
 * as empty in all the lookups below.
 */
#include "Classes/features/teams/team_room.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/role_ids.h"
#include "Classes/lib/texts.h"

namespace {

constexpr int kHighestLevel = 90;

// Returns null for an unknown hero, so that seat counts as empty. Other values are forced into
// range: level 0 becomes 1, level 120 becomes 90, and a negative power becomes 0.
Ref<QZRoleInfoDesc> describe(const team::Player& player) {
  if (!isRoleIDValid(static_cast<int>(player.hero))) return nullptr;
  Ref<QZRoleInfoDesc> desc(QZRoleInfoDesc::create());
  desc->setRID(static_cast<int>(player.rid));
  desc->setRoleID(static_cast<int>(player.hero));
  desc->setRoleLevel(std::clamp(static_cast<int>(player.level), 1, kHighestLevel));
  desc->setPower(std::max(0, static_cast<int>(player.power)));
  desc->setRoleName(qzForeignName(textOf(player.name)));
  return desc;
}

/// Adds the attributes of a piece of gear to the hero. Takes the highest values of a new piece: only the id is known,
/// and all devices must calculate the same strength.
void strengthen(QZRoleInfoDesc& desc, uint32_t piece) {
  const auto* record = gameData().findData<QZEquipData>(piece);
  if (!record) return;
  RolePropPlus& extra = desc.getExtraPropPlus();
  extra.hpBase += record->hp_max;
  extra.mpBase += record->mp_max;
  extra.str += record->str_max;
  extra.def += record->def_max;
}

// The three pieces add attributes and set the appearance, while the magic weapon is equipped as an
// item. An id of 0 means no magic weapon, and an item of another type is ignored.
void dress(QZRoleInfoDesc& desc, const team::Looks& looks) {
  for (const uint32_t piece : {looks.weapon, looks.suit, looks.wing}) strengthen(desc, piece);
  desc.setSuitID(static_cast<int>(looks.suit));
  desc.setWeaponID(static_cast<int>(looks.weapon));
  desc.setWingID(static_cast<int>(looks.wing));
  auto* magic =
      looks.magicWeapon ? dynamic_cast<QZEquipItem*>(createItemByID(static_cast<int>(looks.magicWeapon))) : nullptr;
  if (magic && magic->getEquipType() == QZEquipItem::MAGIC_WEAPON) desc.setEquipedItem(magic);
}

}  // namespace

TeamRoomEntry::TeamRoomEntry(const team::Room& room)
    : id(room.id), map(room.map), players(room.players), status(room.status), name(qzForeignName(textOf(room.name))) {}

// Returns nothing if a record can't be read or a seat doesn't exist, so callers never get a room
// that is only partly filled.
std::optional<TeamRoom> TeamRoom::read(std::string_view message) {
  const auto info = take<team::RoomInfo>(message);
  if (!info) return {};
  TeamRoom room;
  // Assigns only the base part; the seats are filled below.
  static_cast<TeamRoomEntry&>(room) = TeamRoomEntry(info->room);
  room.host = info->host;
  room.battle = info->battle;
  for (int i = 0; i < room.players; ++i) {
    const auto player = take<team::Player>(message);
    // The seat number comes from the message, so it has to be checked before it is used as an
    // index.
    if (!player || player->seat >= room.seats.size()) return {};
    room.seats[player->seat] = {describe(*player), player->state, static_cast<int>(player->latency)};
  }
  for (int i = 0; i < info->looks; ++i) {
    const auto looks = take<team::Looks>(message);
    if (!looks) return {};
    // Looks of a player without a seat are read but not used, since the next record follows them.
    // A seat found here has a desc, so dress can use it.
    if (const int seat = room.getSeatOf(looks->rid); seat >= 0)
      dress(*room.seats[static_cast<size_t>(seat)].desc, *looks);
  }
  return room;
}

// Returns null for an empty seat and for a number out of range. That includes the -1 of getSeatOf,
// so getPlayerInfoByRid needs no check of its own. The pointer is valid only as long as this room.
const TeamRoom::Player* TeamRoom::getPlayerInfoBySeatIndex(int seat) const {
  const bool isSeat = seat >= 0 && seat < team::kSeats;
  return isSeat && seats[static_cast<size_t>(seat)].desc ? &seats[static_cast<size_t>(seat)] : nullptr;
}

const TeamRoom::Player* TeamRoom::getPlayerInfoByRid(uint32_t rid) const {
  return getPlayerInfoBySeatIndex(getSeatOf(rid));
}

// Compares as int because describe stores the rid that way; a rid above the range of int is
// converted alike on both sides.
int TeamRoom::getSeatOf(uint32_t rid) const {
  const auto at = std::ranges::find_if(
      seats, [&](const Player& one) { return one.desc && one.desc->getRID() == static_cast<int>(rid); });
  return at == seats.end() ? -1 : static_cast<int>(at - seats.begin());
}

int TeamRoom::countPlayers() const {
  return static_cast<int>(std::ranges::count_if(seats, [](const Player& one) { return one.desc != nullptr; }));
}

// The index is the seat, so empty seats stay in the array as null.
std::array<Ref<QZRoleInfoDesc>, team::kSeats> TeamRoom::getHeroes() const {
  std::array<Ref<QZRoleInfoDesc>, team::kSeats> heroes;
  std::ranges::transform(seats, heroes.begin(), &Player::desc);
  return heroes;
}
