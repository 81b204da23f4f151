#pragma once
#include <optional>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/items/stores/store_item.h"
#include "Classes/lib/property.h"

class QZWelfareAdvertiseData;

/// The month card: who has bought one gets points each day.
class QZMonthCardInfo final {
 public:
  enum State : int { NONE = 1, ACTIVE = 2, RENEWABLE = 3 };

  QZ_PROPERTY(int, getMonthCardState, setMonthCardState, NONE);
  QZ_PROPERTY(bool, getIsWelfareRecevied, setIsWelfareRecevied, true);  ///< today's
  QZ_PROPERTY(int, getMonthCardLeftTime, setMonthCardLeftTime);         ///< days
};

/// An advert, and what it sells, if anything.
struct QZWelfareAdvertiseInfo {
  std::string getIntroduction() const;

  Ref<const QZWelfareAdvertiseData> data;
  Ref<QZStoreItem> goods;
};

/// What there is for everybody: the month card's points, adverts, and a code with which one thanks whoever has brought
/// one here.
class QZWelfareManager final : public Feature<QZWelfareManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// False when all is known, and nothing was asked.
  bool requestWelfareBoardInfo(bool force);
  bool requestReceiveMonthCardWelfare();
  bool requestToReceiveRewardByInvitationCode(const std::string& code);

  /// Null as long as nobody has told.
  const QZMonthCardInfo* getMonthCardInfo() const { return monthCard_ ? &*monthCard_ : nullptr; }
  void refreshMonthCardInfo(const Json::Value& reply);
  void forgetMonthCardInfo() { monthCard_.reset(); }

  const std::vector<QZWelfareAdvertiseInfo>& getWelfareAdvertiseList() const { return adverts_; }
  bool getIsShowFrame() const { return mayThank_; }  ///< he may enter somebody's code
  int getUserInvitationCode() const { return code_; }

 private:
  void infoReceived(const Json::Value& reply);
  bool welfareReceived(const Json::Value& reply, const Json::Value& asked);
  void codeAccepted(const Json::Value& reply);

  std::optional<QZMonthCardInfo> monthCard_;
  std::vector<QZWelfareAdvertiseInfo> adverts_;
  Kept kept_;
  bool mayThank_ = false;
  int code_ = -1;
};

inline QZWelfareManager& welfare() { return *QZWelfareManager::sharedManager(); }
