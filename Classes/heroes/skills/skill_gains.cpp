// The bonuses that skills give a hero.
#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/lib/json.h"

namespace {

using Attribute = QZSkillObj::Attribute;

/// Passive skills in the table of active ones. Learning one gives this bonus.
constexpr struct {
  int skill;
  // A pointer to a member, so that a row can name the bonus it raises. Skill 1120 has two rows and
  // therefore raises two bonuses.
  RolePropPlus::Bonus bonus;
  float gain;
} kConstant[] = {{1120, &RolePropPlus::critical, .05f},
                 {1120, &RolePropPlus::bloodSuckingRate, .05f},
                 {3120, &RolePropPlus::def, 30},
                 {5200, &RolePropPlus::criticalBloodSuckingRate, .05f}};

// A value that isn't an array gives an empty list, and elements that aren't objects are skipped.
// The second number of a pair is the one named by `value`: the grade of a passive skill, or the
// slot of an active one.
QZRoleInfoDesc::Skills readPairs(const Json::Value& list, const char* value) {
  QZRoleInfoDesc::Skills pairs;
  if (list.isArray())
    for (const Json::Value& one : list)
      if (one.isObject())
        pairs.emplace_back(getIntValueFromJson(one["skillid"], 0), getIntValueFromJson(one[value], 0));
  return pairs;
}

// The value passes through variadic arguments, so the pattern must match its type: `%ld` for a
// long, `%.1f` for a float. Texts over 31 characters are cut.
std::string format(const char* pattern, auto value) {
  char text[32];
  std::snprintf(text, sizeof text, pattern, value);
  return text;
}

}  // namespace

// --- Attributes

void QZSkillManager::addAttributesToRole(Hero* hero) const {
  if (!hero || !getEnableSkillAttr()) return;
  computeSkillPropPlusFromRoleInfoDesc(hero->getRoleInfoDesc());
  hero->refreshRoleProperties();
}

void QZSkillManager::computeSkillPropPlusFromRoleInfoDesc(QZRoleInfoDesc& desc) {
  // Clears the sum in the description before adding. Otherwise a second call would count the same
  // bonuses twice.
  RolePropPlus& sum = desc.getSkillPropPlus() = {};
  for (const auto& [id, grade] : desc.getPassiveSkillList()) {
    const auto* data = gameData().getData<QZPassiveSkillData>(static_cast<unsigned>(id));
    // A temporary object that takes its grade from the description, so this works without a
    // manager.
    const Ref<QZSkillObj> skill = QZSkillObj::create(data, grade);
    if (!skill) continue;
    for (const Attribute& attribute : QZSkillObj::attributes())
      sum.*attribute.bonus += skill->getAttributeValue(attribute);
  }
  for (const auto& [skill, bonus, gain] : kConstant)
    if (desc.isInitiativeSkillLearned(skill)) sum.*bonus += gain;
}

// --- Skills in a hero's description

void QZSkillManager::makeSkillListToRoleInfoDescFromJson(QZRoleInfoDesc& desc, const Json::Value& skills) {
  // Without passive skills in the data, both lists stay as they are. If just the active ones are
  // missing, their list becomes empty.
  if (!skills.isObject() || !skills.isMember("passive_skill")) return;
  desc.setPassiveSkillList(readPairs(skills["passive_skill"], "skillgrade"));
  desc.setInitialSkillList(readPairs(skills["initiative_skill"], "skillindex"));
}

void QZSkillManager::makeCurrentRoleSkillListToRoleInfoDesc(QZRoleInfoDesc& desc) const {
  QZRoleInfoDesc::Skills passive, active;
  for (const auto& skill : passive_) passive.emplace_back(skill->getSkillID(), skill->getGrade());
  for (const auto& skill : equipped_) active.emplace_back(skill->getSkillID(), skill->getIndex());
  desc.setPassiveSkillList(std::move(passive));
  desc.setInitialSkillList(std::move(active));
}

// --- Bullets

/// A bullet's id is that of its skill plus 1 to 9. The ids of bullets with a sabre are higher by another 200. Firing
/// orbs counts as the skill that creates them.
int QZSkillManager::getSkillIDByBulletID(int bullet) {
  constexpr int kCallsOrbs = 5230, kFiresThem = 52300;
  // Integer division drops the last digit: 4325 becomes 4320, which is in the sabre range and
  // gives 4120. Bullet 52304 becomes 52300 and gives 5230.
  const int skill = bullet / 10 * 10;
  if (skill == kFiresThem) return kCallsOrbs;
  return skill >= 4300 && skill <= 4999 ? skill - 200 : skill;
}

float QZSkillManager::computeStrPlusByBulletID(const QZRoleInfoDesc& desc, int bullet) {
  return desc.computeSkillEffectStrPlus(getSkillIDByBulletID(bullet));
}

// --- Texts for the player

std::string QZSkillManager::getPassiveSkillAttributeByID(int id) const {
  const QZSkillObj* skill = getSkillObjByID(id);
  if (!skill) return {};
  // The first attribute with a value other than 0 wins, in the order of the table. An unlearned or
  // active skill has none, which gives an empty text.
  for (const Attribute& attribute : QZSkillObj::attributes()) {
    const float value = skill->getAttributeValue(attribute);
    if (value == 0) continue;
    const bool share = attribute.looks == Attribute::Percentage;
    return format(share ? "%ld%%" : "%ld", std::lround(share ? value * 100 : value));
  }
  return {};
}

std::vector<std::string> QZSkillManager::getPassiveAttributeByGrade(int id, int grade) const {
  const QZSkillObj* skill = getSkillObjByID(id);
  std::vector<std::string> texts;
  if (!skill || grade < 1 || grade > skill->getSpiritGrade()) return texts;
  for (const Attribute& attribute : QZSkillObj::attributes()) {
    const float value = skill->getAttributeValueByGrade(attribute, grade);
    if (value == 0) continue;
    // A percentage of .05 is shown as 5.0%, while whole numbers are rounded.
    texts.push_back(attribute.looks == Attribute::Percentage ? format("%.1f%%", value * 100)
                    : attribute.looks == Attribute::Decimal  ? format("%.1f 点 ", value)
                                                             : format("%ld 点 ", std::lround(value)));
  }
  return texts;
}
