#pragma once
#include <string>

#include "Classes/items/gear/equip_item.h"
#include "Classes/paying/store_manager.h"
namespace engine {
class Node;
}

/// A hole for an aura ball in a piece of gear, with or without a ball.
struct AuraHole {
  Ref<QZEquipItem> piece;
  size_t index = 0;
  bool operator==(const AuraHole&) const = default;

  QZEquipItem::AuraBallInfo& get() const { return piece->getAuraSlots()[index]; }
  int getBall() const { return get().isFilled() ? get().getSlotState() : 0; }
};

/// Inserts aura balls into gear, and upgrades them. The functions with `Test` in their name return null if the player
/// can do something, otherwise the reason why not. The functions that do it return an empty text, or the reason.
class QZAuraBoostManager final : public Feature<QZAuraBoostManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Returns an unknown price for holes that aren't for sale, such as the first one.
  static QZStoreManager::Price getSlotPrice(const AuraHole& hole);
  /// Asks the player to pay for the hole.
  static std::string openAuraSlotOnEquip(Node& board, const AuraHole& hole);

  static const char* auraBoostInlayTest(const AuraHole& hole, int ball);
  static std::string inlayAuraBall(const AuraHole& hole, QZItem* ball);
  static std::string unloadAuraBall(const AuraHole& hole);

  static const char* auraBoostUpgradeTestByIndex(const AuraHole& hole);
  static std::string upgradeAuraBall(const AuraHole& hole);

  /// Breaking the limit raises the ball's maximum level by one.
  static const char* auraBoostLimitBreakTestByIndex(const AuraHole& hole);
  std::string limitBreakAuraBall(Node& board, const AuraHole& hole, Callback<> done);
  static QZStoreManager::Price getLimitBreakPointNeeded(int times, int ball);

 private:
  bool limitBroken(const Json::Value& reply, const Json::Value& asked);
};
