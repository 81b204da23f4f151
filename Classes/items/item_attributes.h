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

/// What an attribute reads as that somebody doesn't have. Who calculates with it takes 0:
///   valueOr(item->getAttribute(HP))
inline constexpr float ATTRIBUTE_NOT_SET = std::bit_cast<float>(uint32_t{0xFEAAAAAA});
constexpr float valueOr(float attribute, float other = 0) { return attribute == ATTRIBUTE_NOT_SET ? other : attribute; }

/// Those that an item's JSON has under their codes.
inline constexpr const char* ITEM_ATTR[] = {HP,    MP,         STR,        DEF,  GROWTH,   MAG_DEF, CRITICAL,
                                            DODGE, HP_RECOVER, MP_RECOVER, LUCK, IMMUNITY, GODPOWER};

// How an attribute counts: MAG_DEF 0.05 is shown as 5.0%, kept as 0.050 and saved as 5.
bool isAttributeInPercentage(std::string_view key);
bool isAttributeInDecimal(std::string_view key);           ///< saved in hundredths
bool isAttributeDisplayedInDecimal(std::string_view key);  ///< with one place
int getDecimalCountOfAttribute(std::string_view key);      ///< places that are kept

/// Those that a player reads of, in the order in which he does.
const std::vector<std::string_view>& getReadableAttributes();
/// "攻击"; empty for those that no player reads of.
std::string_view getReadableAttributeNameInStr(std::string_view key);
std::string getAttributeValueInStr(std::string_view key, float value);

/// As it is saved: whole numbers, or hundredths.
Json::Int attributeInJson(std::string_view key, float value);

// Out of a saved game. Nothing when the member is missing, no number, or none that could have been saved.
std::optional<float> attributeFromJson(std::string_view key, const Json::Value& object);
std::optional<long long> wholeFromJson(const Json::Value& object, std::string_view key);
template <class T = int>
std::optional<T> numberFromJson(const Json::Value& object, std::string_view key) {
  const auto whole = wholeFromJson(object, key);
  return whole && std::in_range<T>(*whole) ? std::optional(static_cast<T>(*whole)) : std::nullopt;
}

/// A set of attributes by their codes: an item's own ones, or a bonus.
class QZItemAttributes final : public QZSerializableObj {
 public:
  using Values = std::map<std::string, QZCookedNum<float>, std::less<>>;

  const Values& getAttributes() const { return values_; }
  float getAttribute(std::string_view key) const;  ///< or ATTRIBUTE_NOT_SET
  bool has(std::string_view key) const { return values_.find(key) != values_.end(); }
  void setAttribute(std::string_view key, float value);  ///< keeps as many places as the attribute has
  void addAttributeValue(std::string_view key, float value);
  void setAttributes(const QZItemAttributes& other);  ///< those that only this set has stay
  void addAttributes(const QZItemAttributes& other);
  void remove(std::string_view key);
  void clear() { values_.clear(); }
  bool isEqualTo(const QZItemAttributes& other) const;

  /// Null without any.
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override { return json.isObject() || json.isNull(); }

 private:
  Values values_;
};
