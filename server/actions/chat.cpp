/*
 * Keeps one log of messages in the world's shared data, which players add to and poll. Additions
 * go through say(), which stamps a message, puts it at the end and drops the oldest ones. Reading
 * goes through mayRead(), which hides private and guild messages from outsiders. A character's
 * answer isn't created when the player writes, but when a client next polls through receive() or
 * preview(). Datelines rise from each message to the next, and tellNews() relies on that order.
 */
#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/guild_names.h"
#include "server/people.h"
#include "server/prices.h"

// The chat. The server stores the messages of all players, and built-in characters answer them.

namespace server {
namespace {

// The "cc" of a message. Clients send these numbers and kFirst contains them, so they can't be
// renumbered here alone.
enum Channel { world = 1, privately, guild, news, pinned };
constexpr struct {
  int channel;
  const char* list;
} kLists[] = {
    {world, "worldmsgs"}, {privately, "personalmsgs"}, {guild, "guildmsgs"}, {news, "sysmsgs"}, {pinned, "topmsgs"}};

constexpr const char* kFirst = R"([
  {"cc": 4, "message": "聊天时请善待他人。"},
  {"cc": 5, "frid": 900003, "fusername": "晚钟", "message": "求人气！一枝梅换同心结。"},
  {"cc": 1, "frid": 900010, "fusername": "小满", "message": "有人一起去打妖怪吗？"}])";
constexpr const char* kAnswers[] = {"说得好！", "同意。", "哈哈，有意思。", "这话我得记下来。"};

/// Adds a message with a unique timestamp, so that clients can ask for all messages after the last one.
void say(RequestContext& context, Json::Value message) {
  constexpr size_t kMax = 100;
  Json::Value& all = context.world.shared("chat");
  const long long last = all.empty() ? 0 : getLongValueFromJson(all[all.size() - 1]["dateline"], 0);
  // Two messages in second 1000 get 1000 and 1001. With equal datelines, a client that already has
  // the first would miss the second, because tellNews() stops at the last one received.
  message["dateline"] = Json::Int64(std::max<long long>(context.now, last + 1));
  // Puts the sender's guild into the message. mayRead() and isInGuildOf() compare its "gid" later.
  nameGuildOf(context, message["frid"], message);
  all.append(std::move(message));
  while (all.size() > kMax) all.removeIndex(0, nullptr);
}

bool isFrom(const Json::Value& message, const Json::Value& rid) {
  // The defaults differ, so two missing ids don't match.
  return getIntValueFromJson(message["frid"], 0) == getIntValueFromJson(rid, -1);
}
bool isTo(const Json::Value& message, const Json::Value& rid) {
  return message["cc"] == privately && getIntValueFromJson(message["rrid"], 0) == getIntValueFromJson(rid, -1);
}

bool isInGuildOf(const RequestContext& context, const Json::Value& message, const Json::Value& rid) {
  Json::Value member;
  nameGuildOf(context, rid, member);
  return message["cc"] == guild && member["gid"] == message["gid"];
}

/// Answers the player if the last message is theirs. The answer comes from the character to whom they wrote, from a
/// member of their guild, or from any built-in character. In an empty chat, adds the first messages.
void answerPlayer(RequestContext& context) {
  const Json::Value& all = context.world.shared("chat");
  if (all.empty()) {
    const Json::Value first = *parseJson(kFirst);
    for (const Json::Value& message : first) say(context, message);
    return;
  }
  const Json::Value last = all[all.size() - 1];
  // Once a character has answered, the last message is no longer the player's, so further polls
  // add no second answer.
  if (!isFrom(last, context.request["rid"])) return;
  const auto time = static_cast<Json::ArrayIndex>(timeIn(last["dateline"]));  // differs for each message
  const Json::Value* speaker = &people()[time % people().size()];
  const bool isForAll = last["cc"] != privately && last["cc"] != guild;
  if (!isForAll) {
    speaker = nullptr;
    // A private message to another real player matches nobody and gets no answer. If several
    // characters are in the guild, the last one in the list speaks.
    for (const Json::Value& person : people())
      if (isTo(last, person["rid"]) || isInGuildOf(context, last, person["rid"])) speaker = &person;
  }
  if (!speaker) return;
  Json::Value answer;
  // Messages in the news and pinned channels are answered in the world channel.
  answer["cc"] = isForAll ? Json::Value(world) : last["cc"];
  answer["frid"] = (*speaker)["rid"], answer["fusername"] = (*speaker)["rolename"];
  // Addressing the answer to the sender lets isTo() match, so the player can read a private answer
  // and preview() can report it as unread.
  answer["rrid"] = last["frid"], answer["rusername"] = last["fusername"];
  // A dateline of 1003 gives 1003 % 4 = 3, the last answer.
  answer["message"] = kAnswers[time % std::size(kAnswers)];
  say(context, answer);
}

