#pragma once
#include <string>

class Pet;

/// Returns the description of a skill, with the values that it has for this pet.
std::string petSkillWords(const Pet& pet, int skill);
/// Fills a skill's description. The first # is replaced by the strength (in percent if a % follows), the second by the
/// duration.
std::string fillSkillWords(std::string words, float worth, float seconds);
std::string petSkillName(int skill);
std::string petSkillIcon(int skill);  ///< path of the picture
