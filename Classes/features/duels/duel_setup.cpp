/*
 * Turns a reply into a `Rival`, or into a default one without a hero if the reply can't be read.
 */
#include "Classes/features/duels/duel_setup.h"

Rival Rival::read(const Json::Value& reply) {
  Rival rival{.desc = QZRoleInfoDesc::create()};
  if (!rival.desc->deserializeFromJsonValueOfLocalPKInfo(reply)) return {};
  rival.rid = rival.desc->getRID();
  rival.power = rival.desc->getPower();
  return rival;
}
