// What boards say of a pet's skills.
#include "Classes/boards/pets/skills/skill_words.h"

#include "tests/pets/chain.h"

namespace {

TEST_F(PetsTest, ASkillsWordsTellWhatItIsWorthToThisPet) {
  const struct {
    const char *words, *read;
  } cases[] = {{"扑上去咬住敌人", "扑上去咬住敌人"},
               {"提高#点，持续#秒", "提高26点，持续50秒"},
               {"提高#%，持续#秒", "提高2560.00%，持续50秒"},
               {"#、#、#", "26、50、#"}};
  for (const auto& [words, read] : cases) {
    skill(290, R"("factor_a": 3.2, "skill_icon_id": 210010, "name": "赐力", "skill_info": [")" + std::string(words) +
                   R"("])");
    Json::Value json = saved(grown, 60);
    json["skill"].append(290);
    const Ref<Pet> pet(Pet::createFromJson(json));
    EXPECT_EQ(petSkillWords(*pet, 290), read);
  }
  EXPECT_EQ(petSkillName(290), "赐力");
  EXPECT_EQ(petSkillIcon(290), "interface/pet_skills/pet_210010.png");
  EXPECT_EQ(petSkillIcon(210020), "interface/pet_skills/pet_210020.png");
  EXPECT_EQ(petSkillWords(*Pet::create(cub), 1), "");
}

}  // namespace
