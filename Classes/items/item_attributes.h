#pragma once
#include <bit>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Classes/lib/attributes.h"
#include "Classes/lib/cooked_num.h"
#include "Classes/net/serializable.h"

/// The value of a missing attribute. Use valueOr() to calculate with 0 instead:
///   valueOr(item->getAttribute(HP))
inline constexpr float ATTRIBUTE_NOT_SET = std::bit_cast<float>(uint32_t{0xFEAAAAAA});
constexpr float valueOr(float attribute, float other = 0) { return attribute == ATTRIBUTE_NOT_SET ? other : attribute; }

/// The attributes in an item's JSON.
inline constexpr const char* ITEM_ATTR[] = {HP,    MP,         STR,        DEF,  GROWTH,   MAG_DEF, CRITICAL,
                                            DODGE, HP_RECOVER, MP_RECOVER, LUCK, IMMUNITY, GODPOWER};

// The format of an attribute. For example, a MAG_DEF of 0.05 is shown as 5.0% and saved as 5.
bool isAttributeInPercentage(std::string_view key);
bool isAttributeInDecimal(std::string_view key);           ///< saved in hundredths
bool isAttributeDisplayedInDecimal(std::string_view key);  ///< shown with one decimal place
int getDecimalCountOfAttribute(std::string_view key);      ///< number of decimal places

/// Returns the attributes that are shown to players, in their order.
const std::vector<std::string_view>& getReadableAttributes();
/// Returns a name such as "攻击", or an empty text for attributes that aren't shown.
std::string_view getReadableAttributeNameInStr(std::string_view key);
std::string getAttributeValueInStr(std::string_view key, float value);

/// Returns the value as it is saved: an integer, or hundredths.
Json::Int attributeInJson(std::string_view key, float value);

// Read a saved value. Return `nullopt` if the member is missing, no number, or out of range.
std::optional<float> attributeFromJson(std::string_view key, const Json::Value& object);
std::optional<long long> wholeFromJson(const Json::Value& object, std::string_view key);  ///< doesn't check the range
template <class T = int>
std::optional<T> numberFromJson(const Json::Value& object, std::string_view key) {
  const auto whole = wholeFromJson(object, key);
  return whole && std::in_range<T>(*whole) ? std::optional(static_cast<T>(*whole)) : std::nullopt;
}

/// A set of attributes: an item's own values, or a bonus.
class QZItemAttributes final : public QZSerializableObj {
 public:
  using Values = std::map<std::string, QZCookedNum<float>, std::less<>>;

  const Values& getAttributes() const { return values_; }
  float getAttribute(std::string_view key) const;  ///< ATTRIBUTE_NOT_SET if it is missing
  bool has(std::string_view key) const { return values_.find(key) != values_.end(); }
  /// Rounds the value to the attribute's decimal places, or truncates it if there are none.
  void setAttribute(std::string_view key, float value);
  void addAttributeValue(std::string_view key, float value);
  void setAttributes(const QZItemAttributes& other);  ///< attributes that `other` lacks stay as they are
  void addAttributes(const QZItemAttributes& other);
  void remove(std::string_view key);
  void clear() { values_.clear(); }
  bool isEqualTo(const QZItemAttributes& other) const;

  /// Returns null if the set is empty.
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override { return json.isObject() || json.isNull(); }

 private:
  Values values_;
};
