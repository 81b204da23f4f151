/*
 * Describes the player's hero as JSON for the other device, and builds the rival's hero from the
 * JSON received. `readPeerHero` doesn't take reported values as they are: items are recreated and
 * limited to the best possible piece, and levels, skills and bonuses are clamped. The steps build
 * on each other, since the bonus depends on the worn gear and the skill limit on the level.
 */
#include "Classes/features/duels/online/peer_hero.h"

#include <algorithm>
#include <map>

#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/craft/best_piece.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/gear_columns.h"
#include "Classes/lib/json.h"
#include "Classes/lib/prayer_limits.h"
#include "Classes/lib/role_ids.h"
#include "Classes/lib/texts.h"

namespace {

/// The attributes of a magic weapon, in the order in which devices send them.
constexpr const char* kMagic[] = {ENHANCEMENT, FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3};

/// Some devices send the magic weapon separately from other gear.
void wearMagicWeapon(QZRoleInfoDesc& desc, const Json::Value& told) {
  // A magic weapon that came with the other gear takes precedence over the separate one.
  if (!told.isArray() || told.empty() || desc.getEquipedItem(QZEquipItem::MAGIC_WEAPON)) return;
  const Ref<QZItem> item(createItemByID(getIntValueFromJson(told[0], 0)));
  auto* weapon = dynamic_cast<QZEquipItem*>(item.get());
  if (!weapon || !weapon->isMagicWeapon()) return;
  weapon->getEnhancePlus()->clear();
  // Entry 0 is the item's ID, so attribute `i` is at `i + 1`. Missing entries count as 0.
  for (Json::ArrayIndex i = 0; i < std::size(kMagic); ++i)
    weapon->setAttribute(kMagic[i],
                         static_cast<float>(std::clamp(getIntValueFromJson(told[i + 1], 0), 0, kMaxEnhanced)));
  desc.setEquipedItem(weapon);
}

/// Limits an item's values to the best possible ones.
Json::Value toWhatCanBe(const Json::Value& told) {
  const Ref<QZItem> item(createItemByJson(told));
  auto* piece = dynamic_cast<QZEquipItem*>(item.get());
  if (!piece) return {};
  const QZEquipData& record = *piece->getEquipData();
  const Ref<QZEquipItem> best = createBestPiece(record);
  // Values are only ever lowered: a piece that is weaker than the best one keeps its own.
  for (const GearAttribute& row : gearAttributes())
    if (const float highest = best->getOriginAttribute(row.key); piece->getOriginAttribute(row.key) > highest)
      piece->setAttribute(row.key, highest);
  for (const GradeImprove& row : kGradeImproves)
    piece->setAttribute(row.key, std::min(piece->getOriginAttribute(row.key), (record.*row.max).raw()));
  // The enhancement is limited in the JSON, after the other attributes were limited on the item
  // itself.
  Json::Value possible = piece->serializedJsonValue();
  Json::Value& enhanced = possible[ENHANCE_ATTR_PLUS];
  enhanced = std::clamp(getIntValueFromJson(enhanced, 0), 0, kMaxEnhanced);
  return possible;
}

/// Limits the values of an artifact's core. An impossible core is left out.
Json::Value limitArtifact(Json::Value told) {
  if (!told.isObject()) return {};
  Json::Value core;
  // Takes the core out first, so that it only returns if it proves to be an artifact core. Without
  // this, any other item could pass as one.
  told.removeMember("core", &core);
  const Ref<QZItem> item(createItemByJson(core));
  const auto* piece = dynamic_cast<const QZEquipItem*>(item.get());
  if (piece && piece->getEquipType() == QZEquipItem::ARTIFACT_CORE) told["core"] = toWhatCanBe(core);
  return told;
}

/// Calculates the bonus of the gear. Prayers and spirit aren't part of the items, so the reported bonus is used for
/// them, up to the possible maximum.
void believeWorth(QZRoleInfoDesc& desc) {
  // A copy, because the refresh below overwrites the reported bonus.
  const RolePropPlus told = desc.getEquipPropPlus();
  desc.refreshEquipPropPlus();
  const RolePropPlus least = desc.getEquipPropPlus();
  // Gives legends their highest prayers, to find the upper limit. The pieces keep these values,
  // but the bonus is set again below.
  for (const auto& item : desc.getEquipedItems())
    if (auto& piece = static_cast<QZEquipItem&>(*item); isLegend(&piece))
      for (const auto& [code, bonus] : kItemBonuses)
        piece.getPrayPlus()->setAttribute(
            code, mostPrayedFor(code, degreeOf(piece)) / (isAttributeInDecimal(code) ? 100.f : 1.f));
  desc.setSpiritPourGrade(QZKarmaManager::kHighestPour);
  desc.refreshEquipPropPlus();
  RolePropPlus& worth = desc.getEquipPropPlus();
  // With 100 from the items alone and 150 at most, a reported 400 becomes 150, 120 stays, and 50
  // becomes 100.
  for (const auto& [code, bonus] : kItemBonuses)
    worth.*bonus = std::max<float>(least.*bonus, std::min<float>(told.*bonus, worth.*bonus));
}

/// Keeps each skill once, with at most the hero's level.
void limitPassiveSkills(QZRoleInfoDesc& desc) {
  std::map<int, int> grades;
  // `emplace` keeps the first grade of a repeated skill: 3 and then 9 gives 3. At level 20, a
  // grade of 35 becomes 20.
  for (const auto& [skill, grade] : desc.getPassiveSkillList())
    grades.emplace(skill, std::clamp<int>(grade, 0, desc.getRoleLevel()));
  desc.setPassiveSkillList({grades.begin(), grades.end()});
}

}  // namespace

