#pragma once
#include "Classes/account/login_manager.h"

/// Stands before each payment. What a guest buys would be lost with his phone: so he first binds his account to one of
/// the channel's platform. Nor does anybody pay whose sign-in there has expired.
class QZRechargeAlertController final : public Object,
                                        public QZGuestBindDelegate,
                                        public SharedManager<QZRechargeAlertController> {
 public:
  static QZRechargeAlertController* getInstance() { return sharedManager(); }
  void init() {}

  /// False: he reads what he has to do first.
  bool isPlayerKnown();

  void guestBindDone(const std::string& message) override;

 private:
  void bindGuest();
  void _observerPlatformLeave(Object*);
};
