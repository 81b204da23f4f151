#pragma once
#include <json/value.h>

#include <climits>

#include "Classes/app/requests/feature.h"
#include "Classes/lib/event.h"

inline constexpr Event<> QZ_EVENT_PURCHASE_FINISHED{"PURCHASE_FINISHED"};

/// Sells services for points, which take effect at once. For shops see features/stores/.
class QZStoreManager final : public Feature<QZStoreManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// The services. Each one corresponds to an id in the server's list of prices.
  enum PURCHASE_DIRECTLY_TYPE : int {
    REFRESH_MYSTERY_STORE,
    REFRESH_HIRE_LIST,
    RESET_MAGIC,
    RESET_PET_ATTRIBUTES,
    RESET_PET_SKILLS,
    RESET_SKILLS,
    REVIVE_IN_BATTLE,
    RESET_QUICKSAND,
    OPEN_AURA_SLOT_1,
    OPEN_AURA_SLOT_2,
    OPEN_AURA_SLOT_3,
    FINISH_MISSION,
    SHOW_ITEM_IN_CHAT,
    SHOW_PET_IN_CHAT,
    SEND_CHAT_MESSAGE,
    REFRESH_PK_RIVALS,
    JUMP_FLOORS,
    DECOMPOSE,
    BREAK_LIMIT_1,
    BREAK_LIMIT_2,
    BREAK_LIMIT_3,
    BREAK_LIMIT_4,
    BREAK_LIMIT_5,
    BREAK_LIMIT_6,
    PROTECT_GUILD,
    FORCE_GUILD_WAR,
    DECLARE_GUILD_WAR,
    FINISH_GUILD_MISSION,
    OPEN_GUILD_WAREHOUSE,
    UNLOCK_ROLE,
    JUMP_FLOOR,
    JUMP_FLOOR_FOR_SPIRIT,
  };
  static constexpr int kNoPrice = INT_MAX;  ///< not sent by the server yet
  int getPurchaseDirectlyPriceByType(PURCHASE_DIRECTLY_TYPE type) const;
  int getPrchaseDirectlyOriginPriceByType(PURCHASE_DIRECTLY_TYPE type) const;  ///< the price before discounts
  /// The price of a service; without a discount both values are the same.
  struct Price {
    long long now = kNoPrice, usual = kNoPrice;
    bool isKnown() const { return now != kNoPrice; }
  };
  Price getPriceOf(PURCHASE_DIRECTLY_TYPE type, int times) const;
  std::string getPriceStringOfPurchaseDirectly(PURCHASE_DIRECTLY_TYPE type) const;
  /// Uses the last known number of points; the server decides.
  bool canPay(PURCHASE_DIRECTLY_TYPE type) const;
  /// Returns false if the player has too few points. Otherwise the end of the wait contains the result. Boards should
  /// call `pay` (pay.h), which asks the player first. `effect` is called when the server has taken the
  /// points, but before the game subtracts them. `saves` are the parts that `effect` changes, which are uploaded.
  bool requestToPurchase(PURCHASE_DIRECTLY_TYPE type, Callback<> effect = {}, int saves = 0);

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  struct Service;
  void addTo(Json::Value& body) override;
  void purchased(const Json::Value& reply, Service* service);
};
inline QZStoreManager& store() { return *QZStoreManager::sharedManager(); }
