// The descriptions of pets' skills on boards.
#include "Classes/boards/pets/skills/skill_words.h"

#include <gtest/gtest.h>

TEST(SkillWordsTest, DescriptionContainsTwoNumbers) {
  const struct {
    const char* words;
    float worth;
    const char* read;
  } cases[] = {{"扑上去咬住敌人", 3.6f, "扑上去咬住敌人"},
               {"提高#点，持续#秒", 3.6f, "提高4点，持续7秒"},
               {"提高#%，持续#秒", .125f, "提高12.50%，持续7秒"},
               {"#、#、#", 3.6f, "4、7、#"}};
  for (const auto& [words, worth, read] : cases) EXPECT_EQ(fillSkillWords(words, worth, 7.9f), read);
}
