// Plays three levels in the same way each time, to show changes in how fights go.
//   ./test RecordedFights      compares the results with tests/battle/recorded_fights.txt, and saves one line for
//                              each frame in build/fights/. Durations may differ by a fifth, since many changes
//                              affect them a little.
//   SAME=1 ./test RecordedFights      for refactorings: no number may differ
//   RECORD=1 ./test RecordedFights    writes the file again
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

constexpr const char* kRecord = "tests/battle/recorded_fights.txt";

std::string look(const QZGameScene& fight) {
  std::ostringstream line;
  const auto tell = [&](const QZGameObj& one) {
    line << ' ' << one.getData()->id << ' ' << one.getHP() << " at " << one.getPosition().x << ','
         << one.getPosition().y;
  };
  tell(*fight.getCurRole());
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES}) fight.forEachFoe(pool, tell);
  return line.str();
}

/// Saves a line for each frame, and returns the result.
std::string fight(int level) {
  constexpr long kSeed = 6;  // a seed with typical durations
  const Folder folder;
  LevelRun run(level, folder.folder, kSeed);
  const Ref<QZGameScene> scene(&run.getFight());
  std::filesystem::create_directories("build/fights");
  std::ofstream frames("build/fights/" + std::to_string(level) + ".txt");
  std::string last;
  constexpr float kTooLong = 300;
  do frames << run.getSeconds() << (last = look(*scene)) << '\n';
  while (run.fight() && !scene->getCurRole()->isDead() && run.getSeconds() < kTooLong);
  std::ostringstream end;
  end << level << ": " << run.getSeconds() << " s, " << bag().getSpirit() << " spirit, " << last;
  return end.str();
}

/// The end of a recorded fight: its duration in seconds, and the hero's remaining HP.
struct End {
  explicit End(const std::string& line) {
    std::istringstream words(line);
    std::string level, s, spirit;
    float hero = 0;
    words >> level >> seconds >> s >> spirit >> s >> hero >> hp;
  }
  float seconds = 0, hp = 0;
};

TEST(RecordedFightsTest, FightsEndAsRecorded) {
  std::string ends;
  for (const int level : {700001, 700002, 700003}) ends += fight(level) + '\n';
  if (getenv("RECORD")) std::ofstream(kRecord) << ends;
  std::stringstream recorded, now(ends);
  recorded << std::ifstream(kRecord).rdbuf();
  if (getenv("SAME")) EXPECT_EQ(ends, recorded.str());
  const std::string record = recorded.str();
  ASSERT_EQ(std::ranges::count(record, '\n'), std::ranges::count(ends, '\n')) << kRecord << " has other levels";
  for (std::string before, after; std::getline(recorded, before) && std::getline(now, after);) {
    constexpr float kFifth = .2f;
    EXPECT_NEAR(End(after).seconds / End(before).seconds, 1, kFifth) << before << '\n' << after;
    EXPECT_EQ(End(after).hp > 0, End(before).hp > 0) << before << '\n' << after;
  }
}

}  // namespace
