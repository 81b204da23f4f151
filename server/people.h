#pragma once
#include <json/value.h>

#include <string>
#include <vector>

#include "server/world.h"

namespace server {

/// Who lives on this server, beside those who play on it: a list of roles like theirs, the strongest first.
const Json::Value& people();

/// One of them, or somebody who plays here; null when there is none.
const Json::Value& findPerson(World& world, const Json::Value& rid);

/// Those who live here and those who play, who has most of that first: a word that `profileValue` knows.
std::vector<const Json::Value*> rankedBy(const World& world, const std::string& word);

/// What a word in an answer (action.h) says of a role: what stands in it under that name, or what people.cpp knows:
/// "power", "eqlist" and so on.
Json::Value profileValue(const Json::Value& role, const std::string& word);

}  // namespace server
