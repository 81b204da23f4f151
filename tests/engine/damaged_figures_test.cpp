/*
 * Damages copies of the sample figure files by one text replacement at a time and checks that
 * loading then fails with a message that names the file and the cause. The cases share one folder,
 * so each writes the damaged text, loads, writes the whole text back and loads again. The second
 * load shows that the replacement alone caused the failure. `load` clears `said` first, so the
 * checked message comes from the latest load.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/draw/sprite_frame.h"
#include "engine/figures/particle_system.h"
#include "engine/figures/skeleton_node.h"
#include "engine/figures/tile_map.h"
#include "engine/files/files.h"
#include "tests/folder.h"

namespace engine {
namespace {

/// Copies the valid files; each case damages one of them.
struct DamagedFiguresTest : testing::Test, Folder {
  DamagedFiguresTest() { std::filesystem::copy("tests/data/figures", folder); }
  ~DamagedFiguresTest() override {
    textures().removeAll();
    endFrame();
  }

  // The spark and hill files have their own loaders; for the rest, `walker.json`, `walker.atlas`
  // or `walker.png`, the whole skeleton is loaded, since it needs all three. The textures are
  // removed first because one kept from the previous load could hide a damaged or missing picture.
  Object* load(const std::string& file) {
    textures().removeAll();
    said.clear();
    if (file == "spark.plist") return ParticleSystem::create(folder + file);
    if (file == "hill.tmx") return TileMap::create(folder + file);
    SkeletonData* data = SkeletonData::create(folder + "walker.json", folder + "walker.atlas", 1);
    if (!data) return nullptr;
    auto* node = SkeletonNode::create(data);  // files that were accepted must be safe to use
    // Each animation that can be set is advanced by .3 seconds and measured, so data that passed
    // the loader but can't be played fails here.
    for (auto& [name, animation] : data->animations)
      if (node->setAnimation(name, true)) node->update(.3f), node->getBoundingBox();
    return data;
  }
};

TEST_F(DamagedFiguresTest, DamagedFilesAreRejectedWithAMessage) {
  // `good` is searched in `file` and replaced by `bad`; `word` must appear in the message. For
  // example, the map is 6 by 4, so a width of 7 asks for 28 tiles, and the message must mention
  // the 24 that 6 by 4 gives.
  struct {
    const char *file, *good, *bad, *word;
  } cases[] = {
      {"walker.json", "\"bones\"", "bones", "object member name"},
      {"walker.json", "\"bones\": [", "\"bones\": 3, \"b\": [", "no bone \"back arm\""},
      {"walker.json", "\"name\": \"hip\"", "\"parent\": \"chest\", \"name\": \"hip\"", "no bone \"chest\""},  // a cycle
      {"walker.json", "[0, 40]", "[0, \"up\"]", "a number is missing"},
      {"walker.json", "[0, 40]", "[0, 1e99]", "impossible"},
      {"walker.json", "\"bone\": \"chest\"", "\"bone\": \"tail\"", "no bone \"tail\""},
      {"walker.json", "\"attachment\": \"body\"", "\"attachment\": \"bodi\"", "no attachment \"bodi\""},
      {"walker.json", "red/body", "rad/body", "no picture \"rad/body\""},
      {"walker.json", "\"front thigh\": {\"rotation\"", "\"thigh\": {\"rotation\"", "no bone \"thigh\""},
      {"walker.json", "{\"rotation\"", "{\"rotten\"", "\"rotten\""},
      {"walker.json", "\"hand\": {\"rotation\"", "\"hand\": {\"color\"", "change its \"color\""},
      {"walker.json", "[0.2, 0, 0, \"ease\"]", "[0.2, 0, 0, \"easy\"]", "too long"},
      {"walker.json", "[0.2, 0, 0, \"ease\"]", "[-0.2, 0, 0]", "before"},
      {"walker.json", "[0.15, \"weapon\", \"back arm\"", "[0.15, \"weapon\", \"weapon\"", "each slot once"},
      {"walker.json", "[0.4, \"step\"]", "[0.4, 7]", "a name is missing"},
      {"walker.atlas", "48 40", "48 90", "line 3"},
      {"walker.atlas", "48 40", "48 2147483647", "line 3"},
      {"walker.atlas", "48 40", "48 forty", "line 3"},
      {"walker.png", "IHDR", "IHDX", "walker.png"},
      {"spark.plist", "</dict>", "", "spark.plist"},
      {"spark.plist", "spark.png", "spork.png", "spork.png"},
      {"spark.plist", "<integer>60</integer>", "<integer>-1</integer>", "count"},
      {"spark.plist", "<integer>60</integer>", "<string>many</string>", "\"count\""},
      {"spark.plist", "<real>1</real>", "<real>nan</real>", "\"life\""},
      {"hill.tmx", "</map>", "", "hill.tmx"},
      {"hill.tmx", "orthogonal", "hexagonal", "orthogonal"},
      {"hill.tmx", "width=\"6\"", "width=\"-6\"", "width"},
      {"hill.tmx", "width=\"6\"", "width=\"7\"", "24 tiles"},
      {"hill.tmx", "width=\"6\" height=\"4\"", "width=\"9999999\" height=\"9999999\"", "too large"},
      {"hill.tmx", "0,1,1,0", "0,1,one,0", "numbers"},
      {"hill.tmx", "0,1,1,0", "0,1,5,0", "the tile 5"},
      {"hill.tmx", "ground.png", "rock.png", "rock.png"},
      {"hill.tmx", "margin=\"1\"", "margin=\"2000000000\"", "margin"},
      {"hill.tmx", "spacing=\"2\"", "spacing=\"-16\"", "spacing"},
      {"hill.tmx", "margin=\"1\"", "margin=\"9\"", "room"},
      {"hill.tmx", "encoding=\"csv\"", "encoding=\"csv\" compression=\"zlib\"", "csv"},
  };
  for (auto& [file, good, bad, word] : cases) {
    const std::string whole = *files().read(folder + file);
    const size_t at = whole.find(good);
    // Stops the test if a sample file no longer holds the text, since `replace` would throw at
    // `npos`.
    ASSERT_NE(at, whole.npos) << good;
    // Only the first occurrence changes, and only in a copy, because `whole` is needed to repair
    // the file.
    write(file, std::string(whole).replace(at, strlen(good), bad));
    EXPECT_FALSE(load(file)) << file << ": " << bad;
    EXPECT_NE(said.find(file), said.npos) << said;
    EXPECT_NE(said.find(word), said.npos) << file << ": " << bad << " says " << said;
    write(file, whole);
    EXPECT_TRUE(load(file)) << said;
  }
}

}  // namespace
}  // namespace engine
