#pragma once
#include <string>
#include <vector>

#include "Classes/data/fighters/skill_data.h"
#include "Classes/heroes/role_prop_plus.h"
#include "Classes/net/serializable.h"
#include "Classes/ui/lists/skill_table.h"

/// A skill of a hero, learned or not. An active skill is learned at grade 1 and is placed in a slot. A passive skill
/// has many grades, and always works.
class QZSkillObj final : public SkillFace, public QZSerializableObj {
 public:
  static constexpr unsigned kNoFurtherGrade = 0xffffffff;  ///< returned as the price if there is no further grade

  static QZSkillObj* create(const QZSkillData* data, int grade = 0, int index = 0);
  static QZSkillObj* create(const Json::Value& json);  ///< null for an unknown id

  int getSkillID() const override { return static_cast<int>(data_->id); }
  int getSkillType() const { return data_->type; }
  bool isPassive() const { return getSkillType() == PASSIVE_SKILL_DATA; }
  const std::string& getSkillName() const { return data_->name; }
  const std::vector<std::string>& getSkillInfo() const { return data_->skill_info; }

  int getGrade() const { return grade_; }
  int getSpiritGrade() const;  ///< the highest possible grade
  bool isLearned() const { return grade_ > 0; }
  int getIndex() const { return index_; }  ///< the slot from 1 to 5; 0: none
  void setIndex(int index) { index_ = index; }
  void upgrade(int index);
  void reset() { grade_ = index_ = 0; }

  // --- Prices of the current and the next grade. Before the skill is learned, both are the price of the first one.
  unsigned getRequiredSpirit() const { return spiritFor(std::max(1, getGrade())); }
  unsigned getRequiredExploit() const { return exploitsFor(std::max(1, getGrade())); }
  unsigned getNextGradeRequiredSpirit() const { return isUpgradeable() ? spiritFor(grade_ + 1) : kNoFurtherGrade; }
  unsigned getNextGradeRequiredExploit() const { return isUpgradeable() ? exploitsFor(grade_ + 1) : kNoFurtherGrade; }
  bool isUpgradeable() const { return grade_ < getSpiritGrade(); }

  // --- Bonuses of a passive skill
  struct Attribute {
    QZCookedNum<float> QZPassiveSkillData::*base, QZPassiveSkillData::*factor;
    RolePropPlus::Bonus bonus;
    enum Looks { Whole, Decimal, Percentage } looks = Whole;
  };
  static const std::vector<Attribute>& attributes();
  float getAttributeValue(const Attribute& attribute) const { return getAttributeValueByGrade(attribute, grade_); }
  float getAttributeValueByGrade(const Attribute& attribute, int grade) const;

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  unsigned spiritFor(int grade) const;
  unsigned exploitsFor(int grade) const;

  Ref<const QZSkillData> data_;
  QZCookedNum<int> grade_, index_;
};

// The price of a passive skill's grade.
unsigned getPassiveSkillUpgradeSpiritCostByGrade(const QZPassiveSkillData* skill, int grade);
unsigned getPassiveSkillUpgradeExploitsCostByGrade(const QZPassiveSkillData* skill, int grade);
