/*
 * Holds an artifact's level, the contents of its balls and its core, and computes the hero's bonus
 * from them. The record gives linear tables for capacities and extra bonuses, which are summed
 * over the levels already passed. Setters keep values within their limits and then tell the
 * holder, if there is one. Saving starts from the JSON that was read, so values unknown here
 * survive a round trip.
 */
#include "Classes/items/artifact/artifact_obj.h"

#include <algorithm>
#include <cfloat>

#include "Classes/data/data_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"

namespace {

constexpr const char* kKeys[] = {"exphp", "expmp", "expstr", "expdef", "expspecial"};  // in the order of BALLS
static_assert(std::size(kKeys) == QZArtifactObj::BALLS.size());

/// Returns the index of an attribute's ball, or the number of balls if there is none.
size_t ballOf(std::string_view key) {
  const auto& balls = QZArtifactObj::BALLS;
  return static_cast<size_t>(std::find(balls.begin(), balls.end(), key) - balls.begin());
}

// The tables hold a base and a growth per level: a base of 10 and a growth of 5 give 25 at level
// 3. An attribute that isn't in the table counts as 0.
float atLevel(const QZArtifactData::Growth& table, std::string_view key, int level) {
  const auto at = table.find(key);
  return at == table.end() ? 0 : at->second.first + at->second.second * static_cast<float>(level);
}
float beforeLevel(const QZArtifactData::Growth& table, std::string_view key, int level) {
  float sum = 0;
  // The current level isn't included. With the same numbers, level 3 gets 15 + 20 = 35, and level
  // 1 gets 0.
  for (int past = 1; past < level; ++past) sum += atLevel(table, key, past);
  return sum;
}

}  // namespace

QZArtifactObj* QZArtifactObj::create(const QZObjData* record) {
  // The cast also turns a null record, or one of another kind, into null.
  const auto* data = dynamic_cast<const QZArtifactData*>(record);
  if (!data) return nullptr;
  auto* artifact = fresh<QZArtifactObj>();
  artifact->data_ = data;
  return artifact;
}

QZArtifactObj* QZArtifactObj::create(const Json::Value& json) {
  const auto id = json.isObject() ? numberFromJson<unsigned>(json, "dataid") : std::nullopt;
  QZArtifactObj* artifact = id ? create(gameData().findData<QZArtifactData>(*id)) : nullptr;
  return artifact && artifact->deserializeFromJsonValue(json) ? artifact : nullptr;
}

// --- Values

float QZArtifactObj::getAttribute(std::string_view key, ATTRIBUTE_TYPE type) const {
  switch (type) {
    case ARTIFACT_ATTR_EXP:
      // An attribute without a ball has no content, so it gives 0 instead of reading past the
      // array.
      return ballOf(key) < exp_.size() ? exp_[ballOf(key)].raw() : 0;
    case ARTIFACT_ATTR_EXTRA:
      return beforeLevel(data_->extra_attr, key, level_);
    case ARTIFACT_ATTR_LIMIT:
      return atLevel(data_->limit_attr, key, level_);
    case ARTIFACT_ATTR_PAST_LIMITS:
      return beforeLevel(data_->limit_attr, key, level_);
  }
  return 0;
}

float QZArtifactObj::getSumAttribute(std::string_view key) const {
  float sum = getCore() ? valueOr(getCore()->getAttribute(key)) : 0;
  // The limit of the current level is left out, since only the ball's content counts. With
  // capacities of 100 and 150, a ball holding 30 at level 2 gives 100 + 30, plus the extra bonus
  // of level 1 and the core's share.
  for (const auto type : {ARTIFACT_ATTR_EXP, ARTIFACT_ATTR_EXTRA, ARTIFACT_ATTR_PAST_LIMITS})
    sum += getAttribute(key, type);
  return sum;
}

