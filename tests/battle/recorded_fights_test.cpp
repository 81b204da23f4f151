// The levels, fought the same way each time: whoever changes how fights go on sees it here.
//   ./test RecordedFights      compares how they end with tests/battle/recorded_fights.txt, and leaves a line for each
//                              frame in build/fights/. A fight may take a fifth more or less: many change them a
//                              little.
//   SAME=1 ./test RecordedFights      for who only moves code: not one number may differ
//   RECORD=1 ./test RecordedFights    writes that file anew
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

/// A line for each frame into a file; the answer is how it ended.
std::string fight(int level) {
  constexpr long kSeed = 6;  // with which the fights take about as long as with most others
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

/// How long it took, and whether he lives.
struct End {
  explicit End(const std::string& line) {
    std::istringstream words(line);
    std::string level, s, spirit;
    float hero = 0;
    words >> level >> seconds >> s >> spirit >> s >> hero >> hp;
  }
  float seconds = 0, hp = 0;
};

TEST(RecordedFightsTest, EndAsBefore) {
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