Json::Value describeHero(const Hero& hero) {
  const QZRoleInfoDesc& desc = hero.getRoleInfoDesc();
  Json::Value told = desc.serializedJsonValueOfOLPKInfo();
  // Sent as an array of the ID followed by the values in the order of `kMagic`, which
  // `wearMagicWeapon` relies on. Changing the order would mix up attributes between devices.
  if (const QZEquipItem* weapon = desc.getEquipedItem(QZEquipItem::MAGIC_WEAPON)) {
    Json::Value& magic = told["magweapon"] = Json::arrayValue;
    magic.append(weapon->getData()->id.raw());
    for (const char* key : kMagic) magic.append(static_cast<int>(valueOr(weapon->getAttribute(key))));
  }
  if (const QZEquipItem* fashion = desc.getEquipedItem(QZEquipItem::FASHION))
    told["fashionitem"] = fashion->getData()->id.raw();
  told["artifactinfo"] = desc.getArtifact().serializedJsonValueWithCore();
  told["rolelevel"] = hero.getLevel();
  told["rolename"] = desc.getRoleName();
  return told;
}

Rival readPeerHero(int hero, const Json::Value& told) {
  // The result has a null `desc`, which callers must check.
  if (!isRoleIDValid(hero) || !told.isObject()) return {};
  Json::Value possible = told;
  // Starts with an empty list and adds only pieces that could be recreated, in their limited form.
  // Anything that isn't an array leaves the rival without this gear.
  possible["equiped_items"] = Json::arrayValue;
  if (told["equiped_items"].isArray())
    for (const Json::Value& one : told["equiped_items"])
      if (Json::Value piece = toWhatCanBe(one); !piece.isNull()) possible["equiped_items"].append(std::move(piece));
  // Changes the entries in place. Those that aren't objects stay as they are.
  if (Json::Value& skills = possible["skill_effect_plus"]; skills.isArray())
    for (Json::Value& one : skills)
      if (constexpr float kMax = 1000; one.isObject())
        one["strplus"] = std::clamp(getFloatValueFromJson(one["strplus"], 0), 0.f, kMax);
  Rival rival{.desc = QZRoleInfoDesc::create()};
  rival.desc->setRoleID(hero);
  // Must come before `wearMagicWeapon`, which checks whether the slot is already filled, and
  // before `believeWorth`, which reads the reported bonus.
  rival.desc->deserializeFromJsonValueOfOLPKInfo(possible);
  wearMagicWeapon(*rival.desc, told["magweapon"]);
  rival.desc->getArtifact().deserializeFromJsonValue(limitArtifact(told["artifactinfo"]));
  believeWorth(*rival.desc);
  // Must come before `limitPassiveSkills`, which uses this level as the highest grade.
  rival.desc->setRoleLevel(std::clamp(getIntValueFromJson(told["rolelevel"], 1), 1, Hero::MAX_ROLE_LEVEL));
  rival.desc->setRoleName(qzForeignName(getStringValueFromJson(told["rolename"], "")));
  limitPassiveSkills(*rival.desc);
  // Comes last, so that the skills' bonuses are computed from the limited grades and not from the
  // reported ones.
  QZSkillManager::computeSkillPropPlusFromRoleInfoDesc(*rival.desc);
  return rival;
}
