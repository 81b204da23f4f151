/*
 * Keeps a piece's own values apart from the bonuses of each source and adds them up on every read,
 * so an improvement can rewrite its own slot without touching the rest. Saving writes the own
 * values and the levels; loading puts these back and lets the functions of bonuses.h work out what
 * the levels are worth. Experience turns into degrees here, and is loaded last because it counts
 * from the degree already restored.
 */
#include "Classes/items/gear/gear.h"

#include <climits>

#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_wrapper.h"

bool Gear::init(const QZObjData* data, unsigned itemId, Values values) {
  if (!QZItem::init(data, itemId, values)) return false;
  initAttributes(values);
  return true;
}

// An unset bonus is skipped, so the marker is never added as a number. Own 100 with bonuses 20 and
// 5 gives 125; a bonus of 5 without an own value gives 5.
float Gear::sum(std::string_view key, unsigned sources) const {
  float total = sources & kOwn ? own_.getAttribute(key) : ATTRIBUTE_NOT_SET;
  for (int source = 0; source < sourceCount; ++source) {
    if (!(sources & 1u << source)) continue;
    const float bonus = bonuses_[source].getAttribute(key);
    if (bonus != ATTRIBUTE_NOT_SET) total = valueOr(total) + bonus;
  }
  return total;
}

bool Gear::isAttributeFloating(std::string_view key) const {
  const float now = getAttribute(key);
  // Values that exist only as bonuses, such as the degree, have no own value, so the total is
  // compared with the maximum instead.
  return now != ATTRIBUTE_NOT_SET && highest_.has(key) &&
         highest_.getAttribute(key) != valueOr(own_.getAttribute(key), now);
}

float Gear::getAttributeUpperBound(std::string_view key) const {
  const float now = getAttribute(key);
  // The maximum is an own value, so the bonuses are put on top: own 100, total 120 and maximum 150
  // give 170.
  return isAttributeFloating(key) ? highest_.getAttribute(key) + now - valueOr(own_.getAttribute(key), now) : now;
}

// --- Experience

void Gear::setDegreeExp(int exp) {
  const int before = static_cast<int>(valueOr(getAttribute(DEGREE)));
  int degree = before;
  const int highest = QZEquipWrapper(this).isDegreeRaisable() ? DEGREE_MAX_LIMIT : before;
  // The price is asked again after each step, when the new degree is already stored. With prices
  // of 100 and 200, 350 points buy two degrees and leave 50. If the piece can't be raised, the
  // loop doesn't run and the points stay.
  for (int needed = getBaseDegreeExp(this); degree < highest && exp >= needed; needed = getBaseDegreeExp(this)) {
    exp -= needed;
    getDegreePlus()->setAttribute(DEGREE, static_cast<float>(++degree));
  }
  if (degree >= DEGREE_MAX_LIMIT) exp = std::min(exp, getBaseDegreeExp(this));
  getDegreePlus()->setAttribute(DEGREE_EXP, static_cast<float>(exp));
  // The loop stores only the number; this call follows once, with the final degree.
  if (degree != before) raiseDegreeWithoutAnyConditionAndConsume(this, degree);
}

void Gear::increaseDegreeExp(int exp) {
  if (exp <= 0 || valueOr(getAttribute(DEGREE)) > DEGREE_MAX_LIMIT) return;
  // Added in 64 bits, since two large amounts could overflow an int.
  const long long total = static_cast<long long>(valueOr(getAttribute(DEGREE_EXP))) + exp;
  setDegreeExp(static_cast<int>(std::min<long long>(total, INT_MAX)));
}

// --- Copies

Gear* Gear::clone() const {
  // Neither rp nor the maxima of a preview are copied here.
  auto* copy = static_cast<Gear*>(createMinAttrItemByData(getData()));
  copy->setItemID(getItemID());
  copy->setAmount(getAmount());
  copy->setExpireTime(getExpireTime());
  copy->setIsExpired(getIsExpired());
  copy->own_ = own_;
  copy->bonuses_ = bonuses_;
  return copy;
}

std::function<void()> Gear::wayBack() {
  // `held` keeps the piece alive as long as the function exists, and the values are captured as
  // copies, so later changes don't reach them.
  return [this, held = Ref<Gear>(this), own = own_, bonuses = bonuses_, rp = getRp(), grade = getGrade()] {
    own_ = own;
    bonuses_ = bonuses;
    setRp(rp);
    setGrade(grade);
  };
}

// --- JSON. Bonuses aren't saved, but calculated again

Json::Value Gear::serializedJsonValue() const {
  Json::Value json = QZItem::serializedJsonValue();
  for (const char* key : ITEM_ATTR)  // zeros are saved, too, since missing values are replaced by random ones
    if (const float value = valueOr(own_.getAttribute(key)); value || getHighest(key))
      json[key] = attributeInJson(key, value);
  json[ENHANCE_ATTR_PLUS] = attributeInJson(ENHANCEMENT, valueOr(getEnhancePlus()->getAttribute(ENHANCEMENT)));
  json[RP] = attributeInJson(GROWTH, getRp());  // in hundredths
  json[DEGREE] = attributeInJson(DEGREE, valueOr(getDegreePlus()->getAttribute(DEGREE)));
  json[DEGREE_EXP] = attributeInJson(DEGREE_EXP, valueOr(getAttribute(DEGREE_EXP)));
  return json;
}

bool Gear::deserializeFromJsonValue(const Json::Value& json) {
  if (!QZItem::deserializeFromJsonValue(json)) return false;
  readOwnAttributes(json);
  // Divided as a float to keep the fraction: 250 becomes 2.5.
  if (const auto rp = numberFromJson(json, RP)) setRp(static_cast<float>(*rp) / 100);
  if (const int level = readEnhancement(json); level != -1) {
    // Cleared first, so that nothing from the initial enhancement is left under the loaded level.
    getEnhancePlus()->clear();
    getEnhancePlus()->setAttribute(ENHANCEMENT, static_cast<float>(level));
    _enhance_impl(this, 0);
  }
  const int degree = numberFromJson(json, DEGREE).value_or(0);
  raiseDegreeWithoutAnyConditionAndConsume(this, std::clamp(degree, 0, DEGREE_MAX_LIMIT));
  setDegreeExp(std::max(numberFromJson(json, DEGREE_EXP).value_or(0), 0));
  return true;
}

void Gear::readOwnAttributes(const Json::Value& json) {
  for (const char* key : ITEM_ATTR)
    if (const auto value = attributeFromJson(key, json)) setAttribute(key, *value);
}

int Gear::readEnhancement(const Json::Value& json) const {
  return numberFromJson(json, ENHANCE_ATTR_PLUS).value_or(-1);
}

int degreeOf(const QZItem& item) { return static_cast<int>(valueOr(item.getAttribute(DEGREE))); }
int gradeOf(const QZItem& item) { return static_cast<int>(item.getItemData()->grade); }