void QZArtifactObj::setExp(std::string_view ball, float exp) {
  if (ballOf(ball) >= exp_.size()) return;
  // The capacity depends on the level, so the level has to be set before the balls.
  exp_[ballOf(ball)] = exp > 0 ? std::min(exp, getAttribute(ball, ARTIFACT_ATTR_LIMIT)) : 0;
  changed();
}

void QZArtifactObj::setArtifactLevel(int level) {
  // The range from 1 to MAX_LEVEL also keeps the index in getLevelName valid.
  level_ = std::clamp(level, 1, MAX_LEVEL);
  changed();
}

void QZArtifactObj::changed() const {
  if (holder_) holder_->refreshArtifactPropPlus();
}

// --- The core

QZItem* QZArtifactObj::getCore() const {
  // Made on first use, even from const methods, and without telling the holder. Setting a null
  // core therefore leads back to the default one.
  if (!core_)  // the core's values aren't random, since it belongs to no player
    core_ = createMinAttrItemByData(gameData().findData<QZObjData>(ID_DEFAULT_ARTIFACT_CORE_));
  return core_;
}

void QZArtifactObj::setCore(QZItem* core) {
  if (core == core_) return;
  core_ = core;
  changed();
}

std::string QZArtifactObj::getName() const { return getCore() ? getCore()->getName() : std::string(); }
std::string QZArtifactObj::getDesc() const { return getCore() ? getCore()->getIntroduction() : std::string(); }

std::string QZArtifactObj::getLevelName() const {
  constexpr const char* kLevels[MAX_LEVEL] = {"一式", "二式", "三式", "四式", "五式",
                                              "六式", "七式", "八式", "九式", "十式"};
  const QZItemData* core = getCore() ? getCore()->getItemData() : nullptr;
  return (core ? core->level_prefix : "指天") + kLevels[level_ - 1];
}

// --- Saving

Json::Value QZArtifactObj::serializedJsonValue() const {
  // The saved values come first, so that the current ones below overwrite them.
  Json::Value json = others_.isObject() ? others_ : Json::Value(Json::objectValue);
  if (!json.isMember("state")) json["state"] = 0;
  json["dataid"] = data_->id.raw();
  json["level"] = level_.raw();
  for (size_t ball = 0; ball < exp_.size(); ++ball) json[kKeys[ball]] = exp_[ball].raw();
  return json;
}

Json::Value QZArtifactObj::serializedJsonValueWithCore() const {
  Json::Value json = serializedJsonValue();
  if (getCore()) json["core"] = getCore()->serializedJsonValue();
  return json;
}

bool QZArtifactObj::isValidData(const Json::Value& json) const {
  const auto id = json.isObject() ? numberFromJson<unsigned>(json, "dataid") : std::nullopt;
  return id && gameData().findData<QZArtifactData>(*id);
}

bool QZArtifactObj::deserializeFromJsonValue(const Json::Value& json) {
  // Checked before anything changes, so refused JSON leaves the artifact as it was.
  if (!isValidData(json)) return false;
  data_ = gameData().findData<QZArtifactData>(*numberFromJson<unsigned>(json, "dataid"));
  const float level = getFloatValueFromJson(json["level"], 1);
  // Limited while it is still a float, because converting a float that is too large for int is
  // undefined. A level of 7.9 becomes 7.
  setArtifactLevel(level > 1 ? static_cast<int>(std::min<float>(level, MAX_LEVEL)) : 1);
  // Comes after the record and the level, from which setExp takes the capacity. That capacity also
  // cuts FLT_MAX down to a full ball.
  for (size_t ball = 0; ball < exp_.size(); ++ball)
    setExp(BALLS[ball], getFloatValueFromJson(json[kKeys[ball]], FLT_MAX));
  // a core contains no other core
  if (const Json::Value& core = json["core"]; core.isObject() && core.isMember(DATA_ID))
    setCore(createItemByJson(core));
  others_ = json;
  // The core is written by serializedJsonValueWithCore from the current item; an old copy kept
  // here would also get into the save without core.
  others_.removeMember("core");
  return true;
}
