#pragma once
#include <json/value.h>

#include <climits>

#include "Classes/app/requests/feature.h"
#include "Classes/lib/event.h"

inline constexpr Event<> QZ_EVENT_PURCHASE_FINISHED{"PURCHASE_FINISHED"};

/// Buys services that the player pays for with points, and that happen at once. Shops: features/stores/.
class QZStoreManager final : public Feature<QZStoreManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Services: each stands for one of the goods whose prices the server tells.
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
  static constexpr int kNoPrice = INT_MAX;  ///< the server hasn't named any yet
  int getPurchaseDirectlyPriceByType(PURCHASE_DIRECTLY_TYPE type) const;
  int getPrchaseDirectlyOriginPriceByType(PURCHASE_DIRECTLY_TYPE type) const;  ///< when it is no bargain
  /// So much of a service; without a bargain both are the same.
  struct Price {
    long long now = kNoPrice, usual = kNoPrice;
    bool isKnown() const { return now != kNoPrice; }
  };
  Price getPriceOf(PURCHASE_DIRECTLY_TYPE type, int times) const;
  std::string getPriceStringOfPurchaseDirectly(PURCHASE_DIRECTLY_TYPE type) const;
  /// With what is known of his points; the server may know better.
  bool canPay(PURCHASE_DIRECTLY_TYPE type) const;
  /// False: the player has too few points. Else the end of the wait tells how it went. Boards call `pay` (pay.h), which
  /// asks him first. `effect` happens once it is paid; the parts that it changes are uploaded.
  bool requestToPurchase(PURCHASE_DIRECTLY_TYPE type, Callback<> effect = {}, int saves = 0);

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  struct Service;
  void addTo(Json::Value& body) override;
  void purchased(const Json::Value& reply, Service* service);
};
inline QZStoreManager& store() { return *QZStoreManager::sharedManager(); }
