// Every place of the world: whoever plays well wins each of its levels. Who builds a place is in it by himself, as soon
// as it has pieces of its own; until then its levels are rows of common ones, which nobody has weighed yet.
//   ./test EachPlace    all of them
//   ./test 100004       that place; PICTURES=FOLDER leaves a picture of each two seconds there
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "Classes/app/global_manager.h"
#include "Classes/lib/json.h"
#include "engine/files/files.h"
#include "tests/battle/human_player.h"
#include "tests/battle/photographer.h"
#include "tests/folder.h"

namespace {

namespace fs = std::filesystem;

constexpr int kPlaces[] = {100001, 100002, 100003, 100004, 100005, 100006, 100007, 100008,
                           100009, 100010, 100012, 100026, 100027, 100032, 100038, 100044};

/// By place: its levels; none while it has no pieces of its own.
std::map<int, std::vector<int>> levelsOfAll() {
  std::map<int, std::vector<int>> all;
  for (const auto& file : fs::directory_iterator("content/world")) {
    std::stringstream text;
    text << std::ifstream(file.path()).rdbuf();
    const auto world = parseJson(text.str());
    if (!world || !world->isMember("place")) continue;
    std::vector<int>& levels = all[(*world)["place"]["id"].asInt()];
    if (!fs::exists("content/pieces/" + file.path().stem().string() + ".txt")) continue;
    for (const Json::Value& level : (*world)["levels"]) levels.push_back(level["id"].asInt());
  }
  return all;
}

struct Course {
  bool won = false;
  std::string read;  ///< from the disk, while they fight
};

Course play(int level, long seed) {
  const Photographer photographer;
  const Folder folder;
  LevelRun run(level, folder.folder, seed);
  HumanPlayer player(run, HumanPlayer::kPractised);
  Course course;
  constexpr float kFadesIn = 1, kTooLong = 300, kEvery = 2;
  bool goesOn = true;
  while (goesOn && run.getSeconds() < kFadesIn) goesOn = player.fight();
  files().setWatcher([&](std::string_view file) { (course.read += file) += ' '; });
  while (goesOn && run.getSeconds() < kTooLong) {
    const bool shows = std::fmod(run.getSeconds(), kEvery) < LevelRun::kFrame;
    photographer.watch(shows);
    goesOn = player.fight();
    if (shows)
      photographer.keep(std::to_string(level) + "-" + std::to_string(1000 + static_cast<int>(run.getSeconds())));
  }
  files().setWatcher(nullptr);
  const auto* result = QZGlobalManager::sharedManager()->getGameResultInfo();
  course.won = !player.hasFallen() && !goesOn && result && result->won;
  return course;
}

struct Place : testing::Test {
  explicit Place(int place) : place(place) {}
  void TestBody() override {
    const std::vector<int> levels = levelsOfAll()[place];
    if (levels.empty()) GTEST_SKIP() << "nobody has built it yet";
    for (const int level : levels) {
      SCOPED_TRACE(level);
      Course course;
      for (long seed = 1; seed <= 3 && !course.won; ++seed) {  // anybody may have bad luck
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

/// A suite for each, so that they run side by side.
[[maybe_unused]] const bool entered = [] {
  for (const int place : kPlaces)
    testing::RegisterTest(("EachPlace" + std::to_string(place)).c_str(), "IsWon", nullptr, nullptr, __FILE__, __LINE__,
                          [=]() -> Place* { return new Place(place); });
  return true;
}();

TEST(EachPlaceTest, LeavesOutNone) {
  for (const auto& [place, levels] : levelsOfAll())
    EXPECT_NE(std::find(std::begin(kPlaces), std::end(kPlaces), place), std::end(kPlaces)) << place;
}

}  // namespace
