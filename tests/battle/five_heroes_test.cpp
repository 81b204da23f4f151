// The same player wins with each of the five heroes, using their own attacks and skills, and none of them is much
// easier than the others.
#include <gtest/gtest.h>

#include <algorithm>
#include <optional>
#include <set>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "tests/battle/human_player.h"
#include "tests/folder.h"

namespace {

// A simulated player fights the first level with each hero, and the time and the skills used are
// compared. FirstLevel starts the level with the chosen hero, and win() plays it to the end,
// sorting the numbers of the skills it sees into blows and real skills.
constexpr int kFirstLevel = 700001;

struct FirstLevel {
  explicit FirstLevel(int hero) {
    // LevelRun gets the hero through the environment, so the variable must be set before
    // emplace(), which is why run is optional.
    setenv("GAME_HERO", std::to_string(hero).c_str(), 1);
    run.emplace(kFirstLevel, folder.folder);
    unsetenv("GAME_HERO");
  }
  QZRoleObj& hero() const { return *run->getFight().getCurRole(); }

  const Folder folder;
  std::optional<LevelRun> run;
};

/// Returns the seconds needed.
float win(int hero) {
  constexpr float kTooLong = 300;
  FirstLevel in(hero);
  HumanPlayer player(*in.run, HumanPlayer::kCasual);
  std::set<unsigned> blows, skills;
  // The last three digits decide: 4100 leaves 100 and is a skill, while 4003 would leave 3 and be
  // a blow.
  while (player.fight() && in.run->getSeconds() < kTooLong)
    if (const unsigned skill = in.hero().getCurrSkillID()) (skill % 1000 < 100 ? blows : skills).insert(skill);
  EXPECT_FALSE(player.hasFallen());
  EXPECT_GE(blows.size(), hero == 2 ? 1u : 3u) << "the whole combo";
  EXPECT_GE(skills.size(), 3u) << "the skill buttons don't react";
  return in.run->getSeconds();
}

TEST(FiveHeroesTest, EachHeroWinsInASimilarTime) {
  std::vector<float> seconds;
  for (int hero = 1; hero <= 5; ++hero) {
    SCOPED_TRACE(hero);
    seconds.push_back(win(hero));
  }
  // If the fastest hero needs 60 seconds, the slowest must stay below 120.
  EXPECT_LT(*std::max_element(seconds.begin(), seconds.end()), 2 * *std::min_element(seconds.begin(), seconds.end()));
}

TEST(FiveHeroesTest, ChangingTheWeaponChangesTheSkillsAtOnce) {
  constexpr int kSabre = 511043;
  FirstLevel in(4);
  const auto casts = [&] {
    in.run->getGame().key("skill1", true);
    in.run->wait(.1f);
    in.run->getGame().key("skill1", false);
    // Read right after the key is released, while the skill is still being cast.
    const unsigned skill = in.hero().getCurrSkillID();
    in.run->wait(3);
    return skill;
  };
  EXPECT_EQ(casts(), 4100u);
  bag().equipItem(bag().anyItemByDataID(kSabre), false);
  EXPECT_EQ(casts(), 4300u);
}

}  // namespace
