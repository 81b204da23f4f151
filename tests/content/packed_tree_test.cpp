// A behaviour tree from a readable file through the packer to a fighter that uses it.
#include "Classes/ai/tree_factory.h"
#include "Classes/data/data_manager.h"
#include "engine/files/files.h"
#include "tests/ai/duelist.h"
#include "tests/folder.h"
#include "tools/contentpack/pack.h"

namespace {

// No test here writes a table, so the constructor creates the tables folder itself. The key, the
// search paths and the data manager outlive a fixture, so the destructor resets them for the tests
// that follow.
struct PackedTreeTest : Fight, Folder {
  PackedTreeTest() {
    setenv("GAME_DATA_KEY", "12345678", 1);
    write("config.json", "{}");
    std::filesystem::create_directories(folder + "tables");
    for (const char* list : {"ui/frames.tsv", "ui/sizes.tsv", "ui/captions.tsv"}) write(list, "");
  }
  ~PackedTreeTest() override {
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
    unsetenv("GAME_DATA_KEY");
  }
};

TEST_F(PackedTreeTest, PackedTreeControlsAFighter) {
  write("ai/hunter.json", R"({"BTNType": "SequentialNode", "children": [
    {"BTNType": "QZBTNSeekHatredTarget", "Radius": 500},
    {"BTNType": "QZBTNKeepDisWithHatred", "CloseDist": 0, "FarDist": 40, "Direction": 1},  // the reach of an attack
    {"BTNType": "JsonFileBTNCreator", "File": "strike"}]})");
  write("ai/strike.json", R"({"BTNType": "QZBTNNormalAttack"})");
  EXPECT_EQ(contentpack::check(folder), contentpack::Problems{});
  contentpack::packTables(folder, folder + "packed");
  files().setSearchPaths({folder + "packed"});

  // They start 300 apart, inside the radius of 500 but beyond the far distance of 40. So there are
  // no blows after the first run; the fighter then stops near 600 - 40 = 560 and strikes from
  // there.
  const auto one = duelist(field, {300, 8}, 1), other = duelist(field, {600, 8}, 2);
  // The name goes without folder and extension, like the "File" entry that leads from hunter to
  // strike.
  one->setTree(QZBehaviorTreeNodeFactory::sharedFactory()->createBTNodeFromFile("hunter"));
  run(1);
  EXPECT_EQ(one->blows, 0);
  run(5);
  EXPECT_NEAR(one->getPosition().x, 560, 2) << said;
  EXPECT_GT(one->blows, 10);
  EXPECT_EQ(said, "");
}

TEST_F(PackedTreeTest, MistakesInFilesAreReported) {
  write("ai/enemy.json", "{}");
  write("ai/hunter.json", "{]");
  const contentpack::Problems problems = contentpack::check(folder);
  ASSERT_EQ(problems.size(), 2u);
  // Both texts are joined because the order of the problems doesn't matter here; the ASSERT above
  // keeps the two indexes in range.
  const std::string all = problems[0] + problems[1];
  EXPECT_NE(all.find("ai/enemy.json: a table has that name"), all.npos) << all;
  EXPECT_NE(all.find("ai/hunter.json: * Line 1"), all.npos) << all;
}

}  // namespace
