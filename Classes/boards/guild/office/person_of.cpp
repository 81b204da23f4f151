/*
 * Builds a new person from a guild member's record.
 */
#include "Classes/boards/guild/office/person_of.h"

#include "Classes/features/guild/member.h"
#include "Classes/features/people/person.h"
#include "Classes/lib/role_ids.h"

Person* personOf(const QZGuildMember& member) {
  Person* person = Person::create(member.getRid(), member.getUserName());
  QZRoleInfoDesc& hero = person->getDesc();
  // An invalid role ID is skipped, so the hero keeps the role from create().
  if (isRoleIDValid(member.getRoleId())) hero.setRoleID(member.getRoleId());
  hero.setRoleLevel(member.getRoleLevel());
  hero.setPower(member.getPower());
  return person;
}
