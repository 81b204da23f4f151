/*
 * Converts attributes between three forms: the float in memory, the text for players and the
 * integer in JSON. The table kKinds decides for each key how many decimal places are stored,
 * whether the saved number is in hundredths, and how the value is shown. QZItemAttributes relies
 * on these conversions: values are rounded on their way into the set and scaled on their way to
 * and from JSON. Changing the look of a key can therefore change how existing saves are read.
 */
#include "Classes/items/item_attributes.h"

#include <algorithm>
#include <cstdio>

#include "Classes/lib/json.h"
#include "Classes/lib/json_values.h"
#include "Classes/lib/rounding.h"

namespace {

enum Looks : uint8_t {
  Whole,
  OneShown,    ///< an integer that is shown with one decimal place
  Tenths,      ///< one decimal place, saved in hundredths
  Percentage,  ///< a rate: three decimal places, saved in hundredths
  Growth       ///< the growth of a rate: three decimal places
};

/// Attributes that aren't in this table are integers without a name.
constexpr struct {
  std::string_view key;
  Looks looks;
  // An empty name keeps the attribute out of getReadableAttributes(), which returns the other keys
  // in the order of this table.
  std::string_view name;
} kKinds[] = {
    {HP, Whole, "生命"},
    {MP, Whole, "魔法"},
    {STR, OneShown, "攻击"},
    {DEF, OneShown, "防御"},
    {MAG_DEF, Percentage, "魔抗"},
    {CRITICAL, Percentage, "暴击"},
    {DODGE, Percentage, "闪避"},
    {HP_RECOVER, OneShown, "回血"},
    {MP_RECOVER, OneShown, "回蓝"},
    {LUCK, Whole, "幸运"},
    {IMMUNITY, Whole, "豁免"},
    {GODPOWER, Whole, "神力"},
    {CRITICAL_EXTRA_DAMAGE, Whole, "暴伤"},
    {GROWTH, Tenths, ""},
    {EXTRA_GROWTH_RATE_MAX, Tenths, ""},
    {EXTRA_MAG_DEF_IMPROVE, Growth, ""},
    {EXTRA_CRITICAL_IMPROVE, Growth, ""},
    {EXTRA_DODGE_IMPROVE, Growth, ""},
};

// Unknown keys count as Whole, so a new attribute needs a row only if it has decimal places or a
// name.
Looks looksOf(std::string_view key) {
  const auto kind = std::find_if(std::begin(kKinds), std::end(kKinds), [&](auto& one) { return one.key == key; });
  return kind == std::end(kKinds) ? Whole : kind->looks;
}

/// Returns the member if it is a number, otherwise null.
const Json::Value* findNumber(const Json::Value& object, std::string_view key) {
  // find() takes both ends of the key, so the view needn't end with a zero. JsonCpp allows it only
  // on objects and null, hence the test before it.
  const Json::Value* member = object.isObject() ? object.find(key.data(), key.data() + key.size()) : nullptr;
  return member && !member->isNull() && json_values::isNumber(*member) ? member : nullptr;
}

// Longer texts are cut off to fit the buffer, with the closing zero included.
std::string format(const char* pattern, auto value) {
  char text[64];
  std::snprintf(text, sizeof text, pattern, value);
  return text;
}

}  // namespace

bool isAttributeInPercentage(std::string_view key) { return looksOf(key) == Percentage; }
bool isAttributeInDecimal(std::string_view key) { return looksOf(key) == Percentage || looksOf(key) == Tenths; }
bool isAttributeDisplayedInDecimal(std::string_view key) {
  return looksOf(key) == OneShown || isAttributeInDecimal(key);
}
int getDecimalCountOfAttribute(std::string_view key) {
  const Looks looks = looksOf(key);
  return looks == Tenths ? 1 : looks == Percentage || looks == Growth ? 3 : 0;
}

const std::vector<std::string_view>& getReadableAttributes() {
  // Built at the first call and then kept, so callers may hold on to the reference and the views.
  static const std::vector<std::string_view> readable = [] {
    std::vector<std::string_view> keys;
    for (const auto& kind : kKinds)
      if (!kind.name.empty()) keys.push_back(kind.key);
    return keys;
  }();
  return readable;
}

std::string_view getReadableAttributeNameInStr(std::string_view key) {
  const auto kind = std::find_if(std::begin(kKinds), std::end(kKinds), [&](auto& one) { return one.key == key; });
  return kind == std::end(kKinds) ? std::string_view() : kind->name;
}

