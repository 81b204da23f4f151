#pragma once

/// The steps of the tutorials on the skill board.
struct SkillLessons {
  static constexpr unsigned kActiveSkills = 900132, kFind = 900133, kLearn = 900134, kMove = 900135;
  static constexpr unsigned kOpenPassive = 900137, kPassiveSkills = 900205, kLearnPassive = 900207;
};
