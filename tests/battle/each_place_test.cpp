// A good player wins each level of every place. New levels are tested automatically.
//   ./test EachPlace    all places
//   ./test 100004       one of them; PICTURES=FOLDER saves a picture every two seconds
#include <gtest/gtest.h>

#include <algorithm>

#include "Classes/app/global_manager.h"
#include "engine/files/files.h"
#include "tests/battle/human_player.h"
#include "tests/battle/photographer.h"
#include "tests/battle/places.h"
#include "tests/folder.h"

namespace {

struct Course {
  bool won = false;
  std::string read;  ///< files read during the fight
};

// Also true if there is no boss.
bool hasHurtAll(const QZGameScene& fight) {
  bool all = true;
  fight.forEachFoe(POOL_BOSSES, [&](const QZGameObj& foe) { all &= foe.getHP() < foe.getSumHPBase(); });
  return all;
}

// Some levels count as won before their end: either a certain section is reached, or a certain
// time has passed and each boss has lost health. A level in neither table has to be won in full.
bool hasDoneEnough(const LevelRun& run, int level) {
  const auto far = kFarEnough.find(level);
  const auto longEnough = kLongEnough.find(level);
  return (far != kFarEnough.end() && run.getFight().getSectionIndex() >= far->second) ||
         (longEnough != kLongEnough.end() && run.getSeconds() >= longEnough->second && hasHurtAll(run.getFight()));
}

Course play(int level, long seed) {
  const Photographer photographer;
  const Folder folder;
  LevelRun run(level, folder.folder, seed);
  HumanPlayer player(run, HumanPlayer::kPractised);
  Course course;
  constexpr float kFadesIn = 1, kTooLong = 300, kEvery = 2;
  bool goesOn = true;
  while (goesOn && run.getSeconds() < kFadesIn) goesOn = player.fight();
  // Starts after the first second, so that files read while the fight fades in don't count. It
  // refers to `course`, so it is removed before the function returns.
  files().setWatcher([&](std::string_view file) { (course.read += file) += ' '; });
  while (goesOn && !course.won && run.getSeconds() < kTooLong) {
    // True for one frame in every two seconds.
    const bool shows = std::fmod(run.getSeconds(), kEvery) < LevelRun::kFrame;
    photographer.watch(shows);
    goesOn = player.fight();
    course.won = goesOn && hasDoneEnough(run, level);
    if (shows)
      photographer.keep(std::to_string(level) + "-" + std::to_string(1000 + static_cast<int>(run.getSeconds())));
  }
  files().setWatcher(nullptr);
  const auto* result = game().getGameResultInfo();
  // Keeps a win found in the loop. Otherwise the fight must have ended by itself, with the hero
  // standing and a result that says so; running into the time limit is no win.
  course.won |= !player.hasFallen() && !goesOn && result && result->won;
  return course;
}

struct Place : testing::Test {
  explicit Place(int place) : place(place) {}
  void TestBody() override {
    for (const int level : levelsOf(place)) {
      SCOPED_TRACE(level);
      Course course;
      // The seeds 1 to 3 make the tries repeatable, and the first win ends them. The checks inside
      // apply to lost tries as well.
      for (long seed = 1; seed <= 3 && !course.won; ++seed) {  // several tries, since the result also depends on luck
        course = play(level, seed);
        EXPECT_EQ(course.read, "");
        for (const char* trouble : {"missing picture", "without frames"})
          EXPECT_EQ(Folder::said.find(trouble), std::string::npos) << Folder::said;
      }
      EXPECT_TRUE(course.won);
    }
  }
  const int place;
};

/// One suite for each place, so that they run in parallel.
[[maybe_unused]] const bool entered = [] {
  // Runs before `main`, because GoogleTest needs all tests registered before it starts them. The
  // lambda copies `place`, as it is called long after the loop.
  for (const int place : kPlaces)
    testing::RegisterTest(("EachPlace" + std::to_string(place)).c_str(), "IsWon", nullptr, nullptr, __FILE__, __LINE__,
                          [=]() -> Place* { return new Place(place); });
  return true;
}();

TEST(EachPlaceTest, AllPlacesAreListed) {
  // Tests are registered only for `kPlaces`, so a place absent from it would go untested without
  // notice.
  for (const auto& [place, levels] : levelsOfAll())
    EXPECT_NE(std::find(std::begin(kPlaces), std::end(kPlaces), place), std::end(kPlaces)) << place;
}

}  // namespace
