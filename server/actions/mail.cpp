/*
 * Keeps a mailbox in each role and lets the player read, delete or cash in its letters. Other code
 * adds letters with sendLetter(). Access goes through lettersOf(), which fills the mailbox on
 * first use.
 */
#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/letters.h"

// Letters. They are stored with the role. A new role gets three.

namespace server {
namespace {

constexpr const char* kFirst = R"([
  {"id": 1, "message": "欢迎来到试炼之地！这点灵魂，聊表心意。", "is_user": 0, "attachment": [{"A2": 503031, "A4": 2000}]},
  {"id": 2, "message": "路途遥远，带上这些再出发吧。", "is_user": 0,
   "attachment": [{"A2": 503101, "A4": 2}, {"A2": 502000, "A4": 3}, {"A2": 503103, "A4": 1}]},
  {"id": 3, "message": "每日清晨五点，一切重新开始。", "is_user": 0, "attachment": []}])";

Json::Value& lettersOf(Json::Value& role) {
  // Checks for the member, not for an empty list, so the first letters don't return once the
  // player has removed them all.
  if (!role.isMember("mails")) role["mails"] = *parseJson(kFirst);
  return role["mails"];
}

/// Removes the letter that the request names from the mailbox, and returns it. Returns null if there is none.
Json::Value take(const RequestContext& context) {
  Json::Value& letters = lettersOf(context.role);
  const auto letter =
      std::ranges::find_if(letters, [&](const auto& one) { return one["id"] == context.request["id"]; });
  Json::Value taken;
  if (letter != letters.end()) letters.removeIndex(letter.index(), &taken);
  return taken;
}

void list(RequestContext& context) { context.reply["mails"] = lettersOf(context.role); }
// Attachments of a deleted letter are lost, and an unknown id is ignored.
void remove(RequestContext& context) { take(context); }

void giveAttachments(RequestContext& context) {
  // Taking the letter out first means that its attachments can be claimed only once.
  const Json::Value letter = take(context);
  if (letter.isNull()) return context.refuse(refused, "附件已领取");
  context.give("reward", letter["attachment"]);
}

const Actions mail = {{"mail", "{}", list}, {"maildelete", "{}", remove}, {"receivereward 37", "{}", giveAttachments}};
const Greeting mark([](RequestContext& context) {
  context.reply["mailmark"] = lettersOf(context.role).empty() ? 0 : 1;
});

}  // namespace

void sendLetter(Json::Value& role, const char* words, const Json::Value& things) {
  constexpr int kFirstOfThese = 100;
  Json::Value letter;
  // The counter stays when letters are deleted, so ids aren't used twice. It starts with 101,
  // clear of the first letters' 1 to 3.
  letter["id"] = role["letters"] = getIntValueFromJson(role["letters"], kFirstOfThese) + 1;
  letter["message"] = words, letter["attachment"] = things, letter["is_user"] = 0;
  lettersOf(role).append(letter);
}

}  // namespace server
