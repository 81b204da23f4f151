/*
 * Wraps the people in the server's lists as members of a line-up, and writes such lists back as
 * JSON.
 */
#include "Classes/features/guild/wars/war_member.h"

#include "Classes/lib/json.h"

using Member = QZGuildSnatchWarMemberInfo;

Member* Member::create(const Json::Value& json) {
  Person* person = Person::create(json);
  // readAll() skips these entries, so its lists contain no null and each member has a person.
  if (!person) return nullptr;
  auto* member = fresh<Member>();
  member->person_ = person;
  member->setTaoismType(getIntValueFromJson(json["taoismtype"], 0));
  member->setBattleState(getIntValueFromJson(json["battle_state"], 0));
  return member;
}

Member::List Member::readAll(const Json::Value& list) {
  List members;
  // Anything but an array, such as a missing key, gives an empty list.
  if (list.isArray())
    for (const Json::Value& one : list)
      if (Member* member = create(one)) members.emplace_back(member);
  return members;
}

Json::Value Member::write(const List& members) {
  // Starting as an array makes an empty list come out as an empty array, not as null.
  Json::Value list(Json::arrayValue);
  for (const auto& member : members) {
    Json::Value& one = list.append({});
    one["rid"] = member->getRid();
    one["username"] = member->getPerson().getName();
    one["roleid"] = member->getPerson().getDesc().getRoleID();
    one["power"] = member->getPower();
  }
  return list;
}
