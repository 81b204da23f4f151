#pragma once
#include <array>
#include <functional>

#include "Classes/items/item.h"

/// What heroes and pets wear, and can be improved: values of its own, and bonuses by what gave them.
class Gear : public QZItem {
 public:
  static constexpr int DEGREE_MAX_LIMIT = 10;

  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  /// The own value with all bonuses that count.
  float getAttribute(std::string_view key) const override { return sum(key, kCounting); }
  float getOriginAttribute(std::string_view key) const { return valueOr(own_.getAttribute(key)); }

  // --- Bonuses. Who improves a piece writes them: bonuses.h.
  QZItemAttributes* getEnhancePlus() { return &bonuses_[fromEnhancing]; }
  QZItemAttributes* getDegreePlus() { return &bonuses_[fromDegree]; }
  const QZItemAttributes* getEnhancePlus() const { return &bonuses_[fromEnhancing]; }
  const QZItemAttributes* getDegreePlus() const { return &bonuses_[fromDegree]; }

  /// Makes the next enhancement more probable; each that fails adds to it. In percent.
  QZ_PROPERTY(QZCookedNum<float>, getRp, setRp);

  // --- Of a piece that is only promised (preview.cpp): it has what it will have at least, and beside that stands how
  // much it can be. Both count its bonuses.
  bool isPromised() const { return !highest_.getAttributes().empty(); }
  void setAttributeUpperBound(std::string_view key, float own) { highest_.setAttribute(key, own); }
  float getAttributeUpperBound(std::string_view key) const;
  bool isAttributeFloating(std::string_view key) const;

  // --- Experience towards the next degree
  void setDegreeExp(int exp);
  void increaseDegreeExp(int exp);

  /// A copy with the same id, to try something with.
  virtual Gear* clone() const;
  /// Calling it undoes all improvements from now on.
  virtual std::function<void()> wayBack();

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 protected:
  enum Source { fromEnhancing, fromAuraBalls, fromDegree, fromPrayer, fromGrade, fromNewPrayer, sourceCount };
  static constexpr unsigned kOwn = 1u << sourceCount, kCounting = (kOwn | (kOwn - 1)) & ~(1u << fromNewPrayer);

  /// Of these sources, a bit each; ATTRIBUTE_NOT_SET when none has it.
  float sum(std::string_view key, unsigned sources) const;
  QZItemAttributes& from(Source source) { return bonuses_[source]; }
  const QZItemAttributes& from(Source source) const { return bonuses_[source]; }

  /// The record's part of a new piece, then what it has been improved by from the start.
  virtual void initAttributes(Values values) = 0;
  /// Of an attribute: what a new piece has at most.
  virtual float getHighest(std::string_view key) const = 0;
  virtual void readOwnAttributes(const Json::Value& json);
  /// How far it has been enhanced; -1 = the JSON doesn't say.
  virtual int readEnhancement(const Json::Value& json) const;

 private:
  std::array<QZItemAttributes, sourceCount> bonuses_;
  QZItemAttributes highest_;
};

int degreeOf(const QZItem& item);  ///< 0 = it has none
int gradeOf(const QZItem& item);   ///< its record's
