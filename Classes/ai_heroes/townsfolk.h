#pragma once
#include "Classes/heroes/body/role_obj.h"

/// Other players' heroes who walk about in a town, as the server lists them:
///   [[hero, suit, weapon, pet, name, wing, {"equips": […]}, ride], …]
/// Whom this game doesn't know is left out. Those of the home town come with each sign-in
/// (`QZLoginManager::getDummyRoleList`).
std::vector<Ref<QZRoleObj>> createTownsfolk(const Json::Value& list);
