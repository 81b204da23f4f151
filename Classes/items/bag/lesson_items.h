#pragma once

// What lessons use up: the player gets what he lacks of it.
void giveLessonItems(unsigned lesson);
void giveLessonSpirit(int needed);
