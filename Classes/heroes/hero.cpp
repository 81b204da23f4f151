/*
 * Holds a hero's progress and derives its attributes from it. The level and the spirit pour grade
 * are kept both in progress_ and in the description desc_, so their setters write both. Changes of
 * level, whether from experience or from a saved record, go through setLevel(), which recomputes
 * what depends on the level. News goes out in two ways: tell() notifies the body, if there is one,
 * and post() announces an event to listeners.
 */
#include "Classes/heroes/hero.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/game_events.h"
#include "engine/core/log.h"

Hero* Hero::create(int roleId) {
  const Ref<QZRoleInfoDesc> desc = QZRoleInfoDesc::create();
  desc->setRoleID(roleId);
  return make<Hero>(desc);
}

Hero* Hero::create(QZRoleInfoDesc* desc) { return make<Hero>(Ref<QZRoleInfoDesc>(desc)); }

bool Hero::init(Ref<QZRoleInfoDesc> desc) {
  if (!desc) return false;
  desc_ = std::move(desc);
  data_ = gameData().getData<QZRoleData>(static_cast<unsigned>(desc_->getRoleID()));
  if (!data_) {
    logError("no record of role " + std::to_string(desc_->getRoleID()));
    // An empty record takes its place, so that data_ is never null and getData() can return a
    // reference.
    data_ = new QZRoleData;
  }
  progress_.spiritPourGrade = desc_->getSpiritPourGrade();
  setLevel(desc_->getRoleLevel());
  return true;
}

const QZRoleData& Hero::getData() const { return *data_; }

void Hero::tell(HeroBody::News news) const {
  if (getBody()) getBody()->heroChanged(news);
}

// --- Level and experience

void Hero::setLevel(int level) {
  level = std::clamp(level, 0, MAX_ROLE_LEVEL);
  progress_.level = level;
  desc_->setRoleLevel(level);
  desc_->refreshArtifactPropPlus();
  own_.grow(*data_, static_cast<unsigned>(level));
  mpBase_ = valueAtLevel(static_cast<unsigned>(level), data_->base_mp, data_->base_mp_factor);
  // Comes last, so that a body that reads the attributes now gets those of the new level.
  tell(HeroBody::NewLevel);
}

unsigned Hero::getEXPBase() const { return data_->baseExpByLevel(getLevel()); }

void Hero::setEXP(unsigned exp) {
  applyExp(exp);
  post(QZ_EVENT_ROLE_INFO_CHANGED, this);
}

// Counts exp from the start of the current level and spends it level by level. If levels 1 and 2
// need 100 and 150, and level 3 more than 20, then 270 at level 1 ends as 20 at level 3. Unlike
// setEXP(), it posts no event itself.
void Hero::applyExp(unsigned exp) {
  int level = getLevel();
  while (level < MAX_ROLE_LEVEL && exp >= data_->baseExpByLevel(level)) exp -= data_->baseExpByLevel(level++);
  if (level >= MAX_ROLE_LEVEL) exp = std::min(exp, data_->baseExpByLevel(level));
  // Stored before setLevel() notifies the body, which could otherwise see the new level with the
  // old experience.
  progress_.exp = exp;
  if (level != getLevel()) setLevel(level);
}

void Hero::increaseEXP(int exp) {
  // The sum has 64 bits, so a loss can't wrap around: 50 - 80 gives -30 and then 0. A loss thus
  // never costs a level.
  setEXP(static_cast<unsigned>(std::clamp<long long>(0LL + getEXP() + exp, 0, INT_MAX)));
  tell(HeroBody::NewExp);
}

bool Hero::isExpFull() const { return isExpFullAfterIncreaseExp(0); }

bool Hero::isExpFullAfterIncreaseExp(unsigned exp) const {
  return getLevel() >= MAX_ROLE_LEVEL && 0ull + getEXP() + exp >= getEXPBase();
}

// --- Temporary effects

void Hero::setExpMultiple(int times) {
  progress_.expMultiple = times;
  post(QZ_EVENT_ROLE_INFO_CHANGED);
}

void Hero::setSpecialEffectItemID(int id) {
  progress_.effectItem = id;
  post(QZ_EVENT_ROLE_INFO_CHANGED);
}

void Hero::setExpMultipleTime(float seconds) {
  // Reset before setTime() sends its news, so that whoever hears of the end already finds the
  // factor 1.
  if (seconds <= 0) progress_.expMultiple = 1;
  setTime(progress_.expMultipleTime, seconds, HeroBody::ExpMultipleBegan, HeroBody::ExpMultipleEnded);
}

void Hero::setSpecialEffectDuration(float seconds) {
  if (seconds <= 0) progress_.effectItem = 0;
  setTime(progress_.effectDuration, seconds, HeroBody::EffectBegan, HeroBody::EffectEnded);
}

void Hero::spendTime(float seconds, bool onPK) {
  if (const float left = getExpMultipleTime(); left > 0 && !onPK) setExpMultipleTime(left - seconds);
  if (const float left = getSpecialEffectDuration(); left > 0) setSpecialEffectDuration(left - seconds);
}

// Sends news only when the time starts from 0 or reaches it. With .2 s left, a step of .5 s gives
// 0 and the news of the end, while a change from 10 s to 20 s posts the event alone.
void Hero::setTime(QZCookedNum<float>& time, float seconds, HeroBody::News began, HeroBody::News ended) {
  const bool ran = time > 0;
  time = std::max(0.f, seconds);
  post(QZ_EVENT_ROLE_INFO_CHANGED);
  if (ran != (time > 0)) tell(ran ? ended : began);
}

