// The levels, fought the same way each time: whoever changes how fights go on sees it here.
//   ./test RecordedFights      compares how they end with tests/battle/recorded_fights.txt, and leaves a line for each
//                              frame in build/fights/: what was seen before a change can be compared with that after it
//   RECORD=1 ./test RecordedFights    writes that file anew
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag_manager.h"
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
  const Folder folder;
  LevelRun run(level, folder.folder);
  const Ref<QZGameScene> scene(&run.getFight());
  std::filesystem::create_directories("build/fights");
  std::ofstream frames("build/fights/" + std::to_string(level) + ".txt");
  std::string last;
  constexpr float kTooLong = 300;
  do frames << run.getSeconds() << (last = look(*scene)) << '\n';
  while (run.fight() && !scene->getCurRole()->isDead() && run.getSeconds() < kTooLong);
  std::ostringstream end;
  end << level << ": " << run.getSeconds() << " s, " << QZBagManager::sharedManager()->getSpirit() << " spirit, "
      << last;
  return end.str();
}

TEST(RecordedFightsTest, EndAsBefore) {
  std::string ends;
  for (const int level : {700001, 700002, 700003}) ends += fight(level) + '\n';
  if (getenv("RECORD")) std::ofstream(kRecord) << ends;
  std::stringstream recorded;
  recorded << std::ifstream(kRecord).rdbuf();
  EXPECT_EQ(ends, recorded.str());
}

}  // namespace
