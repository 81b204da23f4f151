/*
 * Handles heroes for hire in two stages. Outside of levels, requests fetch the offers, renew them,
 * hire one and read the log; their handlers keep the offers, the remaining hires and whether a
 * hero is hired. For a level, handleRoleDataFromJsonVale builds the hired hero together with its
 * skills, and emptyHireInfoAfterHireRoleUsedIfNecessary ends the hire afterwards. Thus exists_
 * tells that a hero was hired, while hero_ is set only once that hero has been built.
 */
#include "Classes/features/people/hire_manager.h"

#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/lib/json.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/role_ids.h"
#include "Classes/paying/prices.h"
#include "Classes/paying/store_manager.h"

namespace {

constexpr std::string_view TAG_REQUEST_HIRE_LIST = "REQUEST_HIRE_LIST",
                           TAG_REQUEST_HIRE_REFRESH = "REQUEST_HIRE_REFRESH",
                           TAG_REQUEST_HIRE_CONFIRM = "REQUEST_HIRE_CONFIRM", TAG_REQUEST_HIRE_LOG = "REQUEST_HIRE_LOG";

const Provider<Hiring> provided([]() -> Hiring* { return QZHireManager::sharedManager(); });

// Brings only a yes or no, where a missing value counts as no. Who was hired is known after
// listReceived.
const RoleMember mark({.key = "hiremark", .order = 40, .beside = true, .read = [](const Json::Value& mark) {
                         hires().setIsHireRoleExist(getIntValueFromJson(mark, 0) != 0);
                         return true;
                       }});

}  // namespace

const std::vector<RequestType> QZHireManager::kRequests = {
    {QZ_ACTION_HIRE, TAG_REQUEST_HIRE_LIST, ErrorTip, &QZHireManager::listReceived},
    {133, "hirerefresh", TAG_REQUEST_HIRE_REFRESH, Spends | ErrorTip, &QZHireManager::refreshed},
    {134, "hireconfirm", TAG_REQUEST_HIRE_CONFIRM, Spends | Grants | ErrorTip, &QZHireManager::hired},
    {135, "hirelog", TAG_REQUEST_HIRE_LOG, ErrorTip, &QZHireManager::logReceived}};

const Fields<QZHireLogInfo>& QZHireLogInfo::fields() {
  using L = QZHireLogInfo;
  // Built at the first call and shared by all later ones.
  static const Fields<L> rows{{"hire_username", &L::name},
                              {"hire_power", &L::power},
                              {"point", &L::cost},
                              {"hire_dateline", &L::hired},
                              {"use_dateline", &L::used}};
  return rows;
}

// --- Heroes for hire

bool QZHireManager::requestHireList() { return sendRequest(TAG_REQUEST_HIRE_LIST); }

/// The first new list of each day is free.
bool QZHireManager::requestToRefreshHireList() {
  // A free refresh still goes through buy, with an amount of 0. If the store has no price, nothing
  // is sent.
  const int price = isListRefreshFree() ? 0 : store().getPurchaseDirectlyPriceByType(QZStoreManager::REFRESH_HIRE_LIST);
  return price != QZStoreManager::kNoPrice && buy(TAG_REQUEST_HIRE_REFRESH, {.amount = price});
}

bool QZHireManager::requstToConfirmHire(const Person& hero) {
  // The price comes from the offer itself. The id sent here is what hired uses to find the offer
  // again.
  return buy(TAG_REQUEST_HIRE_CONFIRM, {hero.getPrice()}, {{"hirerid", hero.getRid()}});
}

void QZHireManager::addTo(Json::Value& body) {
  // Only the refresh takes its price from the local store, so only it carries the version of the
  // prices.
  if (body["action"] == "hirerefresh") body["priceversion"] = getPriceVersion();
}

void QZHireManager::listReceived(const Json::Value& reply) {
  list_ = Person::readAll(reply["list"]);
  refreshes_ = getIntValueFromJson(reply["refreshtimes"], 0);
  // Missing values keep the old count and negative ones become 0, whereas a missing refreshtimes
  // above resets that count to 0.
  left_ = std::max(0, getIntValueFromJson(reply["remainhiretimes"], left_));
  power_ = getIntValueFromJson(reply["mypower"], power_);
  waiting_ = Person::create(reply["hirerole"]);
  // The list overrules the earlier mark: without a hired hero in the reply, the hire counts as
  // over.
  exists_ = waiting_;
}

