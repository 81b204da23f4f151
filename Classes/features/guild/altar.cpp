/*
 * Sends the altar's requests and applies their replies. Skills and prayers both take two steps: a
 * paid attempt, then a confirmation that saves its result. A skill attempt is stored in the altar
 * building as an unconfirmed value, which the confirmation sends back; only then do the building's
 * saved data and the hero's bonuses follow. Prayer results go to the bag, and confirming one also
 * refreshes the attributes of the hero's worn gear.
 */
#include "Classes/features/guild/altar.h"

#include <algorithm>

#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/layout/ask.h"
#include "engine/core/box.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_UPGRADE_SKILL = "REQUEST_GUILD_UPGRADE_SKILL",
                           TAG_REQUEST_GUILD_CONFIRM_UPGRADE_SKILL = "REQUEST_GUILD_CONFIRM_UPGRADE_SKILL",
                           TAG_REQUEST_GUILD_PRAY_EQUIP = "REQUEST_GUILD_PRAY_EQUIP",
                           TAG_REQUEST_GUILD_CONFIRM_PRAY_EQUIP = "REQUEST_GUILD_CONFIRM_PRAY_EQUIP";

/// Applies the saved skill bonuses as soon as the hero exists.
const RoleMember harderSkills(
    {.key = "skill_effect_plus", .order = 72, .beside = true, .read = [](const Json::Value& all) {
       if (Hero* hero = player().getHero()) hero->getRoleInfoDesc().refreshSkillEffectPlus(all);
       return true;
     }});

// May be null, so callers check it before use.
QZGuildAltarBuilding* altar() { return guilds().get<QZGuildAltarBuilding>(); }

int heroKind() { return login().getCurrentRoleDataID(); }

// Both prayer requests name the piece by these two ids. The attempt adds the currency and the
// degree.
RequestSender::Body fieldsOf(const QZEquipItem& piece) {
  return {{"goodsid", piece.getDataID()}, {"globalitemid", piece.getItemID()}};
}

}  // namespace

// The attempts carry Spends and the confirmations don't: the price is for trying, whether or not
// the result is kept.
const std::vector<RequestType> GuildAltar::kRequests = {
    {105, "gskillup", TAG_REQUEST_GUILD_UPGRADE_SKILL, Spends | ErrorTip, &GuildAltar::skillUpgraded, "",
     needs(Need::GUILD, "您不在仙盟中，无法进行主动技能升级")},
    {106, "gskillsave", TAG_REQUEST_GUILD_CONFIRM_UPGRADE_SKILL, UserData | ErrorTip, &GuildAltar::skillSaved, "",
     needs(Need::GUILD, "您不在仙盟中，无法进行主动技能升级的确认")},
    {107, "gprayequipsup", TAG_REQUEST_GUILD_PRAY_EQUIP, Spends | Grants | ErrorTip, &GuildAltar::prayed, "",
     needs(Need::GUILD, "您不在仙盟中，无法进行问仙")},
    {108, "gprayequipssave", TAG_REQUEST_GUILD_CONFIRM_PRAY_EQUIP, UserData | ErrorTip, &GuildAltar::prayerSaved, "",
     needs(Need::GUILD, "您不在仙盟中，无法进行问仙确认")}};

// --- Skills

bool GuildAltar::requestToUpgradeSkill(int skill, UpgradeFor currency) {
  if (!maySendRequest(TAG_REQUEST_GUILD_UPGRADE_SKILL)) return false;
  const QZGuildAltarSkillUpgradeInfo* info = altar() ? altar()->getSkillUpgradeInfoByID(skill) : nullptr;
  if (!info) return ui::refuse("技能升级信息错误");
  const Body fields{{"skill_id", skill}, {"up_type", currency}, {"roleid", heroKind()}};
  const Cost price = currency == POINTS ? Cost{info->skillUpgradePointCost, ID_POINT_}
                                        : Cost{info->skillUpgradeContributionCost, ID_GUILD_CONTRIBUTION_};
  // Only a lack of contribution is refused here with its own message. A lack of points is left to
  // buy.
  if (currency == CONTRIBUTION && !affords(TAG_REQUEST_GUILD_UPGRADE_SKILL, price, fields))
    return ui::refuse("贡献度不足！");
  return buy(TAG_REQUEST_GUILD_UPGRADE_SKILL, price, fields);
}

// Builds the reply that a real attempt would get and passes it to the same handler. The skill
// travels in a box because there is no request to read it from.
void GuildAltar::simulateToUpgradeSkill(int skill, int damage) {
  Json::Value reply;
  reply["damage"] = damage;
  answer(TAG_REQUEST_GUILD_UPGRADE_SKILL, reply, box(skill));
}

