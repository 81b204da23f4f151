/*
 * Keeps the state of the monthly card, the advertisements and the invitation code, and sends the
 * claims that belong to them. infoReceived fills everything from one reply, while
 * refreshMonthCardInfo updates only the card and also serves QZRechargeManager. The card can be
 * forgotten separately after a payment, so the code here has to cope with a missing monthCard_
 * even when the other data is loaded.
 */
#include "Classes/features/stores/welfare_manager.h"

#include "Classes/app/requests/day_of.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/lib/json.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_WELFARE_BOARD_INFO = "REQUEST_WELFARE_BOARD_INFO",
                           TAG_REQUEST_RECEIVE_MONTH_CARD_WELFARE = "REQUEST_RECEIVE_MONTH_CARD_WELFARE",
                           TAG_REQUEST_RECEIVE_REWARD_BY_INVITATION_CODE = "REQUEST_RECEIVE_REWARD_BY_INVITATION_CODE";
constexpr int kMonthCard = 41;  // the "type" of this claim

}  // namespace

const std::vector<RequestType> QZWelfareManager::kRequests = {
    {136, "welfareinfo", TAG_REQUEST_WELFARE_BOARD_INFO, ErrorTip, &QZWelfareManager::infoReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_RECEIVE_MONTH_CARD_WELFARE, Grants | ErrorTip,
     &QZWelfareManager::welfareReceived},
    {157, "receiveinvitereward", TAG_REQUEST_RECEIVE_REWARD_BY_INVITATION_CODE, ErrorTip,
     &QZWelfareManager::codeAccepted}};

// Prefers the text for this channel, and falls back to the general one if the advertisement has
// none.
std::string QZWelfareAdvertiseInfo::getIntroduction() const {
  constexpr int kChannel = 102;
  const auto own = data->channel_introductions.find(kChannel);
  return own == data->channel_introductions.end() ? data->introduction : own->second;
}

// Needs both conditions: forgetMonthCardInfo drops the card without touching kept_, and the next
// call then has to send a request although kept_ may still be fresh.
bool QZWelfareManager::requestWelfareBoardInfo(bool force) {
  const bool isKnown = monthCard_ && kept_.isFresh();
  return (force || !isKnown) && sendRequest(TAG_REQUEST_WELFARE_BOARD_INFO);
}

// A field that is missing from the reply keeps its value. If only "monthcardstate" arrives with 2,
// the card becomes ACTIVE, and the claim and the days left stay. A new card starts as NONE with
// today's points claimed, so nothing is offered by mistake.
void QZWelfareManager::refreshMonthCardInfo(const Json::Value& reply) {
  if (!monthCard_) monthCard_.emplace();
  QZMonthCardInfo& card = *monthCard_;
  card.setMonthCardState(getIntValueFromJson(reply["monthcardstate"], card.getMonthCardState()));
  card.setIsWelfareRecevied(getIntValueFromJson(reply["monthcardwelfarestate"], card.getIsWelfareRecevied()) != 0);
  card.setMonthCardLeftTime(getIntValueFromJson(reply["monthcardlefttime"], card.getMonthCardLeftTime()));
}

void QZWelfareManager::infoReceived(const Json::Value& reply) {
  refreshMonthCardInfo(reply);
  kept_.renew();
  const Json::Value& adverts = reply["advertise"];
  // Without this object, the method ends here and the old advertisements stay.
  if (!adverts.isObject()) return;
  adverts_.clear();
  for (const std::string& id : adverts.getMemberNames()) {
    const auto* data = gameData().getData<QZWelfareAdvertiseData>(getUIntValueFromJson(id, 0));
    if (!data) continue;  // for another version of the game
    const Json::Value& advert = adverts[id];
    // The item is null for an advertisement without an offer.
    adverts_.push_back({data, advert.isObject() ? createStoreItemFromJson(advert["storeitem"]) : nullptr});
  }
  const Json::Value& invitation = reply["olduserbackinfo"];
  if (!invitation.isObject()) return;
  // The current values serve as defaults, so a missing field changes nothing.
  mayThank_ = getIntValueFromJson(invitation["is_show_frame"], mayThank_) != 0;
  code_ = getIntValueFromJson(invitation["user_invitation_code"], code_);
}

// The day is sent along because welfareReceived reads it back to see whether the claim still
// belongs to the current day.
bool QZWelfareManager::requestReceiveMonthCardWelfare() {
  return sendRequest(TAG_REQUEST_RECEIVE_MONTH_CARD_WELFARE, {{"type", kMonthCard}, {"day", dayOfRequest()}});
}

/// RequestSender reads the points themselves, as for every transaction.
bool QZWelfareManager::welfareReceived(const Json::Value& reply, const Json::Value& asked) {
  if (!reply.isMember("point")) return false;
  // If the day ended between request and reply, the claim was for the day before, and today's
  // points must stay claimable. The card may also have been forgotten meanwhile.
  if (monthCard_ && !isDayOver(asked)) monthCard_->setIsWelfareRecevied(true);
  ui::showTip("领取成功！");
  return true;
}

bool QZWelfareManager::requestToReceiveRewardByInvitationCode(const std::string& code) {
  return sendRequest(TAG_REQUEST_RECEIVE_REWARD_BY_INVITATION_CODE, {{"user_invitation_code", code}});
}

// Lets the next requestWelfareBoardInfo load the invitation data again, even without force.
void QZWelfareManager::codeAccepted(const Json::Value&) {
  kept_.expire();
  ui::showTip("成功给对方发送奖励");
}
