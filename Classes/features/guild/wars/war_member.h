#pragma once
#include "Classes/features/people/person.h"

/// A member of a guild in a line-up: who he is, and whether he has fought.
class QZGuildSnatchWarMemberInfo final : public Object {
 public:
  using List = std::vector<Ref<QZGuildSnatchWarMemberInfo>>;

  static QZGuildSnatchWarMemberInfo* create(const Json::Value& json);  ///< null for nobody
  static List readAll(const Json::Value& list);
  /// As the server wants to hear of them.
  static Json::Value write(const List& members);

  const Person& getPerson() const { return *person_; }
  int getRid() const { return person_->getRid(); }
  int getPower() const { return person_->getDesc().getPower(); }
  QZ_PROPERTY(QZCookedNum<int>, getTaoismType, setTaoismType);
  QZ_PROPERTY(QZCookedNum<int>, getBattleState, setBattleState);  ///< 0: he has still to fight

 private:
  Ref<Person> person_;
};
