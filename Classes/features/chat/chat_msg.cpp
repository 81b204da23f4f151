/*
 * Turns one JSON object from the server into a chat message and answers questions about it, such
 * as whether the player wrote it. `create` checks the channel before it allocates, so a rejected
 * message leaves nothing behind. An attached item that can't be read doesn't reject the message:
 * it is then shown as a text only.
 */
#include "Classes/features/chat/chat_msg.h"

#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reads_well.h"
#include "Classes/lib/server_time.h"
#include "Classes/lib/texts.h"

namespace {

// Indexed by the channel number, so the order must follow `CHAT_CHANNEL_TYPE`: 2 gives the name of
// the private channel.
constexpr const char* QZ_CHAT_CHANNEL_NAME[] = {"综合", "世界", "私聊", "仙盟", "系统", "置顶"};

/// Creates a copy of another player's item. Returns null if it can't be read.
QZItem* readItem(const Json::Value& data) {
  constexpr size_t kLargest = 8000;
  const std::string packed = getStringValueFromJson(data);
  // The limit applies to the base64 text, before any decoding: 8000 characters hold at most 6000
  // bytes.
  if (packed.empty() || packed.size() > kLargest) return nullptr;
  const auto text = base64_decode(packed);
  const auto json = text ? parseJson(*text) : std::nullopt;
  QZItem* item = nullptr;
  const auto read = [&] { return json && json->isObject() && (item = createItemByJson(*json)); };
  if (!readsWell(read)) return nullptr;
  item->setState(QZItem::InBag);  // otherwise it would count as worn by the player's hero
  return item;
}

}  // namespace

const char* nameOf(CHAT_CHANNEL_TYPE channel) { return QZ_CHAT_CHANNEL_NAME[channel]; }

QZChatMsg* QZChatMsg::create(const Json::Value& json) {
  const int channel = json.isObject() ? getIntValueFromJson(json["cc"], 0) : 0;
  // A missing number counts as 0 and is rejected like 100, the integrated view: 1 to 5 pass.
  if (channel < CHAT_CHANNEL_WORLD || channel > CHAT_CHANNEL_TOP) return nullptr;
  auto* message = fresh<QZChatMsg>();
  message->channel_ = static_cast<CHAT_CHANNEL_TYPE>(channel);
  message->time_ = static_cast<long>(getLongValueFromJson(json["dateline"], qzGetServerNow()));
  message->sender_ = Person::create(0);
  message->sender_->read(json);
  // In other channels the receiver stays null, and `getPersonChatTo` then returns the sender.
  if (const int rid = getIntValueFromJson(json["rrid"], 0); channel == CHAT_CHANNEL_PRIVATE && rid > 0)
    message->receiver_ = Person::create(rid, getStringValueFromJson(json["rusername"]));
  constexpr size_t kLongest = 200;
  message->message_ = qzParagraph(getStringValueFromJson(json["message"]), kLongest);
  message->item_ = readItem(json["goodsdata"]);
  return message;
}

bool QZChatMsg::isMine() const { return sender_->getRid() == savedGame().getCurrentNumRid(); }
