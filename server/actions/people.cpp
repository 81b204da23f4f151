/*
 * Answers requests about friends, popularity, rankings, character details and pets. Most replies
 * come from `show`, which fills a JSON shape with a character's values after `today` has added the
 * gifts to its popularity. A role's "friends" holds only ids, so the rest is looked up anew for
 * each reply. Gifts are kept apart from the characters, in the shared "people" object under the
 * receiver's id: givePopularity writes there and `today` reads. The table at the end ties each
 * request to its handler; pkfriend has only a shape.
 */
#include "server/people.h"

#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/gift_packs.h"
#include "server/guild_names.h"
#include "server/tables.h"

// Friends, popularity and rankings. Popularity is in `World::shared`, since built-in characters can get it, too.

namespace server {
namespace {

constexpr int kMaxFriends = 50;

/// Returns a character with its current popularity, which includes gifts from friends.
Json::Value today(const RequestContext& context, Json::Value person) {
  // `get` with a default reads the gifts without creating an entry for characters who never got
  // any.
  const Json::Value given = context.world.shared("people").get(person["rid"].asString(), 0);
  // `person` is a copy, so the sum is never stored; otherwise the gifts would be added again on
  // the next call. With 12 of its own and 5 from gifts, a character shows 17.
  person["popularity"] = getIntValueFromJson(person["popularity"], 0) + getIntValueFromJson(given, 0);
  return person;
}
Json::Value show(const RequestContext& context, const Json::Value& person, const char* shape) {
  return context.show(today(context, person), *parseJson(shape));
}

// --- Friends

constexpr const char* kFriend = R"({"frid": "$rid", "froleid": "$roleid", "flevel": "$rolelv", "fpower": "$power",
    "fpopularity": "$popularity", "fusername": "$username", "lastlogin": "$now"})";

// JSON values are equal only if their types match, too: the id 7 is not the text "7". An empty
// list gives false.
bool isFriend(const RequestContext& context, const Json::Value& rid) {
  return std::ranges::find(context.role["friends"], rid) != context.role["friends"].end();
}

void listFriends(RequestContext& context) {
  context.reply["friends_num_limit"] = kMaxFriends;
  // Starts as an array, so that a player without friends gets [] and not null.
  Json::Value& list = context.reply["friends_list"] = Json::arrayValue;
  for (const Json::Value& rid : context.role["friends"])
    list.append(show(context, findPerson(context.world, rid), kFriend));
}

/// Adds a friend, whom the request names by id or by name.
void addFriend(RequestContext& context) {
  const auto all = rankedBy(context.world, "rolelv");
  const auto isNamed = [&](const Json::Value* one) { return (*one)["rolename"] == context.request["fusername"]; };
  const auto named = std::ranges::find_if(all, isNamed);
  // An id other than 0 takes precedence over the name. If several characters share the name, the
  // first one in the ranking by level is taken; if neither matches, the result is null.
  const Json::Value& person = context.number("frid") ? findPerson(context.world, context.request["frid"])
                              : named != all.end()   ? **named
                                                     : Json::Value::nullSingleton();
  // Has to come first, or the null id of a missing person could end up in the list.
  if (person.isNull()) return context.refuse(refused, "没有找到这位玩家");
  if (person["rid"] == context.role["rid"]) return context.refuse(refused, "不能添加自己为好友");
  // Somebody who is a friend already is not added twice, and gets the normal reply even if the
  // list is full. The limit counts for new friends only: the 50th fits, the 51st is refused.
  if (!isFriend(context, person["rid"])) {
    if (context.role["friends"].size() >= kMaxFriends) return context.refuse(refused, "好友列表已满");
    context.role["friends"].append(person["rid"]);
  }
  context.reply["friend_info"] = show(context, person, kFriend);
}

void removeFriend(RequestContext& context) {
  // Copies everyone but the named friend. An unknown id therefore changes nothing, and removing
  // the last friend leaves an empty array.
  Json::Value left(Json::arrayValue);
  for (const Json::Value& rid : context.role["friends"])
    if (rid != context.request["frid"]) left.append(rid);
  context.role["friends"] = left;
}

/// Gives a present to a friend, whose popularity rises. The present's table row says by how much.
void givePopularity(RequestContext& context) {
  constexpr int kForFriends = 5;
  const Json::Value& goods = context.request["goods"];
  const Json::Value& gift = rowOf("item", getIntValueFromJson(goods["A2"], 0));
  if (!isFriend(context, context.request["frid"])) return context.refuse(refused, "对方不是你的好友");
  if (gift["use_type"] != kForFriends) return context.refuse(refused, "不能赠送该道具");
  // A gift worth 10 with an "A4" of 3 adds 30; without "A4", it counts once. The reply carries
  // this gain, not the new total.
  const int more = getIntValueFromJson(gift["gainable_amount"], 0) * getIntValueFromJson(goods["A4"], 1);
  // Indexing creates the entry on the first gift. The key must be the id as text, as `today` looks
  // it up.
  Json::Value& given = context.world.shared("people")[context.request["frid"].asString()];
  given = getIntValueFromJson(given, 0) + more;
  context.reply["popularity"] = more;
}

// --- Rankings

