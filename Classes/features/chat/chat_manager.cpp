/*
 * Polls the server for chat messages while something watches the chat, keeps them in three limited
 * logs, and sends the player's own. A request leads to a reply or an error, and both plan the next
 * poll through pollLater(), so the chain lasts as long as there are watchers. Replies to polls for
 * logs and to sent messages both pass through addLogs(), which drops known messages and moves
 * `lastTime_` forward; addTo() puts that time into the next request. Events tell the views what
 * has changed.
 */
#include "Classes/features/chat/chat_manager.h"

#include <algorithm>

#include "Classes/account/role_data.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/prices.h"
#include "engine/stage/director.h"

namespace {

constexpr std::string_view TAG_RECEIVE = "REQUEST_CHAT_RECIEVE", TAG_PREVIEW = "REQUEST_CHAT_PREVIEW",
                           TAG_SEND = "REQUEST_CHAT_SEND", TAG_SEND_PAID = "REQUEST_CHAT_SEND_PAID",
                           TAG_BULLETIN = "REQUEST_RECEIVE_BULLETIN";

// Free and paid messages share this action, but have separate tags because only the paid ones
// spend something.
constexpr ACTION kSend{32, "chatsend", ACTION::chatServer};
constexpr float kBetweenPolls = 5;
constexpr long kBetweenBulletins = 1440;
// kMax holds for `integrated_` and `guild_` separately, kMaxPinned for `top_`.
constexpr size_t kMax = 50, kMaxPinned = 3;

// Without a readable number the level becomes 0, which allows requests; isSilent() reacts to level
// 1.
const RoleMember forbids({.key = "forbidchat", .beside = true, .read = [](const Json::Value& level) {
                            chats().setChatRequestControlLevel(getIntValueFromJson(level, 0));
                            return true;
                          }});

}  // namespace

const std::vector<RequestType> QZChatManager::kRequests = {
    {QZ_ACTION_CHAT_RECEIVE, TAG_RECEIVE, Background, &QZChatManager::logsReceived},
    {ACTION{31, "chatpreview", ACTION::chatServer}, TAG_PREVIEW, Background, &QZChatManager::previewReceived},
    {kSend, TAG_SEND, Waits, &QZChatManager::messageSent},
    {kSend, TAG_SEND_PAID, Waits | Spends, &QZChatManager::messageSent},
    {40, "bulletin", TAG_BULLETIN, Background | NoRid, &QZChatManager::bulletinReceived}};

bool QZChatManager::init() {
  observe(this, QZ_EVENT_OWN_GUILD_CHANGED, [this](Object*) { guildChanged(); });
  // The event reports only later changes, so the present guild is taken over here.
  guildChanged();
  return true;
}

void QZChatManager::guildChanged() {
  const int gid = guilds().getGuild() ? guilds().getGuild()->getGID() : 0;
  // The new id is stored even if the function returns here. Going from guild 12 to none gives 0
  // and clears the log; 12 again keeps it.
  if (std::exchange(gid_, gid) == gid || guild_.empty()) return;
  guild_.clear();
  post(QZ_EVENT_CHAT_LOGS_CHANGED);
}

/// Adds the time of the newest message that the game has received. The server replies with newer messages only.
void QZChatManager::addTo(Json::Value& body) {
  // Replies to sent messages bring new messages too, so those requests need the time as well.
  if (body["action"] == QZ_ACTION_CHAT_RECEIVE.name || body["action"] == kSend.name)
    body["lasttimestamp"] = Json::Int64(lastTime_);
  if (body.isMember("goodsdata")) body["priceversion"] = getPriceVersion();
}

// --- Receiving

bool QZChatManager::isSilent() const { return getChatRequestControlLevel() == 1 || game().isGoingToBeKickedOut(); }

void QZChatManager::startRecieveChatlogsSchedule(Watch what) {
  watched_.insert(what);
  // Entering a town also loads the logs, but they stay unread.
  if (what == PREVIEW && !isSilent()) sendRequest(TAG_RECEIVE, {{"type", 1}});
  // Asks at once instead of waiting for the next poll; the reply then plans the following one.
  requestChatlogsFromServer();
}

void QZChatManager::stopRecieveChatlogsSchedule(Watch what) {
  // Erasing by iterator removes one entry. Erasing by value would remove all equal ones and stop
  // the polling for other users of the chat.
  if (const auto one = watched_.find(what); one != watched_.end()) watched_.erase(one);
}

