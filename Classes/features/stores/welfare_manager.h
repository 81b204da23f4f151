#pragma once
#include <optional>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/items/stores/store_item.h"
#include "Classes/lib/property.h"

class QZWelfareAdvertiseData;

/// The monthly card, which gives points each day.
class QZMonthCardInfo final {
 public:
  enum State : int { NONE = 1, ACTIVE = 2, RENEWABLE = 3 };

  QZ_PROPERTY(int, getMonthCardState, setMonthCardState, NONE);
  QZ_PROPERTY(bool, getIsWelfareRecevied, setIsWelfareRecevied, true);  ///< today's points were claimed
  QZ_PROPERTY(int, getMonthCardLeftTime, setMonthCardLeftTime);         ///< in days
};

/// An advertisement, and its offer if it has one.
struct QZWelfareAdvertiseInfo {
  std::string getIntroduction() const;

  Ref<const QZWelfareAdvertiseData> data;
  Ref<QZStoreItem> goods;
};

/// Offers for all players: the points of the monthly card, advertisements, and the code of a player who has recommended
/// the game.
class QZWelfareManager final : public Feature<QZWelfareManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Returns false if everything is already loaded.
  bool requestWelfareBoardInfo(bool force);
  bool requestReceiveMonthCardWelfare();
  bool requestToReceiveRewardByInvitationCode(const std::string& code);

  /// Returns null until it is loaded.
  const QZMonthCardInfo* getMonthCardInfo() const { return monthCard_ ? &*monthCard_ : nullptr; }
  void refreshMonthCardInfo(const Json::Value& reply);
  void forgetMonthCardInfo() { monthCard_.reset(); }

  const std::vector<QZWelfareAdvertiseInfo>& getWelfareAdvertiseList() const { return adverts_; }
  bool getIsShowFrame() const { return mayThank_; }  ///< whether the player may enter another player's code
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
