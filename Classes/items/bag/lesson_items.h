#pragma once
#include <initializer_list>
#include <utility>

// What lessons use up: the player gets what he lacks of it.
void giveLessonItems(std::initializer_list<std::pair<int, unsigned>> needed);  ///< ids and amounts
void giveLessonSpirit(int needed);
