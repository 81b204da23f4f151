#pragma once
#include "Classes/features/people/person.h"

/// A member of a guild in a line-up, and whether the member has fought.
class QZGuildSnatchWarMemberInfo final : public Object {
 public:
  using List = std::vector<Ref<QZGuildSnatchWarMemberInfo>>;

  static QZGuildSnatchWarMemberInfo* create(const Json::Value& json);  ///< null without a player
  static List readAll(const Json::Value& list);
  /// Returns the server's format.
  static Json::Value write(const List& members);

  const Person& getPerson() const { return *person_; }
  int getRid() const { return person_->getRid(); }
  int getPower() const { return person_->getDesc().getPower(); }
  QZ_PROPERTY(QZCookedNum<int>, getTaoismType, setTaoismType);
  QZ_PROPERTY(QZCookedNum<int>, getBattleState, setBattleState);  ///< 0: hasn't fought yet

 private:
  Ref<Person> person_;
};
