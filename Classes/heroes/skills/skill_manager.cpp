/*
 * Keeps the skills of one hero, lets the player learn, raise, swap and reset them, and converts
 * them to and from saved data. The slots hold references to the same objects as the list of active
 * skills, so a change of grade or slot shows in both. `init` with the hero's number must come
 * before loading, because loading accepts just the active skills already listed. Learning,
 * swapping, resetting and loading end by writing the skill lists into the hero's description, from
 * which the bonuses are then computed.
 */
#include "Classes/heroes/skills/skill_manager.h"

#include <algorithm>
#include <utility>

#include "Classes/account/save_load_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/item_use.h"
#include "Classes/items/item.h"
#include "Classes/lib/find.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"

namespace {

using Skills = QZSkillManager::Skills;

constexpr int kActive[] = {100, 110, 120, 130, 140, 200, 210, 220, 230, 240};  // plus the hero's number times 1000
constexpr int kPassive[] = {200, 201, 202, 203, 204, 205};
// Added unlearned when old saved data lacks it.
constexpr int kNewestPassive = 205;

// Works on the shared manager, so it resets the skills of the player's hero, not those of a hired
// one.
const ItemUse forgettingSoup({.id = ID_FOGETTING_SOUP_, .use = [](QZItem*, int, std::string& message) {
                                QZSkillManager::sharedManager()->clearInitiativeSkills();
                                message = "成功使用孟婆药剂重置技能。 ";
                                return ItemUse::spent;
                              }});

/// Returns null for unknown ids. Saved data may have some, for example from a newer version.
const QZSkillData* skillData(int64_t id) {
  // The cast would turn a negative or too large number into the id of some other skill.
  if (!std::in_range<unsigned>(id)) return nullptr;
  return gameData().findData<QZSkillData>(static_cast<unsigned>(id));
}

// Leaves out null, so that loops over the lists can use the elements unchecked.
void add(Skills& skills, QZSkillObj* skill) {
  if (skill) skills.emplace_back(skill);
}

Skills activeSkillsOf(int roleId) {
  Skills skills;
  // Hero 1 and number 120 give skill 1120. The product is computed in 64 bits, so a large hero
  // number can't overflow before `skillData` checks the range.
  for (const int id : kActive) add(skills, QZSkillObj::create(skillData(int64_t{1000} * roleId + id)));
  return skills;
}

QZSkillObj* findById(const Skills& skills, int id) { return findBy(skills, id, &QZSkillObj::getSkillID); }
QZSkillObj* findBySlot(const Skills& skills, int slot) { return findBy(skills, slot, &QZSkillObj::getIndex); }

// Finds the lowest slot that isn't taken: with 1, 2 and 4 in use, it returns 3. Callers make sure
// first that fewer than `kSlots` skills are equipped; otherwise the result could lie beyond the
// last slot.
int freeSlot(const Skills& equipped) {
  int slot = 1;
  while (findBySlot(equipped, slot)) ++slot;
  return slot;
}

/// Appends the skills to the list.
Json::Value write(const Skills& skills, Json::Value list) {
  // The list passed in holds the saved entries of unknown skills, or null if there were none.
  if (!list.isArray()) list = Json::arrayValue;
  for (const auto& skill : skills) list.append(skill->serializedJsonValue());
  return list;
}

}  // namespace

void QZSkillManager::init(int roleId) {
  initiative_ = activeSkillsOf(roleId);
  passive_.clear();
  for (const int id : kPassive) add(passive_, QZSkillObj::create(skillData(id)));
  equipped_.clear();
  unread_ = {};
}

void QZSkillManager::refresh() {
  if (auto* delegate = getSkillManagerDelegate()) delegate->refreshSkill(this);
}

// --- Existing skills

QZSkillObj* QZSkillManager::getSkillObjByID(int id) const {
  QZSkillObj* active = findById(initiative_, id);
  return active ? active : findById(passive_, id);
}

QZSkillObj* QZSkillManager::getLearnedSkillObjByID(int id) const {
  QZSkillObj* skill = getSkillObjByID(id);
  return skill && skill->isLearned() ? skill : nullptr;
}

QZSkillObj* QZSkillManager::getUnLearnedSkillObjByID(int id) const {
  QZSkillObj* skill = getSkillObjByID(id);
  return skill && !skill->isLearned() ? skill : nullptr;
}