bool mayRead(const RequestContext& context, const Json::Value& message) {
  if (message["cc"] == guild) return message.isMember("gid") && message["gid"] == context.role.get("gid", 0);
  return message["cc"] != privately || isFrom(message, context.request["rid"]) || isTo(message, context.request["rid"]);
}

/// Replies with all messages since the last one that the client has received.
void tellNews(RequestContext& context) {
  const long long last = getLongValueFromJson(context.request["lasttimestamp"], 0);
  for (const auto& [channel, list] : kLists) context.reply[list] = Json::arrayValue;
  Json::Value& all = context.world.shared("chat");
  // Walks back from the newest message and stops at the first one the client has, so the lists are
  // in order from newest to oldest.
  for (Json::ArrayIndex i = all.size(); i-- > 0 && getLongValueFromJson(all[i]["dateline"], 0) > last;)
    for (const auto& [channel, list] : kLists)
      if (all[i]["cc"] == channel && mayRead(context, all[i])) context.reply[list].append(all[i]);
}

void receive(RequestContext& context) {
  answerPlayer(context);
  tellNews(context);
  const Json::Value& all = context.world.shared("chat");
  // The index is valid because answerPlayer() has filled an empty chat. preview() compares private
  // messages with this mark.
  if (context.number("type") == 0) context.role["chatread"] = all[all.size() - 1]["dateline"];
}

void preview(RequestContext& context) {
  answerPlayer(context);
  const long long read = getLongValueFromJson(context.role["chatread"], 0);
  context.reply["unread"] = 0;
  for (const Json::Value& message : context.world.shared("chat")) {
    if (!mayRead(context, message)) continue;
    // The loop runs from oldest to newest and overwrites, so the reply ends up with the latest
    // readable message of each kind.
    context.reply[message["cc"] == pinned ? "topmsg" : "message"] = message;
    if (isTo(message, context.request["rid"]) && getLongValueFromJson(message["dateline"], 0) > read)
      context.reply["unread"] = 1;
  }
}

void send(RequestContext& context) {
  constexpr int kPin = 20096, kThing = 20017, kPet = 20037, kPets = 2;
  const bool shows = context.request.isMember("goodsdata"), pins = context.request["cc"] == pinned;
  // One message costs one fee at most: a pinned one that also shows goods is charged only for the
  // pin.
  const int service = pins ? kPin : context.number("goodstype") == kPets ? kPet : kThing;
  if ((shows || pins) && !context.pay(kPrices.at(service))) return;
  if (context.request["cc"] == guild && !context.role.get("gid", 0).asInt())
    return context.refuse(refused, "您还未加入任何仙盟");
  Json::Value message;
  // Only these keys are taken over from the request. The sender's name comes from the role
  // instead.
  for (const char* key : {"cc", "message", "rrid", "rusername", "goodsdata"})
    if (context.request.isMember(key)) message[key] = context.request[key];
  message["frid"] = context.request["rid"], message["fusername"] = context.role["rolename"];
  say(context, message);
  tellNews(context);
}

const Actions chat = {{"chatreceive", "{}", receive},
                      {"chatpreview", "{}", preview},
                      {"chatsend", "{}", send},
                      {"bulletin", R"({"message": ""})"}};

}  // namespace
}  // namespace server
