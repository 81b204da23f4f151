#pragma once
#include <string>
#include <vector>

#include "Classes/data/fighters/skill_data.h"
#include "Classes/heroes/role_prop_plus.h"
#include "Classes/net/serializable.h"
#include "Classes/ui/lists/skill_table.h"

/// A skill that a hero has or could have. An active one is known from grade 1 on and lies in a slot; a passive one
/// rises, and works by itself.
class QZSkillObj final : public SkillFace, public QZSerializableObj {
 public:
  static constexpr unsigned kNoFurtherGrade = 0xffffffff;  ///< what the next one costs then

  static QZSkillObj* create(const QZSkillData* data, int grade = 0, int index = 0);
  static QZSkillObj* create(const Json::Value& json);  ///< null when there is no such skill

  int getSkillID() const override { return static_cast<int>(data_->id); }
  int getSkillType() const { return data_->type; }
  bool isPassive() const { return getSkillType() == PASSIVE_SKILL_DATA; }
  const std::string& getSkillName() const { return data_->name; }
  const std::vector<std::string>& getSkillInfo() const { return data_->skill_info; }

  int getGrade() const { return grade_; }
  int getSpiritGrade() const;  ///< the highest
  bool isLearned() const { return grade_ > 0; }
  int getIndex() const { return index_; }  ///< the slot, 1 to 5; 0 = none
  void setIndex(int index) { index_ = index; }
  void upgrade(int index);
  void reset() { grade_ = index_ = 0; }

  // --- What its grade has cost, or the first one will
  unsigned getRequiredSpirit() const { return spiritFor(std::max(1, getGrade())); }
  unsigned getRequiredExploit() const { return exploitsFor(std::max(1, getGrade())); }
  unsigned getNextGradeRequiredSpirit() const { return isUpgradeable() ? spiritFor(grade_ + 1) : kNoFurtherGrade; }
  unsigned getNextGradeRequiredExploit() const { return isUpgradeable() ? exploitsFor(grade_ + 1) : kNoFurtherGrade; }
  bool isUpgradeable() const { return grade_ < getSpiritGrade(); }

  // --- What a passive skill gives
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

// What a grade of a passive skill costs.
unsigned getPassiveSkillUpgradeSpiritCostByGrade(const QZPassiveSkillData* skill, int grade);
unsigned getPassiveSkillUpgradeExploitsCostByGrade(const QZPassiveSkillData* skill, int grade);
