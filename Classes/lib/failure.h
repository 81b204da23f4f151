#pragma once
#include <functional>
#include <string_view>

/// Where the player stands when he has read that something is damaged.
enum class AfterFailure { sameScene, mainScene, worldMap, homeTown, gameEnded };

/// For files and records that the game can't do without: says so to the player, then brings him where he can go on.
/// What is wrong with which file is for the log, before this call.
void reportFailure(AfterFailure next, std::string_view text);

/// Who shows the tips. Until somebody does, they only stand in the log.
void setFailureHandler(std::function<void(AfterFailure next, std::string_view text)> handler);