/// Replies with the ten most popular characters, and the last three.
void rankByPopularity(RequestContext& context) {
  constexpr std::ptrdiff_t kFirst = 10, kLast = 3;
  constexpr const char* kPopular = R"({"rid": "$rid", "popularity": "$popularity", "username": "$username"})";
  std::vector<Json::Value> all;
  // Rows are built before sorting, since only `show` yields the popularity with gifts.
  for (const Json::Value* person : rankedBy(context.world, "rolelv")) {
    all.push_back(show(context, *person, kPopular));
    nameGuildOf(context, (*person)["rid"], all.back());
  }
  // The sort is stable, so characters of equal popularity keep their order from the ranking by
  // level.
  std::ranges::stable_sort(all, std::greater(), [](const Json::Value& one) { return one["popularity"].asInt(); });
  // The first list takes precedence, so nobody is in both: of 12 characters, 10 go into the first
  // and only 2 into the last. Up to 10 characters leave "last_rank_list" out. The indices are
  // signed because size minus 3 can be negative.
  for (std::ptrdiff_t i = 0; i < std::ssize(all); ++i)
    if (i < kFirst || i >= std::ssize(all) - kLast)
      context.reply[i < kFirst ? "top_rank_list" : "last_rank_list"].append(all[static_cast<size_t>(i)]);
}

void describe(RequestContext& context) {
  const Json::Value& person = findPerson(context.world, context.request["rid"]);
  if (person.isNull()) return context.refuse(refused, "角色不存在");
  context.reply["role"] = show(context, person, R"({"name": "$username", "roleid": "$roleid", "rolelv": "$rolelv",
      "power": "$power", "powerrank": -1, "popularity": "$popularity", "duelpoint": "$duelpoint", "equips": "$eqlist",
      "suitid": "$suitid", "weaponid": "$weaponid"})");
  const auto strongest = rankedBy(context.world, "power");
  // Compares addresses, not contents, so findPerson and rankedBy must refer to the same object.
  // Index 4 becomes rank 5 and replaces the -1 of the shape.
  context.reply["role"]["powerrank"] = std::ranges::find(strongest, &person) - strongest.begin() + 1;
}

constexpr const char* kTop = R"({
    "petranking": [],
    "giftpackranking": [
      {"giftpack": {"A2": 502400}, "leftcnt": 1, "resttime": "$now+3600",
       "gainers": []},
      {"giftpack": {"A2": 502400}, "leftcnt": 3, "resttime": "$now+86400",
       "gainers": [{"name": "孤峰", "time": "$now-3600"}, {"name": "晚钟", "time": "$now-90000"},
       {"name": "青竹", "time": "$now-180000"}]}]})";

void rank(RequestContext& context) {
  Json::Value& top = context.reply["top"] = context.show(context.role, *parseJson(kTop));
  for (Json::Value& pack : top["giftpackranking"]) pack["reward"] = contentsOfPack(context);
  // The second word does two jobs: it chooses the order and is the middle value of each row, as in
  // [id, level, name]. Rows are read by position, so their order matters.
  constexpr std::pair<const char*, const char*> kRankings[] = {{"rolelvranking", "rolelv"},
                                                               {"rolepowerranking", "power"},
                                                               {"roleduelranking", "duelpoint"},
                                                               {"rolearenaranking", "arenapoint"}};
  for (const auto& [ranking, word] : kRankings)
    for (const Json::Value* role : rankedBy(context.world, word)) {
      Json::Value& row = top[ranking].append(Json::arrayValue);
      for (const char* said : {"ridtext", word, "username"}) row.append(profileValue(*role, said));
    }
  for (const Json::Value& person : people()) {
    if (person["petid"] == 0) continue;
    Json::Value& pet = top["petranking"].append(show(context, person, R"({"rid": "$rid", "username": "$username"})"));
    // A pet has half its owner's power, rounded down: 9001 gives 4500.
    pet["petid"] = person["petid"], pet["power"] = profileValue(person, "power").asInt() / 2;
  }
}

void describePet(RequestContext& context) {
  constexpr const char* kPet = R"({"dataid": "$petid", "level": "$rolelv", "petexp": 100, "basehp": 220, "basemp": 120,
      "basestr": 14, "basedef": 2, "hpimprove": 70, "mpimprove": 60, "strimprove": 65, "defimprove": 55,
      "comprehension": 3, "spiritpower": 2, "bonelevel": 3, "lifetime": 96, "tamestate": 1, "iselite": 1,
      "skill": [210020, 210010, 210000]})";
  const Json::Value& owner = findPerson(context.world, context.request["ownerrid"]);
  // Without a pet, or for an unknown owner, the reply simply lacks "petdata". Only the pet's id
  // and level depend on the owner.
  if (getIntValueFromJson(owner["petid"], 0)) context.reply["petdata"] = show(context, owner, kPet);
}

const Actions registration = {
    {"roletop", "{}", rank},
    {"roleinfo", "{}", describe},
    {"petinfo", "{}", describePet},
    {"friendlist", "{}", listFriends},
    {"addfriend", "{}", addFriend},
    {"delfriend", "{}", removeFriend},
    {"givepopularity", "{}", givePopularity},
    {"popularityrank", "{}", rankByPopularity},
    {"pkfriend", R"({"$person.frid": "$rival", "mypower": "$power"})"},
};

}  // namespace
}  // namespace server