std::string getAttributeValueInStr(std::string_view key, float value) {
  // A missing attribute is shown as 0 instead of the marker's huge negative number.
  value = valueOr(value);
  // This test must come before the next one, which also accepts rates: 0.125 has to become
  // "12.5%", not a plain decimal number.
  if (isAttributeInPercentage(key)) return format("%.1f%%", value * 100);
  if (isAttributeDisplayedInDecimal(key)) return format("%.1f", value);
  if (key == FIVE_ELEMENT_1 || key == FIVE_ELEMENT_2 || key == FIVE_ELEMENT_3) {
    constexpr const char* kElements[] = {"?", "金 ", "木 ", "水 ", "火 ", "土 "};
    const int element = cutToInt(value);
    return 0 <= element && element < 6 ? kElements[element] : "???";
  }
  return format("%d", cutToInt(value));
}

Json::Int attributeInJson(std::string_view key, float value) {
  // Against rounding errors: 0.53 times 100 is slightly below 53.
  constexpr float kHair = .001f;
  // The correction points away from zero, so that negative values behave alike: 0.53 becomes 53
  // and -0.53 becomes -53.
  return isAttributeInDecimal(key) ? cutToInt(value * 100 + (value < 0 ? -kHair : kHair)) : cutToInt(value);
}

std::optional<float> attributeFromJson(std::string_view key, const Json::Value& object) {
  // A double, because INT_MAX as a float would be rounded up to 2147483648 and that value would
  // pass the test.
  constexpr double kLimit = INT_MAX;
  const Json::Value* member = findNumber(object, key);
  if (!member) return std::nullopt;
  // A boolean counts as 1 or 0.
  const float value = member->isBool() ? static_cast<float>(member->asBool()) : getFloatValueFromJson(*member, 0);
  // Comparisons with NaN are false, so the negated form rejects it, whereas `> kLimit` would let
  // it through.
  if (!(std::abs(value) <= kLimit)) return std::nullopt;  // JSON texts may contain "nan"
  // The limit applies to the saved number, before the scaling: a saved 53 becomes 0.53.
  return isAttributeInDecimal(key) ? value / 100 : value;
}

std::optional<long long> wholeFromJson(const Json::Value& object, std::string_view key) {
  const Json::Value* member = findNumber(object, key);
  if (!member) return std::nullopt;
  return member->isBool() ? member->asBool() : getLongValueFromJson(*member, 0);
}

float QZItemAttributes::getAttribute(std::string_view key) const {
  // The map compares with std::less<>, so the lookup needs no temporary string.
  const auto at = values_.find(key);
  return at == values_.end() ? ATTRIBUTE_NOT_SET : at->second.raw();
}

void QZItemAttributes::setAttribute(std::string_view key, float value) {
  // The other methods that add or change values end up here, which is why stored values have no
  // more decimal places than their attribute allows.
  values_.insert_or_assign(std::string(key), FLOAT_TRUNCATION(value, getDecimalCountOfAttribute(key)));
}

void QZItemAttributes::addAttributeValue(std::string_view key, float value) {
  // A missing attribute starts from 0. The sum is rounded or cut after each step, so adding 0.5
  // twice to a Whole attribute adds nothing.
  setAttribute(key, valueOr(getAttribute(key)) + value);
}

void QZItemAttributes::setAttributes(const QZItemAttributes& other) {
  for (const auto& [key, value] : other.values_) setAttribute(key, value);
}

void QZItemAttributes::addAttributes(const QZItemAttributes& other) {
  for (const auto& [key, value] : other.values_) addAttributeValue(key, value);
}

void QZItemAttributes::remove(std::string_view key) {
  if (const auto at = values_.find(key); at != values_.end()) values_.erase(at);
}

bool QZItemAttributes::isEqualTo(const QZItemAttributes& other) const {
  // Both maps are sorted by key, so comparing them pair by pair is enough. An attribute with the
  // value 0 differs from a missing one.
  return std::equal(values_.begin(), values_.end(), other.values_.begin(), other.values_.end(),
                    [](auto& a, auto& b) { return a.first == b.first && a.second.raw() == b.second.raw(); });
}

Json::Value QZItemAttributes::serializedJsonValue() const {
  // Values of 0 are left out, so a set that holds only zeros also gives null, and such attributes
  // are missing after loading.
  Json::Value json;
  for (const auto& [key, value] : values_)
    if (value != 0) json[key] = attributeInJson(key, value);
  return json;
}

bool QZItemAttributes::deserializeFromJsonValue(const Json::Value& json) {
  // Null is valid and changes nothing. Members that aren't usable numbers are skipped, and
  // attributes that the JSON lacks keep their values.
  if (!isValidData(json)) return false;
  if (json.isObject())
    for (const auto& key : json.getMemberNames())
      if (const auto value = attributeFromJson(key, json)) setAttribute(key, *value);
  return true;
}
