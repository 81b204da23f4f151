#pragma once
#include <string>

class Pet;

/// What boards say of a pet's skill. Its record is a template: the first # is what the skill is worth to this pet (in
/// percent when a % follows), the second how many seconds it lasts.
std::string petSkillWords(const Pet& pet, int skill);
std::string petSkillName(int skill);
std::string petSkillIcon(int skill);  ///< a file
