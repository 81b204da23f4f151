#pragma once
#include <json/value.h>

#include <string>
#include <vector>

#include "server/world.h"

namespace server {

/// Returns the built-in characters: a list of roles like those of players, the strongest first.
const Json::Value& people();

/// Returns a player's role or a built-in character; null if there is none with this id.
const Json::Value& findPerson(World& world, const Json::Value& rid);

/// Returns all characters, built-in ones and players, sorted by a profile value, largest first.
std::vector<const Json::Value*> rankedBy(const World& world, const std::string& word);

/// Returns a value of a role by its name in a reply (`Action::answer`): a calculated one such as "power" or "eqlist"
/// (people.cpp), else the role's member with this name.
Json::Value profileValue(const Json::Value& role, const std::string& word);

}  // namespace server
