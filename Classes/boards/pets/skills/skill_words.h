#pragma once
#include <string>

class Pet;

/// What boards say of a pet's skill, and what it is worth to this one.
std::string petSkillWords(const Pet& pet, int skill);
/// Its record is a template: the first # is its worth (in percent when a % follows), the second how long it lasts.
std::string fillSkillWords(std::string words, float worth, float seconds);
std::string petSkillName(int skill);
std::string petSkillIcon(int skill);  ///< a file
