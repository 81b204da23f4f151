#pragma once
#include <span>

#include "Classes/app/requests/feature.h"
#include "Classes/lib/event.h"

class Waiting;

/// The player has paid, and the server may know of it by now. What is `Kept` (kept.h) has expired; whoever shows such a
/// thing asks for it anew.
inline constexpr Event<> QZ_EVENT_MONTH_CARD_RECHARGE_END{"MONTH_CARD_RECHARGE_END"};

/// Sells points for money. The server gives an order its number, the player's carrier takes the payment, tells the
/// server, and tells us. How many points there are then only the server says.
class QZRechargeManager final : public Feature<QZRechargeManager> {
 public:
  static const std::vector<RequestType> kRequests;
  bool init() override;

  struct Product {
    int amount, points;  ///< for so many yuan
  };
  static constexpr int kMonthCard = 6;  ///< among these
  static std::span<const Product> getProducts();
  static std::string getProuductHumanReadableDescByIdx(int product);

  enum Begun {
    notNow,         ///< he has read why
    identifyFirst,  ///< he is being asked who he is, and what he looked at makes room
    begun           ///< nothing can be touched until the payment has ended
  };
  Begun requestToRecharge(int product);
  /// False, and he reads why, while his card is too new, or still on its way.
  bool canRenewalMontCard() const;

  bool requestRechargeBoardInfo();  ///< how his month card stands
  /// Asks unseen how many points he has.
  void refreshPoint() { look(false); }

  bool prophaseHandleAllError(const QZError* error) override;
  void errorHandledElsewhere(const QZError* error) override;

 private:
  struct Look;
  struct Order {
    std::string number;
    long since = 0;  // by the server's clock
  };

  bool ordered(const Json::Value& reply, Box<int>* product);
  void _handleBroltKestRechargeSuccessful(Object*);
  void _handleBroltKestRechargeFailed(Object*);
  void stopWaiting();
  void giveUp(float) { _handleBroltKestRechargeSuccessful(nullptr); }  // perhaps he has paid

  void followLastPayment(float);
  void lookForPoints();
  void look(bool isLast);
  void lookAgain(float) { look(true); }
  void pointsReceived(const Json::Value& reply, Look* look);

  void _requestMonthCardOrderIfSuccess(float);
  void _handleMonthCardOrderIfSuccessResponse(const Json::Value& reply);
  void pollAgain();
  void boardInfoReceived(const Json::Value& reply);

  Ref<Waiting> payment_;   // while one is under way
  std::string monthCard_;  // its order, while that is being paid
  Order unconfirmed_;      // a month card's
};

inline QZRechargeManager& recharge() { return *QZRechargeManager::sharedManager(); }
