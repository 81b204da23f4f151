#pragma once
#include <initializer_list>
#include <utility>

// Give the player what a lesson will use up, as far as it is missing.
void giveLessonItems(std::initializer_list<std::pair<int, unsigned>> needed);  ///< ids and amounts
void giveLessonSpirit(int needed);
