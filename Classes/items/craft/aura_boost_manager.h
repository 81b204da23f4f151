#pragma once
#include <string>

#include "Classes/items/gear/equip_item.h"
#include "Classes/paying/store_manager.h"
namespace engine {
class Node;
}

/// A ball in a piece of equipment, or where one could be.
struct AuraHole {
  Ref<QZEquipItem> piece;
  size_t index = 0;
  bool operator==(const AuraHole&) const = default;

  QZEquipItem::AuraBallInfo& get() const { return piece->getAuraSlots()[index]; }
  int getBall() const { return get().isFilled() ? get().getSlotState() : 0; }
};

/// Puts aura balls into equipment, and raises them there. What a test answers keeps the player from it; null when
/// nothing does. What does it answers that, too, and does nothing then; empty when it is done, or the server is asked.
class QZAuraBoostManager final : public Feature<QZAuraBoostManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Not known where it can't be bought: the first one is never for sale.
  static QZStoreManager::Price getSlotPrice(const AuraHole& hole);
  /// Asks him whether he pays for it.
  static std::string openAuraSlotOnEquip(Node& board, const AuraHole& hole);

  static const char* auraBoostInlayTest(const AuraHole& hole, int ball);
  static std::string inlayAuraBall(const AuraHole& hole, QZItem* ball);
  static std::string unloadAuraBall(const AuraHole& hole);

  static const char* auraBoostUpgradeTestByIndex(const AuraHole& hole);
  static std::string upgradeAuraBall(const AuraHole& hole);

  /// Each time, the ball's highest level rises by one.
  static const char* auraBoostLimitBreakTestByIndex(const AuraHole& hole);
  std::string limitBreakAuraBall(Node& board, const AuraHole& hole, Callback<> done);
  static QZStoreManager::Price getLimitBreakPointNeeded(int times, int ball);

 private:
  bool limitBroken(const Json::Value& reply, const Json::Value& asked);
};
