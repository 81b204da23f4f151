/*
 * Looks up a pet skill's record and makes its name, icon path and description from it.
 * petSkillWords takes the first description in the record and the pet's own values, and
 * fillSkillWords puts these in place of the # marks. A skill without a record gets empty texts,
 * but still an icon path.
 */
#include "Classes/boards/pets/skills/skill_words.h"

#include <cstdio>

#include "Classes/data/data_manager.h"
#include "Classes/pets/pet.h"

namespace {

const QZPetSkillData* recordOf(int skill) { return gameData().getData<QZPetSkillData>(static_cast<unsigned>(skill)); }

/// Replaces the next #. Returns false if there is none.
bool fillNext(std::string& words, const std::string& value) {
  const size_t mark = words.find('#');
  if (mark != std::string::npos) words.replace(mark, 1, value);
  return mark != std::string::npos;
}

}  // namespace

std::string petSkillWords(const Pet& pet, int skill) {
  const auto* record = recordOf(skill);
  if (!record || record->skill_info.empty()) return "";
  return fillSkillWords(record->skill_info.front(), pet.getSkillEffectValueByID(skill),
                        pet.getBuffSkillDurationByID(skill));
}

std::string fillSkillWords(std::string words, float worth, float seconds) {
  // Compares the places of the first "#%" and the first #: they are equal if the first mark is
  // followed by %. A strength of 0.125 then becomes "12.50", while 30 without a % becomes "30". If
  // there is no mark, the result doesn't matter, since nothing is replaced.
  const bool isShare = words.find("#%") == words.find('#');
  char number[32];
  snprintf(number, sizeof number, isShare ? "%.2f" : "%.f", static_cast<double>(isShare ? worth * 100 : worth));
  // The duration is cut to whole seconds, so 3.7 becomes 3. The first mark must be filled before,
  // or the duration would take its place.
  if (fillNext(words, number)) fillNext(words, std::to_string(static_cast<int>(seconds)));
  return words;
}

std::string petSkillName(int skill) {
  const auto* record = recordOf(skill);
  return record ? record->name : std::string();
}

std::string petSkillIcon(int skill) {
  const auto* record = recordOf(skill);
  // A record without an icon number, or no record at all, falls back to the skill's own number.
  const int icon = record && record->skill_icon_id ? record->skill_icon_id : skill;
  return "interface/pet_skills/pet_" + std::to_string(icon) + ".png";
}
