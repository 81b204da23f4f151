/*
 * Turns text descriptions of creatures and maps into files and checks that the engine can load
 * them. The fixture writes the three lists of kinds, motions and frames, converts them and returns
 * the message of a failure, so an empty string means success. The tests then read the output
 * through the engine's skeletons, sprite sheets and tile maps, or compare the message that a
 * deliberate mistake causes. Sprite frames are shared, so the test that adds a sheet removes it at
 * its end.
 */
#include "tools/contentpack/makers/creatures/creatures.h"

#include <gtest/gtest.h>

#include "engine/core/make.h"
#include "engine/draw/sprite_frame.h"
#include "engine/figures/skeleton_data.h"
#include "engine/figures/tile_map.h"
#include "tests/folder.h"
#include "tools/contentpack/makers/maps.h"

namespace contentpack {
namespace {

struct CreaturesTest : testing::Test, Folder {
  ~CreaturesTest() override { engine::endFrame(); }
  // All three lists are written on each call, so nothing remains from an earlier one. The
  // parameters stand in the order motions, frames, kinds. Exceptions from reading and from writing
  // both end up in the returned text.
  std::string pack(const std::string& motions, const std::string& frames = "", const std::string& kinds = "") {
    write("kinds.tsv", kinds);
    write("motions.tsv", motions);
    write("frames.tsv", frames);
    try {
      Work work;
      addCreatures(folder, work);
      work.finish(folder + "out");
      return "";
    } catch (const std::exception& problem) {
      return problem.what();
    }
  }
};

TEST_F(CreaturesTest, MotionsAreConvertedToSkeletonsAndFrames) {
  ASSERT_EQ(pack("all\trest\t0 | .5 body:10 | 1\n"
                 "all\tslam\t0 | .3\n"
                 "beast\tslam\t0 | .7\n"
                 "302\tbite\tx2 0 jaw:40 | .2 +slash | .3\n"
                 "301\trest\t0 | .2 arm:-90 -spear | .4\n",
                 "301\trest\t.1\tx/frog\trest\n",
                 "302\tbeast\thead:wolf skin:moss size:2\t302010:slam\n"
                 "302001\tshot\tform:arrow\tfly:slam\n"),
            "");
  const auto* wolf =
      engine::SkeletonData::create(folder + "out/skeleton/302.json", folder + "out/skeleton/302.atlas", 1);
  ASSERT_TRUE(wolf) << said;
  EXPECT_FLOAT_EQ(wolf->findAnimation("rest")->length, 1) << "what it lacks it does as all do";
  // The last key of the bite is at .3, and `x2` makes it twice as long.
  EXPECT_FLOAT_EQ(wolf->findAnimation("bite")->length, .6f);
  // There are two motions named slam, .3 long for all and .7 for beasts. The wolf's plan is beast,
  // so .7 wins, and the motion is stored under the number of the skill instead of its own name.
  EXPECT_FLOAT_EQ(wolf->findAnimation("302010")->length, .7f) << "a skill moves as its plan does";
  EXPECT_FALSE(wolf->findAnimation("slam"));
  EXPECT_TRUE(
      std::filesystem::exists(folder + "out/enemies/enemy_302/bullet/enemy_302_bul_302001/enemy_302_bul_302001.png"));

  ASSERT_TRUE(engine::spriteFrames().addSheet(folder + "out/x/frog.plist"));
  // The offset is that of the visible part's centre from the middle of the whole frame. Adding
  // half the height gives the upper edge.
  const auto top = [](const char* name) {
    const auto* frame = engine::spriteFrames().find(name);
    return frame->getOffset().y + frame->getRect().size.height / 2;
  };
  EXPECT_NEAR(top("frog_rest_0.png"), 40 - 28, 4) << "it is about 40 high, and the frame's middle 28 above the ground";
  // The motion is .4 long and drawn every .1, which makes four frames, numbered 0 to 3.
  EXPECT_TRUE(engine::spriteFrames().find("frog_rest_3.png"));
  EXPECT_FALSE(engine::spriteFrames().find("frog_rest_4.png"));
  EXPECT_FALSE(std::filesystem::exists(folder + "out/skeleton/301.json")) << "or the game would take that";
  engine::spriteFrames().removeAll();
}

TEST_F(CreaturesTest, MistakesAreReported) {
  // Each message starts with file, line and row, so that the author of a list finds the place.
  EXPECT_EQ(pack("301\trest\t0 wing:10\n"), folder + "/motions.tsv:1: 301 rest: it has no wing");
  EXPECT_EQ(pack("301\trest\t0 | body:10\n"), folder + "/motions.tsv:1: 301 rest: this has no time: body:10");
  EXPECT_EQ(pack("301\trest\n"), folder + "/motions.tsv:1: 301 rest: no keys");
  const std::string list = folder + "/kinds.tsv:1: 302: ";
  EXPECT_EQ(pack("", "", "302\tdragon\n"), list + "there is no plan dragon");
  EXPECT_EQ(pack("", "", "302\tbeast\thead:hen\n"), list + "there is no head hen");
  EXPECT_EQ(pack("", "", "302\tbeast\that:red\n"), list + "no plan knows the word hat");
  EXPECT_EQ(pack("", "", "302\tbeast\t\t302000:yawn\n"), folder + "/kinds.tsv:1: 302 302000: there is no motion yawn");
}

TEST_F(CreaturesTest, GameReadsThePackedMap) {
  write("7.txt",
        "// a terrace, and a rock on the ground\n"
        " ==\n"
        "\n"
        "   r\n"
        "#####\n");
  Work work;
  addMaps(folder, work);
  work.finish(folder + "out");
  const auto* map = engine::TileMap::create(folder + "out/levels/maps/map_7.tmx");
  ASSERT_TRUE(map) << said;
  // The comment isn't a row of the map, but the empty line is: 5 columns and 4 rows of 16 make 80
  // by 64. Shorter rows are as wide as the longest.
  EXPECT_EQ(map->getContentSize(), (engine::Size{80, 64}));
  const auto *solid = map->findLayer("solid"), *ground = map->findLayer("ground");
  EXPECT_FALSE(solid->visible);
  EXPECT_EQ(solid->at(0, 0), 0u);
  // `at` takes the column and the row counted from the top, so this is the first `=` of the
  // terrace.
  EXPECT_EQ(solid->at(1, 0), 2u);
  EXPECT_NE(ground->at(1, 0), 0u);
  EXPECT_NE(ground->at(3, 2), 0u);
  EXPECT_NE(ground->at(4, 3), 0u);
}

}  // namespace
}  // namespace contentpack