// Stores the result as unconfirmed. The hero's bonus doesn't change until skillSaved.
void GuildAltar::skillUpgraded(const Json::Value& reply, const Json::Value& asked, Box<int>* simulated) {
  const int skill = simulated ? simulated->value : getIntValueFromJson(asked["skill_id"], 0);
  if (altar()) altar()->updateSkillDamagePlus(skill, reply);
}

bool GuildAltar::requestToConfirmUpgradeSkill(int skill) {
  if (!maySendRequest(TAG_REQUEST_GUILD_CONFIRM_UPGRADE_SKILL)) return false;
  if (!altar()) return ui::refuse("祭坛信息错误，无法进行主动技能升级的确认");
  const QZGuildAltarSkillUpgradeInfo* info = altar()->getSkillUpgradeInfoByID(skill);
  if (!info) return ui::refuse("技能升级信息错误，无法进行主动技能升级的确认");
  // Sends back the damage that the last attempt left in the building: if skillUpgraded stored 12,
  // the request contains 12.
  return sendRequest(TAG_REQUEST_GUILD_CONFIRM_UPGRADE_SKILL,
                     {{"skill_id", skill}, {"damage", info->skillNextDamagePlus.raw()}, {"roleid", heroKind()}});
}

Outcome GuildAltar::skillSaved(const Json::Value& reply) {
  // Checked first, so that a reply without the list fails before the building or the hero is
  // touched.
  if (!reply["skilllist"].isArray()) return false;
  if (QZGuildInfo* guild = guilds().getGuild()) guild->refreshBuildingInfo(reply, GUILD_ALTAR, true);
  // The building is updated even when there is no hero yet; the hero needs its own update because
  // it keeps the bonuses separately.
  if (Hero* hero = player().getHero())
    for (const Json::Value& skill : reply["skilllist"]) hero->getRoleInfoDesc().updateSkillEffectPlus(skill);
  return true;
}

// --- Prayers

bool GuildAltar::requestToPrayEquip(const QZEquipItem* piece, PrayFor currency) {
  if (!piece || !maySendRequest(TAG_REQUEST_GUILD_PRAY_EQUIP)) return false;
  struct Price {
    int coin, least, usual;
    const char* shortage;
  };
  // Each row gives the currency, the minimum, the usual price and the start of the message for a
  // shortage.
  constexpr Price kAura{ID_REWARD_AURA_, 100, QZGuildAltarBuilding::getPrayEquipCostByAura(), "仙气不足，当前剩余仙气"},
      kContribution{ID_GUILD_CONTRIBUTION_, 200, QZGuildAltarBuilding::getPrayEquipCostByContribution(),
                    "贡献不足，当前剩余贡献"};
  const Price& price = currency == PRAY_FOR_AURA ? kAura : kContribution;
  const long long owned = bag().getCurrency(price.coin);
  // With aura (100 to 200), a player who owns 350 pays 200 and one who owns 150 pays all 150. One
  // who owns 40 gets a price of 100, which the check below refuses.
  const Cost cost{std::clamp<long long>(owned, price.least, price.usual), price.coin};
  Body fields = fieldsOf(*piece);
  fields.all["uptype"] = currency;
  fields.all["degree"] = piece->getAttribute(DEGREE);
  // Checked before buy, so that the message can show the amount owned.
  if (!affords(TAG_REQUEST_GUILD_PRAY_EQUIP, cost, fields)) return ui::refuse(price.shortage + std::to_string(owned));
  return buy(TAG_REQUEST_GUILD_PRAY_EQUIP, cost, fields);
}

// Also used by prayerSaved, since both replies bring the values under "prayequips".
bool GuildAltar::prayed(const Json::Value& reply) {
  return QZBagManager::sharedManager()->deserializeEquipsPrayPlusFromJsonValue(reply["prayequips"]);
}

// Unlike the confirmation of a skill, this sends no values, only the ids of the piece.
bool GuildAltar::requestToConfirmPrayEquip(const QZEquipItem* piece) {
  return piece && sendRequest(TAG_REQUEST_GUILD_CONFIRM_PRAY_EQUIP, fieldsOf(*piece));
}

/// Reads the saved values. Updates the hero's attributes too, since the piece may be worn.
bool GuildAltar::prayerSaved(const Json::Value& reply) {
  if (!prayed(reply)) return false;
  // Must follow the update of the bag, or the hero would be refreshed before the saved values are
  // there.
  if (Hero* hero = player().getHero()) hero->refreshWornAttributes();
  ui::showTip("问仙属性保存成功！");
  return true;
}
