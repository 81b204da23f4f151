/*
 * Collects the suits named by the worn gear, then lets each suit judge the whole set of worn
 * pieces and name its effect. A suit is reported only if both its record and that effect exist.
 */
#include "Classes/items/gear/suits.h"

#include <set>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/gear/equip_item.h"

namespace {

/// Indexed by the slot of a piece.
constexpr int kKinds[] = {SuitPiece::WEAPON,       SuitPiece::ARMOR,   SuitPiece::ACCESSORY,
                          SuitPiece::MAGIC_WEAPON, SuitPiece::FASHION, SuitPiece::WING};

}  // namespace

std::vector<SuitPiece> suitPieces(const std::vector<Ref<QZItem>>& worn) {
  std::vector<SuitPiece> pieces;
  for (const auto& item : worn) {
    const auto* equip = dynamic_cast<const QZEquipItem*>(item.get());
    // For anything but hero gear, -1 turns into the largest size_t, so the single comparison below
    // also rejects it, along with unknown slots.
    const auto place = static_cast<size_t>(equip ? equip->getEquipType() : -1);
    if (place < std::size(kKinds)) pieces.push_back({kKinds[place], equip->getDataID()});
  }
  return pieces;
}

std::vector<WornSuit> getSuitEffects(const std::vector<Ref<QZItem>>& worn) {
  // Several pieces can name the same suit; the set keeps it once, and in ascending order.
  std::set<int> ids;
  for (const auto& item : worn)
    if (const auto* equip = dynamic_cast<const QZEquipItem*>(item.get())) ids.insert(equip->getEquipData()->suit_id);
  const std::vector<SuitPiece> pieces = suitPieces(worn);
  const auto& data = gameData();
  std::vector<WornSuit> suits;
  for (const int id : ids) {
    const auto* suit = data.getData<QZRoleSuitData>(static_cast<unsigned>(id));
    const auto* effect =
        suit ? data.getData<QZSuitEffectData>(static_cast<unsigned>(suit->getSuitEffectId(pieces))) : nullptr;
    if (effect) suits.push_back({suit, effect});
  }
  return suits;
}
