/*
 * Holds the altar's skills with their levels, prices and unconfirmed results. Skills are merged by
 * id: new ones are added, known ones updated, and those missing from a reply stay. The result of
 * an attempt is written to skillNextDamagePlus alone, where GuildAltar reads it for the
 * confirmation. Prayer values aren't kept here but passed on to the bag.
 */
#include "Classes/features/guild/buildings/altar.h"

#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item_attributes.h"
#include "Classes/lib/find.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/prayer_limits.h"
#include "Classes/lib/read_each.h"

const GuildBuildingKind::Row registration(
    {.id = GUILD_ALTAR, .place = 6, .name = "祭坛", .board = BOARD_GUILD_ALTAR, .create = [] {
       return fresh<QZGuildAltarBuilding>();
     }});

const Fields<QZGuildAltarSkillUpgradeInfo>& QZGuildAltarSkillUpgradeInfo::fields() {
  using S = QZGuildAltarSkillUpgradeInfo;
  // A price that is left out keeps its default INT_MAX, so it can't pass as free.
  static const Fields<S> rows{{"skillid", &S::skillID, Required},
                              {"skill_level", &S::skillCurrLevel, readCount, IfPresent},
                              {"up_money", &S::skillUpgradePointCost, readCount, IfPresent},
                              {"up_contribution", &S::skillUpgradeContributionCost, readCount, IfPresent},
                              {"damage", &S::skillDamagePlus, readCount, IfPresent},
                              {"damage_unsaved", &S::skillNextDamagePlus, readCount},
                              {"level_required", &S::altarLevelRequired, IfPresent}};
  return rows;
}

void QZGuildAltarSkillUpgradeInfo::finish(const Json::Value& json, Problems&) {
  const bool isOpen = getIntValueFromJson(json["is_unlock"], 0);
  // Without a limit in the JSON the skill can't grow. With a limit of 5, level 4 is UPGRADABLE and
  // level 5 AT_LIMIT; a skill that isn't open is LOCKED at either level.
  const bool canGrow = json.isMember("skill_limit") && skillCurrLevel < getIntValueFromJson(json["skill_limit"], 0);
  skillState = !isOpen ? LOCKED : canGrow ? UPGRADABLE : AT_LIMIT;
}

void QZGuildAltarBuilding::readOwn(const Json::Value& json) {
  // Adds only unknown skills. The search runs again for each entry, so an id that is listed twice
  // is added once.
  for (const auto& skill : readEach<QZGuildAltarSkillUpgradeInfo>(json["skilllist"]))
    if (!getSkillUpgradeInfoByID(skill.skillID)) skills_.push_back(skill);
  for (auto& known : skills_)
    for (const Json::Value& entry : json["skilllist"])
      if (entry.isObject() && getIntValueFromJson(entry["skillid"], 0) == known.skillID) {
        // Cleared before the update, because an entry without "damage_unsaved" would otherwise
        // leave an old result that could still be confirmed.
        known.skillNextDamagePlus = 0;
        updateRecord(known, entry);
      }
  if (json.isMember("prayequips"))
    QZBagManager::sharedManager()->deserializeEquipsPrayPlusFromJsonValue(json["prayequips"]);
}

float QZGuildAltarBuilding::getPrayEquipPropMaxValue(int degree, std::string_view attribute) {
  return mostPrayedFor(attribute, degree) / (isAttributeInDecimal(attribute) ? 100 : 1);
}

// The result points into skills_, so don't keep it: adding a skill may move the list.
const QZGuildAltarSkillUpgradeInfo* QZGuildAltarBuilding::getSkillUpgradeInfoByID(int skill) const {
  return findBy(skills_, skill, [](auto& one) { return one.skillID.raw(); });
}

// skillDamagePlus, the saved bonus, stays as it is. Without "damage" in the JSON nothing changes.
void QZGuildAltarBuilding::updateSkillDamagePlus(int skill, const Json::Value& json) {
  Problems problems;  // a value with errors changes nothing
  for (auto& info : skills_)
    if (info.skillID == skill && json.isMember("damage")) readCount(json["damage"], info.skillNextDamagePlus, problems);
}