QZSkillObj* QZSkillManager::getInitiativeSkillObjByIndex(int slot) const {
  // The lower bound matters because index 0 means that a skill has no slot.
  return slot > 0 && slot <= kSlots ? findBySlot(equipped_, slot) : nullptr;
}

// --- Learning

QZSkillManager::Check QZSkillManager::checkSkillCanLearn(int id, long long spirit) const {
  // The order of the tests decides which reason is reported if several apply. Spirit comes from
  // the caller, but exploits are read from the bag.
  const QZSkillObj* skill = getSkillObjByID(id);
  if (!skill) return NoSuchSkill;
  if (!skill->isPassive()) {
    if (skill->isLearned()) return AlreadyLearned;
    if (equipped_.size() >= kSlots) return SlotsFull;
  } else if (!skill->isUpgradeable()) {
    return TopGrade;
  }
  if (spirit < skill->getNextGradeRequiredSpirit()) return SpiritTooShort;
  if (bag().getExploits() < skill->getNextGradeRequiredExploit()) return ExploitsTooShort;
  // Raising a learned passive skill needs a hero level above its current grade: at level 7, grade
  // 6 can become 7, but grade 7 can't become 8. The first grade has no such condition, nor has a
  // manager without a hero.
  const bool raised = skill->isPassive() && skill->isLearned();
  return raised && getRole() && getRole()->getLevel() <= skill->getGrade() ? LevelTooLow : CanLearn;
}

bool QZSkillManager::learnSkill(int id) {
  if (checkSkillCanLearn(id, bag().getSpirit()) != CanLearn) return false;
  QZSkillObj* skill = getSkillObjByID(id);
  // The slot is chosen before the skill joins the equipped ones. Passive skills get 0, which means
  // no slot.
  skill->upgrade(skill->isPassive() ? 0 : freeSlot(equipped_));
  if (!skill->isPassive()) equipped_.emplace_back(skill);
  // Paid after the upgrade, when the price of the current grade is the one that was checked as the
  // next. From grade 3 to 4, both are 2000 spirit. The cast comes before the minus, since negating
  // an unsigned price would wrap around to a large positive number.
  bag().addSpirit(-static_cast<long long>(skill->getRequiredSpirit()));
  bag().addExploits(-static_cast<long long>(skill->getRequiredExploit()));
  applyToRole();
  post(QZ_EVENT_ROLE_SKILL_CHANGED, skill);
  return true;
}

// Looks at grades alone, not at prices or the hero's level.
bool QZSkillManager::isAnyPassiveUpgradable() const { return findBy(passive_, true, &QZSkillObj::isUpgradeable); }

unsigned QZSkillManager::getLeastSpiritsRequiredToLearnPassiveSkill() const {
  // The early 0 keeps an empty list from returning UINT_MAX.
  unsigned least = passive_.empty() ? 0 : UINT_MAX;
  for (const auto& skill : passive_) least = std::min(least, skill->getRequiredSpirit());
  return least;
}

void QZSkillManager::swapCurSkill(int slotA, int slotB) {
  // Both skills are looked up before either moves. Otherwise the second lookup could find the
  // skill that has just arrived. If slot B is empty, the skill from slot A simply moves there.
  QZSkillObj *a = getInitiativeSkillObjByIndex(slotA), *b = getInitiativeSkillObjByIndex(slotB);
  if (a) a->setIndex(slotB);
  if (b) b->setIndex(slotA);
  applyToRole();
  post(QZ_EVENT_ROLE_SKILL_CHANGED, a);
}

void QZSkillManager::clearInitiativeSkills() {
  // The objects live on in the list of active skills, so clearing the slots alone would leave them
  // learned and impossible to learn again.
  for (const auto& skill : equipped_) skill->reset();
  equipped_.clear();
  applyToRole();
  post(QZ_EVENT_PLAYER_INFO_CHANGED, getRole());
}

void QZSkillManager::applyToRole() const {
  if (!getRole()) return;
  // The lists must be written first, because the bonuses are computed from them.
  makeCurrentRoleSkillListToRoleInfoDesc(getRole()->getRoleInfoDesc());
  addAttributesToRole(getRole());
}

