#pragma once
#include <array>
#include <functional>

#include "Classes/items/item.h"

/// The base class of gear for heroes and pets, which can be improved. It has values of its own, and bonuses for each
/// source.
class Gear : public QZItem {
 public:
  static constexpr int DEGREE_MAX_LIMIT = 10;

  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  /// Returns the piece's own value plus all active bonuses.
  float getAttribute(std::string_view key) const override { return sum(key, kCounting); }
  float getOriginAttribute(std::string_view key) const { return valueOr(own_.getAttribute(key)); }

  // --- Bonuses. The functions in bonuses.h set them
  QZItemAttributes* getEnhancePlus() { return &bonuses_[fromEnhancing]; }
  QZItemAttributes* getDegreePlus() { return &bonuses_[fromDegree]; }
  const QZItemAttributes* getEnhancePlus() const { return &bonuses_[fromEnhancing]; }
  const QZItemAttributes* getDegreePlus() const { return &bonuses_[fromDegree]; }

  /// Added to the chance of the next enhancement, in percent. Each failure raises it.
  QZ_PROPERTY(QZCookedNum<float>, getRp, setRp);

  // --- Previews of gear with random values (preview.cpp). They have the minimum of each value, and store the maximum
  // separately. Both getters include the bonuses.
  bool isPromised() const { return !highest_.getAttributes().empty(); }
  void setAttributeUpperBound(std::string_view key, float own) { highest_.setAttribute(key, own); }
  float getAttributeUpperBound(std::string_view key) const;
  bool isAttributeFloating(std::string_view key) const;

  // --- Experience towards the next degree
  void setDegreeExp(int exp);
  void increaseDegreeExp(int exp);

  /// Returns a copy with the same id, for a preview.
  virtual Gear* clone() const;
  /// Returns a function that undoes all later improvements.
  virtual std::function<void()> wayBack();

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 protected:
  enum Source { fromEnhancing, fromAuraBalls, fromDegree, fromPrayer, fromGrade, fromNewPrayer, sourceCount };
  static constexpr unsigned kOwn = 1u << sourceCount, kCounting = (kOwn | (kOwn - 1)) & ~(1u << fromNewPrayer);

  /// Returns the sum of an attribute from these sources, which are bits. ATTRIBUTE_NOT_SET if none has it.
  float sum(std::string_view key, unsigned sources) const;
  QZItemAttributes& from(Source source) { return bonuses_[source]; }
  const QZItemAttributes& from(Source source) const { return bonuses_[source]; }

  /// Sets the values of a new piece from its record, then its initial improvements.
  virtual void initAttributes(Values values) = 0;
  /// Returns the maximum of an attribute in a new piece.
  virtual float getHighest(std::string_view key) const = 0;
  virtual void readOwnAttributes(const Json::Value& json);
  /// Returns the enhancement level, or -1 if the JSON has none.
  virtual int readEnhancement(const Json::Value& json) const;

 private:
  std::array<QZItemAttributes, sourceCount> bonuses_;
  QZItemAttributes highest_;
};

int degreeOf(const QZItem& item);  ///< 0 if the item has none
int gradeOf(const QZItem& item);   ///< the grade of its record
