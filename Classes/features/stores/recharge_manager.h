#pragma once
#include <span>

#include "Classes/app/requests/feature.h"
#include "Classes/lib/event.h"

class Waiting;

/// The player has paid, and the server may know it by now. All cached data in `Kept` (kept.h) is invalid; boards that
/// show it should request it again.
inline constexpr Event<> QZ_EVENT_MONTH_CARD_RECHARGE_END{"MONTH_CARD_RECHARGE_END"};

/// Sells points for money. The server creates an order, the payment service takes the payment, and informs the server
/// and the game. Only the server knows the resulting number of points.
class QZRechargeManager final : public Feature<QZRechargeManager> {
 public:
  static const std::vector<RequestType> kRequests;
  bool init() override;

  struct Product {
    int amount, points;  ///< amount: price in yuan
  };
  static constexpr int kMonthCard = 6;  ///< index of the monthly card among the offers
  static std::span<const Product> getProducts();
  static std::string getProuductHumanReadableDescByIdx(int product);

  enum Begun {
    notNow,         ///< the player was told why
    identifyFirst,  ///< the player has to sign in first, and the board closes
    begun           ///< a waiting indicator blocks the screen until the payment has ended
  };
  Begun requestToRecharge(int product);
  /// Returns false and tells the player if the card can't be renewed yet, or its payment isn't confirmed.
  bool canRenewalMontCard() const;

  bool requestRechargeBoardInfo();  ///< requests the state of the monthly card
  /// Requests the number of points in the background.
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
  void giveUp(float) { _handleBroltKestRechargeSuccessful(nullptr); }  // the player may have paid all the same

  void followLastPayment(float);
  void lookForPoints();
  void look(bool isLast);
  void lookAgain(float) { look(true); }
  void pointsReceived(const Json::Value& reply, Look* look);

  void _requestMonthCardOrderIfSuccess(float);
  void _handleMonthCardOrderIfSuccessResponse(const Json::Value& reply);
  void pollAgain();
  void boardInfoReceived(const Json::Value& reply);

  Ref<Waiting> payment_;   // during a payment
  std::string monthCard_;  // order of a monthly card, during its payment
  Order unconfirmed_;      // order of a monthly card that the server hasn't confirmed yet
};

inline QZRechargeManager& recharge() { return *QZRechargeManager::sharedManager(); }