/// The ids of all sounds of a hero start with its number.
void QZSkillManager::preloadSkillSfx(unsigned hero) {
  // Hero 5 has the sounds 5000 to 5999.
  constexpr int kSounds = 1000;
  const int first = static_cast<int>(hero) * kSounds;
  for (int i = 0; i < kSounds; ++i) sounds().preloadSfx(first + i);
}

// --- Saved data

Json::Value QZSkillManager::serializedJsonValue() const {
  Json::Value json;
  json["initiative_skill"] = write(equipped_, unread_["initiative_skill"]);
  json["passive_skill"] = write(passive_, unread_["passive_skill"]);
  return json;
}

bool QZSkillManager::isValidData(const Json::Value& json) const {
  // Active skills may be missing, which loads as empty slots.
  return json.isObject() && json["passive_skill"].isArray();
}

bool QZSkillManager::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  // Everything is built in local lists and moved into the members at the end, so data that is
  // rejected halfway leaves the manager unchanged.
  Skills active, passive, equipped;
  // Fresh objects, because reading the saved values changes them.
  for (const auto& skill : initiative_) active.emplace_back(QZSkillObj::create(skillData(skill->getSkillID())));
  Json::Value unread;
  const auto isUnknown = [&](const char* list, const Json::Value& saved) {
    const int id = saved.isObject() ? getIntValueFromJson(saved["skillid"], 0) : 0;
    // Positive ids without data are set aside to be saved again, and don't make loading fail.
    if (id <= 0 || skillData(id)) return false;
    unread[list].append(saved);
    return true;
  };
  for (const Json::Value& saved : json["passive_skill"]) {
    if (isUnknown("passive_skill", saved)) continue;
    QZSkillObj* skill = QZSkillObj::create(saved);
    if (!skill || !skill->isPassive()) return false;
    // Of duplicates, the first one counts.
    if (!findById(passive, skill->getSkillID())) passive.emplace_back(skill);
  }
  // Roles saved by old versions lack the newest passive skill.
  const bool old = saves().getSavedataVersionOfLastDownloaded() <= "1.2.0";
  if (old && !findById(passive, kNewestPassive)) add(passive, QZSkillObj::create(skillData(kNewestPassive)));

  for (const Json::Value& saved : json["initiative_skill"]) {
    if (isUnknown("initiative_skill", saved)) continue;
    const int id = saved.isObject() ? getIntValueFromJson(saved["skillid"], 0) : 0;
    // Duplicates and skills beyond the fifth are dropped.
    if (equipped.size() >= kSlots || findById(equipped, id)) continue;
    QZSkillObj* skill = findById(active, id);
    if (!skill || !skill->deserializeFromJsonValue(saved)) return false;
    const int slot = skill->getIndex();
    // A slot that is out of range or taken is replaced: if two skills claim slot 2, the second one
    // moves to slot 1 if that is free. This happens before the skill joins the list, or it would
    // find its own slot taken.
    if (slot < 1 || slot > kSlots || findBySlot(equipped, slot)) skill->setIndex(freeSlot(equipped));
    equipped.emplace_back(skill);
  }
  initiative_ = std::move(active), passive_ = std::move(passive), equipped_ = std::move(equipped);
  unread_ = std::move(unread);
  applyToRole();
  return true;
}

// --- Lists

const Skills& QZSkillManager::shownIn(const TableView* table) const {
  // Static, because the function returns a reference.
  static const Skills none;
  return table->getTag() == 0 ? initiative_ : table->getTag() == 1 ? passive_ : none;
}

/// The list has an empty cell at both ends, so that the first and the last skill can be scrolled to the centre.
int QZSkillManager::numberOfCellsInTableView(TableView* table) { return static_cast<int>(shownIn(table).size()) + 2; }
Size QZSkillManager::cellSizeForTable(TableView*) { return {64, 50}; }

TableViewCell* QZSkillManager::tableCellAtIndex(TableView* table, int index) {
  const Skills& skills = shownIn(table);
  auto* cell = table->reuseOrCreate<QZSkillTableCell>(cellSizeForTable(table));
  // Ten skills make twelve cells: 0 and 11 are blank, and cell 1 shows the first skill.
  const bool blank = index == 0 || index > static_cast<int>(skills.size());
  cell->setData(blank ? nullptr : skills[static_cast<size_t>(index - 1)].get());
  cell->setOpacity(QZSkillTable::kDim);
  return cell;
}
