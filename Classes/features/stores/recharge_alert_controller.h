#pragma once
#include "Classes/account/login_manager.h"

/// Checks the account before each payment. A guest first has to create an account with the channel's platform, since
/// purchases would otherwise be lost with the phone. If the sign-in has expired, the player has to sign in again.
class QZRechargeAlertController final : public Object,
                                        public QZGuestBindDelegate,
                                        public SharedManager<QZRechargeAlertController> {
 public:
  static QZRechargeAlertController* getInstance() { return sharedManager(); }
  void init() {}

  /// Returns false if the player has to do something first; a message says what.
  bool isPlayerKnown();

  void guestBindDone(const std::string& message) override;

 private:
  void bindGuest();
  void _observerPlatformLeave(Object*);
};
