#pragma once
#include <utility>

/// The ids of the five heroes, and of the AI heroes.
constexpr std::pair<int, int> getLegalRoleIDRange() { return {1, 5}; }
constexpr std::pair<int, int> getLegalIntelligentRoleIDRange() { return {31, 35}; }

constexpr bool isRoleIDValid(int id) { return 1 <= id && id <= 5; }
constexpr bool isIntelligentRoleIDValid(int id) { return isRoleIDValid(id) || (31 <= id && id <= 35); }
