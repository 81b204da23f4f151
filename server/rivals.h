#pragma once
#include "server/action.h"

namespace server {

/// Somebody as the player is to meet him: as old as he is, and so strong that he beats him every other time; with
/// `beside` that many times as strong.
Json::Value matched(const Visit& visit, Json::Value rival, float beside = 1);
/// What is then said of his power. He is never so far behind or ahead that the fight would favour one of them.
Json::Value powerBeside(const Visit& visit, float beside = 1);
/// The answer to a challenge: who he is, and how strong both are.
void sendAgainst(Visit& visit, const Json::Value& rival, float beside);

}  // namespace server