// --- Attributes

float Hero::getSumHPBaseExceptExtraPlus() const {
  constexpr auto kHp = &RolePropPlus::hpBase;
  return std::max(1.f, own_.hp + desc_->getBonusExceptExtraPlus(kHp) + buffs_.*kHp);
}

void Hero::increaseHP(float hp) {
  if (getBody()) getBody()->recover(hp, 0);
}
void Hero::increaseMP(float mp) {
  if (getBody()) getBody()->recover(0, mp);
}

static void dressFromBag(QZRoleInfoDesc& hero) {
  hero.clearAllEquipedItem();
  hero.getArtifact().setCore(bag().equipedItem(QZEquipItem::ARTIFACT_CORE));
  for (const auto& item : bag().getEquipedItems()) hero.setEquipedItem(static_cast<QZEquipItem*>(item.get()));
  // Fashion replaces the armor in the suit ID only if it is both worn and set to be visible.
  const bool inFashion = bag().getFashionEquipVisible() && bag().equipedItem(QZEquipItem::FASHION);
  const auto look = [](int type) { return static_cast<int>(CURRENT_EQUIP_ID_(type)); };
  hero.setSuitID(look(inFashion ? QZEquipItem::FASHION : QZEquipItem::ARMOR));
  hero.setWeaponID(look(QZEquipItem::WEAPON));
  hero.setWingID(look(QZEquipItem::WING));
}

// The pieces come first, since the bonuses and the ride are computed from them, and the body hears
// of the new attributes last.
void Hero::refreshWornAttributes() {
  if (this == player().getHero()) dressFromBag(*desc_);
  desc_->refreshEquipPropPlus();
  refreshRide();
  tell(HeroBody::NewLooks);
  refreshRoleProperties();
}

bool Hero::setUseArtifact(bool use) {
  // Chosen but without effect means that the hero has dismounted. Without a body there is no
  // fight, so the change is accepted.
  if (getUseArtifact() && getBody() && !getBody()->getIsArtifactTakeEffect()) return false;
  progress_.usesArtifact = use;
  refreshRide();
  tell(HeroBody::NewRide);
  post(QZ_EVENT_ROLE_INFO_CHANGED, this);
  return true;
}

// Depends on both the player's choice and the core, so it has to run again after a change of
// either.
void Hero::refreshRide() {
  const QZItem* core = getUseArtifact() ? desc_->getArtifact().getCore() : nullptr;
  desc_->setRideID(core ? core->getDataID() : 0);
}

void Hero::setSpiritPourGrade(int grade) {
  grade = std::max(grade, 0);
  progress_.spiritPourGrade = grade;
  desc_->setSpiritPourGrade(grade);
}

// --- Saved data

const Fields<HeroProgress>& HeroProgress::fields() {
  using P = HeroProgress;
  // The strings are the keys of saved records, so a renamed one no longer finds its old value. The
  // last two have no member, as Hero reads and writes them itself.
  static const Fields<P> rows{{"rolelv", &P::level, Required},
                              {"roleexp", &P::exp, Required},
                              {"expmultiple", &P::expMultiple, IfPresent},
                              {"expmultipletime", &P::expMultipleTime},
                              {"speffectitemid", &P::effectItem},
                              {"speffectduration", &P::effectDuration},
                              {"roleluck", &P::luck, IfPresent},
                              {"spiritpourgrade", &P::spiritPourGrade},
                              {"isartifact", &P::usesArtifact},
                              {"roleskill"},
                              {"artifactinfo"}};
  return rows;
}

Json::Value Hero::serializedJsonValue() const {
  Json::Value json = HeroProgress::fields().write(progress_);
  json["roleskill"] = QZSkillManager::sharedManager()->serializedJsonValue();
  if (const QZArtifactObj& artifact = desc_->getArtifact(); artifact.getData().id)
    json["artifactinfo"] = artifact.serializedJsonValue();
  return json;
}

bool Hero::isValidData(const Json::Value& json) const {
  return json.isObject() && json.isMember("rolelv") && json.isMember("roleexp");
}

/// Reads a saved hero. Changes nothing if a part can't be read, since the next save would make the loss permanent.
bool Hero::deserializeFromJsonValue(const Json::Value& json) {
  HeroProgress saved;
  Problems problems;
  HeroProgress::fields().read(json, saved, problems);
  for (const std::string& problem : problems) logError("hero's record" + problem);
  if (!problems.empty()) return false;
  const Json::Value& some = json["artifactinfo"];  // may be a list with one element
  const Json::Value& artifact = some.isArray() ? some[0u] : some;
  if (!artifact.isNull() && !desc_->getArtifact().isValidData(artifact)) return false;
  const Json::Value& skills = json["roleskill"];
  // Comes after the other checks, because success already changes the shared skill manager.
  if (!skills.isNull() && !QZSkillManager::sharedManager()->deserializeFromJsonValue(skills)) return false;

  progress_ = saved;
  progress_.expMultiple = std::max<int>(1, saved.expMultiple);
  if (!artifact.isNull()) desc_->getArtifact().deserializeFromJsonValue(artifact);
  refreshRide();
  setSpiritPourGrade(saved.spiritPourGrade);
  // Comes before applyExp(), which counts from the current level. A saved level 3 with enough
  // experience for the next one thus ends at level 4 or higher.
  setLevel(std::max<int>(1, saved.level));
  applyExp(saved.exp <= INT_MAX ? saved.exp.raw() : 0);  // treats saved numbers above INT_MAX as 0: they were negative
  return true;
}
