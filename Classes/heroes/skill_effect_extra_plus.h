/*
 * Holds a skill's id with its damage bonus, and converts both to and from JSON through one table,
 * so that the two directions can't drift apart.
 */
#pragma once
#include "Classes/lib/fields.h"
#include "Classes/lib/game.h"
#include "Classes/net/serializable.h"

/// The damage bonus of a single skill, in the server's format.
class QZSkillEffectExtraPlus final : public Object, public QZSerializableObj {
 public:
  static QZSkillEffectExtraPlus* create() { return fresh<QZSkillEffectExtraPlus>(); }

  unsigned getSkillID() const { return skill_; }
  float getSkillStrPlus() const { return strPlus_; }

  Json::Value serializedJsonValue() const override { return fields().write(*this); }
  bool deserializeFromJsonValue(const Json::Value& json) override {
    Problems problems;
    fields().read(json, *this, problems);
    // Any reported problem makes the result false, and a new effect is then not added to the
    // hero's list.
    return problems.empty();
  }
  bool isValidData(const Json::Value& json) const override { return json.isObject() && json.isMember("skillid"); }

 private:
  static const Fields<QZSkillEffectExtraPlus>& fields() {
    // The id is required because effects are found by it; "strplus" may be missing.
    static const Fields<QZSkillEffectExtraPlus> rows{{"skillid", &QZSkillEffectExtraPlus::skill_, Required},
                                                     {"strplus", &QZSkillEffectExtraPlus::strPlus_}};
    return rows;
  }

  QZCookedNum<unsigned> skill_;
  QZCookedNum<float> strPlus_;
};