bool QZHireManager::refreshed(const Json::Value& reply) {
  // A reply with neither key leaves the offers and the count as they were.
  if (!hasAnyOf(reply, {"list", "refreshtimes"})) return false;
  list_ = Person::readAll(reply["list"]);
  refreshes_ = getIntValueFromJson(reply["refreshtimes"], 0);
  return true;
}

void QZHireManager::hired(const Json::Value& reply, const Json::Value& asked) {
  // Has to run before list_ is replaced below, since the new offers may no longer include the
  // hired hero.
  if (Person* chosen = Person::find(list_, getIntValueFromJson(asked["hirerid"], 0))) waiting_ = chosen;
  exists_ = true;
  // The log lacks this hire now, so the next requestHireLog may ask again.
  logKnown_ = false;
  left_ = std::max(0, left_ - 1);
  // Without new offers in the reply, the present ones stay.
  if (reply["list"].isArray() && !reply["list"].empty()) list_ = Person::readAll(reply["list"]);
}

// Also returns false when the log is already up to date, so false needn't mean a failure.
bool QZHireManager::requestHireLog() { return !logKnown_ && sendRequest(TAG_REQUEST_HIRE_LOG); }

void QZHireManager::logReceived(const Json::Value& reply) {
  log_ = readEach<QZHireLogInfo>(reply["log_list"]);
  logKnown_ = true;
}

// --- During a level

bool QZHireManager::getIsUsingHireRole() const { return hero_; }
HeroStats* QZHireManager::getHiredHero() const { return hero_; }
QZSkillManager* QZHireManager::getSkillManager() const { return skills_; }
int QZHireManager::getBattleRoleId() const { return hero_ ? static_cast<int>(hero_->getData().id) : 0; }

bool QZHireManager::isHireRoleAvailableForLevel(int subLevelId) const {
  const auto* level = gameData().getData<QZSubLevelData>(subLevelId);
  // No hire can be used while a guide sequence is running, or in a level without data.
  return exists_ && player().getCurrentGuideSequenceID() == 0 && level && level->allow_to_use_hire_role;
}

/// Reads the hero's data, which has the format of duels except for the keys of gear and skills.
bool QZHireManager::handleRoleDataFromJsonVale(const Json::Value& json) {
  const int role = json.isObject() ? getIntValueFromJson(json["roleid"], 0) : 0;
  // Refuses before anything is changed, so an earlier hero stays in place. Data that isn't an
  // object counts as role 0.
  if (!isRoleIDValid(role)) return false;
  Json::Value described = json;
  // The reader for duels expects the gear under eqlist, so a copy gets it under that key too.
  if (json.isMember("equipments")) described["eqlist"] = json["equipments"];
  hero_ = Hero::create(role);
  hero_->getRoleInfoDesc().deserializeFromJsonValueOfLocalPKInfo(described);
  hero_->setLevel(std::max(1, getIntValueFromJson(json["rolelv"], 1)));
  // Clamped before the cast, as -1 would otherwise turn into a huge unsigned number.
  hero_->setEXP(static_cast<unsigned>(std::max(0, getIntValueFromJson(json["roleexp"], 0))));
  hero_->setSpiritPourGrade(getIntValueFromJson(json["spiritpourgrade"], 0));
  const auto& artifact = hero_->getRoleInfoDesc().getArtifact();
  // Needs the artifact level, so it must follow the reading of the role info above.
  hero_->setUseArtifact(artifact.getArtifactLevel() >= QZArtifactObj::RIDING_LEVEL);
  skills_ = fresh<QZSkillManager>();
  skills_->init(role);
  skills_->setRole(hero_);
  skills_->deserializeFromJsonValue(json["skill"].isObject() ? json["skill"] : json["roleskill"]);
  // Comes last because the attributes depend on the skills just read.
  skills_->addAttributesToRole(hero_);
  // The log also tells when a hero was used, so it is outdated from here on.
  logKnown_ = false;
  return true;
}

bool QZHireManager::emptyHireInfoAfterHireRoleUsedIfNecessary() {
  constexpr float kSize = 18;
  // Makes repeated calls harmless: the tip appears once per hire, and only if a hero was built.
  if (!hero_) return false;
  hero_ = nullptr, skills_ = nullptr, waiting_ = nullptr;
  exists_ = false;
  game().showMissionCompleteTip("本次雇佣已结束", kWhite, kSize);
  return true;
}