/// Requests new messages, or only the preview. An earlier request may still be open: it may have asked for the preview
/// only.
void QZChatManager::requestChatlogsFromServer(float) {
  // Nothing is sent, so no reply plans another poll: the chain ends here until a watch starts
  // again.
  if (watched_.empty() || isSilent()) return;
  // The full logs win if both are watched.
  if (watched_.contains(LOGS))
    sendRequest(TAG_RECEIVE, {{"type", 0}});
  else
    sendRequest(TAG_PREVIEW);
  if (watched_.contains(PREVIEW)) askForBulletin();
}

/// Asks again later, whether the last request has succeeded or not.
void QZChatManager::pollLater() {
  Scheduler* scheduler = director().getScheduler();
  // Several requests may be open at once. Cancelling first leaves a single timer, however many
  // replies arrive.
  scheduler->cancel(this, &QZChatManager::requestChatlogsFromServer);
  if (!watched_.empty())
    scheduler->schedule(this, &QZChatManager::requestChatlogsFromServer, {.times = 1, .delay = kBetweenPolls});
}

void QZChatManager::askForBulletin() {
  if (qzGetServerNow() < nextBulletin_) return;
  // Set before the reply arrives, so a failed request isn't repeated until the interval is over.
  nextBulletin_ = qzGetServerNow() + kBetweenBulletins;
  sendRequest(TAG_BULLETIN);
}

void QZChatManager::bulletinReceived(const Json::Value& reply) {
  if (const std::string words = getStringValueFromJson(reply["message"]); !words.empty())
    notices().showScrollingBulletin(words);
}

void QZChatManager::logsReceived(const Json::Value& reply) {
  pollLater();
  // Both flags are set before the event is posted, so that listeners read the new values.
  unread_ = false;
  changedBySending_ = false;
  if (addLogs(reply)) post(QZ_EVENT_CHAT_LOGS_CHANGED);
}

void QZChatManager::previewReceived(const Json::Value& reply) {
  pollLater();
  // If no message can be made from the reply, the old preview stays.
  if (QZChatMsg* message = QZChatMsg::create(reply["message"])) preview_ = message;
  if (QZChatMsg* pinned = QZChatMsg::create(reply["topmsg"])) topPreview_ = pinned;
  unread_ = getIntValueFromJson(reply["unread"], 0) != 0;
  post(QZ_EVENT_CHAT_PREVIEW_CHANGED);
}

bool QZChatManager::addLogs(const Json::Value& reply) {
  Log news;
  // Reads each array from its end; the stable sort below keeps that order for messages with equal
  // times.
  for (const char* key : {"worldmsgs", "personalmsgs", "guildmsgs", "sysmsgs", "topmsgs"})
    if (reply[key].isArray())
      for (auto json = reply[key].end(); json != reply[key].begin();)
        if (QZChatMsg* message = QZChatMsg::create(*--json); message && !isKnown(*message)) news.emplace_back(message);
  // The logs drop from the front, so the messages must be added with the oldest first, across all
  // channels.
  std::ranges::stable_sort(news, {}, [](const auto& message) { return message->getMsgTime(); });
  for (const auto& message : news) addChatLog(message);
  // Limits the time to now: a message from the future would prevent new ones from being loaded until then.
  if (!news.empty()) lastTime_ = std::max(lastTime_, std::min<long>(news.back()->getMsgTime(), qzGetServerNow()));
  return !news.empty();
}

// Channels without a log of their own share `integrated_`; getSubChatLogsByType() separates them
// again.
QZChatManager::Log& QZChatManager::logOf(CHAT_CHANNEL_TYPE channel) {
  return channel == CHAT_CHANNEL_GUILD ? guild_ : channel == CHAT_CHANNEL_TOP ? top_ : integrated_;
}

/// Returns whether the message was already received, since replies may overlap.
bool QZChatManager::isKnown(const QZChatMsg& message) {
  // Messages are compared by time, sender, text and channel. One that addChatLog() has already
  // dropped from its log is no longer known.
  const auto isIt = [&](const Ref<QZChatMsg>& one) {
    return one->getMsgTime() == message.getMsgTime() && one->getSender().getRid() == message.getSender().getRid() &&
           one->getMessage() == message.getMessage() && one->getChannelType() == message.getChannelType();
  };
  return std::ranges::any_of(logOf(message.getChannelType()), isIt);
}

