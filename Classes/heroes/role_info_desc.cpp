/*
 * Keeps the equipment, artifact and skill effects of a hero, and adds up the attribute bonuses,
 * which are stored separately by source. Putting a piece on or taking it off updates the worn list
 * and the record id of its type, but not the equipment bonus; refreshEquipPropPlus() rebuilds that
 * from the list. The artifact has a refresh of its own, which depends on the role level. Totals
 * are summed anew at each request.
 */
#include "Classes/heroes/role_info_desc.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/skill_effect_extra_plus.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/find.h"
#include "Classes/lib/json.h"

using Desc = QZRoleInfoDesc;

// --- Equipment

namespace {

QZEquipItem* equip(const Ref<QZItem>& item) { return static_cast<QZEquipItem*>(item.get()); }

}  // namespace

bool Desc::setEquipedItem(QZEquipItem* item) {
  const int type = item->getEquipType();
  // A core goes to the artifact and never enters worn_. The answer is true even if the same core
  // was set already.
  if (type == QZEquipItem::ARTIFACT_CORE) return getArtifact().setCore(item), true;
  if (getEquipedItem(type) == item) return false;
  takeOff(type);
  // Inserts before the first piece of a larger type, which keeps the list sorted: with types 1 and
  // 4 worn, type 3 goes before 4. The old piece of this type is gone by now, so there is one of
  // each at most.
  const auto next =
      std::find_if(worn_.begin(), worn_.end(), [=](auto& one) { return equip(one)->getEquipType() > type; });
  worn_.emplace(next, item);
  setDataID(type, item->getDataID());
  return true;
}

bool Desc::takeOff(int type) {
  // If no such piece is worn, the record id stays as it is, for it may be set without a piece.
  if (!std::erase_if(worn_, [=](auto& one) { return equip(one)->getEquipType() == type; })) return false;
  setDataID(type, 0);
  return true;
}

// Goes through takeOff() so that the record ids are reset as well, which clearing the list alone
// wouldn't do. Ids that were set without a worn piece remain.
void Desc::clearAllEquipedItem() {
  while (!worn_.empty()) takeOff(equip(worn_.back())->getEquipType());
}

void Desc::setDataID(int type, int id) {
  // A type that has no row here has no record id to keep, and is ignored.
  constexpr std::pair<int, void (Desc::*)(int)> kSetters[] = {
      {QZEquipItem::WEAPON, &Desc::setWeaponDataID},         {QZEquipItem::ARMOR, &Desc::setArmorDataID},
      {QZEquipItem::ACCESSORY, &Desc::setAccessoriesDataID}, {QZEquipItem::MAGIC_WEAPON, &Desc::setMagicWeaponDataID},
      {QZEquipItem::FASHION, &Desc::setFashionDataID},       {QZEquipItem::WING, &Desc::setWingDataID}};
  for (const auto& [known, set] : kSetters)
    if (known == type) (this->*set)(id);
}

QZEquipItem* Desc::getEquipedItem(int type) const {
  return static_cast<QZEquipItem*>(findIf(worn_, [=](auto& one) { return equip(one)->getEquipType() == type; }));
}

void Desc::showFashion() {
  if (const QZEquipItem* fashion = getEquipedItem(QZEquipItem::FASHION)) setSuitID(fashion->getDataID());
}

QZEquipItem* Desc::getEquipedItemByGlobalID(unsigned itemId) const {
  return static_cast<QZEquipItem*>(findBy(worn_, itemId, &QZItem::getItemID));
}

Desc::Worn Desc::getEquipedKarmaArr() const {
  Worn karma;
  std::copy_if(worn_.begin(), worn_.end(), std::back_inserter(karma), [](auto& one) { return equip(one)->isKarma(); });
  return karma;
}

// Replaces the old sums by those of all worn pieces plus the suit effect of the karma among them.
// The effect depends on getSpiritPourGrade(), so a new grade needs a refresh too.
void Desc::refreshEquipPropPlus() {
  const Worn karma = getEquipedKarmaArr();
  equip_.setFrom([&](const char* code) {
    return Bag::attributeSumFromEquips(worn_, code) +
           QZKarmaManager::getKarmaSuitEffect(karma, getSpiritPourGrade(), code);
  });
}

// --- Artifact

