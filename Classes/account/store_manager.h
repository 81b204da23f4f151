#pragma once
#include "Classes/app/feature.h"

inline constexpr std::string_view QZ_EVENT_PURCHASE_FINISHED = "PURCHASE_FINISHED";

/// Buys what the player pays for with points. So far that is a service at once; what lies in the shops comes later.
class QZStoreManager final : public Feature<QZStoreManager> {
 public:
  static const std::vector<Ask> kAsks;

  /// Services: each stands for one of the goods whose prices the server tells.
  enum PURCHASE_DIRECTLY_TYPE : int { REVIVE_IN_BATTLE = 6 };
  int getPurchaseDirectlyPriceByType(PURCHASE_DIRECTLY_TYPE type) const;
  /// False: the player has too few points. Else the end of the wait tells how it went.
  bool requestToPurchase(PURCHASE_DIRECTLY_TYPE type);

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  void purchased(const Json::Value& reply, Box<int>* price);
};