void QZChatManager::addChatLog(QZChatMsg* message) {
  Log& log = logOf(message->getChannelType());
  log.emplace_back(message);
  // Messages come one at a time, so removing one is enough: the 51st pushes out the oldest.
  if (log.size() > (&log == &top_ ? kMaxPinned : kMax)) log.pop_front();
}

QZChatManager::Log QZChatManager::getSubChatLogsByType(CHAT_CHANNEL_TYPE channel) {
  // Works on a copy, so the filter leaves the shared log whole. The integrated channel gets the
  // whole mixture.
  Log log = logOf(channel);
  if (channel != CHAT_CHANNEL_INTEGRATED)
    std::erase_if(log, [&](const auto& message) { return message->getChannelType() != channel; });
  return log;
}

void QZChatManager::addLatestMessageToPreviewArray() {
  if (!integrated_.empty()) preview_ = integrated_.back();
  if (!top_.empty()) topPreview_ = top_.back();
  post(QZ_EVENT_CHAT_PREVIEW_CHANGED);
}

// --- Sending

bool QZChatManager::sendChatMsg(CHAT_CHANNEL_TYPE channel, const std::string& text) {
  Body message{{"cc", channel}, {"message", text}};
  if (channel == CHAT_CHANNEL_PRIVATE) {
    const Person* target = getChatTarget();
    // Stops before anything is sent, and asks the player to choose a receiver first.
    if (!target) return notices().showGameTip("请先选择私聊对象"), false;
    message.all["rrid"] = target->getRid(), message.all["rusername"] = target->getName();
  }
  return channel == CHAT_CHANNEL_TOP ? sendPaid(QZStoreManager::SEND_CHAT_MESSAGE, message)
                                     : sendRequest(TAG_SEND, message);
}

bool QZChatManager::sendPaid(QZStoreManager::PURCHASE_DIRECTLY_TYPE service, const Body& message) {
  // Looks up the price at the moment of sending. The tag leads the reply to messageSent(), like
  // that of a free message.
  return buy(TAG_SEND_PAID, {store().getPurchaseDirectlyPriceByType(service)}, message);
}

QZStoreManager::PURCHASE_DIRECTLY_TYPE QZChatManager::serviceToShow(const QZItem& item) {
  return item.getData()->type == PET_DATA ? QZStoreManager::SHOW_PET_IN_CHAT : QZStoreManager::SHOW_ITEM_IN_CHAT;
}

bool QZChatManager::showItem(QZItem* item) {
  enum Goods : int { thing = 1, pet = 2 };
  if (!item) return false;
  const auto service = serviceToShow(*item);
  // The text stays empty because the item itself travels in `goodsdata`, as JSON in base64.
  return sendPaid(service, {{"cc", CHAT_CHANNEL_WORLD},
                            {"message", ""},
                            {"goodstype", service == QZStoreManager::SHOW_PET_IN_CHAT ? pet : thing},
                            {"goodsdata", base64_encode(jsonText(item->serializedJsonValueWithPrayAttributes()))}});
}

void QZChatManager::messageSent(const Json::Value& reply, const Json::Value& asked) {
  // Only showItem() sends `goodsdata`. Showing an item doesn't start the pause between messages,
  // but a pinned message does: sent at 1000, it makes getNextTurn() return 1020.
  if (asked.isMember("goodsdata")) {
    notices().showGameTip("发送成功 ");
    post(QZ_EVENT_CHAT_ITEM_SHOW_DONE);
  } else {
    timeOfLastMsgSent_ = qzGetServerNow();
  }
  changedBySending_ = true;
  if (addLogs(reply)) post(QZ_EVENT_CHAT_LOGS_CHANGED);
}

// --- Errors

bool QZChatManager::prophaseHandleAllError(const QZError* error) {
  const std::string& tag = error->getErrorTag();
  // After an error no reply handler runs, so the next poll is planned here, or the chat would stop
  // updating.
  if (tag == TAG_RECEIVE || tag == TAG_PREVIEW) pollLater();
  if (tag == TAG_SEND || tag == TAG_SEND_PAID) notices().showGameTip("发送失败!" + error->getDesc());
  return Feature::prophaseHandleAllError(error);
}

// Keeps the polling alive in this case too, whatever the request was; without watchers,
// pollLater() only cancels the timer.
void QZChatManager::errorHandledElsewhere(const QZError*) { pollLater(); }