QZArtifactObj& Desc::getArtifact() const {
  if (!ownArtifact_) {
    constexpr unsigned kFirstArtifact = 509100;
    const auto* record = gameData().findData<QZArtifactData>(kFirstArtifact);
    // Without the record the artifact is built on an empty one, so that callers still get a valid
    // reference.
    ownArtifact_ = QZArtifactObj::create(record ? record : new QZArtifactData);
    // The cast is needed because this method is const, to allow creation on first use, while the
    // artifact's holder is not.
    ownArtifact_->setHolder(const_cast<Desc*>(this));
  }
  return *ownArtifact_;
}

bool Desc::ifArtifactOpen() const { return getRoleLevel() >= QZPlayer::ARTIFACT_OPENS; }

void Desc::refreshArtifactPropPlus() {
  // Cleared first, so that a role below the opening level ends up with no artifact bonus. The
  // member is tested directly, because getArtifact() would create an artifact just to sum it.
  artifact_ = {};
  if (ownArtifact_ && ifArtifactOpen())
    artifact_.setFrom([this](const char* code) {
      // A code without a string key counts as 0, and the artifact isn't asked for it.
      return getStringKeyForAttribute(code).empty() ? 0 : ownArtifact_->getSumAttribute(code);
    });
}

// --- Skills

bool Desc::isInitiativeSkillLearned(int id) const {
  const Skills& learnt = getInitiativeSkillList();
  return std::any_of(learnt.begin(), learnt.end(), [=](const auto& skill) { return skill.first == id; });
}

void Desc::refreshSkillEffectPlus(const Json::Value& all) {
  // The old effects go even if the new value isn't an array, which leaves none.
  skillEffects_.clear();
  if (all.isArray())
    for (const Json::Value& one : all) updateSkillEffectPlus(one);
}

bool Desc::updateSkillEffectPlus(const Json::Value& one) {
  if (!one.isObject() || !one.isMember("skillid")) return false;
  const unsigned id = getUIntValueFromJson(one["skillid"], 0);
  // An effect already listed for this skill is updated in place, which keeps the list free of
  // duplicates. A new one is added only after it was read without problems.
  if (auto* known = findBy(skillEffects_, id, &QZSkillEffectExtraPlus::getSkillID))
    return known->deserializeFromJsonValue(one);
  const Ref<QZSkillEffectExtraPlus> effect = QZSkillEffectExtraPlus::create();
  if (!effect->deserializeFromJsonValue(one)) return false;
  skillEffects_.push_back(effect);
  return true;
}

float Desc::computeSkillEffectStrPlus(int skill) const {
  const auto* effect = findBy(skillEffects_, static_cast<unsigned>(skill), &QZSkillEffectExtraPlus::getSkillID);
  return effect ? effect->getSkillStrPlus() : 0;
}

float Desc::computeAllSkillEffectsStrPlus() const {
  float sum = 0;
  for (const auto& effect : skillEffects_) sum += effect->getSkillStrPlus();
  return sum;
}

Json::Value Desc::serializeSkillExtraPlus() const {
  Json::Value all(Json::arrayValue);
  for (const auto& effect : skillEffects_) all.append(effect->serializedJsonValue());
  return all;
}

// --- Bonuses

float Desc::getBonus(RolePropPlus::Bonus one) const {
  // With str 10 from equipment, 5 extra, 2 from a title, 3 from skills, 0 from special skills and
  // 20 from the artifact this gives 40, while getBonusExceptExtraPlus() gives 33.
  return equip_.*one + extra_.*one + title_.*one + skill_.*one + specialSkill_.*one + artifact_.*one;
}

float Desc::getBonusExceptExtraPlus(RolePropPlus::Bonus one) const {
  return equip_.*one + skill_.*one + artifact_.*one;
}

RolePropPlus Desc::getAllEquipPropPlus() const {
  RolePropPlus sum = equip_;
  sum += extra_;
  sum += title_;
  return sum;
}

// --- In a town

void Desc::setWeightForRandomDestination(int flag, int weight) {
  constexpr int kPlaces = 126;
  if (flag != kPlaces) {
    weights_[flag] = weight;
    return;
  }
  // 126 is 2 + 4 + 8 + 16 + 32 + 64, and the loop sets each of these six. Only exactly 126 is
  // spread: another combination, such as 6, is stored under its own number and doesn't affect 2 or
  // 4.
  for (int place = 2; place < kPlaces; place *= 2) weights_[place] = weight;
}

int Desc::getWeightForRandomDestination(int flag) const {
  // Looks for an entry rather than a value, so a weight set to 0 stays 0 and only an unset one
  // becomes 1.
  const int* weight = findAt(weights_, flag);
  return weight ? *weight : 1;
}
