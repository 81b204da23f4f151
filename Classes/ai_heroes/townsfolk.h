#pragma once
#include "Classes/heroes/body/role_obj.h"

/// Heroes of other players that walk around in a town. The server sends them as a list:
///   [[hero, suit, weapon, pet, name, wing, {"equips": […]}, ride], …]
/// Unknown heroes are left out. Those of the home town arrive with each sign-in (`QZLoginManager::getDummyRoleList`).
std::vector<Ref<QZRoleObj>> createTownsfolk(const Json::Value& list);
