#include <algorithm>
#include <random>

#include "Classes/lib/attributes.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/prayer_limits.h"
#include "server/actions/guild/guilds.h"
#include "server/tables.h"

// The altar: improvements of skills, and prayers over gear. A role stores both:
//   "altar": {"skills": {id: {"level", "damage", "unsaved"}}, "prayers": {item number: {"saved", "unsaved"}}}

namespace server::guilds {
namespace {

/// Returns random numbers that only depend on the time and on the number of earlier tries.
std::minstd_rand diceFor(const RequestContext& context) {
  std::minstd_rand dice(static_cast<unsigned>(context.now) +
                        static_cast<unsigned>(number(context.role["altar"]["tries"])));
  dice.discard(1);
  return dice;
}
int draw(std::minstd_rand& dice, int least, int most) {
  return least + static_cast<int>(dice() % static_cast<unsigned>(most - least + 1));
}

// --- Skills

constexpr int kPoints = 20, kContribution = 100, kLevelsForEach = 5;

/// Returns the active skills of the player's hero, in the order of their ids.
std::vector<int> skillsOf(const RequestContext& context) {
  constexpr int kHero = 1000, kFirst = 100, kLast = 250, kNext = 10;
  std::vector<int> skills;
  const int first = number(context.role["roleid"]) * kHero + kFirst;
  for (int id = first; id < first + kLast - kFirst; id += kNext)
    if (number(rowOf("initiative_skill", id)["mp_cost"])) skills.push_back(id);
  return skills;
}

Json::Value& skillsIn(const RequestContext& context) { return context.role["altar"]["skills"]; }

/// Describes a skill. An altar of level 1 unlocks the first two, each further level another two.
Json::Value describeSkill(const RequestContext& context, const Json::Value& guild, int id, int place) {
  const Json::Value own = skillsIn(context).get(std::to_string(id), Json::objectValue);
  const int required = 1 + place / 2, level = levelOf(guild, altar);
  Json::Value said;
  said["skillid"] = id, said["skill_level"] = number(own["level"]);
  said["damage"] = said["strplus"] = number(own["damage"]), said["damage_unsaved"] = number(own["unsaved"]);
  said["up_money"] = kPoints, said["up_contribution"] = kContribution;
  said["level_required"] = required, said["is_unlock"] = level >= required ? 1 : 0;
  said["skill_limit"] = kLevelsForEach * level;
  return said;
}

Json::Value describeSkills(const RequestContext& context, const Json::Value& guild) {
  Json::Value list(Json::arrayValue);
  for (int place = 0; const int id : skillsOf(context)) list.append(describeSkill(context, guild, id, place++));
  return list;
}

/// Raises a skill's damage by a random amount, which is usually larger for points than for contribution. The new damage
/// doesn't count before it is saved.
void raiseSkill(RequestContext& context, Json::Value& guild) {
  constexpr int kForPoints = 2;
  const int id = context.number("skill_id");
  const Json::Value all = describeSkills(context, guild);
  const auto skill = std::ranges::find_if(all, [=](const Json::Value& one) { return one["skillid"] == id; });
  if (skill == all.end() || !(*skill)["is_unlock"].asInt()) return context.refuse(refused, "祭坛等级不足");
  if ((*skill)["skill_level"] >= (*skill)["skill_limit"]) return context.refuse(refused, "该技能已达上限");
  const bool isForPoints = context.number("up_type") == kForPoints;
  if (!take(context, guild, isForPoints ? thing(ID_POINT_, kPoints) : thing(ID_GUILD_CONTRIBUTION_, kContribution)))
    return;
  std::minstd_rand dice = diceFor(context);
  Json::Value& own = skillsIn(context)[std::to_string(id)];
  own["unsaved"] = number(own["damage"]) + (isForPoints ? draw(dice, 4, 8) : draw(dice, 1, 5));
  context.role["altar"]["tries"] = number(context.role["altar"]["tries"]) + 1;
  context.reply["damage"] = own["unsaved"];
  context.reply["contribution"] = self(context, guild)["contribution"];
  context.reply["point"] = context.role["point"];
}

/// Saves the new damage of a skill. The server knows it, so the client's number doesn't count.
void saveSkill(RequestContext& context, Json::Value& guild) {
  const int id = context.number("skill_id");
  Json::Value& own = skillsIn(context)[std::to_string(id)];
  Json::Value drawn;
  if (!own.isObject() || !own.removeMember("unsaved", &drawn)) return context.refuse(refused, "没有需要保存的技能");
  own["damage"] = drawn, own["level"] = number(own["level"]) + 1;
  for (const Json::Value& one : describeSkills(context, guild))
    if (one["skillid"] == id) context.reply["skilllist"].append(one);
}

// --- Prayers

constexpr const char* kPrayedFor[] = {HP, MP, STR, DEF, DODGE, CRITICAL, MAG_DEF, IMMUNITY, GODPOWER};
constexpr int kAura = 200, kContributionForPrayer = 300;

void tellPrayers(const RequestContext& context) {
  Json::Value& list = context.reply["prayequips"] = Json::arrayValue;
  const Json::Value& prayers = context.role["altar"]["prayers"];
  for (const std::string& piece : prayers.isObject() ? prayers.getMemberNames() : std::vector<std::string>()) {
    Json::Value& one = list.append(prayers[piece]);
    one["globalitemid"] = Json::Int64(std::stoll(piece));
  }
}

Json::Value& prayerOf(const RequestContext& context) {
  const long long piece = getLongValueFromJson(context.request["globalitemid"], 0);
  return context.role["altar"]["prayers"][std::to_string(piece)];
}

/// Returns the price of a prayer. A player who has less pays all that they have, but at least a minimum.
Json::Value priceOf(const RequestContext& context, Json::Value& guild) {
  constexpr int kForAura = 1, kMinAura = 100, kMinContribution = 200;
  if (context.number("uptype") == kForAura) {
    const Json::Value& bag = context.role["savedata"]["bag"];
    return thing(ID_REWARD_AURA_, std::clamp(getIntValueFromJson(bag["auracount"], kAura), kMinAura, kAura));
  }
  return thing(ID_GUILD_CONTRIBUTION_,
               std::clamp(number(self(context, guild)["contribution"]), kMinContribution, kContributionForPrayer));
}

/// Changes the attributes of a piece of gear at random, up or down. The new values don't count before they are saved.
void pray(RequestContext& context, Json::Value& guild) {
  constexpr int kLevel = 3, kWorst = -10, kBest = 25;  // percent of an attribute's maximum
  if (levelOf(guild, altar) < kLevel) return context.refuse(refused, "祭坛等级不足");
  if (!take(context, guild, priceOf(context, guild))) return;
  std::minstd_rand dice = diceFor(context);
  context.role["altar"]["tries"] = number(context.role["altar"]["tries"]) + 1;
  Json::Value& prayer = prayerOf(context);
  const Json::Value saved = prayer.get("saved", Json::objectValue);
  for (const char* attribute : kPrayedFor) {
    const float most = mostPrayedFor(attribute, context.number("degree")), had = saved.get(attribute, 0).asFloat();
    const float change = most * static_cast<float>(draw(dice, kWorst, kBest)) / 100;
    prayer["unsaved"][attribute] = std::clamp(had + change, 0.f, most);
  }
  tellPrayers(context);
}

void savePrayer(RequestContext& context, Json::Value&) {
  Json::Value& prayer = prayerOf(context);
  Json::Value drawn;
  if (!prayer.isObject() || !prayer.removeMember("unsaved", &drawn))
    return context.refuse(refused, "没有需要保存的属性");
  prayer["saved"] = drawn;
  tellPrayers(context);
}

const Offers atAltar({altar, 0, [](RequestContext& context, Json::Value& guild, Json::Value& board) {
                        board["skilllist"] = describeSkills(context, guild);
                      }});
const Actions registration = {{"gskillup", "{}", forMembers<raiseSkill>},
                              {"gskillsave", "{}", forMembers<saveSkill>},
                              {"gprayequipsup", "{}", forMembers<pray>},
                              {"gprayequipssave", "{}", forMembers<savePrayer>}};
const Greeting greeting([](RequestContext& context) { tellPrayers(context); });

}  // namespace

Json::Value skillsPlus(const RequestContext& context) {
  Json::Value list(Json::arrayValue);
  const Json::Value& skills = skillsIn(context);
  if (!context.role.isMember("gid") || !skills.isObject()) return list;
  for (const std::string& id : skills.getMemberNames()) {
    Json::Value& one = list.append({});
    one["skillid"] = std::stoi(id), one["strplus"] = number(skills[id]["damage"]);
  }
  return list;
}

}  // namespace server::guilds
